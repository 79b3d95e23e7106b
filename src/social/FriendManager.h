#pragma once

/// Invitations and requests that wait for an answer.
class FriendManager : public Component {};
