#pragma once
#include "game/machines/picks/JadeKoi/JadeKoiSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::JadeKoi {

// The words MINI, MINOR, MAJOR and GRAND above the reels. The animator of each letter must have the parameters "Dim", "Idle" and "Collect".
class JadeKoiWords : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    // Both forget the letters that were found. `Dim` also darkens the words.
    void Dim() { Reset(true); }
    void Undim() { Reset(false); }
    // Starts a free game in which all letters are still to be found.
    void StartGame();

    // Takes the place in the jackpot's word that this letter lights. Empty if the word doesn't lack the letter, or if there is no such
    // jackpot.
    Ref<Animator> GetCorrespondingLetterAnimator(std::string_view jackpotType, const std::string& symbolId);
    static void ToggleLetterCollection(Animator& letter);
    void ResumeJackpotLettersProgress(std::string_view locations);

private:
    const List<Ref<Animator>>& LettersOf(std::string_view tier) const;
    void Reset(bool isDimmed);

    // Empty except in the Jackpot free game.
    std::optional<JadeKoiJackpotProgress> progress;

    List<Ref<Animator>> miniLetters, minorLetters, majorLetters, grandLetters;

    FIELDS(JadeKoiWords, BaseViewComponent, miniLetters, minorLetters, majorLetters, grandLetters)
};

}
