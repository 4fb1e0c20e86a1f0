#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"

// Coins pay their values if enough neighbouring reels have one, from the first reel on. The machine's number "CoinReels" says how many
// reels are enough.
namespace Com::Velquor::Server::CoinTrail {

// Before the reels turn (hook `prepare`): if the step's `own` is a number, lands one coin on each of that many reels, counted from the
// left, and none on the others.
void Wish(Spin& spin);
// When the wins are known (hook `settle`): gives each coin in view a random prize, and pays the coins that win. `symbolOf` returns the
// symbol for a coin with that prize. Returns on how many reels the winning coins lie, or 0.
int Land(Spin& spin, Corvane::Backend::CoinTrailSlotDataSTO& record, std::string (*symbolOf)(std::string_view prize));

}
