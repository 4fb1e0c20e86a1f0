#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/keeps/LotusNights/LotusNightsSettings.h"
#include "game/machines/keeps/LotusNights/LotusNightsSlotDataSTO.h"
#include "game/machines/keeps/PlayOrKeepMachineView.h"
#include "game/machines/kit/sidebet/LevelWilds.h"

namespace Com::Velquor::Corvane::LotusNights {

constexpr char LotusWild[] = "LN_Wild{0}X";
MACHINE(LotusNights, WithLevelWilds<PlayOrKeepLogic, LotusWild>, WithLevelWilds<SideBetFreeLogic<>, LotusWild>)

PLAIN_ROW(LotusNightsBonusGamePayVO, BonusGamePayVO)
CONFIG_TABLE(LotusNightsBonusGamePays, LotusNightsBonusGamePayVO)

// Lotuses that land are collected on a meter. At each of its four tiers, the player can play a bonus game. In the free game, crescent moons
// fill another meter, which adds spins.
class LotusNightsMachineView : public PlayOrKeepMachineView {
public:
    static constexpr float refreshDelay = 1;

    void ShowMode(MachineMode mode) override {
        Base::ShowMode(mode);
        if (mode == MachineMode::Free) RefreshMoons();
    }

    // Shows on a meter how many moon symbols the free game has collected, and then calls `done`. If the number hasn't changed, calls `done`
    // at once.
    void RefreshMoons(Delegate<void()> done = {}) {
        const int moons = Data<LotusNightsSlotDataSTO>()->FreeGameExtraSpinSymbolCount;
        if (LightMoons(moons == 0 ? "Clean" : Format("{0}Alive", moons))) CallAfter(refreshDelay, std::move(done));
        else done();
    }
    void FillMoons() { LightMoons("3Alive"); }

protected:
    Pays BonusGamePays() const override { return PaysOf<LotusNightsBonusGamePayVO>(); }

private:
    bool LightMoons(const std::string& animation) {
        if (std::exchange(currentAnimation, animation) == animation) return false;
        for (const auto& moon : GetSymbolViewsInResult(GameSettings().LotusNightsBonusExtraFreeSpinSymbolId())) moon->ToggleAnimation(true);
        accumulationMeterSkeleton->Play(animation);
        return true;
    }

    std::string currentAnimation;

    Ref<BaseSkeletonAnimationControllerComponent> accumulationMeterSkeleton;

    FIELDS(LotusNightsMachineView, PlayOrKeepMachineView, accumulationMeterSkeleton)
};

// Shows new moons on their meter before the wins. If the meter gets full, that is shown just before the message about extra spins.
class LotusNightsResultsRenderer : public PlayOrKeepResultsRenderer {
protected:
    void ExecutePreHighlightAll() override {
        if (!Machine()->IsInFreeGame() || Machine()->IsExtraSpinsAwarded()) return Base::ExecutePreHighlightAll();
        Lotuses()->RefreshMoons(Continuation());
    }

    // Lights all three moons before the message about the extra spins opens, as it would hide them.
    void ExecuteAdditionalSpinsSequence() override {
        if (!Machine()->IsExtraSpinsAwarded()) return Base::ExecuteAdditionalSpinsSequence();
        Lotuses()->FillMoons();
        CallAfter(LotusNightsMachineView::refreshDelay,
                  Machine()->Hold("the third moon", {this, [this] { Base::ExecuteAdditionalSpinsSequence(); }}));
    }

    void OnAdditionalSpinSequenceCompleted() override {
        if (Machine()->IsInFreeGame()) Lotuses()->RefreshMoons();
        Base::OnAdditionalSpinSequenceCompleted();
    }

private:
    Ref<LotusNightsMachineView> Lotuses() const { return Cast<LotusNightsMachineView>(parentMachineView); }

    FIELDS(LotusNightsResultsRenderer, PlayOrKeepResultsRenderer)
};

// A reel that plays a sound if it stops with a moon.
class LotusNightsReelView : public SideBetReelView {
protected:
    void StartBounceSequence() override {
        const auto& settings = GameSettings();
        if (ActiveController()->NumberOfSymbolInLastSpin(settings.LotusNightsBonusExtraFreeSpinSymbolId(), ReelNumber()) > 0)
            AudioUtils::PlayAudioClip(settings.LotusNightsExtraSpinAttentionSoundId());
        Base::StartBounceSequence();
    }

    FIELDS(LotusNightsReelView, SideBetReelView)
};

COMPONENT(LotusNightsMachineView)
COMPONENT(LotusNightsResultsRenderer)
COMPONENT(LotusNightsReelView)

}
