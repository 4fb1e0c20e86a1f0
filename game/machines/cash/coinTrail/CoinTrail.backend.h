#pragma once
#include "backend/slots/Spin.h"
#include "game/machines/cash/coinTrail/CoinTrailRecords.h"

// Coins pay what they say when they lie on neighbouring reels, from the first one on. The machine's number "CoinReels" says on how many.
namespace Com::Velquor::Server::CoinTrail {

// For `prepare`: an outcome's `own` is the number of reels with a coin each, and no other coin is in view.
void Wish(Spin& spin);
// For `settle`: gives each coin in view its worth, and the symbol for that prize, and pays the trail. Answers on how many reels that lies,
// 0 when none pays.
int Land(Spin& spin, Corvane::Backend::CoinTrailSlotDataSTO& record, std::string (*symbolOf)(std::string_view prize));

}
