#include "game/machines/respins/twin/TwinGridMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane {

COMPONENT(TwinGridTopReelView)
COMPONENT(TwinGridMachineView)

using View = TwinGridMachineView;

Ptr<BaseRespinSymbolInfo> TwinGridTopReelView::InfoAt(const BaseRespinSlotDataSTO&, int symbolIndex) const {
    return RespinMachineView->ExtraGridResult(0).symbols.Find(
        [&](const auto& info) { return info && info->Col == ReelNumber() && info->SymbolIndex == symbolIndex; });
}

void View::OnPopulate() {
    Base::OnPopulate();
    topStrips = LoadTopStrips(*FreeGameLogicController());
}

void View::ShowMode(MachineMode mode) {
    topMachine->SetActive(IsInFreeGame());
    ToggleRespinCounterObject(mode == MachineMode::Respins);
}

// Shows the counter of the respins, or without `isShown` the badges with the number of ways to win.
void View::ToggleRespinCounterObject(bool isShown) {
    respinCounterContainer->SetActive(isShown);
    waysBadgeBottom->SetActive(!isShown);
    waysBadgeTop->SetActive(!isShown && IsInFreeGame());
}

ReelStrips View::LoadTopStrips(const BaseSlotsLogicController& logic) const {
    return logic.GetPositionReelsSymbols(OwnSetting("FGAdditionalReelSetId"));
}

ReelViews View::SetupAdditionalMachineReels(int, Ref<SceneObject> parent) {
    List<Ptr<SlotReelVO>> rows = BaseGameLogicController()->SlotsConfigVO()->ReelsVOs();
    rows.Resize(TopReels);
    return CreateReels(rows, LoadTopStrips(*BaseGameLogicController()), parent, OwnSetting("FGAdditionalReelTemplateId"));
}

void View::PopulateIndependentReels() {
    if (!grid.IsBuilt())
        AddGrid(List<int>::Filled(TopReels, TopRows), additionalIndependentReelsContainer, "SingleReelContainerTop",
                additionalIndependentReelTemplate);
    Base::PopulateIndependentReels();
}

void View::OnAllReelsStopped() {
    if (IsRespin()) {
        ShowRespinsLeft(TotalNumOfRespins());
        return stops.DetectMatches(*allStopsSign, {this, [this] { Base::OnAllReelsStopped(); }});
    }
    for (const int window : SpunWindows()) TriggerScatterAnimationIfApplicable(*this, ReelsOf(window));
    Base::OnAllReelsStopped();
}

void View::RecordSpinResultAnalytics(const std::string& featureGameType) {
    const char* respinMode = IsInFreeGame() ? "AnalyticsRespinModeFG" : "AnalyticsRespinModeBG";
    const std::string type = IsRespin() ? OwnSetting(respinMode) : featureGameType, text = ExtraAnalyticsText();
    RecordSpinResultWith([&](FinishedSpin& spin) {
        if (!type.empty()) {
            spin.gameId += "_" + type;
            spin.featureGameType = type;
        }
        if (!text.empty()) spin.extraParams = text;
    });
}

void View::StartRespinGame() {
    const Delegate<void()> startRespins = Hold("the stops", {}, Waits::ForPlayer);
    PreStartRespinGame();
    if (IsInFreeGame()) grid.Grow(ExtraGrid(0).Cells());
    if (!Record()->IsRespinTriggered) {
        stops.Restore({Rules::CellText::Read(Record()->RespinStops), Rules::CellText::Read(Record()->AdditionalRespinStops)});
        return startRespins();
    }
    const int count = GameSettings().Get<SettingKind::Int>(Title() + (IsInFreeGame() ? "FGRespinStopsCount" : "BGRespinStopsCount"));
    respinInstruction->SetActive(true);
    stops.Open(
        count, {this, [this, startRespins] { OnAllRespinStopsSelected(startRespins); }},
        {this, [this](int left) { respinInstructiontext->SetText(Format(GetLocalizedString(Title() + "RespinInstruction"), left)); }});
}

void View::OnAllRespinStopsSelected(const Delegate<void()>& startRespins) {
    respinInstruction->SetActive(false);
    ActiveController()->SetAdditionalParams(stops.PicksAsText({'@', ','}));
    startRespins();
}

void View::SwapBaseGameSymbolsOnRespinEnd() {
    Base::SwapBaseGameSymbolsOnRespinEnd();
    if (IsInFreeGame()) CopyBack(ExtraGrid(0).Cells(), ReelsOf(0));
}

void View::EndRespinGame() {
    stops.Close();
    ActiveController()->SetAdditionalParams("");
    Base::EndRespinGame();
}

}
