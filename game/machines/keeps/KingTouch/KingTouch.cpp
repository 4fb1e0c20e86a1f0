#include "engine/animation/Animator.h"
#include "engine/core/text/Text.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/KingTouch/KingTouchMeter.h"
#include "game/machines/keeps/KingTouch/KingTouchSettings.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/machines/kit/sidebet/LevelWilds.h"

namespace Com::Velquor::Corvane::KingTouch {

constexpr char KingsWild[] = "KT_WR_{0}";

// The logic of the free game. A symbol that golden hands have turned to gold is wild until the free game ends.
class KingTouchFreeGameLogicController : public WithLevelWilds<SideBetFreeLogic<>, KingsWild> {
public:
    using WithLevelWilds::WithLevelWilds;

protected:
    void Replace(Shown& shown) const override {
        WithLevelWilds::Replace(shown);
        const auto data = Data<KingTouchSlotDataSTO>();
        if (data && data->CollectedSymbols.Any([&](const std::string& touched) { return Text::Contains(touched, shown.Id()); }))
            shown.As(shown.Id() + "_W");
    }
};

MACHINE(KingTouch, WithLevelWilds<PlayOrKeepLogic, KingsWild>, KingTouchFreeGameLogicController)

PLAIN_ROW(KingTouchBonusGamePayVO, BonusGamePayVO)
CONFIG_TABLE(KingTouchBonusGamePays, KingTouchBonusGamePayVO)

// Roses that land are collected on a meter. At each of its four tiers, the player can play a bonus game. In the free game, golden hands
// fill another meter, which adds spins and turns symbols to gold.
class KingTouchMachineView : public PlayOrKeepMachineView {
public:
    static constexpr int ExtraSpinSounds = 3;
    static constexpr float ExtraSpinSeconds = 0.6f;

    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        if (mode == MachineMode::Free) efsMeterView->Refresh(this);
    }

    // The symbol that adds spins: in the bonus game each star, in the free game three golden hands together.
    std::string EFSSymbolId() const {
        return Logic().IsBonusSpin() ? GameSettings().KingTouchExtraSpinSymbolId() : GameSettings().KingTouchExtraFreeSpinSymbolId();
    }

protected:
    Pays BonusGamePays() const override { return PaysOf<KingTouchBonusGamePayVO>(); }

    void PopulateReels() override {
        Base::PopulateReels();
        sets.Add(BaseSet, Reels(), reelsContainer, baseMachineFit);
        sets.Add("Free", Reels(), freeGameReelsContainer, freeMachineFit);
    }

    void UpdateBonusGameBadge(BonusTier tier) override {
        for (const auto& badge : tierBadges) badge->Get<Animator>()->SetTriggerIfActive("Attention");
        Base::UpdateBonusGameBadge(tier);
    }

    SymbolViews SymbolsToCollect() const override {
        SymbolViews landed = Base::SymbolsToCollect();
        for (const auto& hand : GetSymbolViewsInResult(EFSSymbolId())) {
            const auto isBeside = [&](const auto& other) { return other->OwnerReelView() == hand->OwnerReelView(); };
            if (!IsInFreeGame() || !landed.Any(isBeside)) landed.Add(hand);
        }
        return landed;
    }

    void Collect(const SymbolViews& symbols, Delegate<void()> done) override {
        const auto addsSpins = [id = EFSSymbolId()](const auto& view) { return view->Symbol()->Id() == id; };
        const SymbolViews extras = symbols.Where(addsSpins), others = symbols.Where([&](const auto& view) { return !addsSpins(view); });
        const Delegate<void()> next{this, [=, this] { IsInFreeGame() ? CollectHands(extras, 1, done) : CollectExtraSpins(extras, done); }};
        if (others.IsEmpty()) next();
        else Base::Collect(others, next);
    }

    void RecordBonusGame(const std::string& tier, int collected) override {
        RecordSpinResultWith([&](FinishedSpin& spin) {
            spin.gameId += "_BONUS";
            spin.featureGameType = tier;
            spin.win = Record()->BonusGameReward;
            spin.jackpotWin = spin.finalBet = spin.finalWin = 0;
            spin.progressiveVOId.clear();
            spin.isHyperBonus = false;
            spin.bingoDroppedNumbers.reset();
            spin.extraParams = Format("Ac={0}", collected);
        });
    }

private:
    // Lets the golden hands, which add free spins, fly to their meter, one after another. If a hand fills the meter, the next one waits
    // until the new spins have been announced.
    void CollectHands(const SymbolViews& hands, int number, const Delegate<void()>& done) {
        if (number > hands.Count()) return done();
        const Sequence steps = Sequence::New(this);
        AppendExtra(steps, hands[number - 1], number, efsMeterView->GetAvailableEfsLocation());
        const Delegate<void()> next{this, [=, this] { CollectHands(hands, number + 1, done); }};
        steps.AppendCallback({this, [=, this] { efsMeterView->Collect(this, next); }});
    }

    void CollectExtraSpins(const SymbolViews& symbols, const Delegate<void()>& done) {
        const Sequence steps = Sequence::New(this);
        const int before = Record()->RemainingBonusGameSpins - Record()->AwardedExtraBonusSpins;
        int number = 0;
        for (const auto& symbol : symbols) {
            AppendExtra(steps, symbol, ++number, bonusNumberOfSpinsText->OwnerSceneObject().WorldPosition());
            steps.AppendCallback({this, [=, this] { SetBonusGameNumberOfSpins(before + number); }}).AppendInterval(ExtraSpinSeconds);
        }
        steps.AppendCallback(done);
    }

    void AppendExtra(const Sequence& steps, const Ref<BaseReelSymbolComponent>& symbol, int number, Vec2 place) {
        const std::string ending = ToText(std::min(number, ExtraSpinSounds));
        steps.AppendInterval(2 * pauseSeconds);
        AppendFlight(steps, symbol, place, GameSettings().KingTouchTrailEFSStartSoundIdPrefix() + ending);
        steps.AppendCallback({this, [=] { AudioUtils::PlayAudioClip(GameSettings().KingTouchTrailEFSLandSoundIdPrefix() + ending); }});
    }

    Ref<SceneObject> baseMachineFit, freeMachineFit, freeGameReelsContainer;
    Ref<KingTouchEFSMeterView> efsMeterView;

    FIELDS(KingTouchMachineView, PlayOrKeepMachineView, baseMachineFit, freeMachineFit, freeGameReelsContainer, efsMeterView)
};

// Announces no extra spins, as the player has already seen them when the hands or the stars were collected.
class KingTouchResultsRenderer : public PlayOrKeepResultsRenderer {
protected:
    void ExecuteAdditionalSpinsSequence() override { Advance(); }

    // Celebrates no symbols in the free game, as those that count were already animated when they were collected.
    SymbolViews FeatureSymbols() const override { return parentMachineView->IsInFreeGame() ? SymbolViews() : Base::FeatureSymbols(); }

    FIELDS(KingTouchResultsRenderer, PlayOrKeepResultsRenderer)
};

// A reel that plays a sound if it stops with a symbol to collect.
class KingTouchReelView : public SideBetReelView {
protected:
    void StartBounceSequence() override {
        KingTouchMachineView& machine = *Cast<KingTouchMachineView>(OwnerMachineView());
        const auto has = [&](const std::string& id, int reel) { return ActiveController()->NumberOfSymbolInLastSpin(id, reel) > 0; };
        if (has(machine.EFSSymbolId(), ReelNumber()))
            AudioUtils::PlayAudioClip(GameSettings().KingTouchAttentionEFSSoundIdPrefix() + ToText(ReelNumber() - machine.UseBonusReels()));
        if (const std::string rose = machine.Logic().CollectSymbolId(); has(rose, ReelNumber())) {
            int reelsWithRoses = 0;
            for (int reel = 0; reel <= ReelNumber(); ++reel) reelsWithRoses += has(rose, reel);
            AudioUtils::PlayAudioClip(GameSettings().KingTouchAttentionAccSoundIdPrefix() + ToText(std::min(reelsWithRoses, 5)));
        }
        Base::StartBounceSequence();
    }

    FIELDS(KingTouchReelView, SideBetReelView)
};

COMPONENT(KingTouchMachineView)
COMPONENT(KingTouchResultsRenderer)
COMPONENT(KingTouchReelView)

}
