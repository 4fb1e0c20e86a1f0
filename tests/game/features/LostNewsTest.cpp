#include "backend/ServiceMethod.h"
#include "backend/players/Bots.h"
#include "game/data/player/FeatureState.h"
#include "game/data/player/PlayerStateManager.h"
#include "game/features/clanchat/ClanChat.backend.h"
#include "game/features/clanchat/ClanChatManager.h"
#include "game/features/quests/QuestsManager.h"
#include "tests/game/lobby/LobbyScreenTest.h"

namespace Com::Velquor::Corvane {
namespace {

// A player in a clan and an invitational, for whom something new has just happened in the journey, the puzzle and the quest.
struct LostNewsTest : LobbyScreenTest {
    void SetUp() override {
        for (const char* feature : {"quest on", "journey on", "puzzle on", "tournament on", "invitational Open"}) backend.Command(feature);
        Start();
        SetLevel(3);
        backend.Command("clan join Night Owls");
        Fetch();
        ASSERT_TRUE(StepUntil([] { return ClanChatManager::Find()->IsConnectedToRoom(); }, 5));
    }

    static void Fetch() { Stats()->RequestFetchStateIfInLobby(), StepSeconds(3); }

    Server::Call Player() { return Server::CallOf(backend.Core(), Stats()->PlayerId()).value(); }
    // What the features will tell him with the next reply, and only once. Each feature has an entry.
    List<JsonValue> Due() {
        backend.Core().Store().Accept();
        Server::Call call = Player();
        List<JsonValue> due;
        for (const Server::NewsHook* hook : Server::NewsHook::All()) {
            OtherMembers news;
            hook->fill(call, news);
            due.Add(news.members);
        }
        backend.Core().Store().Undo();
        return due;
    }
};

struct Listener : FeatureState {
    void TakeBatchReply(const BaseBatchResponse& reply) override { heard.Add(reply.Slices.members); }
    List<JsonValue> heard;
};

TEST_F(LostNewsTest, WhateverAFeatureTellsOnceOutlivesALostReply) {
    for (const char* event :
         {"invitational join", "journey step", "puzzle begin Reef", "puzzle points 500", "quest deal Safari", "fail cut fetchPlayer"})
        backend.Command(event);
    Server::Call call = Player();
    Server::NotifyClanChat(call, *Server::ClanOf(call), Stats()->PlayerId(), ChatNotificationTypeEnum::PurchaseShare,
                           {.Amount = 7'000'000});
    const List<JsonValue> due = Due();

    const auto listener = Create<Listener>();
    GameEngine::GetService<PlayerStateManager>()->RegisterStateContoller(listener);
    const int said = ClanChatManager::Find()->ChatLog().Count();
    Fetch();
    ExpectError("Failed to execute service batch", 1);
    ExpectError("Retrying execution", 1);
    ASSERT_FALSE(listener->heard.IsEmpty());
    for (const JsonValue& news : due) {
        EXPECT_FALSE(news.IsNull()) << "a feature has had nothing to tell: let it happen above";
        for (const auto& [name, value] : news.Members()) EXPECT_EQ(listener->heard.First()[name], value) << name;
    }

    EXPECT_EQ(ClanChatManager::Find()->ChatLog().Count(), said + 1);
    EXPECT_GT(Stats()->InvitationalCurrency(), 0);
    EXPECT_EQ(Stats()->InvitationalCurrency(), ServerStats().InvitationalBalance);
    Fetch();
    EXPECT_EQ(Quests().ActiveQuestId(), "Safari");
}

}
}
