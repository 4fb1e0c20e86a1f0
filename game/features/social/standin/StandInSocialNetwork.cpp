#include "game/features/social/standin/StandInSocialNetwork.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/platform/CredentialStore.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/features/social/accounts/GraphRecords.h"
#include "game/features/social/standin/StandInSignInDialog.h"

namespace Com::Velquor::Corvane {

namespace {

// The device stores the login under this name, as the user's id and his permissions, separated by spaces.
constexpr const char* SessionName = "stand_in_social_session";
constexpr int TokenDays = 60, FriendsPerPage = 3, PictureSide = 272;

std::string PictureIdOf(const StandInAccount& account) {
    return account.IsFriend() ? Format("standInFriend{0}", account.id - StandInAccount::FirstFriendId) : "standIn" + account.FirstName();
}

}

void StandInSocialNetwork::Init(Delegate<void()> onInitComplete, Delegate<void(bool)>) {
    const auto complete = [this, onInitComplete] {
        if (const auto session = CredentialStore::Get(SessionName)) {
            List<std::string> words = Text::Split(*session, ' ');
            const StandInAccount account{Parse::Long(words.TakeAt(0)).value_or(0)};
            Issue(account, std::move(words));
        }
        isInitialized = true;
        onInitComplete();
    };
    CallAfter(0, {this, complete});
}

StandInAccount StandInSocialNetwork::User() const { return {token ? Parse::Long(token->UserId).value_or(0) : 0}; }

void StandInSocialNetwork::Issue(const StandInAccount& account, List<std::string> permissions) {
    token = {StandInSignInDialog::NewTokenFor(account), ToText(account.id), DateTime::UtcNow().AddDays(TokenDays), std::move(permissions)};
}

// Lets the player log in. If he is logged in already, only asks him for more permissions; if he refuses, he stays logged in.
void StandInSocialNetwork::LogInWithReadPermissions(const List<std::string>& permissions, Delegate<void(const LoginAnswer&)> onDone) {
    const auto onChosen = [this, permissions, onDone](const StandInSignInDialog::Choice& choice) {
        if (!choice.account) return onDone({.Cancelled = choice.isCancelled, .Error = choice.isCancelled ? "" : "The stand-in has failed"});
        Issue(*choice.account, permissions.Where([&](const std::string& one) { return choice.isOptionOn || one != FriendsPermission; }));
        CredentialStore::Set(SessionName, token->UserId + " " + Text::Join(token->Permissions, " "));
        onDone({});
    };
    StandInSignInDialog::Ask("StandInSocialDialog", *this, {this, onChosen}, User().id);
}

void StandInSocialNetwork::LogOut() {
    token.reset();
    CredentialStore::Remove(SessionName);
}

void StandInSocialNetwork::RefreshCurrentAccessToken(Delegate<void()> onDone) {
    if (token) Issue(User(), token->Permissions);
    CallAfter(0, std::move(onDone));
}

Routine StandInSocialNetwork::Answering(std::string graphPath, Delegate<void(const GraphAnswer&)> onDone) {
    co_await NextFrame();
    GraphAnswer answer;
    if (Text::Contains(graphPath, "/picture")) {
        const StandInAccount account{Parse::Long(graphPath.substr(0, graphPath.find('/'))).value_or(0)};
        Answer<Ptr<IGameAsset>> asset;
        GameEngine::AssetsManager()->LoadAsset(PictureIdOf(account), asset, {}, true, true);
        co_await asset;
        if (asset.value) answer.Picture = asset.value->GetSprite();
        else answer.Error = "The picture is missing";
    } else if (!token) {
        answer.Error = "Nobody is logged in";
    } else if (graphPath.starts_with("me/friends")) {
        answer.RawResult = FriendsPage(Parse::Int(graphPath.substr(graphPath.rfind('=') + 1)).value_or(0));
    } else {
        answer.RawResult = Profile();
    }
    onDone(answer);
}

std::string StandInSocialNetwork::Profile() const {
    const StandInAccount user = User();
    const FacebookPictureInfo picture{.height = PictureSide, .url = ProfileImageUrlOf(user.id, ""), .width = PictureSide};
    return ToJson(FacebookProfileLoadResponse{user.FirstName(), {picture}, user.id, user.Email()});
}

std::string StandInSocialNetwork::FriendsPage(int first) const {
    List<std::int64_t> friends{StandInAccount::SharedId, StandInAccount::TakenId};
    friends.Remove(User().id);
    for (int i = 0; i < StandInAccount::FriendCount; ++i) friends.Add(StandInAccount::FirstFriendId + i);

    FacebookFriendsInfo page{.data = List<FacebookFriendsInfo::DataEntry>()};
    const int end = std::min(first + FriendsPerPage, friends.Count());
    for (int i = first; i < end; ++i) page.data->Add({ToText(friends[i])});
    if (end < friends.Count()) page.paging = {.cursors = {ToText(end)}, .next = "more"};
    return ToJson(page);
}

}
