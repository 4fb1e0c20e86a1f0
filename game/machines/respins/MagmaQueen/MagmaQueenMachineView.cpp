/*
 * Shows what a spin has brought: the cashpots that embers hide, the count of held embers and the
 * multiplier of the wilds. When the reels stop, the base step is held back while ShowFace reveals
 * cashpots, then raises the multiplier, and at last lets the spin go on. The results come from the
 * record of the spin, while the view's own fields keep what is on the screen, so that a change can
 * be told from a repeat. The light over the signs runs beside the reveal, and only the delays keep
 * the two in step.
 */
#include "game/machines/respins/MagmaQueen/MagmaQueenMachineView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenSettings.h"

namespace Com::Velquor::Corvane::MagmaQueen {

COMPONENT(MagmaQueenCashpotContainerView)
COMPONENT(MagmaQueenMachineView)

namespace {

using View = MagmaQueenMachineView;
using Container = MagmaQueenCashpotContainerView;

// The order is shared: an index into this array also picks the sign, its amount and, with 1 added,
// its sound. The array needs as many entries as `Cashpots`, since the loops run to that number.
constexpr JackpotTypeEnum CashpotTypes[] = {JackpotTypeEnum::Bronze, JackpotTypeEnum::Silver, JackpotTypeEnum::Gold,
                                            JackpotTypeEnum::Platinum};

constexpr double WonCashpotSeconds = 3;
constexpr float CASHPOT_PARTICLE_TRANSITION_DELAY = 1, CASHPOT_POST_PARTICLE_TRANSITION_DELAY = 0.25f;

}

// Tells cashpots from other prize texts. Callers rely on -1 for these, both to skip an ember and
// to show its text openly.
int Container::IndexOf(std::string_view name) {
    for (int i = 0; i < Cashpots; ++i)
        if (NameOf(CashpotTypes[i]) == name) return i;
    return -1;
}

// Needs a value for each sign, in the order of CashpotTypes.
void Container::ShowAmounts(const List<std::int64_t>& values) {
    for (int i = 0; i < Cashpots; ++i) amounts[i]->SetText(FormatCount(values[i]));
}

// Stops a light that is still running, as two at once would play on the same signs. The reset then
// clears a sign that the stopped run may have left lit.
void Container::StartCashpotSequence(int winner) {
    selection.Stop();
    ResetAllCashpots();
    selection = Start(Select(winner));
}

// With winner 2, the first two rounds light all four signs and the last ends at the third, after 4
// * 0.2 + 4 * 0.4 + 3 * 0.6 = 4.2 seconds.
Routine Container::Select(int winner) {
    for (const float delay : CASHPOT_SELECTION_DELAYS) {
        // Comparing floats exactly works here, as `delay` is a copy of an element of the same
        // array. The last delay must differ from the others, or an earlier round would end at the
        // winner too.
        const bool isFinal = delay == *std::rbegin(CASHPOT_SELECTION_DELAYS);
        for (int i = 0; i < Cashpots; ++i) {
            const bool isWon = isFinal && i == winner;
            AudioUtils::PlayAudioClip(GameSettings().Get<SettingKind::Text>(Format("MagmaQueenCashpot{0}SoundId", i + 1)));
            if (isWon) AudioUtils::PlayAudioClip(GameSettings().MagmaQueenCashpotRevealSoundId());
            cashpots[i]->OwnerSceneObject().SetAsLastSibling(); // draws it over its neighbours, as it grows
            cashpots[i]->Play("Attention", {}, {}, true);
            co_await Seconds{delay};
            cashpots[i]->Play(isWon ? "WinAlive" : "Alive", {}, {}, isWon);
            if (isWon) break;
        }
    }
    // The reveal doesn't wait for this pause. If another cashpot follows, its StartCashpotSequence
    // can cut the pause short.
    co_await Seconds{WonCashpotSeconds};
    ResetAllCashpots();
}

void Container::ResetAllCashpots() {
    for (const auto& cashpot : cashpots) cashpot->Play("Alive");
}

void View::ShowMode(MachineMode) {
    UpdateAmounts();
    if (IsResuming()) SetCurrentWildMultiplier(Record()->WildMultiplier);
}

void View::OnBettingChanged() {
    Base::OnBettingChanged();
    UpdateAmounts();
}

std::int64_t View::CurrentBonus() const {
    return Saturate::Multiply(ActiveController()->PendingPlayerBet(), GameSettings().MagmaQueenRespinsFullGridBonus());
}

void View::UpdateAmounts() {
    const auto data = Record();
    // The jackpot values in the record belong to the bet of that spin, so they are brought down to
    // a multiplier of 1 and then up to the chosen one: 5000 at multiplier 5 shows as 2000 at
    // multiplier 2. The lower limit of 1 prevents a division by zero.
    const std::int64_t then = std::max<std::int64_t>(data->BetMultiplier, 1), now = ActiveController()->PendingPlayerBetMultiplier();
    List<std::int64_t> amounts;
    for (const auto type : CashpotTypes) amounts.Add(Saturate::Multiply(data->JackpotValue(type) / then, now));
    cashpotContainer->ShowAmounts(amounts);
    bonusText->SetText(Values::Shown(ToText(CurrentBonus())));
}

// All embers on the screen share one animation. It never stops, as some of them may still be held on the grid.
void View::ToggleOffScreenAnimation(std::string_view id, bool isOn) {
    Base::ToggleOffScreenAnimation(id, isOn || id == GameSettings().MagmaQueenRespinSymbolId());
}

void View::OnAllReelsStopped() {
    // The base step goes into `goOn`, which ShowFace calls last, after its animations.
    const auto goOn = Hold("the cashpots", {this, [this] { Base::OnAllReelsStopped(); }});
    UpdateBonusBarProgress();
    if (!Data()->SlotPayResultInfos.IsEmpty()) totemSkeleton->Play("Win", {}, {this, [this] { totemSkeleton->Play("Alive_1"); }});
    Start(ShowFace(goOn));
}

Routine View::ShowFace(Delegate<void()> done) {
    // In a respin the embers are looked up on the grid, otherwise on the reels. Awaiting the
    // reveal keeps it from overlapping with the rise of the multiplier below.
    if (IsRespin() || Record()->IsCORAwarded) {
        Routine reveal = RevealCashpots(IsRespin(), {});
        co_await reveal;
    }
    if (IsInFreeGame() && !IsRespin() && Record()->IsMultiplierIncrement) {
        Routine raise = AnimateWildMultiplierTexts();
        co_await raise;
    }
    done();
}

Ref<MagmaQueenReelSymbolView> View::SymbolOf(const BaseRespinSymbolInfo& info, bool forRespin) const {
    if (!forRespin) {
        const auto reel = ColumnReels().At(info.Col);
        return reel ? Cast<MagmaQueenReelSymbolView>(reel->CurrentResultSymbols().At(info.Row)) : nullptr;
    }
    const auto cell = grid.At({info.Col, info.Row});
    return cell ? Cast<MagmaQueenReelSymbolView>(cell->DisplayedSymbol()) : nullptr;
}

Routine View::RevealCashpots(bool forRespin, Delegate<void()> done) {
    const auto data = Record();
    const auto infos = data->RespinSymbolsInfo;
    for (const auto& info : infos) {
        // Empty entries and prizes that aren't cashpots give -1 and are passed over. So are embers
        // already revealed, which lets several callers go through the same embers without showing
        // a prize twice.
        const int cashpot = info ? Container::IndexOf(info->JackpotType) : -1;
        const auto symbol = cashpot >= 0 ? SymbolOf(*info, forRespin) : nullptr;
        if (!symbol || !symbol->IsCashpotHidden()) continue;
        NoteProgress();
        symbol->ToggleAwaiting(true);
        cashpotContainer->StartCashpotSequence(cashpot);
        // Waits the full 4.8 seconds, the time for three whole rounds, whichever sign wins. The
        // light has therefore reached the winner before the effect leaves it.
        co_await Seconds{Container::CASHPOT_SELECTION_TOTAL_DELAY};

        SceneObject& effect = revealFxAnimator->OwnerSceneObject();
        effect.SetActive(true);
        effect.SetWorldPosition(cashpotContainer->PlaceOf(cashpot));
        revealFxAnimator->SetTrigger("Collect");
        AudioUtils::PlayAudioClip(GameSettings().MagmaQueenCORShoot3SoundId());
        Tween::MoveWorld(&effect, symbol->SymbolImage()->OwnerSceneObject().WorldPosition(), CASHPOT_PARTICLE_TRANSITION_DELAY)
            .Delay(CASHPOT_POST_PARTICLE_TRANSITION_DELAY);
        // Covers the 0.25 seconds before the flight and the 1 second of the flight itself. A
        // shorter wait would hide the effect before it reaches the ember.
        co_await Seconds{CASHPOT_PARTICLE_TRANSITION_DELAY + CASHPOT_POST_PARTICLE_TRANSITION_DELAY};
        effect.SetActive(false);
        symbol->ToggleAwaiting(false);
        AudioUtils::PlayAudioClip(GameSettings().MagmaQueenCORLand3SoundId());
        // On the grid the ember gets the prize's name, and its coins are written only when the
        // respins are added up. On the reels it gets the coins at once.
        if (forRespin) symbol->StartCashpotTextRevealSeq();
        else symbol->StartNonRespinCashpotTextRevealSeq(ToText(data->ValueOf(*info)));
    }
    done();
}

void View::StartRespinGame() {
    const auto goOn = Hold("the cashpots", nullptr);
    // Read before the base function runs, so that the choice below rests on the state at the
    // start.
    const bool isResuming = IsResuming();
    Base::StartRespinGame();
    if (!isResuming) return StartMainCashpotRevealSequence(true, goOn);
    UpdateBonusBarProgress();
    // When resuming, all hidden cashpots are revealed together, without the light, and the game
    // goes on without waiting for their texts.
    for (const auto& cell : grid.OwnCells())
        if (const auto symbol = Cast<MagmaQueenReelSymbolView>(cell->DisplayedSymbol()); symbol->IsCashpotHidden())
            symbol->StartCashpotTextRevealSeq();
    goOn();
}

void View::UpdateBonusBarProgress() {
    const int held = Record()->NumberOfRespinSymbols;
    // The meter only rises here. Several steps of a spin call this, and a repeat with the same
    // count must not play the sound again.
    if (respinSymbolCountForAccuMeter >= held) return;
    respinSymbolCountForAccuMeter = held;
    accumulationMeter->Play("Increment", {}, {}, true);
    AudioUtils::PlayAudioClip(GameSettings().MagmaQueenMeterIncrementSoundId());
    accumulationMeterHandle->Raise(float(held), {this, [this] { accumulationMeter->Play("Increment"); }});
}

void View::PlayBonus() {
    accumulationMeterHandle->Show(float(respinSymbolCountForAccuMeter));
    accumulationMeter->Play("Win");
}

void View::OnRespinCompleteSequenceComplete() {
    accumulationMeterHandle->Show(0);
    // Without this reset, a later round that starts with fewer embers than the last one ended with
    // would leave the meter still: after 15, a count of 6 would return early in
    // UpdateBonusBarProgress.
    respinSymbolCountForAccuMeter = 0;
    Base::OnRespinCompleteSequenceComplete();
}

void View::StartFreeGameSequence() {
    SetCurrentWildMultiplier(Record()->WildMultiplier);
    Base::StartFreeGameSequence();
}

void View::OnFreeGameEnded() {
    Base::OnFreeGameEnded();
    SetCurrentWildMultiplier(1);
}

void View::SetCurrentWildMultiplier(int value) {
    // Stores the new value and compares it with the old one in one step. Going from 2 to 3 plays
    // the sound, going back to 1 is silent.
    if (value > std::exchange(wildMultiplier, value)) AudioUtils::PlayAudioClip(GameSettings().MagmaQueenMeterIncrementSoundId());
    wildMultiplierText->SetText(Format("X{0}", value));
}

Routine View::AnimateWildMultiplierTexts() {
    const int raised = Record()->WildMultiplier;
    List<Flight::Holder> holders;
    for (const auto& reel : ColumnReels()) {
        const auto magmaReel = Cast<MagmaQueenReelView>(reel);
        for (const auto& symbol : magmaReel->Symbols())
            if (symbol->IsMultiplierSymbol()) holders.Add({symbol});
        // `wildMultiplier` still holds the old value here, from which the wild's text starts.
        // SetCurrentWildMultiplier must therefore come after this loop.
        magmaReel->AnimateWildMultiplierSymbol(wildMultiplier, raised);
    }
    AudioUtils::PlayAudioClip(GameSettings().MagmaQueenCORShoot1SoundId());
    sparkFlight->Run(holders, sparks, 0, {});
    co_await Seconds{1};
    wildMultiplierMeterSkeleton->Play("Increment");
    SetCurrentWildMultiplier(raised);
    co_await Seconds{1};
    wildMultiplierMeterSkeleton->Play("Alive", {}, {}, true);
}

}
