#pragma once
#include "game/data/vip/VIPRecords.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Pelmont {
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

// A column of the table that compares the VIP tiers: the benefits of one tier. Benefits that it doesn't have are left blank.
class VIPBenefitsColumn : public BaseViewComponent {
public:
    void Populate(const VIPTierVO& tier, bool isHeld);

private:
    Ref<SceneObject> heldMarker, buffetCheckmark, roomBookingCheckmark, quillavaneRoomBookingCheckmark;
    Ref<Label> coinBonusText, gemDiscountText, buffetMealsText, consecutiveCorvaneText, consecutiveQuillavaneText;

    OPTIONAL(roomBookingCheckmark, quillavaneRoomBookingCheckmark)
    FIELDS(VIPBenefitsColumn, BaseViewComponent, heldMarker, buffetCheckmark, roomBookingCheckmark, quillavaneRoomBookingCheckmark,
           coinBonusText, gemDiscountText, buffetMealsText, consecutiveCorvaneText, consecutiveQuillavaneText)
};

// A window with three tabs: the player's VIP status, the benefits of all tiers, and an explanation.
class VIPProfileView : public FeatureWindowView {
public:
    void Populate();

    // Returns the key of the text that says which VIP tier the player will have in the next period. In it, {0} is the time until then, {1}
    // the tier for which his points are enough now, and {2} the number of days in a period.
    static const char* StatusKey(const VIPTierVO& tier, std::int64_t points);

private:
    void ShowTab(int place);
    void PopulateStatus();
    void PopulateBenefits();

    // The tabs for the status, the benefits and the explanation.
    List<Ref<WindowTab>> tabButtons;
    List<Ref<SceneObject>> tabContents;
    Ref<Label> currentLevelText, currentPointsText, maintainProgressText, nextLevelText, nextProgressText, detailsContentText;
    Ref<SimpleCountdownTimer> statusText;
    Ref<BaseProgressBar> maintainProgressBar, nextProgressBar;
    List<Ref<SceneObject>> maintenanceTransforms, nextLevelTransforms, visibleWhenCoinBonusEnabled;
    // One column of benefits for each VIP tier from 1 on.
    List<Ref<VIPBenefitsColumn>> columns;
    std::string separator = " / ";
    // Whether to show `level0Transforms`, the column for tier 0, which only some templates have.
    bool displayLevel0 = false;
    List<Ref<SceneObject>> level0Transforms, visibleWhenUseConsecutiveRoomBookings, invisibleWhenUseConsecutiveRoomBookings;

    OPTIONAL(level0Transforms, visibleWhenUseConsecutiveRoomBookings, invisibleWhenUseConsecutiveRoomBookings)
    FIELDS(VIPProfileView, FeatureWindowView, tabButtons, tabContents, currentLevelText, currentPointsText, maintainProgressText,
           nextLevelText, nextProgressText, statusText, detailsContentText, maintainProgressBar, nextProgressBar, maintenanceTransforms,
           nextLevelTransforms, visibleWhenCoinBonusEnabled, columns, separator, displayLevel0, level0Transforms,
           visibleWhenUseConsecutiveRoomBookings, invisibleWhenUseConsecutiveRoomBookings)
};

}
