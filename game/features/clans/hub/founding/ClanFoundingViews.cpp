/*
 * Fills the views through which a player founds a clan: the choice between founding and joining,
 * the form, and the congratulation. Each is registered as a `ClanHubTab` and moves on by calling
 * `Display` of the hub, which replaces the view. For this reason the form saves its input in the
 * hub's `Pending` fields before it opens the logo designer, and reads it back when it is built
 * again. The request to found the clan goes to `ClansManager`, and its reply is handled with the
 * hub as owner, not the form.
 */
#include "game/features/clans/hub/founding/ClanFoundingViews.h"

#include "engine/core/text/Text.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"
#include "game/features/clans/ClansManager.h"
#include "game/features/clans/ClansSettings.h"
#include "game/features/clans/hub/ClanLocks.h"
#include "game/features/clans/logo/ClanLogoView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(ClansCreateJoinView)
COMPONENT(ClansCreateInfoView)
COMPONENT(ClansCongratulateView)

namespace {

const ClanHubTab choice(ClanViewEnum::NoClan, {.fill = PopulateInHub<ClansCreateJoinView>});
const ClanHubTab form(ClanViewEnum::CreateInfo, {.fill = PopulateInHub<ClansCreateInfoView>});
const ClanHubTab congratulation(ClanViewEnum::CreateCongratulate, {.fill = PopulateInHub<ClansCongratulateView>});

void ShowFoundingCost(const Ref<Image>& icon, const Ref<Label>& amount) {
    // If the currency is unknown, the template's icon stays, and the amount is still shown.
    if (const auto currency = GameEngine::GetVO<EconomyItemVO>(GameSettings<ClansSettings>().CreateClanCostCurrencyId()))
        ImageExtension::LoadSprite(icon, currency->SpriteId);
    amount->SetText(FormatCount(GameSettings<ClansSettings>().CreateClanCost()));
}

std::string TextWithCount(const char* key, std::int64_t count) { return Format(GameEngine::GetLocalizedString(key), FormatCount(count)); }

void ShowNeeds(const Ref<Label>& text, const char* key, int count, bool isLocked) {
    text->SetText(TextWithCount(key, count));
    // Switches the label's parent, so that everything around the text disappears with it once the
    // need is met.
    text->OwnerSceneObject().Parent()->SetActive(isLocked);
}

}

// The check runs for each character as it is typed, with its position, and an empty result rejects
// it. A character of several bytes, such as "é" in UTF-8, never passes. Deleting isn't checked, so
// the finished text can still break a rule about positions.
void ValidateClanName(InputField& field) {
    field.SetValidator({&field, [](const std::string&, int index, const std::string& character) {
                            return character.size() == 1 && IsClanNameCharacter(index, char32_t(character[0])) ? character : "";
                        }});
}

void ClansCreateJoinView::Populate(Ref<ClansView> ownerView) {
    hub = std::move(ownerView);
    ShowFoundingCost(createCostImage, createCostText);
    createButton->SetOnClick({this, &ClansCreateJoinView::OnCreateClick});
    joinButton->SetOnClick({this, &ClansCreateJoinView::OnJoinClick});
    // The hints start empty, because the reason is only known when a tap is refused.
    createLockTooltip->Populate("");
    joinLockTooltip->Populate("");
    ClanLocks::Show(createLocks, !ClansManager::CanCreateClanByLevel());
    ClanLocks::Show(joinLocks, !ClansManager::CanJoinClanByLevel());
    ShowNeeds(createNeedsText, "ClansCreateNeeds", GameSettings<ClansSettings>().CreateClanMinVipLevel(),
              !ClansManager::CanCreateClanByLevel());
    ShowNeeds(joinNeedsText, "ClansJoinNeeds", GameSettings<ClansSettings>().JoinClanMinPlayerLevel(), !ClansManager::CanJoinClanByLevel());
}

// Checks again at each tap, since level and coins can change while the view is open. The level
// comes first: a player who lacks both is told about the level.
void ClansCreateJoinView::OnCreateClick() {
    if (!ClansManager::CanCreateClanByLevel())
        return ClanLocks::Refuse(*createLockTooltip,
                                 TextWithCount("ClansLevelLockedTooltip", GameSettings<ClansSettings>().CreateClanMinVipLevel()),
                                 createLocks);
    if (!ClansManager::CanCreateClanByCoins())
        return ClanLocks::Refuse(*createLockTooltip,
                                 TextWithCount("ClansCoinsLockedTooltip", GameSettings<ClansSettings>().CreateClanCost()), {});
    AudioUtils::PlayButtonSound();
    hub->Display(ClanViewEnum::CreateInfo);
}

void ClansCreateJoinView::OnJoinClick() {
    if (!ClansManager::CanJoinClanByLevel())
        return ClanLocks::Refuse(*joinLockTooltip,
                                 TextWithCount("ClansJoinLevelLockedTooltip", GameSettings<ClansSettings>().JoinClanMinPlayerLevel()),
                                 joinLocks);
    AudioUtils::PlayButtonSound();
    hub->Display(ClanViewEnum::ListClans);
}

// Rebuilds the form from the hub's `Pending` fields, so that a visit to the logo designer loses
// nothing.
void ClansCreateInfoView::Populate(Ref<ClansView> ownerView) {
    hub = std::move(ownerView);
    errorText->SetText("");
    ShowFoundingCost(createCostImage, createCostText);
    confirmButton->SetOnClick({this, &ClansCreateInfoView::OnConfirmClick});
    customizeButton->SetOnClick({this, &ClansCreateInfoView::OnCustomizeClick});
    nameInput->SetCharacterLimit(GameSettings<ClansSettings>().ClansNameMaxChars());
    ValidateClanName(*nameInput);
    nameInput->SetText(hub->PendingClanName);
    const auto onEdit = [this] {
        // While the button is disabled, after a timeout, the message stays in spite of typing, as
        // it explains why the button doesn't react.
        if (confirmButton->Interactable()) errorText->SetText("");
    };
    nameInput->OnValueChanged().Add({this, onEdit});
    // Set before the listener is added, so that restoring the value doesn't play the sound of a
    // tap.
    autoAcceptToggle->SetIsOn(hub->PendingAutoAccept);
    autoAcceptToggle->OnValueChanged().Add({this, [] { AudioUtils::PlayButtonSound(); }});
    // The random logo is stored at once, so that the designer and a rebuilt form show this one and
    // not another.
    if (hub->PendingBannerString.empty()) hub->PendingBannerString = ClanLogo::CreateRandomLogo().LogoString();
    clanLogoView->Populate(ClanLogo::Deserialize(hub->PendingBannerString));
}

void ClansCreateInfoView::OnConfirmClick() {
    // Spaces at the ends don't count. With limits of 3 and 12, " ab " has length 2 and is too
    // short, while names of exactly 3 or 12 characters pass.
    const std::string name = Text::Trim(nameInput->Text());
    const int length = Text::Length(name), fewest = GameSettings<ClansSettings>().ClansNameMinChars(),
              most = GameSettings<ClansSettings>().ClansNameMaxChars();
    errorText->SetText(length < fewest ? TextWithCount("ClansNameShortError", fewest)
                       : length > most ? TextWithCount("ClansNameLongError", most)
                                       : "");
    if (length < fewest || length > most) return AudioUtils::PlaySadButtonSound();

    // When a clan has been founded, this form closes before `onReply` is called. So `onReply` must work without it.
    const auto onReply = [hub = hub, self = Ref<ClansCreateInfoView>(this)](Ptr<ClansEvent> reply) {
        // Clears the name and logo after a refusal too. The open form still shows both, and
        // `OnCustomizeClick` stores them again.
        hub->PendingBannerString = hub->PendingClanName = "";
        if (reply->ActionCode == ServicesErrorCodes::NO_ERROR) hub->Display(ClanViewEnum::CreateCongratulate);
        else if (self) self->ShowRefusal(reply->ActionCode);
    };
    AudioUtils::PlayButtonSound();
    // The name is sent trimmed, unlike the one that `OnCustomizeClick` keeps. The hub is the
    // callback's owner, because it outlasts the form.
    ClansManager::Get().RequestCreateNewClan(name, clanLogoView->Logo().LogoString(), autoAcceptToggle->IsOn(), {hub.Get(), onReply});
}

// Three refusals share one text, which asks for another name in each case. After them the player
// can correct the name and confirm again.
void ClansCreateInfoView::ShowRefusal(int actionCode) {
    switch (actionCode) {
    case ServicesErrorCodes::CLANS_PROFANITY_DETECTED: return errorText->SetText(GetLocalizedString("ClansNameProfanityError"));
    case ServicesErrorCodes::CLANS_INVALID_CLAN_NAME: // such as "_ab", if the player has deleted the letter before it
    case ServicesErrorCodes::CLANS_DUPLICATE_NAME:
    case ServicesErrorCodes::CLANS_FILTERED_WORD_DETECTED: return errorText->SetText(GetLocalizedString("ClansNameTakenError"));
    case ServicesErrorCodes::CLANS_CREATION_TIMEOUT:
        errorText->SetText(GetLocalizedString("ClansCreationTimeoutError"));
        // Stops further requests from this form. The button works again only in a newly built one.
        return confirmButton->SetInteractable(false);
    }
}

void ClansCreateInfoView::OnCustomizeClick() {
    AudioUtils::PlayButtonSound();
    // All three values must be stored before `Display`, which removes this form and fills the
    // designer from the stored logo. The name is kept as typed, even if it is still too short.
    hub->PendingClanName = nameInput->Text();
    // Stores the logo again. If the backend has refused to found the clan, `OnConfirmClick` has cleared it.
    hub->PendingBannerString = clanLogoView->Logo().LogoString();
    hub->PendingAutoAccept = autoAcceptToggle->IsOn();
    hub->Display(ClanViewEnum::CreateBanner);
}

void ClansCongratulateView::Populate(Ref<ClansView> ownerView) {
    AudioUtils::PlayAudioClip(GameSettings().LevelUpSoundId());
    // Name and logo come from `ClansManager`, because the form's reply has already emptied the
    // `Pending` fields.
    clanNameText->SetText(ClansManager::Get().ClanName());
    clanLogoView->Populate(ClanLogo::Deserialize(ClansManager::Get().ClanLogo()));
    confirmButton->SetOnClick({this, [ownerView] { AudioUtils::PlayButtonSound(), ownerView->Display(ClanViewEnum::Info); }});
}

}
