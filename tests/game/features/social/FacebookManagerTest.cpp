#include "game/features/social/accounts/FacebookManager.h"

#include "backend/players/Bots.h"
#include "game/features/gifts/Gifts.backend.h"
#include "game/features/social/SocialRecords.h"
#include "game/profile/create/CreateNewProfileView.h"
#include "tests/game/features/social/SignedInGame.h"

namespace Com::Velquor::Corvane {
namespace {

// A social network whose own screens can cover the game, which must stop meanwhile. It answers requests with the texts in `results`.
struct ScriptedNetwork : Object, ISocialNetwork {
    void Init(Delegate<void()>, Delegate<void(bool)> onHideGame) override { showGame = onHideGame; }
    bool IsInitialized() const override { return bool(showGame); }
    void ActivateApp() override {}
    void LogInWithReadPermissions(const List<std::string>& asked, Delegate<void(const LoginAnswer&)> onDone) override {
        permissions = asked, answerLogin = onDone;
    }
    void LogOut() override { token.reset(); }
    const std::optional<AccessToken>& CurrentAccessToken() const override { return token; }
    void RefreshCurrentAccessToken(Delegate<void()>) override {}
    void Get(const std::string& path, Delegate<void(const GraphAnswer&)> onDone) override {
        paths.Add(path);
        const GraphAnswer answer{.RawResult = results.IsEmpty() ? "" : results.TakeAt(0), .Picture = Sprite::Load("coin")};
        CallAfter(0, {this, [=] { onDone(answer); }});
    }
    void Destroy() override {}

    void LogIn() { token = AccessToken{StandInAccount{7}.TokenStart() + "nonce", "7", {}, {FriendsPermission}}; }

    std::optional<AccessToken> token;
    List<std::string> permissions, paths, results;
    Delegate<void(bool)> showGame;
    Delegate<void(const LoginAnswer&)> answerLogin;
};

struct FacebookManagerTest : SignedInGame {
    void SetUp() override {
        Start();
        network = Impersonate<ScriptedNetwork, ISocialNetwork>();
    }
    static Ref<FacebookManager> Manager() { return GameEngine::GetService<FacebookManager>(); }

    Ptr<ScriptedNetwork> network;
};

TEST_F(FacebookManagerTest, TheNetworksScreenStopsTheGameAndTakesTheSpinnerAway) {
    Manager()->Init();
    for (const bool isLoggedIn : {false, true}) {
        std::optional<LoginResult> result;
        bool wasBlocked = false;
        const auto onResult = [&](LoginResult value) {
            result = value;
            wasBlocked = GameEngine::UIManager()->HasBlockerSpinner();
        };
        const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner();
        Manager()->RequestLogin({this, onResult}, {});
        network->showGame(false);
        GameEngine::Dispatch<GameEngineEvent>(GameEngineEvent::OnApplicationPauseChange, true);
        EXPECT_EQ(Clock::TimeScale(), 0);
        EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());

        network->showGame(true);
        if (isLoggedIn) network->LogIn();
        network->answerLogin({.Cancelled = !isLoggedIn});
        StepSeconds(1);
        EXPECT_EQ(result, isLoggedIn ? LoginResult::LoggedIn : LoginResult::UserCancelled);
        EXPECT_EQ(wasBlocked, isLoggedIn);
        EXPECT_FALSE(GameEngine::UIManager()->HasBlockerSpinner());
    }
    EXPECT_THAT(network->permissions, testing::ElementsAre("public_profile", "email", "user_friends"));
    ExpectError("FB Login Failed", 1), ExpectError("Failed to parse FB LoadProfile", 1);

    SetSetting("AllowGifting", false);
    network->LogOut();
    Create<FacebookManager>()->RequestLogin({}, {});
    EXPECT_THAT(network->permissions, testing::ElementsAre("public_profile", "email"));
}

TEST_F(FacebookManagerTest, AnUnusableProfileChangesNothingAndAUsableOneLeadsTheAvatars) {
    network->LogIn();
    const auto profile = [](const char* name, int width, const char* email) {
        return Format(
            R"({{"first_name": "{0}", "id": "7", "email": "{2}", "picture": {{"data": {{"url": "u", "width": {1}, "height": 9}}}}}})", name,
            width, email);
    };
    const std::pair<std::string, const char*> cases[] = {{profile("Ada", 9, "ada@example.test"), "Ada ada@example.test"},
                                                         {profile("Bob", 0, "bob@example.test"), "Ada ada@example.test"},
                                                         {"{ not JSON", "Ada ada@example.test"},
                                                         {profile("Cy", 9, ""), "Cy ada@example.test"}};
    for (const auto& [raw, expected] : cases) {
        network->results = {raw};
        Manager()->LoadProfile();
        StepSeconds(0.3);
        EXPECT_EQ(Manager()->FirstName() + " " + Manager()->Email(), expected);
    }
    ExpectError("Failed to parse FB LoadProfile", 2);

    CreateNewProfileView::CreateView({});
    EXPECT_EQ(TextOf("callsignText") + " " + PictureIn("NewProfile/profileImage"), "Cy coin");
    Press("createButton"), StepSeconds(1);
    EXPECT_THAT(backend.Batches().Last(), testing::Contains(testing::EndsWith("/7/null")));
    EXPECT_EQ(ServerStats().FacebookId, 0) << "a profile links nothing";

    Stats()->PlayerStatsTO()->ProfileImage = "avatarOwl";
    CreateNewProfileView::CreateView({});
    EXPECT_EQ(PictureIn("NewProfile/profileImage"), "avatarOwl") << "he has chosen one before";
    Press("NewProfile/closeButton");

    network->LogOut();
    CreateNewProfileView::CreateView({});
    EXPECT_EQ(TextOf("callsignText"), "Guest") << "he has signed out";
}

TEST_F(FacebookManagerTest, FriendsComeInPagesAndBeforeClanMatesAndStayAfterAFailure) {
    const Server::GiftHook clan({.clanMates = [](Server::Call& call) {
        return List<std::string>{Server::Bots(call).Draw(1, "friends").First().id, "bot599"};
    }});
    const auto friends = GameEngine::GetService<IFriends>();
    const auto load = [&](List<std::string> pages) {
        std::optional<bool> result;
        network->results = std::move(pages);
        friends->GetFriendsInfo({this, [&](bool value) { result = value; }});
        StepSeconds(1);
        return Format("{0} {1}", result.value(), friends->Friends().Count());
    };

    EXPECT_EQ(load({}), "True 2");
    EXPECT_THAT(backend.Batches().Last(), testing::Contains(testing::EndsWith("/null")));
    network->LogIn();
    EXPECT_EQ(load({R"({"data": [{"id": "2001"}], "paging": {"next": "n", "cursors": {"after": "A"}}})",
                    R"({"data": [], "paging": {"next": "n", "cursors": {"after": "B"}}})", R"({"data": [{"id": "2002"}, {"id": "55"}]})"}),
              "True 3");
    EXPECT_THAT(network->paths,
                testing::ElementsAre("me/friends?fields=id", "me/friends?fields=id&after=A", "me/friends?fields=id&after=B"));
    EXPECT_EQ(friends->FacebookIdOf(friends->Friends()[0]->PlayerId), 2001);
    EXPECT_EQ(friends->FacebookIdOf("bot599"), 0);

    EXPECT_EQ(load({R"({"error": {}})"}), "False 3");
    network->token->Permissions.Clear();
    EXPECT_EQ(load({R"({"data": []})"}), "False 3");
    EXPECT_EQ(backend.CountRequests("getFriendsInfo"), 2);
}

}
}
