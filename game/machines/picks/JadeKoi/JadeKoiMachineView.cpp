#include "game/machines/picks/JadeKoi/JadeKoiMachineView.h"

namespace Com::Velquor::Corvane::JadeKoi {

// A coin that turns over and shows coins or extra spins on its back, until it has left the reel.
class JadeKoiReelSymbolView : public BaseReelSymbolComponent {
public:
    void ToggleFlippedCoin(bool isShown) {
        flippedCoin->SetActive(isShown);
        if (isShown) symbolImage->SetOverrideSprite(flippedCoin->Get<Image>()->GetSprite());
    }
    void ShowValue(std::int64_t value) {
        if (!valueText) return;
        valueText->SetText(FormatCount(value, {CountForm::Short}));
        valueText->OwnerSceneObject().SetActive(value > 0);
    }

    void OnReturnedToPool() override {
        ToggleFlippedCoin(false);
        symbolImage->SetOverrideSprite({});
        ShowValue(0);
        Base::OnReturnedToPool();
    }

private:
    Ref<SceneObject> flippedCoin;
    Ref<Label> valueText;

    OPTIONAL(valueText)
    FIELDS(JadeKoiReelSymbolView, BaseReelSymbolComponent, flippedCoin, valueText)
};

COMPONENT(JadeKoiReelSymbolView)
COMPONENT(JadeKoiMachineView)

constexpr const char* ANALYITCS_FEATURE_TYPES[] = {"PROSPERITY_FG_MODE", "LONGEVITY_FG_MODE", "JACKPOT_FG_MODE"};
constexpr float LetterFlightSeconds = 1, LandedLetterScale = 0.4f;

void JadeKoiMachineView::OnPopulate() {
    words->Dim();
    Base::OnPopulate();
}

void JadeKoiMachineView::PopulateReels() {
    Base::PopulateReels();
    sets.Add("Base", Reels(), reelsContainer, baseWindow);
    sets.Add("Prosperity", CreateReels(FreeGameLogicController()->SlotsConfigVO()->ReelsVOs(), {}, featureReelsContainer),
             featureReelsContainer, freeWindow);
}

void JadeKoiMachineView::StartSpin() {
    for (const auto& view : std::exchange(revealed, {})) {
        view->ToggleAnimation(false);
        if (const auto coin = Cast<JadeKoiReelSymbolView>(view)) coin->ToggleFlippedCoin(false);
    }
    if (IsLongevityMode()) multiplierText->SetText("");
    Base::StartSpin();
}

void JadeKoiMachineView::OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) {
    // Shows the multiplier of this free spin. The reply that has won the free game has none yet.
    if (IsLongevityMode() && IsInFreeGame()) multiplierText->SetText(Format("x{0}", Record()->LongevityMultiplier));
    Base::OnSpinResultReadyEvent(event);
}

// Turns over the coins that have landed.
void JadeKoiMachineView::OnAllReelsStopped() {
    if (Record()->TransferSymbolsList.IsEmpty()) return Base::OnAllReelsStopped();
    StartSpecialSymbolsAnimation(Hold("the coins", {this, [this] { Base::OnAllReelsStopped(); }}));
}

void JadeKoiMachineView::StartSpecialSymbolsAnimation(Delegate<void()> done) {
    const Sequence steps = Sequence::New(this);
    const int shown = revealed.Count();
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) {
            const auto entry = Record()->GetTransferSymbol(reel->ReelNumber(), row);
            if (const auto view = entry ? reel->SwapSymbol(row + 1, entry->Id, true) : nullptr)
                AppendReveal(steps, *entry, revealed.Add(view));
        }
    scale.Begin(revealed.Count() - shown);
    steps.AppendCallback(std::move(done));
}

void JadeKoiMachineView::AppendReveal(const Sequence& steps, const JadeKoiTransferSymbol& entry, Ref<BaseReelSymbolComponent> view) {
    const auto coin = Cast<JadeKoiReelSymbolView>(view);
    const Delegate<void()> animate{this, [=, this] {
                                       NoteProgress();
                                       view->ToggleAnimation(true);
                                   }};
    const Delegate<void()> flip{this, [=] {
                                    if (coin) coin->ToggleFlippedCoin(true);
                                    view->ToggleAnimation(false);
                                }};
    const Delegate<void()> next{this, [this] { scale.Next(); }};
    if (entry.Value > 0) {
        steps.AppendCallback(animate).AppendInterval(0.25f);
        if (coin) steps.AppendCallback({this, [coin, value = entry.Value] { coin->ShowValue(value); }});
        steps.AppendInterval(0.25f).AppendCallback(flip).AppendCallback(next);
        return;
    }
    if (entry.ExtraFreeSpins > 0) {
        steps.AppendCallback(animate).AppendInterval(0.5f).AppendCallback(flip);
    } else if (!entry.JackpotType.empty()) {
        steps.AppendCallback(animate).AppendInterval(0.5f);
        if (const auto letter = words->GetCorrespondingLetterAnimator(entry.JackpotType, entry.Id)) AppendLetterFlight(steps, view, letter);
    }
    steps.AppendCallback(next).AppendInterval(0.5f);
}

void JadeKoiMachineView::AppendLetterFlight(const Sequence& steps, Ref<BaseReelSymbolComponent> view, Ref<Animator> letter) {
    const Ref<BaseReelView> reel = view->OwnerReelView();
    const auto copy = reel->GetViewFromThePool(view->SymbolId(), -1, true);
    const Ref<SceneObject> flying = &copy->OwnerSceneObject();
    flying->SetParentAndResetTransform(machineBounds);
    flying->SetSize(reel->SymbolSize());
    copy->Hide();

    const auto takeOff = [=] {
        flying->SetWorldPosition(view->OwnerSceneObject().WorldPosition());
        copy->Show();
        copy->ToggleAnimation(true);
        // A symbol hangs down from its position, so the copy flies half its height above the letter's centre, to cover the letter.
        Tween::MoveWorld(flying, letter->OwnerSceneObject().LocalToWorld({0, flying->Height() * LandedLetterScale / 2}),
                         LetterFlightSeconds);
        Tween::Scale(flying, LandedLetterScale, LetterFlightSeconds);
    };
    const auto giveBack = [=] {
        Tween::KillAllOf(*flying);
        reel->ReturnViewToThePool(copy);
    };
    steps.AppendInterval(0.25f).AppendCallback({this, takeOff});
    steps.AppendInterval(0.75f).AppendCallback({this, [letter] { JadeKoiWords::ToggleLetterCollection(*letter); }});
    steps.AppendInterval(0.25f).AppendCallback({this, giveBack});
}

void JadeKoiMachineView::RecordSpinResultAnalytics(const std::string& featureGameType) {
    const bool hasMode = IsInFreeGame() && FreeGameMode() >= 0 && FreeGameMode() < JadeKoiSlotDataSTO::Modes;
    Base::RecordSpinResultAnalytics(hasMode ? ANALYITCS_FEATURE_TYPES[FreeGameMode()] : featureGameType);
}

void JadeKoiMachineView::ShowMode(MachineMode mode) {
    const bool hasOwnReels = mode == MachineMode::Free && IsProsperityMode();
    sets.Use(hasOwnReels ? "Prosperity" : "Base");
    ProgressivesView()->OwnerSceneObject().SetParentAndResetTransform(hasOwnReels ? featureProgressivesContainer
                                                                                  : baseProgressivesContainer);
}

void JadeKoiMachineView::OnFreeGamesSequenceComplete() {
    if (IsJackpotMode()) words->StartGame();
    if (IsLongevityMode()) multiplierAnimator->SetBool("Appear", true);
    Base::OnFreeGamesSequenceComplete();
}

void JadeKoiMachineView::SwitchToFeatureEnded() {
    revealed.Clear();
    words->Undim();
    multiplierAnimator->SetBool("Appear", false);
    Base::SwitchToFeatureEnded();
}

void JadeKoiMachineView::SwitchToStandardGame() {
    words->Dim();
    Base::SwitchToStandardGame();
}

void JadeKoiMachineView::ResumeGameSession(const Ptr<RequestResumeGameServiceResponse>& reply) {
    Base::ResumeGameSession(reply);
    if (IsJackpotMode()) words->ResumeJackpotLettersProgress(Record()->JackpotLettersLocations);
}

}
