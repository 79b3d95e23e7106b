#pragma once

class RandomStatusRelotteryData;

/// Lets the player choose an item that gives the target of `data` new draws, and uses it.
Task RecoverDraws(std::shared_ptr<RandomStatusRelotteryData> data);
