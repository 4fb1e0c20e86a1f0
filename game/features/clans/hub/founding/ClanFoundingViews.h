#pragma once
#include "game/features/clans/hub/ClansView.h"

namespace Com::Velquor {
class InputField;
class Toggle;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class ClanLogoView;

// Lets only what a clan's name may have be typed into a field.
void ValidateClanName(InputField& field);

// What a player without a clan sees first: found one, or join one.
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

// The form of a new clan: its name, its logo, and whether it accepts anybody.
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

// The new clan is there.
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
