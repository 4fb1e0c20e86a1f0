#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/kit/AnnouncementView.h"
#include "game/machines/wilds/LassoRunDeluxe/LassoRunDeluxeLogic.h"
#include "game/machines/wilds/LassoRunDeluxe/LassoRunDeluxeSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/blocks/StickyMap.h"

namespace Com::Velquor::Corvane::LassoRunDeluxe {

namespace {

constexpr const char* HeldWildId = "LRD_W3";
constexpr float FlightSeconds = 0.5f, RestSeconds = 1, LastRestSeconds = 0.5f;

bool SellsWildFeature(int option) { return option == 2 || option == 3; }

}

MACHINE(LassoRunDeluxe, LassoRunDeluxeBaseGameLogicController, LassoRunDeluxeFreeGameLogicController)
CONFIG_TABLE(LassoRunDeluxeRevealWeights, LassoRunDeluxeRevealWeightsVO)
CONFIG_TABLE(LassoRunDeluxeWildReelsWeights, LassoRunDeluxeWildReelsWeightsVO)
CONFIG_TABLE(LassoRunDeluxeHeldWildsWeights, LassoRunHeldWildsWeightsVO)
CONFIG_TABLE(LassoRunDeluxeWildTransformWeights, LassoRunHeldWildTrasnformWeightsVO)
CONFIG_TABLE(LassoRunDeluxeHBWildsReelsWeights, LassoRunDeluxeHBWildReelsWeightsVO)
CONFIG_TABLE(LassoRunDeluxeHBHeldWildsWeights, LassoRunDeluxeHBHeldWildsWeightsVO)

// The machine's view. A dream catcher shoots wilds onto the turning reels, where they are held during respins. In the free game, scatters
// are held.
class LassoRunDeluxeMachineView : public BaseSlotsMachineView {
public:
    std::string AnticipationSoundPrefix() const override { return GameSettings().LassoRunDeluxeScatterLandSoundIdPrefix(); }

    bool HasAutomaticRespins() const override { return true; }

    void ShowMode(MachineMode mode) override {
        ToggleHyperBonusOffer(mode == MachineMode::Base);
        DreamCatcherAnimatior->SetBoolIfActive("Transform", mode == MachineMode::Respins);
    }

    void StartSpin() override {
        if (IsInFreeGame() && Record()->CurrentSpin == 0) {
            ClearStickys();
            UpdateStickys(true);
        }
        if (IsInStandardGame() && Run().left < 1) ClearStickys();
        Base::StartSpin();
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        if (!Record()->IsWildInitialSpin || Record()->HeldWildsLocations.empty()) return Base::OnSpinResultReadyEvent(event);
        ApplyMode(MachineMode::Respins);
        Start(ShootWilds(Hold("the gold orbs", {this, [=, this] { Base::OnSpinResultReadyEvent(event); }})));
    }

    void OnAllReelsStopped() override {
        if (IsInStandardGame() && Run().left > 0) UpdateStickys(false);
        Base::OnAllReelsStopped();
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (!Record()->HasWildFeature() || Record()->IsWildInitialSpin) return Base::RecordSpinResultAnalytics(featureGameType);
        RecordSpinResultAnalyticsWithGameId(ActiveSlotsConfigVO()->Id + "_RESPIN", "RESPIN");
    }

    void OnResultRenderCompleted() override {
        const int left = Run().left;
        if (IsInStandardGame() && left > 0) {
            additionalRespinSequence->Announce(
                this, Format(GetLocalizedString(left == 1 ? "LassoRunDeluxeLastRespin" : "LassoRunDeluxeRespinsLeft"), left),
                Hold("the respin's message", {this, [this] { Base::OnResultRenderCompleted(); }}));
        } else if (IsInStandardGame() && Run().IsOver()) {
            featureEndSequence->AnnounceWin(this, GetLocalizedString("LassoRunDeluxeFeatureEnd"), Record()->AccumulatedWinnings,
                                            Hold("the wild feature's end", {this, &LassoRunDeluxeMachineView::EndWildFeature}));
        } else {
            Base::OnResultRenderCompleted();
        }
    }

    void OnAdditionalGamesSequenceComplete() override {
        Base::OnAdditionalGamesSequenceComplete();
        UpdateStickys(true);
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        if (!Record()->HeldWildsLocations.empty()) UpdateStickys(false);
        if (Run().left > 0) ApplyMode(MachineMode::Respins);
    }

protected:
    void StartBought(int option) override {
        if (!SellsWildFeature(option)) return Base::StartBought(option);
        ClearStickys();
    }

private:
    Ptr<const LassoRunDeluxeSlotDataSTO> Record() const { return Data<LassoRunDeluxeSlotDataSTO>(); }

    void Stick(std::string_view cells) {
        for (const auto& wild : StickyMap(Reels()).Stick(cells, HeldWildId))
            wild->OwnerSceneObject().Find("regularSymbolContainer")->Get<Animator>()->SetTrigger("Land");
    }

    void UpdateStickys(bool isScatter) {
        if (isScatter) Stick(Record()->ScatterLocations);
        Stick(Record()->HeldWildsLocations);
        Stick(Record()->GoldOrbsLocations);
    }

    // Puts ordinary wilds onto the reels in place of the held ones, so that they roll away with the next spin.
    void ClearStickys() {
        const StickyMap held(Reels());
        for (const Cell cell : held.Cells())
            Reels()[cell.col]->SwapSymbol(cell.row + 1, ActiveSlotsConfigVO()->WildSymbolsVOs().First()->Id, true);
        held.Release();
    }

    Routine ShootWilds(Delegate<void()> done) {
        AudioUtils::PlayAudioClip(GameSettings().LassoRunDeluxeEnergyMistLoopSoundId());
        const List<Cell> held = Rules::CellText::Read(Record()->HeldWildsLocations);
        RisingScale scale;
        scale.Begin(held.Count());
        for (int col = 0; col < Reels().Count(); ++col)
            for (int row = 0; row < Reels()[col]->NumberOfDisplayedSymbols(); ++row) {
                if (!held.Contains({col, row})) continue;
                Answer<> landed;
                EjectedGoldOrb({col, row}, landed);
                co_await landed;
                GoldOrbVfxAnimator->SetBool("OrbState", false);
                Stick(Rules::CellText::Write({{col, row}}));
                scale.Next();
                co_await Seconds{RestSeconds};
            }
        co_await Seconds{LastRestSeconds};
        AudioUtils::StopAudioClip(GameSettings().LassoRunDeluxeEnergyMistLoopSoundId());
        done();
    }

    void EjectedGoldOrb(Cell cell, Delegate<void()> onLanded) {
        NoteProgress();
        const Ref<SceneObject> orb = &GoldOrbVfxAnimator->OwnerSceneObject();
        orb->SetWorldPosition(DreamCatcherAnimatior->OwnerSceneObject().WorldPosition() - Vec2{0, 0.1f});
        orb->SetScale(0.6f);
        GoldOrbVfxAnimator->SetBool("OrbState", true);
        DreamCatcherAnimatior->SetTrigger("Shoot");
        AudioUtils::PlayAudioClip(GameSettings().LassoRunDeluxeWildLaunchSoundId());
        const Vec2 target = Reels()[cell.col]->GetImageWorldRect(cell.row).Center() - Vec2{0, 0.25f};
        Tween::MoveWorld(orb, target, FlightSeconds).Ease(Ease::OutSine);
        Tween::Scale(orb, 1, FlightSeconds).OnComplete(std::move(onLanded));
    }

    void EndWildFeature() {
        ApplyMode(MachineMode::Base);
        Base::OnResultRenderCompleted();
    }

    Ref<AnnouncementView> additionalRespinSequence, featureEndSequence;
    Ref<Animator> DreamCatcherAnimatior, GoldOrbVfxAnimator;

    FIELDS(LassoRunDeluxeMachineView, BaseSlotsMachineView, additionalRespinSequence, featureEndSequence, DreamCatcherAnimatior,
           GoldOrbVfxAnimator)
};

// The popup that sells the machine's features. For those in which a dream catcher shoots wilds onto the reels, it adds "_WILDFEATURE" to
// the game's id in analytics.
class LassoRunDeluxeHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    void DescribePurchase(std::string& gameId, int&) const override {
        if (selectedButton && SellsWildFeature(selectedButton->HyperBonusIndex())) gameId += "_WILDFEATURE";
    }

    FIELDS(LassoRunDeluxeHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(LassoRunDeluxeMachineView)
COMPONENT(LassoRunDeluxeHyperBonusPopupView)

}
