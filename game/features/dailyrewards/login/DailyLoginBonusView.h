#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/dailybonus/wheel/BonusWheel.h"
#include "game/features/dailyrewards/DailyRewardsEvents.h"
#include "game/notifications/BaseTooltip.h"

namespace Com::Velquor::Corvane {

class CurtainsView;

// Shows the parts of the login bonus, the wheel that decides the last part, and the total. Theatre curtains (`CurtainsView`) open at the
// beginning and close at the end. The player already owns the coins.
class DailyLoginBonusView : public BaseViewComponent {
public:
    static constexpr const char* AssetId = "DailyLoginBonusPopup";
    static constexpr const char* CURTAINS_TAG = "daily_login_bonus";

    // Creates the view over `parent`, and fills it. If that fails, removes the view and throws.
    static Ref<DailyLoginBonusView> Open(const Ref<SceneObject>& parent, const DailyRewardsManagerEvent& collect, bool waitForLoadingScreen,
                                         Delegate<void()> onEnded);

protected:
    void OnComponentDestroyed() override;

private:
    void Populate(const DailyRewardsManagerEvent& collect, bool waitForLoadingScreen, Delegate<void()> onEnded);
    void PopulateCalendarTile();
    void PopulateClubTile();
    void PopulateMultiplierTile();
    void PopulateVIPTile();
    void PopulateWheel();
    void WheelUpdated(int wedge);

    void ShowCurtains(bool startClosed);
    void OnLoadingScreenHidden();
    Routine Present();
    void OnUserTapDismiss();
    void EndSequence();

    Ptr<DailyLoginBonusTO> bonus;
    Ptr<BonusWheelVO> targetBonusWheelVO;
    Ref<CurtainsView> curtains;
    Running presenting; // shows the bonus; doesn't end if the player goes to a machine, so that he still finds it when he comes back
    Delegate<void()> endCallback;

    Ref<BaseTooltip> tooltip;
    Ref<Button> fullScreenButton;
    Ref<SceneObject> curtainContent, dismissTransform, rewardTransform, clubRankNoImage;
    Ref<Label> calendarDayText, calendarRewardText, calendarConversation, calendarMaxText, clubRewardText, clubInfoText;
    Ref<Label> multiplierAmountText, multiplierMathText, multiplierInfoText, vipAmountText, vipMathText, vipInfoText;
    Ref<Label> wheelRewardText, totalAmountText;
    Ref<Image> clubRankImage;
    Ref<BonusWheel> wheel;
    List<Ref<Animator>> resultPopAnimators;

    FIELDS(DailyLoginBonusView, BaseViewComponent, tooltip, fullScreenButton, curtainContent, dismissTransform, rewardTransform,
           clubRankNoImage, calendarDayText, calendarRewardText, calendarConversation, calendarMaxText, clubRewardText, clubInfoText,
           multiplierAmountText, multiplierMathText, multiplierInfoText, vipAmountText, vipMathText, vipInfoText, wheelRewardText,
           totalAmountText, clubRankImage, wheel, resultPopAnimators)
};

}
