#include "engine/core/text/Markup.h"
#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/collect/CollectingMachineView.h"
#include "game/machines/meters/AmberFields/AmberFieldsSettings.h"
#include "game/machines/meters/AmberFields/AmberFieldsSlotDataSTO.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::AmberFields {

// Some symbols land as a double symbol, which counts as two. The reply lists these in `TransferSymbolsList`, and they replace the strips'
// symbols. If two entries name the same cell, the first one is used.
template <class Mode> class AmberFieldsLogic : public Mode {
public:
    using Mode::Mode;

    std::string ExtraAnalyticsParam() const override {
        Dictionary<std::string, std::string> winners;
        const auto data = Record();
        for (const auto& transfer : data->TransferSymbolsList) {
            if (!transfer) continue;
            const std::string place = Format("{0}~{1}", transfer->Col, transfer->Row);
            if (!data->SlotPayResultInfos.Any([&](const auto& win) { return win && Text::Contains(win->WaysPositions, place); })) continue;
            const std::string others = winners.Get(transfer->Id);
            winners.Set(transfer->Id, others.empty() ? place : others + "&" + place);
        }
        List<std::string> texts;
        // Analytics gets only the middle of a symbol's id: "M1" for "AF_M1X".
        for (const auto& [id, places] : winners) texts.Add(id.substr(std::min<std::size_t>(3, id.size()), 2) + "-" + places);
        return Format(GameSettings().AmberFieldsAnalyticsDoubleSymbolsExtraParam(), texts.IsEmpty() ? "N/A" : Text::Join(texts, ", "));
    }

protected:
    void Replace(Shown& shown) const override {
        for (const auto& transfer : Record()->TransferSymbolsList) {
            const bool isHere = transfer && (shown.IsDrawn() ? shown.IsOnStrip(transfer->Col, transfer->ResultIndex)
                                                             : shown.IsAt({transfer->Col, transfer->Row}));
            if (isHere) return shown.As(transfer->Id);
        }
    }

    Ptr<const AmberFieldsSlotDataSTO> Record() const { return this->template Data<AmberFieldsSlotDataSTO>(); }
};

class AmberFieldsFreeGameLogicController : public AmberFieldsLogic<BaseFreeGameLogicController> {
public:
    using AmberFieldsLogic::AmberFieldsLogic;

    std::string ExtraAnalyticsParam() const override {
        const std::int64_t multiplier = Record()->HyperBonusMultiplier;
        const std::string doubles = AmberFieldsLogic::ExtraAnalyticsParam();
        return multiplier < 1
                   ? doubles
                   : doubles + "; " + Format(GameSettings().AmberFieldsAnalyticsHBMultiplierExtraParam(), ToText(multiplier) + "x");
    }
};

MACHINE(AmberFields, AmberFieldsLogic<BaseGameLogicController>, AmberFieldsFreeGameLogicController)

// In the free game, wreath symbols remove low-paying symbols from the reels. This message names those that the current spin has removed.
class AmberFieldsSymbolRemovalSequence : public BaseSlotGameUISequenceView {
public:
    void StartSymbolRemovalSequence(Ref<BaseSlotsMachineView> owner, int wreaths, const std::string& notice, bool isLast,
                                    Delegate<void()> done) {
        StartSequence(std::move(owner));
        titleText->SetText(GetLocalizedString(isLast ? "AmberFieldsAllGone" : "AmberFieldsNoticeTitle"));
        onDone = std::move(done);
        wreathCountText->SetText(Format(GameSettings().AmberFieldsWreathCountTextStr(), wreaths));
        symbolRemovalText->SetText(Markup(notice));
        Begin();
    }

protected:
    Rows CreateTimetable() override {
        return {{Step::Message, At(0), Visible(symbolRemovalPopupAnimator, true)},
                {Step::Message, At(0.5), Ready()},
                {Step::Finish, At(0), Visible(symbolRemovalPopupAnimator, false)},
                {Step::Finish, At(0.5), Done()}};
    }
    void ExecuteOnSequenceCompleteLogic() override { std::exchange(onDone, {})(); }

private:
    Delegate<void()> onDone;

    Ref<Animator> symbolRemovalPopupAnimator;
    Ref<Label> titleText, wreathCountText, symbolRemovalText;

    FIELDS(AmberFieldsSymbolRemovalSequence, BaseSlotGameUISequenceView, symbolRemovalPopupAnimator, titleText, wreathCountText,
           symbolRemovalText)
};

// The more wreath symbols the free game collects, the fewer low-paying symbols are left on its reels.
class AmberFieldsMachineView : public CollectingMachineView {
public:
    void PreOnAllReelsStopped() override {
        AnimateSpecialSymbols();
        if (!ShouldCollect()) {
            if (IsInFreeGame()) ShowCounter();
            return Base::PreOnAllReelsStopped();
        }
        countBefore = ShownCount();
        AudioUtils::PlayAudioClip(GameSettings().AmberFieldsWreathLandSoundId());
        RingWreaths(true);
        const auto collect = [this] {
            RingWreaths(false);
            Base::PreOnAllReelsStopped();
        };
        const bool decides = countBefore == 0 || !GetRemovedSymbolList().IsEmpty();
        CallAfter(decides ? LongLeadSeconds : LeadSeconds, Hold("the wreaths", {this, collect}));
        NoteProgress();
    }

protected:
    int CollectedCount() const override { return Record() ? Record()->CollectionCount : 0; }

    // Collected wreaths remove the low-paying symbols from the reels, one after the other. Once the last of these is gone, wreaths no
    // longer fly to the counter, as they change nothing any more.
    bool ShouldCollect() const override {
        return Base::ShouldCollect() &&
               GameSettings().AmberFieldsWreathThresholdList().Any([&](int threshold) { return ShownCount() < threshold; });
    }

    void OnCollectionCompleted(Delegate<void()> done) override {
        const std::string notice = GetRemovalInfoString(GetRemovedSymbolList());
        if (notice.empty()) return Base::OnCollectionCompleted(done);
        const bool isLast = CollectedCount() >= GameSettings().AmberFieldsWreathThresholdList().Last();
        symbolRemovalSequence->StartSymbolRemovalSequence(this, CollectedCount(), notice, isLast,
                                                          {this, [=, this] { Base::OnCollectionCompleted(done); }});
    }

private:
    // How long the player sees the wreaths on the reels before they fly to their counter. The longer time is for the first wreaths of a
    // free game, and for those that reach the next goal, which removes a symbol from the reels.
    static constexpr float LeadSeconds = 0.5f, LongLeadSeconds = 2;

    Ptr<const AmberFieldsSlotDataSTO> Record() const { return Data<AmberFieldsSlotDataSTO>(); }

    // Animates the wreaths, and the scatters if there are enough of them to win free spins.
    void AnimateSpecialSymbols() {
        SymbolViews scatters;
        for (const auto& reel : Reels())
            for (const auto& view : reel->CurrentResultSymbols()) {
                if (view->IsScatterSymbol()) scatters.Add(view);
                else if (view->SymbolId() == GameSettings().AmberFieldsCollectionSymbolId()) view->ToggleAnimation(true);
            }
        const auto& settings = GameSettings();
        if (scatters.Count() < (IsInFreeGame() ? settings.AmberFieldsExtraSpinsTrigger() : settings.AmberFieldsFreeSpinsMinTrigger()))
            return;
        AudioUtils::PlayAudioClip(settings.AmberFieldsTurkeyLandSoundId());
        for (const auto& view : scatters) view->ToggleAnimation(true);
    }

    // With `isRinging`, lets the wreaths leap and swing like bells, and darkens all symbols that aren't animated. Without, ends both.
    void RingWreaths(bool isRinging) {
        for (const auto& view : ResultSymbols(Reels()))
            if (view->SymbolId() == GameSettings().AmberFieldsCollectionSymbolId()) view->Ring(isRinging);
            else view->ToggleDim(isRinging && !view->IsAnimating());
    }

    // The sprites of the symbols that this spin has removed from the reels. After the last free spin there are none.
    List<std::string> GetRemovedSymbolList() const {
        const List<int>& thresholds = GameSettings().AmberFieldsWreathThresholdList();
        const List<std::string>& sprites = GameSettings().AmberFieldsSymbolRemovalSpritesList();
        List<std::string> removed;
        if (Record()->NumberOfFreeSpins == 0) return removed;
        for (int i = 0; i < std::min(thresholds.Count(), sprites.Count()); ++i)
            if (countBefore < thresholds[i] && thresholds[i] <= CollectedCount() && !removed.Contains(sprites[i])) removed.Add(sprites[i]);
        return removed;
    }

    static std::string GetRemovalInfoString(const List<std::string>& removed) {
        if (removed.IsEmpty()) return "";
        const List<std::string> symbols =
            removed.Select([](const std::string& sprite) { return Format(GameSettings().AmberFieldsSymbolInTextStr(), sprite); });
        const bool isOne = symbols.Count() == 1;
        return Text::Join(symbols, " " + GetLocalizedString("AmberFieldsAndJoin") + " ") + " " +
               GetLocalizedString(isOne ? "AmberFieldsIsRemovedFromReels" : "AmberFieldsAreRemovedFromReels");
    }

    int countBefore = 0; // how many wreaths the free game had collected before this spin

    Ref<AmberFieldsSymbolRemovalSequence> symbolRemovalSequence;

    FIELDS(AmberFieldsMachineView, CollectingMachineView, symbolRemovalSequence)
};

COMPONENT(AmberFieldsSymbolRemovalSequence)
COMPONENT(AmberFieldsMachineView)

}
