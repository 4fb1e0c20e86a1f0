/*
 * Runs the free game of a slot machine with wild reels, a frame that turns, and a meter for
 * apples. The logic controller replaces symbols while the reels show them. The machine view owns
 * both sets of reels and hands its meter to the other views. After a spin, the results renderer
 * sends the landed apples to that meter, and the extra-spins view shows it full before it moves on
 * to the next level. They all read the spin's `GildedBoughSlotDataSTO`.
 */
#include "engine/render/Material.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/meters/GildedBough/GildedBoughMeterView.h"
#include "game/machines/meters/GildedBough/GildedBoughSettings.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/ReelSets.h"
#include "game/slots/reels/ResultSymbols.h"
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane::GildedBough {

// Each row names up to three wild reels and their multiplier. `Replace` picks the row by the
// spin's `WildVoId`.
CONFIG_TABLE(GildedBoughWildsValues, GildedBoughWildValueVO)

// In each free spin some reels are all wild, and show their multiplier.
class GildedBoughFreeGameLogicController : public BaseFreeGameLogicController {
public:
    using BaseFreeGameLogicController::BaseFreeGameLogicController;

    void RequestSpin() override {
        // Set before the base call, so that a reply handled within that call would still leave the
        // flag false.
        isReplyAwaited = true;
        BaseFreeGameLogicController::RequestSpin();
    }
    void OnSpinResultReceived(const Ptr<BaseSlotDataSTO>& spinData, const Ptr<SlotReelSetVO>& presetReelSetVO) override {
        // Cleared first, so that symbols replaced while the base class handles the result already
        // follow the new row.
        isReplyAwaited = false;
        BaseFreeGameLogicController::OnSpinResultReceived(spinData, presetReelSetVO);
    }

protected:
    // As soon as the reply has come, a wild reel shows nothing but wilds, also while it turns.
    void Replace(Shown& shown) const override {
        // Until the reply comes, the record can only belong to an earlier spin, so its wild reels
        // must not be shown. An empty id means that no reel is wild.
        const std::string& id = Data<GildedBoughSlotDataSTO>()->WildVoId;
        const auto wilds = id.empty() || isReplyAwaited ? nullptr : GameEngine::GetVO<GildedBoughWildValueVO>(id);
        // `IsWild` takes a column counted from 0 and compares it with reels counted from 1: a
        // `Reel1Index` of 2 matches column 1. A multiplier of 3 then gives the symbol "GIB_W3X".
        if (wilds && wilds->IsWild(shown.Col())) shown.As(Format("GIB_W{0}X", wilds->Multiplier));
    }

private:
    // Starts as false, so that a resumed free game shows its wild reels before any new spin is
    // requested.
    bool isReplyAwaited = false;
};

MACHINE(GildedBough, GildedBoughFreeGameLogicController)

// For the free game, the frame with the reels turns around. Its other side has longer reels, and is covered with snow.
class GildedBoughMachineView : public BaseSlotsMachineView {
public:
    // `AnimateSnow` reads the first snow image without a check, so the list must not be empty.
    bool IsValidComponent() override { return snowShader.Count() == 4 && Base::IsValidComponent(); }

    const Ref<GildedBoughAccumulationMeterView>& Meter() const { return accumulationMeterView; }

    void OnPopulate() override {
        Base::OnPopulate();
        faces.Use(MachineMode::Base);
    }

    // Changes the reels at once if a free game is resumed. Otherwise `TurnTo` changes them while the frame turns.
    void ShowMode(MachineMode mode) override {
        if (IsResuming()) faces.Use(mode);
    }

    // Both ways end in `StartFreeSpins`, which calls the base method. Without a resume, that call
    // waits until the frame has turned.
    void OnFreeGamesSequenceComplete() override {
        if (IsResuming()) StartFreeSpins();
        else Start(TurnTo(MachineMode::Free, 2, Hold("the frame's turn", {this, [this] { StartFreeSpins(); }})));
    }

    void SwitchToStandardGame() override {
        // The snow takes twice as long to fade as the frame takes to turn, so it is still fading
        // when the base class switches the game.
        AnimateSnow(3, 0);
        accumulationMeterView->OnBackToBaseGame();
        Start(TurnTo(MachineMode::Base, 1.5f, Hold("the frame's return", {this, [this] { Base::SwitchToStandardGame(); }})));
    }

    std::string FreeGameOutroLoopSoundId() const override { return OwnSetting("FreeGameOutroSoundId"); }

protected:
    void PopulateReels() override {
        Base::PopulateReels();
        faces.Add("Base", Reels(), reelsContainer, container3x3);
        // The free game's reels come from its own controller and have their own container, so
        // `faces` can change sets without building reels again.
        faces.Add("Free", *FreeGameLogicController(), longReelsContainer, container3x5);
    }

private:
    void StartFreeSpins() {
        AnimateSnow(4, 1);
        accumulationMeterView->StartFreeGame();
        // `StartFreeGame` has just set the idle states of a new game. A resumed game may already
        // have apples and more wild reels, so its record must be applied after that call, or the
        // idle states would replace it.
        if (const auto data = BaseSlotsMachineView::Data<GildedBoughSlotDataSTO>(); data && IsResuming()) {
            accumulationMeterView->UpdateMeter(*data);
            accumulationMeterView->UpdateDragonsIdleState(*data);
        }
        // Names the base class explicitly. A plain call would reach the override above and start
        // the turn again.
        Base::OnFreeGamesSequenceComplete();
    }

    // Turns the frame, and changes the reels halfway, when only its edge can be seen.
    Routine TurnTo(MachineMode mode, float seconds, Delegate<void()> done) {
        const Delegate<void(float)> turn{this, [this](float degrees) { frameContainer->SetLocalEulerAngles({0, degrees, 0}); }};
        Answer<> isAtEdge, hasTurned;
        // Speeds up toward the edge, and the second half slows down from it, so the two halves
        // look like one movement. With 2 seconds, each half takes 1.
        Tween::Value(0, 90, seconds / 2, turn).Ease(Ease::InQuad).OnComplete(isAtEdge);
        co_await isAtEdge;
        faces.Use(mode);
        // Goes on from -90 degrees, not from 90. The frame is edge-on at both angles, so the jump
        // can't be seen, and the new reels turn to the front without being mirrored.
        Tween::Value(-90, 0, seconds / 2, turn).Ease(Ease::OutQuad).OnComplete(hasTurned);
        co_await hasTurned;
        done();
    }

    void AnimateSnow(float seconds, float target) {
        const auto cover = [this](float power) {
            for (const auto& snow : snowShader) snow->GetMaterial()->SetFloat(Material::MaskPower, power);
        };
        // Two fades at once would both write the mask power, so the running one is stopped first.
        snowfall.Kill();
        // Starts from the present value, so an interrupted fade goes on without a jump. The first
        // image can speak for the others, since `cover` gives them all the same value.
        snowfall = Tween::Value(snowShader[0]->GetMaterial()->GetFloat(Material::MaskPower), target, seconds, {this, cover});
    }

    ReelSets faces{*this};
    Tween snowfall;

    Ref<SceneObject> longReelsContainer, frameContainer, container3x3, container3x5;
    List<Ref<Image>> snowShader;
    Ref<GildedBoughAccumulationMeterView> accumulationMeterView;

    FIELDS(GildedBoughMachineView, BaseSlotsMachineView, longReelsContainer, frameContainer, container3x3, container3x5, snowShader,
           accumulationMeterView)
};

// If apples, the scatters, have landed, animates them before the spin's wins are shown. In the free game they then fly to the meter.
class GildedBoughResultsRenderer : public BaseSlotSymbolsResultRenderer {
public:
    // Long enough for three flying apples: the third lands after 0.3 + 2 * 0.3 + 0.9 = 1.8
    // seconds.
    static constexpr float ApplesSeconds = 2;

protected:
    void ExecutePreHighlightAll() override {
        GildedBoughMachineView& machine = *Cast<GildedBoughMachineView>(parentMachineView);
        const SymbolViews apples = ResultScatters(machine.Reels());
        // Without apples, the base step runs at once. With apples it isn't called, and `goOn` ends
        // the step through `Advance`.
        if (apples.IsEmpty()) return Base::ExecutePreHighlightAll();

        for (const auto& apple : apples) apple->ToggleAnimation(true);
        AudioUtils::PlayAudioClip(GameSettings().GIBOrbShootSoundId());
        if (machine.IsInFreeGame()) {
            const auto data = machine.Data<GildedBoughSlotDataSTO>();
            // If extra spins were won, the count has reached the next level, and the meter would
            // look empty too early: with three apples to a level, 3 % 3 is 0.
            // `GildedBoughAdditionalSpinsView` then shows the full meter instead.
            if (!machine.IsExtraSpinsAwarded()) machine.Meter()->UpdateMeter(*data);
            machine.Meter()->Fetch(apples, *data);
        } else if (machine.IsFreeGameTriggered()) {
            CelebrateFeature();
        }
        const auto goOn = [this] {
            CalmFeatureSymbols();
            Advance();
        };
        CallAfter(ApplesSeconds, machine.Hold("the apples", ForThisStep({this, goOn})));
    }

    FIELDS(GildedBoughResultsRenderer, BaseSlotSymbolsResultRenderer)
};

// Announces what the player gets when a level of the meter is full of apples: extra spins, and perhaps one more reel that may be wild.
class GildedBoughAdditionalSpinsView : public BaseFreeGamesSequenceView {
public:
    using BaseFreeGamesSequenceView::StartSequence;
    void StartSequence(Ref<BaseSlotsMachineView> owner, std::int64_t games) override {
        // Comes first because it takes over `owner`, and `Record` and `Meter` below reach the
        // machine through `OwnerMachineView()`.
        Base::StartSequence(std::move(owner), games);
        gamesNumberText->SetText("+" + ToText(games));
        const int wildReels = Record()->WildReels;
        // Two wild reels select "2_wild_reels". A number above 3 falls back to "0_wild_reels".
        skeletonAnimationController->SetSkin(ToText(wildReels > 3 ? 0 : wildReels) + "_wild_reels");
        skeletonAnimationController->Play("Win");
        AudioUtils::PlayAudioClip(GameSettings().GildedBoughExtraSpinSoundId());
        Meter()->FillMeter(*Record());
    }

protected:
    void ExecuteOnSequenceCompleteLogic() override {
        // Takes the meter from full to the apples of the new level before the base class completes
        // the sequence.
        Meter()->UpdateMeter(*Record());
        Base::ExecuteOnSequenceCompleteLogic();
    }

private:
    Ptr<const GildedBoughSlotDataSTO> Record() const { return OwnerMachineView()->Data<GildedBoughSlotDataSTO>(); }
    Ref<GildedBoughAccumulationMeterView> Meter() const { return Cast<GildedBoughMachineView>(OwnerMachineView())->Meter(); }

    Ref<SkeletonAnimationControllerComponent> skeletonAnimationController;

    FIELDS(GildedBoughAdditionalSpinsView, BaseFreeGamesSequenceView, skeletonAnimationController)
};

COMPONENT(GildedBoughMachineView)
COMPONENT(GildedBoughResultsRenderer)
COMPONENT(GildedBoughAdditionalSpinsView)

}
