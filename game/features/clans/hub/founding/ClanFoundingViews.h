#pragma once
#include "game/features/clans/hub/ClansView.h"

namespace Com::Velquor {
class InputField;
class Toggle;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class ClanLogoView;

// Makes the field accept only characters that a clan's name may have.
void ValidateClanName(InputField& field);

// The first view for a player without a clan. Here he chooses whether to create one or to join one.
class ClansCreateJoinView : public BaseViewComponent {
public:
    void Populate(Ref<ClansView> ownerView);

private:
    void OnCreateClick();
    void OnJoinClick();

    Ref<ClansView> hub;

    Ref<Button> createButton, joinButton;
    Ref<Image> createCostImage;
    Ref<Label> createCostText, createNeedsText, joinNeedsText;
    List<Ref<Animator>> createLocks, joinLocks;
    Ref<BaseTooltip> createLockTooltip, joinLockTooltip;

    FIELDS(ClansCreateJoinView, BaseViewComponent, createButton, joinButton, createCostImage, createCostText, createNeedsText,
           joinNeedsText, createLocks, joinLocks, createLockTooltip, joinLockTooltip)
};

// The form of a new clan: its name, its logo, and whether it accepts everybody.
class ClansCreateInfoView : public BaseViewComponent {
public:
    void Populate(Ref<ClansView> ownerView);

private:
    void OnConfirmClick();
    void OnCustomizeClick();
    void ShowRefusal(int actionCode);

    Ref<ClansView> hub;

    Ref<InputField> nameInput;
    Ref<Image> createCostImage;
    Ref<Label> createCostText;
    Ref<Button> confirmButton, customizeButton;
    Ref<Label> errorText;
    Ref<Toggle> autoAcceptToggle;
    Ref<ClanLogoView> clanLogoView;

    FIELDS(ClansCreateInfoView, BaseViewComponent, nameInput, createCostImage, createCostText, confirmButton, customizeButton, errorText,
           autoAcceptToggle, clanLogoView)
};

class ClansCongratulateView : public BaseViewComponent {
public:
    void Populate(Ref<ClansView> ownerView);

private:
    Ref<Label> clanNameText;
    Ref<Button> confirmButton;
    Ref<ClanLogoView> clanLogoView;

    FIELDS(ClansCongratulateView, BaseViewComponent, clanNameText, confirmButton, clanLogoView)
};

}
