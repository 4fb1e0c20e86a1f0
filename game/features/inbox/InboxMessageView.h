#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
}

namespace Com::Velquor::Pelmont {
class BaseCountdownTimer;
}

namespace Com::Velquor::Corvane {

class InboxView;
class PlayerProfileImageView;
class RewardStripView;

// One message of the list: who sent it, what it says and brings, and the button that collects it.
class InboxMessageView : public BaseViewComponent {
public:
    void Populate(Ref<InboxView> owner, Ptr<InboxMessageTO> message);
    std::int64_t MessageId() const { return messageTO->Id; }

protected:
    void OnComponentReady() override;

    virtual void PopulateContent();
    virtual void PopulateImage();
    void PopulateExpireCountdown();
    void PopulateScratcherImage();
    // Shows the message's description, with `arguments` in place of {0}, {1} …
    void Describe(const List<std::string>& arguments);
    static std::string TextOrNothing(const std::string& id);
    std::string QuestTitle() const;
    std::string QuestItemTitle() const;

    virtual void OnActionButtonClick();

    Ref<InboxView> ownerView;
    Ptr<InboxMessageTO> messageTO;

    Ref<PlayerProfileImageView> profileImage;

private:
    std::string LocalizedOrRaw(const std::string& text, const List<std::string>& arguments) const;
    void PopulateEconomyItems();

    Ref<Label> titleText, descriptionText;
    Ref<Button> actionButton;
    Ref<Image> scratcherImage;
    Ref<BaseCountdownTimer> expireCountdownTimer;
    Ref<RewardStripView> economyItems;
    bool includeScratcherInEconomyItems = false;

    OPTIONAL(profileImage, scratcherImage, expireCountdownTimer, economyItems)
    FIELDS(InboxMessageView, BaseViewComponent, titleText, descriptionText, actionButton, profileImage, scratcherImage,
           expireCountdownTimer, economyItems, includeScratcherInEconomyItems)
};

class InboxMessageClanView : public InboxMessageView {
protected:
    void PopulateContent() override;
    void PopulateImage() override;

private:
    void ShowClanRewards(const List<Ptr<StorageItemSTO>>& rewards);

    Ref<RewardStripView> clanRewards;
    Ref<SceneObject> clanLogo;

    OPTIONAL(clanRewards, clanLogo)
    FIELDS(InboxMessageClanView, InboxMessageView, clanRewards, clanLogo)
};

// The invitation to sign in to the social network. Signing in collects it.
class InboxMessageFacebookView : public InboxMessageView {
protected:
    void OnActionButtonClick() override;

private:
    FIELDS(InboxMessageFacebookView, InboxMessageView)
};

// An offer of the store. Its button opens the offer's popup. The message stays until the offer ends.
class InboxMessageOfferView : public InboxMessageView {
protected:
    void PopulateContent() override;
    void OnActionButtonClick() override;

private:
    FIELDS(InboxMessageOfferView, InboxMessageView)
};

}
