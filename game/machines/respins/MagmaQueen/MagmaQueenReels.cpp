/*
 * Controls the texts on embers and wilds. An ember given the name of a cashpot keeps it in
 * `hiddenCashpot` and shows a general word until one of the two reveal functions clears the name.
 * The machine view checks that state to decide what is still to be revealed. Changes of text that
 * fade go through ChangeText and share one sequence for each symbol.
 */
#include "game/machines/respins/MagmaQueen/MagmaQueenReels.h"

#include "engine/animation/Animator.h"
#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenMachineView.h"
#include "game/machines/respins/MagmaQueen/MagmaQueenSettings.h"

namespace Com::Velquor::Corvane::MagmaQueen {

COMPONENT(MagmaQueenReelSymbolView)
COMPONENT(MagmaQueenReelView)

namespace {

std::string MultiplierText(int multiplier) { return Format("X{0}", multiplier); }

}

void MagmaQueenReelSymbolView::OnReturnedToPool() {
    // A change of text still under way would otherwise write on the symbol after it has gone back
    // to the pool.
    animationSequence.Kill();
    if (isWildSymbolWithMultiplier) multiplierTextOnWildSymbol->OwnerSceneObject().SetActive(false);
    Base::OnReturnedToPool();
}

void MagmaQueenReelSymbolView::SetDisplayedRespinSymbolValue(const std::string& text) {
    if (!IsRespinSymbol()) return;
    // Ends a running change first, as its callback could later overwrite the new text. The label's
    // alpha is then reset, since a fade may have been cut off halfway.
    animationSequence.Kill();
    ResetProgValueAlpha();
    // A cashpot's name is kept and hidden, while a text such as "5000" is shown as it is and
    // clears a name kept earlier.
    hiddenCashpot = MagmaQueenCashpotContainerView::IndexOf(text) >= 0 ? text : "";
    Base::SetDisplayedRespinSymbolValue(IsCashpotHidden() ? GetLocalizedString("MagmaQueenCashpot") : text);
}

void MagmaQueenReelSymbolView::ToggleAwaiting(bool isAwaiting) { OwnerSceneObject().Get<Animator>()->SetBool("IsAwaiting", isAwaiting); }

void MagmaQueenReelSymbolView::StartCashpotTextRevealSeq() {
    AudioUtils::PlayAudioClip(GameSettings().MagmaQueenCashpotSetSoundId());
    // The name moves into the callback at once, so the ember no longer counts as hidden while its
    // text fades. The callback needs the base function: the override would take the name for a new
    // hidden cashpot and stop the running sequence.
    ChangeText(respinSymbolTextValue, 0, 0.5f, 0.5f,
               {this, [this, name = std::exchange(hiddenCashpot, "")] { Base::SetDisplayedRespinSymbolValue(name); }});
}

void MagmaQueenReelSymbolView::StartNonRespinCashpotTextRevealSeq(const std::string& amount) {
    hiddenCashpot.clear();
    ChangeText(respinSymbolTextValue, 0, 0.25f, 0.25f, {this, [this, amount] { Base::SetDisplayedRespinSymbolValue(amount); }});
}

void MagmaQueenReelSymbolView::AnimateWildSymbolWithNewMultiplierText(int from, int to) {
    const Ref<Label>& label = multiplierTextOnWildSymbol;
    label->SetAlpha(1);
    label->SetText(MultiplierText(from));
    label->OwnerSceneObject().SetActive(true);
    // Equal numbers only write the text. Otherwise it changes after 0.5 + 0.25 = 0.75 seconds and
    // is fully visible again after 1 second, just when the machine view raises its own multiplier.
    if (from != to) ChangeText(label, 0.5f, 0.25f, 0, {this, [label, to] { label->SetText(MultiplierText(to)); }});
}

void MagmaQueenReelSymbolView::ChangeText(const Ref<Label>& label, float delay, float seconds, float pause,
                                          const Delegate<void()>& change) {
    animationSequence.Restart();
    animationSequence.AppendInterval(delay);
    animationSequence.Append(Tween::Fade(label, 0, seconds));
    animationSequence.AppendInterval(pause);
    animationSequence.AppendCallback(change);
    animationSequence.Append(Tween::Fade(label, 1, seconds));
}

ReelSymbols MagmaQueenReelView::Symbols() const {
    return CurrentResultSymbols().Select([](const auto& view) { return Cast<MagmaQueenReelSymbolView>(view); });
}

void MagmaQueenReelView::HighlightSymbol(int index, std::string_view color, float opacity) {
    Base::HighlightSymbol(index, color, opacity);
    if (!Text::Contains(GetSymbolView(index)->SymbolId(), GameSettings().MagmaQueenWildSymbolIdPrefix())) return;
    for (const auto& symbol : Symbols())
        if (symbol->IsWildSymbol()) symbol->ToggleAnimation(true);
}

void MagmaQueenReelView::AnimateWildMultiplierSymbol(int from, int to) {
    const ReelSymbols wilds = Symbols().Where([](const auto& symbol) { return symbol->IsWildSymbolWithMultiplier(); });
    if (!wilds.IsEmpty()) wilds.Last()->AnimateWildSymbolWithNewMultiplierText(from, to);
}

// Shows the reel's multiplier on its wild before the base function runs, as that may end the spin.
void MagmaQueenReelView::OnBounceSequenceDone() {
    const int multiplier = Cast<MagmaQueenMachineView>(OwnerMachineView())->CurrentWildMultiplier();
    // Passing the same number twice shows it without a fade. A rise won by this spin comes later,
    // once all reels have stopped.
    AnimateWildMultiplierSymbol(multiplier, multiplier);
    Base::OnBounceSequenceDone();
}

}
