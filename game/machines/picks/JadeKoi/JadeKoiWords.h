#pragma once
#include "game/machines/picks/JadeKoi/JadeKoiSlotDataSTO.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane::JadeKoi {

// The words MINI, MINOR, MAJOR and GRAND above the reels. The animator of each letter must have the parameters "Dim", "Idle" and "Collect".
class JadeKoiWords : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    // `Dim` darkens all letters, `Undim` shows them plainly. Both forget which letters were found.
    void Dim() { Reset(true); }
    void Undim() { Reset(false); }
    // Starts the Jackpot free game, in which the player collects the letters of these words. None has been found yet.
    void StartGame();

    // Marks a letter in the name of a jackpot, such as GRAND, as found, and returns the letter. `symbolId` is the symbol that shows it.
    // Returns nothing if the name doesn't need the letter any more, or if there is no such jackpot.
    Ref<Animator> GetCorrespondingLetterAnimator(std::string_view jackpotType, const std::string& symbolId);
    static void ToggleLetterCollection(Animator& letter);
    void ResumeJackpotLettersProgress(std::string_view locations);

private:
    const List<Ref<Animator>>& LettersOf(std::string_view tier) const;
    void Reset(bool isDimmed);

    // The letters found in the Jackpot free game. Empty at any other time.
    std::optional<JadeKoiJackpotProgress> progress;

    List<Ref<Animator>> miniLetters, minorLetters, majorLetters, grandLetters;

    FIELDS(JadeKoiWords, BaseViewComponent, miniLetters, minorLetters, majorLetters, grandLetters)
};

}
