#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Corvane::TaikoMax {

namespace {

int EntryOf(const std::string& list, int index, int otherwise) { return Parse::Int(Text::Split(list, '&').At(index)).value_or(otherwise); }

}

int TaikoMaxBaseGameLogicController::NumberOfScattersInLastSpin(int reelIndex) const {
    return BaseGameLogicController::NumberOfScattersInLastSpin(reelIndex) > 0 || NumberOfWildsInLastSpin(reelIndex) > 0;
}

int TaikoMaxFreeGameLogicController::RowsOfMode(int mode) const { return EntryOf(OwnSetting("NumOfSymbolsInReelStr"), mode, BaseRows); }
int TaikoMaxFreeGameLogicController::SpinsOfMode(int mode) const { return EntryOf(OwnSetting("NumOfFreeSpinsStr"), mode, 0); }

int TaikoMaxFreeGameLogicController::CurrentTotalNumberOfFreeSpins() const {
    const auto data = Data<TaikoMaxSlotDataSTO>();
    return FreeGameModeIndex == NoMode && data && data->HyperBonusMultiplier > 0 ? 1 : SpinsOfMode(FreeGameModeIndex);
}

std::string TaikoMaxFreeGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<TaikoMaxSlotDataSTO>();
    return data && data->IsHyperBonus && data->CurrentSpin == 1 ? Format("{0}x", data->HyperBonusMultiplier) : "";
}

}
