/*
 * Writes the name of a won jackpot on the captions of a message, or their usual words if there is
 * none.
 */
#include "game/slots/sequences/JackpotWords.h"

#include "engine/ui/graphics/Label.h"
#include "game/slots/celebration/JackpotName.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

namespace Com::Velquor::Corvane {

COMPONENT(JackpotWords)

void JackpotWords::ShowIn(const BaseSlotGameUISequenceView& sequence, std::int64_t winnings) {
    for (const auto& words : sequence.OwnerSceneObject().GetAllInChildren<JackpotWords>(Search::IncludeInactive)) {
        Label& caption = *words->OwnerSceneObject().Get<Label>();
        // Saved only once, before the first change, so that an earlier jackpot's name is never
        // taken for the usual words.
        if (!words->usualWords) words->usualWords = caption.Text();
        const std::string jackpot = NameOfWonJackpot(*sequence.OwnerMachineView(), winnings);
        caption.SetText(jackpot.empty() ? *words->usualWords : jackpot);
    }
}

}
