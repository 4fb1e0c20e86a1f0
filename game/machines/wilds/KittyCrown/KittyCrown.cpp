#include "game/casino/registry/Machine.h"
#include "game/machines/wilds/KittyCrown/KittyCrownLogic.h"
#include "game/machines/wilds/KittyCrown/KittyCrownReels.h"
#include "game/machines/wilds/KittyCrown/KittyCrownSettings.h"
#include "game/slots/blocks/PerBet.h"
#include "game/slots/blocks/RisingScale.h"
#include "game/slots/blocks/StickyMap.h"
#include "game/slots/machine/CollectWin.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::KittyCrown {

namespace KittyCrownConstants {
constexpr const char *KITY_ANIM_IDLE = "idle", *KITY_ANIM_FEATURE_IDLE = "FeatureIdle", *KITY_ANIM_WIN = "Win";
constexpr const char *KITY_ANIM_HIDE = "BaseFeaturEnd", *KITY_ANIM_APPEAR = "BaseFeatureStart";
constexpr float KITY_ANIM_HIDE_DUR = 0.83f, KITY_ANIM_WIN_DUR = 2, KITY_ANIM_APPEAR_DUR = 1.17f;
constexpr const char* RESPIN_GAME_NAME = "Respin";
constexpr float StickDelaySeconds = 0.5f, StickSeconds = 1;
}
using namespace KittyCrownConstants;

MACHINE(KittyCrown, KittyCrownBaseGameLogicController, KittyCrownFreeGameLogicController)

// The wilds are cats. They stick while respins or free spins are played. Another cat, `kittySkeleton`, sits beside the reels. It leaves
// before each message of the free game and returns afterwards.
class KittyCrownMachineView : public BaseSlotsMachineView {
public:
    void OnPopulate() override {
        Base::OnPopulate();
        UpdateNoWinSpinCounter();
        RestKitty(MachineMode::Base);
    }

    void OnBettingChanged() override {
        Base::OnBettingChanged();
        UpdateNoWinSpinCounter();
    }

    void ShowMode(MachineMode mode) override {
        if (IsResuming()) RestKitty(mode); // after a restart the cat is there at once; otherwise it returns when the mode's message closes
    }

    // A spin that wins respins, or is one, adds no coins to the balance by itself. After the last respin, `OnResultRenderCompleted` adds
    // those of all these spins together.
    bool ShouldRackMainWins() const override { return !IsWildRespin() && !Record()->IsLastRespin && Base::ShouldRackMainWins(); }

    void StartSpin() override {
        Base::StartSpin();
        TellRespins();
    }

    // In a respin, no reel turns longer to raise the hope for scatters, as they win nothing there.
    bool SetAnticipationSounds() override {
        if (!HasRespun()) return Base::SetAnticipationSounds();
        extendedReelSpinTimesArr.Clear();
        overrideReelStopSoundArr.Clear();
        return false;
    }

    void PreOnAllReelsStopped() override {
        UpdateNoWinSpinCounter();
        const auto goOn = Hold("the sticky wilds", {this, [this] {
                                                        DarkenReels(false);
                                                        Base::PreOnAllReelsStopped();
                                                    }});
        NoteProgress();
        const auto stick = [=, this] {
            const SymbolViews cats = StickCats();
            DarkenReels(Record()->IsRespinTriggered || !cats.IsEmpty());
            LandCats(cats, goOn, StickSeconds);
        };
        CallAfter(StickDelaySeconds, {this, stick});
    }

    void OnAllReelsStopped() override {
        if (Record()->AllWinnings() > 0) PlayKittyWinAnimation();
        Base::OnAllReelsStopped();
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        Base::RecordSpinResultAnalytics(HasRespun() ? RESPIN_GAME_NAME : featureGameType);
    }

    void OnResultRenderCompleted() override {
        Base::OnResultRenderCompleted();
        if (!IsInStandardGame()) return;
        TellRespins();
        if (Record()->IsLastRespin) CollectWin(*this, ResultsRenderer()->AccumulatedWinnings());
    }

    bool HasAutomaticRespins() const override { return true; }

    void StartFreeGameSequence() override {
        ToggleHyperBonusOffer(false);
        PlayKitty(KITY_ANIM_HIDE, KITY_ANIM_HIDE_DUR, Hold("the cat's exit", {this, [this] { Base::StartFreeGameSequence(); }}));
    }

    void OnFreeGamesSequenceComplete() override {
        if (IsResuming()) return Base::OnFreeGamesSequenceComplete();
        PlayKittyAppearAfterPopup(MachineMode::Free, {this, [this] { Base::OnFreeGamesSequenceComplete(); }});
    }

    void SwitchToFeatureEnded() override {
        PlayKitty(KITY_ANIM_HIDE, KITY_ANIM_HIDE_DUR, Hold("the cat's exit", {this, [this] { Base::SwitchToFeatureEnded(); }}));
    }

    void OnFeatureCompleteSequenceEnded() override {
        PlayKittyAppearAfterPopup(MachineMode::Base, {this, [this] { Base::OnFeatureCompleteSequenceEnded(); }});
    }

    void ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) override {
        Base::ResumeGameSession(reply);
        LandCats(StickCats(), {}, 0);
        UpdateNoWinSpinCounter();
    }

protected:
    void AdoptRecord(const PurchaseReply& reply) override {
        Base::AdoptRecord(reply);
        UpdateNoWinSpinCounter();
    }

private:
    Ptr<const KittyCrownSlotDataSTO> Record() const { return Data<KittyCrownSlotDataSTO>(); }
    // Whether wilds stay on the reels for the next spin.
    bool IsWildRespin() const { return Run().left > 0; }
    bool HasRespun() const { return !IsInFreeGame() && Run().hasBegun; }

    void UpdateNoWinSpinCounter() {
        const int lost = PerBet::Find(Record()->KCState.KCState, *ActiveController())->NoWinSpins;
        consNoWinSpinsText->SetText(ToText(lost));
        counter->SetBool("IsFull", lost >= lostSpins);
    }

    // Darkens all symbols while new wilds light up one by one. A fish, the symbol that wins respins, stays bright and swings meanwhile.
    void DarkenReels(bool areDark) {
        const bool isCalling = areDark && Record()->IsRespinTriggered;
        for (const auto& symbol : ResultSymbols(Reels())) {
            const bool isFish = symbol->SymbolId() == GameSettings().KittyCrownFishSymbolId();
            symbol->ToggleDim(areDark && !(isCalling && isFish));
            if (!isFish || symbol->IsAnimating() == isCalling) continue;
            symbol->Ring(isCalling);
            symbol->ToggleAnimation(isCalling);
        }
    }

    // Shows the hint about respins while respins are played. In the free game wilds stick, too, but there are no respins.
    void TellRespins() {
        baseHintText->SetText(GetLocalizedString(IsWildRespin() && !IsInFreeGame() ? "KittyCrownRespinHint" : "KittyCrownBaseHint"));
    }

    SymbolViews StickCats() const {
        return StickyMap(Reels()).Stick(Record()->KCState.WildStickyLocations, GameSettings().KittyCrownWildSymbolId());
    }

    void LandCats(const SymbolViews& cats, Delegate<void()> onComplete, float secondsEach) {
        const Sequence landings = Sequence::New(this);
        scale.Begin(secondsEach > 0 ? cats.Count() : 0);
        for (const auto& wild : cats) {
            const auto land = [this, wild] {
                scale.Next();
                if (!wild->OwnerReelView()->IsSpinning())
                    wild->OwnerReelView()->CurrentResultSymbols()[wild->ResultIndex()]->ToggleImage(false);
                wild->ToggleDim(false);
                Cast<KittyCrownReelSymbolView>(wild)->Land(true);
            };
            wild->ToggleDim(true);
            landings.AppendCallback({this, land}).AppendInterval(secondsEach);
        }
        landings.AppendCallback(std::move(onComplete));
    }

    void RestKitty(MachineMode mode) {
        kittySkeleton->Play(mode == MachineMode::Free ? KITY_ANIM_FEATURE_IDLE : KITY_ANIM_IDLE, {}, {}, true);
    }

    // Plays the cat's animation, and calls `then` after `seconds`. If an earlier animation is still playing, its `then` is never called.
    void PlayKitty(const char* animation, float seconds, Delegate<void()> then) {
        kittySkeleton->Play(animation);
        kittyMove.Stop();
        kittyMove = CallAfter(seconds, std::move(then));
    }

    void PlayKittyWinAnimation() {
        PlayKitty(KITY_ANIM_WIN, KITY_ANIM_WIN_DUR, {this, [this] { RestKitty(CurrentMode()); }});
    }

    void PlayKittyAppearAfterPopup(MachineMode mode, Delegate<void()> step) {
        const auto goOn = Hold("the cat's return", std::move(step));
        const auto rest = [=, this] {
            RestKitty(mode);
            goOn();
        };
        PlayKitty(KITY_ANIM_APPEAR, KITY_ANIM_APPEAR_DUR, {this, rest});
    }

    Running kittyMove;
    RisingScale scale;

    Ref<Skeleton4AnimationControllerComponent> kittySkeleton;
    Ref<Label> consNoWinSpinsText, baseHintText;
    // Shows how many spins in a row the player has lost. Its parameter "IsFull" is true once there are `lostSpins` of them, as the next
    // spin then wins respins.
    Ref<Animator> counter;
    int lostSpins = 0;

    FIELDS(KittyCrownMachineView, BaseSlotsMachineView, kittySkeleton, consNoWinSpinsText, baseHintText, counter, lostSpins)
};

COMPONENT(KittyCrownMachineView)

}
