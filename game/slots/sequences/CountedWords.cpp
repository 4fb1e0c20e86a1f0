/*
 * Fits the labels of a message to its number, even those that are inactive at the time.
 */
#include "game/slots/sequences/CountedWords.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

COMPONENT(CountedWords)

void CountedWords::ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t count) {
    for (const auto& words : sequence.OwnerSceneObject().GetAllInChildren<CountedWords>(Search::IncludeInactive)) words->Show(count);
}

void CountedWords::Show(std::int64_t count) {
    Label& label = *OwnerSceneObject().Get<Label>();
    // The text found at the first call is kept, so that a count of 5 after a count of 1 brings it
    // back.
    if (manyWords.empty()) manyWords = label.Text();
    const std::string key = count == 1 ? oneKey : count < 1 ? noneKey : "";
    label.SetText(key.empty() ? manyWords : GameEngine::GetLocalizedString(key));
}

}
