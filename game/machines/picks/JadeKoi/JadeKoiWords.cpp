#include "game/machines/picks/JadeKoi/JadeKoiWords.h"

#include "engine/core/text/Text.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/picks/JadeKoi/JadeKoiSettings.h"

namespace Com::Velquor::Corvane::JadeKoi {

COMPONENT(JadeKoiWords)

bool JadeKoiWords::IsValidComponent() {
    for (const auto& [tier, word] : JadeKoiJackpotProgress().words)
        if (LettersOf(tier).Count() != word.Count()) return false;
    return Base::IsValidComponent();
}

const List<Ref<Animator>>& JadeKoiWords::LettersOf(std::string_view tier) const {
    return tier == "Mini" ? miniLetters : tier == "Minor" ? minorLetters : tier == "Major" ? majorLetters : grandLetters;
}

void JadeKoiWords::Reset(bool isDimmed) {
    progress.reset();
    for (const auto* word : {&miniLetters, &minorLetters, &majorLetters, &grandLetters})
        for (const Ref<Animator>& letter : *word) {
            letter->SetBoolIfActive("Dim", isDimmed);
            letter->SetBoolIfActive("Idle", false);
            letter->SetBoolIfActive("Collect", false);
        }
}

void JadeKoiWords::StartGame() {
    Undim();
    progress.emplace();
}

Ref<Animator> JadeKoiWords::GetCorrespondingLetterAnimator(std::string_view jackpotType, const std::string& symbolId) {
    if (!progress || !NamesOf(JackpotTypeEnum()).Find(jackpotType)) return {};
    const std::string_view tier = NameOf(ValueOf<JackpotTypeEnum>(jackpotType));
    return LettersOf(tier).At(progress->Take(tier, symbolId));
}

void JadeKoiWords::ToggleLetterCollection(Animator& letter) {
    letter.SetBoolIfActive("Collect", true);
    AudioUtils::PlayAudioClip(GameSettings().JadeKoiLetterColletionSoundId());
}

void JadeKoiWords::ResumeJackpotLettersProgress(std::string_view locations) {
    for (const std::string& entry : Text::Split(locations, ',', Text::Empties::Drop)) {
        const List<std::string> parts = Text::Split(entry, '@', Text::Empties::Drop);
        if (const auto letter = GetCorrespondingLetterAnimator(parts.At(0), parts.At(1))) ToggleLetterCollection(*letter);
    }
}

}
