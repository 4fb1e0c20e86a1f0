#pragma once
#include "game/features/inbox/InboxManager.h"
#include "game/features/quests/QuestsManager.h"
#include "game/settings/SettingsConfigController.h"
#include "tests/game/analytics/AnalyticsTest.h"
#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {

// The words for a player who has quests.
struct QuestingTest : LobbyScreenTest {
    QuestingTest() { backend.Command("quest on"); }

    static std::string ActiveId() { return Quests().ActiveQuestId().value_or("none"); }

    // The tiles from the top down.
    static std::string Tiles() {
        List<std::string> names;
        for (const SceneObject* tile : ScriptPlayer::FindShown("questItemsContainer")->Children())
            if (tile->IsActive()) names.Add(tile->Name());
        return Text::Join(names, " ");
    }
    // What waits in a tab of the inbox, the newest first.
    static std::string Mail(InboxMessageCategoryEnum tab) {
        const auto about = [](const Ptr<InboxMessageTO>& one) { return one->QuestItemId.empty() ? one->QuestId : one->QuestItemId; };
        return Text::Join(GameEngine::GetService<InboxManager>()->MessagesOf(tab).Select(about), " ");
    }

    // Runs these, and lets the client hear of them.
    void Tell(const List<std::string>& commands) {
        for (const std::string& command : commands) backend.Command(command);
        Stats()->RequestFetchStateIfInLobby();
        StepSeconds(0.5);
    }
};

}
