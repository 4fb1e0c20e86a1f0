#pragma once
#include "game/machines/kit/stops/StopPicker.h"
#include "game/machines/respins/twin/TwinGridRecords.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane {

// The logic of the base game or the free game, as `Mode` says. Also counts the wins of the small upper window, which only the free game
// has.
template <class Mode> class TwinGridLogic : public WithWindows<Mode> {
public:
    using WithWindows<Mode>::WithWindows;
    int FixedNumberOfRows() const override { return 4; }
};

// A reel of the small upper window.
class TwinGridTopReelView : public BaseRespinReelView {
protected:
    Ptr<BaseRespinSymbolInfo> InfoAt(const BaseRespinSlotDataSTO& data, int symbolIndex) const override;

    FIELDS(TwinGridTopReelView, BaseRespinReelView)
};

// A machine with five reels, and in free games also a small upper window with three. Before the respins, the player picks cells, the
// "stops", in which a respin symbol is worth more.
class TwinGridMachineView : public BaseRespinMachineView {
public:
    static constexpr int TopReels = 3, TopRows = 3;

    bool IsValidComponent() override { return additionalReelParents.Count() == 1 && Base::IsValidComponent(); }
    void OnPopulate() override;
    void ShowMode(MachineMode mode) override;

    Ptr<const TwinGridSlotDataSTO> Record() const { return Data<TwinGridSlotDataSTO>(); }
    const StopPicker& Stops() const { return stops; }
    std::string RespinSetId() const override { return OwnSetting("BottomRespinReelSetId"); }
    std::string RespinMusicLoopId() const override { return OwnSetting("RespinMusicLoopId"); }
    GridResult ExtraGridResult(int) const override { return Record()->TopGrid(); }
    bool IsWindowEnabled(int window) const override { return IsInFreeGame() && Base::IsWindowEnabled(window); }

    void OnAllReelsStopped() override;
    void StartRespinGame() override;
    void EndRespinGame() override;
    void RecordSpinResultAnalytics(const std::string& featureGameType = {}) override;

protected:
    ReelViews SetupAdditionalMachineReels(int window, Ref<SceneObject> parent) override;
    const ReelStrips& StopStrips(int) const override { return topStrips; }
    void PopulateIndependentReels() override;
    void SwapBaseGameSymbolsOnRespinEnd() override;

    virtual std::string ExtraAnalyticsText() const { return {}; }

    // `topMachine` is the small upper window with its frame, `waysBadgeTop` the badge with its number of ways.
    Ref<SceneObject> topMachine, waysBadgeTop;

private:
    ReelStrips LoadTopStrips(const BaseSlotsLogicController& logic) const;
    void ToggleRespinCounterObject(bool isShown);
    void OnAllRespinStopsSelected(const Delegate<void()>& startRespins);

    StopPicker stops{*this};
    ReelStrips topStrips;

    Ref<SceneObject> additionalIndependentReelsContainer;
    Ptr<Template> additionalIndependentReelTemplate;
    Ref<SceneObject> waysBadgeBottom, respinInstruction, allStopsSign;
    Ref<Label> respinInstructiontext;

    OPTIONAL(additionalIndependentReelTemplate)
    FIELDS(TwinGridMachineView, BaseRespinMachineView, topMachine, additionalIndependentReelsContainer, additionalIndependentReelTemplate,
           waysBadgeBottom, waysBadgeTop, respinInstruction, respinInstructiontext, allStopsSign)
};

// Adds up what the held symbols pay after the last respin, first those on the small grid. If the player has bought a multiplier, it is in
// the total, but not in the values on the symbols.
class TwinGridRespinCompleteSequence : public StopsCompletedSequenceView {
protected:
    RespinCells CurrentIndependentReelsList() const override;
    bool IsMultiplied(const StopCellView& cell) const override;
    std::int64_t MultipliedValue(const StopCellView& cell) const override;
    std::int64_t GetCurrentSymbolValue(const BaseRespinIndependentReelView& cell) const override;

    FIELDS(TwinGridRespinCompleteSequence, StopsCompletedSequenceView)
};

}
