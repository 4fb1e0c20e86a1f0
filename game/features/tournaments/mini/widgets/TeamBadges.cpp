#include "game/features/tournaments/mini/widgets/TeamBadges.h"

#include "engine/core/text/Text.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::TeamBadges {

void Show(const std::string& team, const List<Ref<SceneObject>>& badges, const Ref<Label>& text, const char* key,
          const std::string& place) {
    for (int i = 0; i < badges.Count(); ++i) {
        const bool isIt = Text::ToLower(team) == Teams[i];
        badges[i]->SetActive(isIt);
        if (isIt)
            text->SetText(
                Format(GameEngine::GetLocalizedString(key), GameEngine::GetLocalizedString(Format("TeamTournamentTeam{0}", i)), place));
    }
}

}
