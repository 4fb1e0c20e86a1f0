#include "game/machines/picks/ThroneHeart/ThroneHeartLogic.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/RowNamed.h"
#include "game/casino/config/SlotConfigControllers.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/picks/ThroneHeart/ThroneHeartSettings.h"
#include "rules/slots/StackedStrips.h"

namespace Com::Velquor::Corvane::ThroneHeart {

CONFIG_TABLE(ThroneHeartReelSets, ThroneHeartReelSetVO, ThroneHeartReelSetsConfigController)
CONFIG_TABLE(ThroneHeartRandMap, ThroneHeartRandMapVO)
MACHINE(ThroneHeart, ThroneHeartBaseGameLogicController, ThroneHeartFreeGameLogicController)

namespace {

// The ids of the rows from which the strips are built if no reply has named others, as before the first spin.
constexpr const char* OpeningReelSetId = "THHE_BASE_15";
constexpr const char* OpeningMapId = "BaseGameSymUsed_1_map0";

Ptr<SlotSymbolVO> ChosenSymbolOf(const Ptr<const ThroneHeartSlotDataSTO>& data) {
    return data ? RowNamed<SlotSymbolVO>(data->FreeGameSymbolId) : nullptr;
}

ThroneHeartReelSetsConfigController& StripBuilder() { return *GameEngine::GetConfigController<ThroneHeartReelSetsConfigController>(); }

}

const StripRows& ThroneHeartReelSetsConfigController::GetRandomReelPositions(const ThroneHeartReelSetVO& reelSet,
                                                                             const Ptr<ThroneHeartRandMapVO>& map,
                                                                             const Ptr<SlotSymbolVO>& chosenSymbol,
                                                                             std::string_view normalSetId, std::string_view stackSetId,
                                                                             int stackSize) {
    Ptr<StripRows>& strips = cachedReelPositionsMap.Ensure(reelSet.Id + "@" + (map ? map->Id : chosenSymbol->Id));
    if (strips) return *strips;
    const auto sets = GameEngine::GetConfigController<SlotReelsPositionsConfigController>();
    strips = Create<StripRows>(
        Rules::StackedStrips(reelSet.Reels, sets->GetPositionReelsSymbols(normalSetId), sets->GetPositionReelsSymbols(stackSetId),
                             stackSize, [&](int reel) { return map ? GameEngine::GetVO<SlotSymbolVO>(map->Reels[reel]) : chosenSymbol; }));
    return *strips;
}

void ThroneHeartReelSetsConfigController::ClearData() {
    cachedReelPositionsMap.Clear();
    BaseGameConfigController::ClearData();
}

// Builds the strips from the table rows that the reply names. If these rows are unknown, uses the strips of the configuration, so that the
// spin is still paid.
const StripRows& ThroneHeartBaseGameLogicController::GetConfigReelSymbols(std::string_view setId) const {
    if (!CurrentSpinData()) return BaseGameLogicController::GetConfigReelSymbols(setId);
    const auto data = Data<ThroneHeartSlotDataSTO>();
    const bool namesRows = data && !data->ThroneHeartReelSetId.empty();
    const auto reelSet = StripBuilder().GetVO(namesRows ? data->ThroneHeartReelSetId : OpeningReelSetId);
    const auto map = GameEngine::GetVO<ThroneHeartRandMapVO>(namesRows ? data->RandMapId : OpeningMapId);
    if (!reelSet || !map) {
        GameEngine::LogError("ThroneHeart has no strips for [{0}]", GetStoString());
        return BaseGameLogicController::GetConfigReelSymbols(setId);
    }
    const auto& settings = GameSettings();
    return StripBuilder().GetRandomReelPositions(*reelSet, map, {}, settings.ThroneHeartBaseGameNormalSetId(),
                                                 settings.ThroneHeartBaseGameStackSetId(), settings.ThroneHeartBaseGameStackSize());
}

const StripRows& ThroneHeartFreeGameLogicController::GetConfigReelSymbols(std::string_view setId) const {
    const auto data = Data<ThroneHeartSlotDataSTO>();
    const auto reelSet = data ? StripBuilder().GetVO(data->ThroneHeartReelSetId) : nullptr;
    const auto chosen = ChosenSymbolOf(data);
    if (!reelSet || !chosen) {
        if (data) GameEngine::LogError("ThroneHeart has no strips for [{0}]", GetStoString());
        return BaseFreeGameLogicController::GetConfigReelSymbols(setId);
    }
    const auto& settings = GameSettings();
    return StripBuilder().GetRandomReelPositions(*reelSet, {}, chosen, settings.ThroneHeartFreeGameNormalSetId(),
                                                 settings.ThroneHeartFreeGameStackSetId(), settings.ThroneHeartFreeGameStackSize());
}

Ptr<SlotSymbolVO> ThroneHeartBaseGameLogicController::ChosenSymbolVo() const { return ChosenSymbolOf(Data<ThroneHeartSlotDataSTO>()); }

void ThroneHeartBaseGameLogicController::OnNewGameReady(const Ptr<BaseSlotDataSTO>& slotData) {
    BaseGameLogicController::OnNewGameReady(slotData);
    NumberOfHearts = Data<ThroneHeartSlotDataSTO>()->NumOfHearts;
}

void ThroneHeartBaseGameLogicController::RequestSpin() {
    LastNumberOfHearts = 0;
    BaseGameLogicController::RequestSpin();
}

SlotPayResults ThroneHeartBaseGameLogicController::ProcessResult() {
    SlotPayResults wins = BaseGameLogicController::ProcessResult();
    LastNumberOfHearts = NumberOSymbolInAllReels(GameSettings().ThroneHeartHeartSymbolId());
    const bool fillsMeter = NumberOfHearts >= GameSettings().ThroneHeartHeartTriggerNum() - LastNumberOfHearts;
    if (LastNumberOfHearts > 0) NumberOfHearts = fillsMeter ? 0 : NumberOfHearts + LastNumberOfHearts;
    return wins;
}

}
