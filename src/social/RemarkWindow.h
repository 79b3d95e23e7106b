#pragma once

/// Where the player writes a line of chat.
class RemarkWindow {};
