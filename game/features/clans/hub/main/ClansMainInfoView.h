#pragma once
#include "game/features/clans/hub/ClansView.h"

namespace Com::Velquor {
class Toggle;
}

namespace Com::Velquor::Pelmont {
class BaseLevelProgressBars;
}

namespace Com::Velquor::Corvane {

class BaseTooltip;
class ClanLogoView;
class ClansMembersView;

// The first tab for a member: his clan, its rank, its piggy bank and its members.
class ClansMainInfoView : public BaseViewComponent {
public:
    void Populate(Ref<ClansView> clansView);
    void Refresh();
    // Whether the player can leave. The only admin can't while there are other members.
    static bool CanLeave();

private:
    void RefreshPiggyBankButton();
    void OnFrenzyExpired();
    void OnPiggyBankButtonClick();
    void OnAutoAcceptToggle(bool isOn);
    void OnLeaveButtonClick();
    void OnLeavePopupAction(int result, const JsonValue&);

    Ref<ClansView> hub;

    Ref<Label> clanNameText, ownerNameText, createdDateText, membersCountText, piggyBankAmountText;
    Ref<ClanLogoView> clanLogoView;
    Ref<BaseLevelProgressBars> levelProgressBars;
    Ref<Button> progressBarsButton, piggyBankButton, leaveButton;
    Ref<SceneObject> defaultBackground, fullBackground, frenzyBackground, piggyBankNotification, autoAcceptContainer;
    Ref<BaseTooltip> leaveTooltip;
    List<Ref<Animator>> leaveLocks;
    Ref<Toggle> autoAcceptToggle;
    Ref<ClansMembersView> membersView;

    FIELDS(ClansMainInfoView, BaseViewComponent, clanNameText, ownerNameText, createdDateText, membersCountText, piggyBankAmountText,
           clanLogoView, levelProgressBars, progressBarsButton, piggyBankButton, leaveButton, defaultBackground, fullBackground,
           frenzyBackground, piggyBankNotification, autoAcceptContainer, leaveTooltip, leaveLocks, autoAcceptToggle, membersView)
};

}
