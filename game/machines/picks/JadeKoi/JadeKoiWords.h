#pragma once
#include "game/machines/picks/JadeKoi/JadeKoiSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::JadeKoi {

// MINI, MINOR, MAJOR and GRAND above the reels. A letter's animator has "Dim", "Idle" and "Collect".
class JadeKoiWords : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    // Both put every letter out.
    void Dim() { Reset(true); }
    void Undim() { Reset(false); }
    // Lights the words up for a game that has every letter still to find.
    void StartGame();

    // The place that this letter lights, which no other will get. Empty when the word has it already, or is no word.
    Ref<Animator> GetCorrespondingLetterAnimator(std::string_view jackpotType, const std::string& symbolId);
    static void ToggleLetterCollection(Animator& letter);
    void ResumeJackpotLettersProgress(std::string_view locations);

private:
    const List<Ref<Animator>>& LettersOf(std::string_view tier) const;
    void Reset(bool isDimmed);

    // Empty but in a game for the jackpots.
    std::optional<JadeKoiJackpotProgress> progress;

    List<Ref<Animator>> miniLetters, minorLetters, majorLetters, grandLetters;

    FIELDS(JadeKoiWords, BaseViewComponent, miniLetters, minorLetters, majorLetters, grandLetters)
};

}
