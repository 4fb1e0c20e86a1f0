#include "game/machines/picks/TaikoMax/TaikoMaxLogic.h"

#include "game/casino/registry/MachineDescription.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane::TaikoMax {

namespace {

int EntryOf(const BaseSlotsLogicController& logic, const char* list, int mode, int otherwise) {
    const std::string title(MachineDescription::TitleOf(logic.SlotsConfigVO()->CasinoGamesEnum()));
    return GameSettings().Get<SettingKind::Shorts::CachedAtOnce>(title + list).At(mode, otherwise);
}

}

int TaikoMaxBaseGameLogicController::NumberOfScattersInLastSpin(int reelIndex) const {
    return BaseGameLogicController::NumberOfScattersInLastSpin(reelIndex) > 0 || NumberOfWildsInLastSpin(reelIndex) > 0;
}

int TaikoMaxFreeGameLogicController::RowsOfMode(int mode) const { return EntryOf(*this, "NumOfSymbolsInReelList", mode, BaseRows); }
int TaikoMaxFreeGameLogicController::SpinsOfMode(int mode) const { return EntryOf(*this, "NumOfFreeSpinsList", mode, 0); }

int TaikoMaxFreeGameLogicController::CurrentTotalNumberOfFreeSpins() const {
    const auto data = Data<TaikoMaxSlotDataSTO>();
    return FreeGameModeIndex == NoMode && data && data->HyperBonusMultiplier > 0 ? 1 : SpinsOfMode(FreeGameModeIndex);
}

std::string TaikoMaxFreeGameLogicController::ExtraAnalyticsParam() const {
    const auto data = Data<TaikoMaxSlotDataSTO>();
    return data && data->IsHyperBonus && data->CurrentSpin == 1 ? Format("{0}x", data->HyperBonusMultiplier) : "";
}

}
