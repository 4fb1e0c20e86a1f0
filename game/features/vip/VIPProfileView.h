#pragma once
#include "game/data/vip/VIPRecords.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Pelmont {
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

// What one tier brings: a column of the table of benefits. What the tier lacks stays blank.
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

// The player's VIP status, the tiers' benefits, and how the programme works, in three tabs.
class VIPProfileView : public FeatureWindowView {
public:
    void Populate();

    // The text that says where that status stands: {0} is the time left, {1} the tier that its points reach, {2} the days of a period.
    static const char* StatusKey(const VIPTierVO& tier, std::int64_t points);

private:
    void ShowTab(int place);
    void PopulateStatus();
    void PopulateBenefits();

    // Status, benefits, details.
    List<Ref<WindowTab>> tabButtons;
    List<Ref<SceneObject>> tabContents;
    Ref<Label> currentLevelText, currentPointsText, maintainProgressText, nextLevelText, nextProgressText, detailsContentText;
    Ref<SimpleCountdownTimer> statusText;
    Ref<BaseProgressBar> maintainProgressBar, nextProgressBar;
    List<Ref<SceneObject>> maintenanceTransforms, nextLevelTransforms, visibleWhenCoinBonusEnabled;
    // The columns of the tiers from 1 on.
    List<Ref<VIPBenefitsColumn>> columns;
    std::string separator = " / ";
    // These serve a layout with a column for the entry tier, and with rows that say either how many nights or only whether.
    bool displayLevel0 = false;
    List<Ref<SceneObject>> level0Transforms, visibleWhenUseConsecutiveRoomBookings, invisibleWhenUseConsecutiveRoomBookings;

    OPTIONAL(level0Transforms, visibleWhenUseConsecutiveRoomBookings, invisibleWhenUseConsecutiveRoomBookings)
    FIELDS(VIPProfileView, FeatureWindowView, tabButtons, tabContents, currentLevelText, currentPointsText, maintainProgressText,
           nextLevelText, nextProgressText, statusText, detailsContentText, maintainProgressBar, nextProgressBar, maintenanceTransforms,
           nextLevelTransforms, visibleWhenCoinBonusEnabled, columns, separator, displayLevel0, level0Transforms,
           visibleWhenUseConsecutiveRoomBookings, invisibleWhenUseConsecutiveRoomBookings)
};

}
