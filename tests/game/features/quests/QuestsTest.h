#pragma once
#include "game/features/inbox/InboxManager.h"
#include "game/features/quests/QuestsManager.h"
#include "game/settings/SettingsConfigController.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {

struct QuestingTest : LobbyScreenTest {
    QuestingTest() { backend.Command("quest on"); }

    static std::string ActiveId() { return Quests().ActiveQuestId().value_or("none"); }

    // The names of the quest's tiles, from the top down.
    static std::string Tiles() {
        List<std::string> names;
        for (const SceneObject* tile : ScriptPlayer::FindShown("questItemsContainer")->Children())
            if (tile->IsActive()) names.Add(tile->Name());
        return Text::Join(names, " ");
    }
    // The quests and tasks whose rewards wait in this tab of the inbox, the newest first.
    static std::string Mail(InboxMessageCategoryEnum tab) {
        const auto about = [](const Ptr<InboxMessageTO>& one) { return one->QuestItemId.empty() ? one->QuestId : one->QuestItemId; };
        return Text::Join(GameEngine::GetService<InboxManager>()->MessagesOf(tab).Select(about), " ");
    }

    // Runs these commands on the backend, and lets the client fetch what they have changed.
    void Tell(const List<std::string>& commands) {
        for (const std::string& command : commands) backend.Command(command);
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(0.5);
    }
};

}
