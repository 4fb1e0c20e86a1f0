#include "game/features/inbox/InboxMessageView.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/features/clans/ClansContract.h"
#include "game/features/inbox/InboxView.h"
#include "game/features/quests/QuestsContract.h"
#include "game/features/scratchers/ScratchersContract.h"
#include "game/features/social/SocialContract.h"
#include "game/features/store/StoreContract.h"
#include "game/hud/rewards/RewardStripView.h"
#include "game/lobby/screen/PlayerHomeController.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/profile/images/PlayerProfileImageView.h"

namespace Com::Velquor::Corvane {

COMPONENT(InboxMessageView)
COMPONENT(InboxMessageClanView)
COMPONENT(InboxMessageFacebookView)
COMPONENT(InboxMessageOfferView)

namespace {

// Replaces {0}, {1} … by the arguments, and leaves all other braces as they are. A message may contain any text, which `Format` could
// misread.
std::string FillIn(std::string_view text, const List<std::string>& arguments) {
    std::string filled;
    while (!text.empty()) {
        const bool isPlaceholder = text.size() >= 3 && text[0] == '{' && text[2] == '}' && arguments.HasIndex(text[1] - '0');
        filled += isPlaceholder ? std::string_view(arguments[text[1] - '0']) : text.substr(0, 1);
        text.remove_prefix(isPlaceholder ? 3 : 1);
    }
    return filled;
}

Ptr<EconomyItemVO> ScratcherItemOf(const InboxMessageTO& message) {
    const auto* scratchers = GameEngine::FindService<IScratchers>();
    return scratchers ? scratchers->GetScratcherEconomyItemVo(message.Scratcher()) : nullptr;
}

std::optional<IStoreOffers::Offer> OfferOf(const InboxMessageTO& message) {
    if (const auto* store = GameEngine::FindService<IStoreOffers>())
        for (const IStoreOffers::Offer& offer : store->Offers())
            if (offer.OfferId == message.SenderId) return offer;
    GameEngine::LogWarning("Unable to find Store Offer for Inbox Message {0}", message.SenderId);
    return {};
}

}

void InboxMessageView::OnComponentReady() {
    actionButton->OnClick().Add({this, [this] { AudioUtils::PlayButtonSound(), OnActionButtonClick(); }});
}

void InboxMessageView::Populate(Ref<InboxView> owner, Ptr<InboxMessageTO> message) {
    ownerView = std::move(owner);
    messageTO = std::move(message);
    titleText->SetText(LocalizedOrRaw(messageTO->Title, {messageTO->SenderCallSign}));
    PopulateContent();
    PopulateImage();
    PopulateEconomyItems();
}

void InboxMessageView::PopulateContent() {
    const InboxMessageTO& message = *messageTO;
    if (message.RewardAmount >= 1000) Describe({FormatCount(message.RewardAmount, {.form = CountForm::Short, .decimals = 2})});
    else if (message.RewardAmount >= 1) Describe({FormatCount(message.RewardAmount)});
    else if (!message.QuestId.empty()) Describe({QuestTitle()});
    else if (!message.QuestItemId.empty()) Describe({QuestItemTitle()});
    else if (!message.InvitationalCode.empty()) Describe({message.InvitationalCode});
    else Describe({});
    PopulateScratcherImage();
    PopulateExpireCountdown();
}

void InboxMessageView::PopulateImage() {
    if (!profileImage) return;
    const auto* friends = GameEngine::FindService<IFriends>();
    const std::string picture = ProfileImageUrlOf(friends ? friends->FacebookIdOf(messageTO->SenderId) : 0, messageTO->SenderImage);
    profileImage->ToggleVisibility(!picture.empty());
    if (!picture.empty()) profileImage->LoadProfileImage(picture);
}

void InboxMessageView::PopulateExpireCountdown() {
    if (!expireCountdownTimer) return;
    expireCountdownTimer->ToggleVisibility(messageTO->ExpiryTimeStamp != 0);
    if (messageTO->ExpiryTimeStamp != 0) expireCountdownTimer->Populate(messageTO->ExpireDateTime());
}

void InboxMessageView::PopulateScratcherImage() {
    if (!scratcherImage) return;
    const Ptr<EconomyItemVO> card = ScratcherItemOf(*messageTO);
    scratcherImage->OwnerSceneObject().SetActive(bool(card));
    if (card) ImageExtension::LoadSprite(scratcherImage, card->LargestSpriteId());
}

void InboxMessageView::PopulateEconomyItems() {
    if (!economyItems) return;
    const auto one = [](const std::string& itemId) { return Create<StorageItemSTO>(StorageItemSTO{itemId, 1}); };
    List<Ptr<StorageItemSTO>> items{one(messageTO->HolidayEventGiftEconomyItem)};
    if (const auto card = includeScratcherInEconomyItems ? ScratcherItemOf(*messageTO) : nullptr) items.Add(one(card->Id));
    items.AddRange(messageTO->Rewards);
    economyItems->Populate(items);
}

void InboxMessageView::Describe(const List<std::string>& arguments) {
    descriptionText->SetText(LocalizedOrRaw(messageTO->Description, arguments));
}

std::string InboxMessageView::LocalizedOrRaw(const std::string& text, const List<std::string>& arguments) const {
    return FillIn(messageTO->HasRawText ? text : TextOrNothing(text), arguments);
}

std::string InboxMessageView::TextOrNothing(const std::string& id) { return id.empty() ? "" : GetLocalizedString(id); }

std::string InboxMessageView::QuestTitle() const {
    const auto* quests = GameEngine::FindService<IQuestRows>();
    return quests ? TextOrNothing(quests->QuestTitleKey(messageTO->QuestId)) : "";
}

std::string InboxMessageView::QuestItemTitle() const {
    const auto* quests = GameEngine::FindService<IQuestRows>();
    return quests ? TextOrNothing(quests->QuestItemTitleKey(messageTO->QuestItemId)) : "";
}

void InboxMessageView::OnActionButtonClick() { ownerView->OnMessageAction(messageTO->Id); }

void InboxMessageClanView::PopulateContent() {
    const InboxMessageTO& message = *messageTO;
    const auto* clans = GameEngine::FindService<IClanLooks>();
    const auto* quests = GameEngine::FindService<IQuestRows>();
    const auto* scratchers = GameEngine::FindService<IScratchers>();
    PopulateExpireCountdown();

    switch (message.Type()) {
        using enum InboxMessageTypeEnum;
    case ClanNotification: return Describe({message.ClanName});
    case ClanSharePurchase:
        return Describe(
            {message.ClanMemberName, FormatCount(message.RewardAmount, {.form = CountForm::Short, .pad = true, .decimals = 0})});
    case ClanQuestItemScratcherCollection: return Describe({message.ClanName, QuestItemTitle()});
    case ClanQuestItemCoinCollection:
        if (quests) ShowClanRewards(quests->QuestItemRewards(message.QuestItemId));
        return Describe({message.ClanName, QuestItemTitle()});
    case ClanLevelUp:
        if (clans) ShowClanRewards(clans->LevelRewards(message.ClanLevelVoId));
        return Describe({clans ? TextOrNothing(clans->LevelTitleKey(message.ClanLevel)) : ""});
    case ClanQuestCollection:
        PopulateScratcherImage();
        return Describe({message.ClanName, QuestTitle(),
                         scratchers ? TextOrNothing(scratchers->GetScratcherTitleKeyFromEnum(message.Scratcher())) : ""});
    default: return Base::PopulateContent();
    }
}

void InboxMessageClanView::ShowClanRewards(const List<Ptr<StorageItemSTO>>& rewards) {
    if (clanRewards) clanRewards->Populate(rewards);
}

void InboxMessageClanView::PopulateImage() {
    if (!messageTO->SenderId.empty()) Base::PopulateImage();
    else if (profileImage) profileImage->Hide();

    if (!clanLogo) return;
    auto* clans = GameEngine::FindService<IClanLooks>();
    clanLogo->SetActive(clans && !messageTO->ClanLogo.empty());
    if (clanLogo->IsActive()) clans->ShowMiniLogo(clanLogo, messageTO->ClanLogo);
}

void InboxMessageFacebookView::OnActionButtonClick() { ownerView->SignInAndCollect(messageTO->Id); }

void InboxMessageOfferView::PopulateContent() {
    const auto offer = OfferOf(*messageTO);
    if (!offer) return;
    Describe({FormatCount(offer->Amount, {.form = CountForm::Short}), offer->Price});
    PopulateExpireCountdown();
}

void InboxMessageOfferView::OnActionButtonClick() {
    if (!OfferOf(*messageTO)) return ownerView->Close();
    // The offer replaces the inbox. Don't close the inbox first, or the lobby shows its next popup over the offer.
    GameEngine::GetService<IStoreOffers>()->DisplayOfferPopup(messageTO->SenderId);
    // Opens the inbox again when the offer closes.
    if (const auto lobby = PlayerHomeController::CurrentHomeView())
        lobby->SetToggleMainContentAction({lobby.Get(), [](Ref<PlayerHomeView> home) { home->OpenInboxView(); }});
}

}
