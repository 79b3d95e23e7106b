#pragma once

/// The points for the lucky box.
class TPManager {};
