/*
 * Plays the profile popups from the creation of a profile to the viewing of other players, and
 * compares the screen with the server's stats. Tests of the player's own profile press the top
 * bar's avatar button, which offers to create a profile at first and shows the profile once there
 * is one. Profiles of others are built from JSON and opened directly. Some tests restart the game
 * to see what was really saved, or make the backend fail once to see what stays unchanged.
 */
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "game/features/social/SocialContract.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/profile/card/PlayerProfileView.h"
#include "game/profile/popup/PlayerProfileViewV2.h"
#include "game/settings/SettingsConfigController.h"
#include "tests/game/profile/FakeSocialLogin.h"
#include "tests/support/MachineFixture.h"
#include "tests/support/ScriptedFeatures.h"

namespace Com::Velquor::Corvane {
namespace {

class PlayerProfileTest : public MachineFixture {
protected:
    // Waits a second on both sides of the tap, so that callers can read the result without a wait
    // of their own.
    static void Press(const std::string& path) { Play("wait for " + path + " \n wait 1s \n tap " + path + " \n wait 1s"); }
    // An empty name means that no sprite overrides the default picture, as for a guest.
    static std::string PictureIn(const std::string& path) {
        const Ptr<Sprite> sprite = ScriptPlayer::FindShown(path + "/playerImage")->Get<Image>()->OverrideSprite();
        return sprite ? sprite->Name() : "";
    }
    static void CreateProfile() { Press("avatarButton"), Press("createButton"), Press("ProfilePopup_v2/closeButton"); }
    static Ptr<PlayerProfile> ProfileOf(const std::string& playerId, std::string_view json = "{}") {
        const auto profile = FromJson<PlayerProfile>(json);
        // Set after parsing, so the id given here wins over one in the JSON.
        profile->PlayerId = playerId;
        return profile;
    }
};

TEST_F(PlayerProfileTest, AChosenAvatarReachesTheBackendTheTopBarAndTheNextStart) {
    Press("avatarButton");
    const List<std::string> avatars = GameSettings().CompetitiveProfileAvatarsArr();
    List<std::string> seen;
    // As many taps as there are avatars make one full round: each must appear exactly once, in
    // whatever order.
    for (int i = 0; i < avatars.Count(); ++i) Tap("previousImageButton"), seen.Add(PictureIn("NewProfile/profileImage"));
    EXPECT_THAT(seen, testing::UnorderedElementsAreArray(avatars));
    EXPECT_EQ(PictureIn("avatarButton"), "");
    // A drag to the left moves on to the next picture and so undoes the last tap: with five
    // avatars, from `seen[4]` to `seen[3]`. The drag to the right then returns to `seen[4]`, the
    // one that is saved below.
    Play("drag nextImageButton -200 0");
    EXPECT_EQ(PictureIn("NewProfile/profileImage"), seen[seen.Count() - 2]);
    Play("drag swipeArea 200 0");

    Press("createButton");
    EXPECT_EQ(ServerStats().ProfileImage, seen.Last());
    // The top bar uses a smaller sprite of its own, whose name ends in `Small`.
    EXPECT_EQ(PictureIn("avatarButton"), seen.Last() + "Small");
    EXPECT_EQ(PictureIn("ProfilePopup_v2"), seen.Last());

    Restart();
    EXPECT_EQ(PictureIn("avatarButton"), seen.Last() + "Small");
    Press("avatarButton");
    EXPECT_EQ(TextOf("ProfilePopup_v2/name"), Stats()->CallSign());
}

TEST_F(PlayerProfileTest, WhoHurriesOnKeepsTheFaceThatHeHas) {
    CreateProfile();
    // Nobody chose a picture, so none is saved, yet the profile counts as set.
    EXPECT_EQ(ServerStats().ProfileImage, "") << "a guest's";
    EXPECT_TRUE(Stats()->IsProfileSet());

    // Gives the player a picture but no finished profile. After the restart he is asked to create
    // one again, and doing so without a choice must keep the owl.
    for (const char* entry : {"ProfileImage avatarOwl", "IsProfileSet 0"}) backend.Command(Format("set PlayerStatsTO.{0}", entry));
    Restart();
    CreateProfile();
    EXPECT_EQ(ServerStats().ProfileImage, "avatarOwl");
}

TEST_F(PlayerProfileTest, AFailedSaveChangesNothing) {
    Press("avatarButton");
    // Fails only the next save. The local state and the top bar must then stay as they were, which
    // shows that neither changes before the server agrees.
    backend.Command("fail 1 saveProfile");
    Press("createButton");
    EXPECT_TRUE(CanTap("primaryButton"));
    EXPECT_FALSE(Stats()->IsProfileSet());
    EXPECT_EQ(PictureIn("avatarButton"), "");
    ForgetErrors();
}

TEST_F(PlayerProfileTest, AFailedLoadLeavesAPopupAndNoSpinner) {
    // Without a profile the button would open the creation popup instead of loading one.
    CreateProfile();
    backend.Command("fail 1 loadPlayerProfileV2");
    Press("avatarButton");
    EXPECT_TRUE(CanTap("primaryButton"));
    EXPECT_FALSE(IsShown("CommonBlockerSpinner1"));
    EXPECT_FALSE(IsShown("ProfilePopup_v2"));
    ForgetErrors();
}

TEST_F(PlayerProfileTest, TheOwnProfileRemembersAJackpot) {
    CreateProfile();
    Enter("ScorchPepper");
    EXPECT_FALSE(IsShown("avatarButton"));
    PlayOutcome("jackpot");
    // Must be read before the next spin, whose reply would become the last one.
    const std::int64_t jackpot = replies.Last().record["ProgressivesWins"].AsInt64();
    // Brings the spins to 2 while the jackpots stay at 1, so the two counters cannot be mistaken
    // for each other.
    PlayOutcome("lose");
    Play("leave \n wait lobby");
    Press("avatarButton");
    ASSERT_GT(jackpot, 0);
    EXPECT_EQ(TextOf("jackpot/value"), IntegerExtensions::FormatWithCommas(jackpot, true));
    EXPECT_EQ(TextOf("ProfilePopup_v2/coins/label"), FormatCount(ServerStats().RegularCurrency));
    EXPECT_EQ(ServerStats().TotalJackpotWon, 1);
    EXPECT_EQ(ServerStats().TotalSpinCount, 2);
    EXPECT_FALSE(IsShown("buttonsContainer"));
    for (const char* block : {"battleStatsView", "collectionChestStatsView", "tournamentStatsView", "journeyStatsView"})
        EXPECT_TRUE(IsShown(block)) << block;

    Tap("ProfilePopup_v2/closeButton");
    Enter("StarPurse");
    PlayOutcome("fullReels"); // one of its saucers pays GOLD
    EXPECT_EQ(ServerStats().TotalJackpotWon, 2) << "a jackpot of a fixed size counts, too";
}

TEST_F(PlayerProfileTest, EachViewerSeesHisShare) {
    ScriptedClans::Register()->isAdmin = true;
    const std::pair<std::string, ProfileType> cases[] = {
        {Stats()->PlayerId(), ProfileType::Private}, {"member", ProfileType::ClanAdmin}, {"stranger", ProfileType::Public}};
    for (const auto& [id, type] : cases) {
        // All three profiles own the same chest. If the chest block is missing for others, that is
        // due to the viewer and not to empty data.
        const auto popup = PlayerProfileViewV2::Instantiate(ProfileOf(id, R"({"CollectedChests": [{"StorageItemId": "Oak"}]})"));
        EXPECT_EQ(popup->ProfileType(), type);
        for (const char* part : {"balances", "copyPlayerIdButton", "deleteAccountButton", "collectionChestStatsView"})
            EXPECT_EQ(IsShown(part), type == ProfileType::Private) << id << ' ' << part;
        // Removed in each round, as IsShown would otherwise find the parts of an earlier popup.
        popup->Destroy();
    }
}

TEST_F(PlayerProfileTest, TrophiesMedalsAndActionsTakeTheirPlaces) {
    // The order of these ids decides the places below: Tin comes first and has no medal, so it
    // shows 0; Iron comes second and shows 2500 as 2.5K.
    SetSetting("JourneyEconomyItemIds", "Tin&Iron");
    Restart();
    // The tier is matched whatever its case, and a rank takes the place one below its number: rank
    // 2 shows 5,000 at index 1 and rank 3 shows 120 at index 2. Rank 1 earned nothing and stays
    // hidden. Neither the null medal nor rank 9, which has no place, may disturb the rest.
    const auto popup = PlayerProfileViewV2::Instantiate(ProfileOf("other", R"({
        "PlayerMedals": [null, {"StorageItemId": "Iron", "AmountToStore": 2500}],
        "TournamentTrophy": [{"Tier": "wood"}, {"Tier": "gOLD", "RankDetails": [
            {"Rank": "3", "TotalEarn": 120}, {"Rank": "1", "TotalEarn": 0}, {"Rank": "2", "TotalEarn": 5000}, {"Rank": "9", "TotalEarn": 1}]}]})"));
    EXPECT_FALSE(IsShown("tierStatsViews2/parentTransforms0"));
    EXPECT_EQ(TextOf("tierStatsViews2/parentTransforms1/count"), "5,000");
    EXPECT_EQ(TextOf("tierStatsViews2/parentTransforms2/count"), "120");
    EXPECT_FALSE(IsShown("tierStatsViews0/parentTransforms1"));
    EXPECT_EQ(TextOf("journeyTextFields0") + " " + TextOf("journeyTextFields1"), "0 2.5K");

    std::string pressed;
    // Buttons take their places in the order of the list, and a place without an entry stays
    // hidden. Since both callbacks append to the same text, the exact result also proves that the
    // first one did not run.
    popup->SetupButtons({{"Yes", {this, [&] { pressed += "promote"; }}, PlayerProfileButton::PromoteColor},
                         {"No", {this, [&] { pressed += "kick"; }}, PlayerProfileButton::KickColor}});
    Press("buttonsContainer/buttons1");
    EXPECT_EQ(pressed, "kick");
    EXPECT_FALSE(IsShown("buttonsContainer/buttons2"));
}

TEST_F(PlayerProfileTest, TheOlderCardListsItsRowsOnce) {
    PlayerStatsTO& stats = *Stats()->PlayerStatsTO();
    // 2000 of 7000 is 28.57 percent; the card cuts this to 28 instead of rounding it.
    stats.BattlesPlayed = 7000, stats.BattlesWon = 2000;
    const auto lobby = Scene::Root().GetInChildren<PlayerHomeView>();
    lobby->LobbyProfileContainer()->SetActive(true);
    Instantiate(R"({"base": "LobbyProfileView"})", lobby->LobbyProfileContainer())->Get<LobbyProfileView>()->Populate(lobby);
    EXPECT_EQ(TextOf("ProfileTotalGames"), "Battles played: 7,000");
    EXPECT_EQ(TextOf("ProfileWinRate"), "Win rate: 28%");
    EXPECT_TRUE(IsShown("profileRoot/coinsContainer"));

    const auto card = Scene::Root().GetInChildren<PlayerProfileView>();
    // Populates the same card a second time. Its rows must be replaced, as adding to them would
    // give more than five.
    card->Populate(*ProfileOf("other"), 0);
    EXPECT_EQ(card->OwnerSceneObject().GetAllInChildren<ProfileStatsTextEntryView>().Count(), 5);
    EXPECT_FALSE(IsShown("profileRoot/coinsContainer"));
    Press("lobbyProfileContainer/closeButton");
    EXPECT_FALSE(card);
}

TEST_F(PlayerProfileTest, OnlyTheOwnCardTakesTheSocialName) {
    FakeSocialLogin::Register();
    // Both profiles carry the call sign Bob. The event reaches each card after it has opened, and
    // only the card with the player's own id may change to the name from the social network.
    for (const auto& [id, name] : {std::pair<std::string, std::string>("other", "Bob"), {Stats()->PlayerId(), "Ada"}}) {
        PlayerProfilePopupView::Instantiate(*ProfileOf(id, R"({"Callsign": "Bob"})"));
        GameEngine::DispatchEvent(SocialEvents::OnProfileLoaded);
        EXPECT_EQ(TextOf("callSignText"), name);
        Press("PlayerProfilePopup/closeButton");
    }
}

}
}
