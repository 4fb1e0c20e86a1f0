#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/assets/IAssetsManager.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/gifts/GiftServices.h"
#include "game/features/gifts/InboxSendGiftView.h"
#include "game/features/inbox/InboxContract.h"
#include "game/features/social/SocialContract.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

// Fills the gifts tab of the inbox with the friends who can get a gift now.
class InboxGiftsTab : public Component {
public:
    static bool IsShown() {
        const auto* social = GameEngine::FindService<ISocialLogin>();
        return social && social->AllowLogin() && GameEngine::HasService<IFriends>() && GameSettings().AllowGifting() &&
               CorvaneEngine::PlayerStats()->PlayerStatsTO()->AppleId.empty();
    }
    static bool LacksPermission() { return IsLoggedIn() && !GameEngine::GetService<IFriends>()->HasFriendsPermission(); }

    void Populate(Ref<IInboxList> inboxList) {
        list = std::move(inboxList);
        if (!IsShown()) return;
        if (!IsLoggedIn()) InviteToLogIn();
        if (LacksPermission()) Start(AskForPermission());
        else if (IsLoggedIn() || IClans::HasClan()) Start(ListFriends());
    }

private:
    static constexpr const char* LOADER_TAG_GIFT = "gift";

    static bool IsLoggedIn() { return GameEngine::GetService<ISocialLogin>()->IsLoggedIn(); }
    static List<Ptr<FriendInfo>> Friends() { return GameEngine::GetService<IFriends>()->Friends(); }

    void InviteToLogIn() {
        list->AddMessage("InboxMessageFacebook",
                         Create<InboxMessageTO>(InboxMessageTO{.Title = "SendGiftsLoginToFacebookTitle",
                                                               .Description = "SendGiftsLoginToFacebookDescription"}));
    }

    Routine AskForPermission() {
        Answer<bool> isGranted;
        list->ToggleLoader(true, LOADER_TAG_GIFT);
        GameEngine::GetService<IFriends>()->ReaskForPermissions(isGranted);
        co_await isGranted;
        list->ToggleLoader(false, LOADER_TAG_GIFT);
        if (isGranted.value && !LacksPermission()) list->Repopulate();
        else list->ShowInfo(GameEngine::GetLocalizedString("SendGiftsNeedsFriendsPermissions"));
    }

    // Fetches the friends and lists them. If the request fails, lists those who are known from an earlier one.
    Routine ListFriends() {
        Answer<> loaded;
        list->ToggleLoader(true, LOADER_TAG_GIFT);
        GameEngine::GetService<IFriends>()->GetFriendsInfo(loaded);
        co_await loaded;
        list->ToggleLoader(false, LOADER_TAG_GIFT);

        for (const Ptr<FriendInfo>& friendInfo : Friends())
            if (CanSendGift(*friendInfo)) AddRow(friendInfo);
        if (IsLoggedIn()) RefreshNoMessages();
    }

    void AddRow(const Ptr<FriendInfo>& friendInfo) {
        const auto row =
            GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<InboxSendGiftView>(InboxSendGiftView::AssetId);
        row->OwnerSceneObject().SetName(Format("friend{0}", list->Rows()->ChildCount()));
        row->OwnerSceneObject().SetParentAndResetTransform(list->Rows());
        row->Populate(list, friendInfo, {this, &InboxGiftsTab::RefreshNoMessages});
    }

    void RefreshNoMessages() {
        const List<Ptr<FriendInfo>> friends = Friends();
        if (friends.IsEmpty()) return list->ShowInfo(GameEngine::GetLocalizedString("SendGiftsInviteFriends"));
        for (const auto& row : list->Rows()->GetAllInChildren<InboxSendGiftView>()) row->UpdateGiftCooldownTimer();
        if (friends.Any([](const Ptr<FriendInfo>& one) { return CanSendGift(*one); })) return;

        const DateTime earliest = std::ranges::min(friends.Select([](const Ptr<FriendInfo>& one) { return EligibleForGiftAt(*one); }));
        const std::string wait = FormatTime(earliest - ServerTime::UtcNow(), TimeForm::Rough);
        list->ShowInfo(Format(GameEngine::GetLocalizedString("SendGiftsNoFriendsAvailable"), wait));
    }

    Ref<IInboxList> list;

    FIELDS(InboxGiftsTab, Component)
};

COMPONENT(InboxGiftsTab)

static const InboxTab giftsTab(InboxMessageCategoryEnum::Gift,
                               {.fill = [](Ref<IInboxList> list) { list->Rows()->GetOrAdd<InboxGiftsTab>()->Populate(list); },
                                .isShown = InboxGiftsTab::IsShown,
                                .canOpenFirst = [] { return !InboxGiftsTab::LacksPermission(); },
                                .assetId = InboxSendGiftView::AssetId});

}
