#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"

// Coins pay their values if enough neighbouring reels have one, from the first reel on. The machine's number "CoinReels" says how many.
namespace Com::Velquor::Server::CoinTrail {

// For `prepare`: if a step's `own` is a number, so many of the first reels land one coin each, and the others none.
void Wish(Spin& spin);
// For `settle`: draws the prize of each coin in view, whose symbol `symbolOf` names, and pays the coins that win. Returns on how many reels
// these lie, or 0.
int Land(Spin& spin, Corvane::Backend::CoinTrailSlotDataSTO& record, std::string (*symbolOf)(std::string_view prize));

}
