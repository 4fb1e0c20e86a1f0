/*
 * Fills the VIP window and keeps it up to date while it is open. Populate sets up the tabs, shows
 * the first one and fills in all texts. After that, each update of the VIP stats redraws the
 * status and the benefits, but not the explanation, which depends only on a setting. Both redraws
 * read the status afresh, so neither relies on the other having run.
 */
#include "game/features/vip/VIPProfileView.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/features/vip/VIPManager.h"
#include "game/features/vip/VIPSettings.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(VIPBenefitsColumn)
COMPONENT(VIPProfileView)

namespace {

VIPManager& Vip() { return *GameEngine::GetService<VIPManager>(); }

// Gives an empty text for 0 or less, so that the cell stays blank: 15 with the unit "%" becomes
// "15%", and 0 becomes "".
template <class Number> std::string UnlessNone(Number value, std::string_view unit = {}) {
    return value > 0 ? Format("{0}{1}", value, unit) : "";
}

// The share isn't capped: 250 points of 1000 give 0.25, and 1500 give 1.5. A tier that requires no
// points counts as reached, which also avoids a division by zero.
float ShareOf(std::int64_t points, const VIPTierVO& tier) { return tier.PointRequired > 0 ? float(points) / float(tier.PointRequired) : 1; }

}

void VIPBenefitsColumn::Populate(const VIPTierVO& tier, bool isHeld) {
    heldMarker->SetActive(isHeld);
    buffetCheckmark->SetActive(tier.BuffetEnabled);
    // The two markers for room bookings are optional in the template, hence the checks.
    if (roomBookingCheckmark) roomBookingCheckmark->SetActive(tier.RoomBookingEnabled);
    if (quillavaneRoomBookingCheckmark) quillavaneRoomBookingCheckmark->SetActive(tier.QuillavaneRoomBookingEnabled);
    buffetMealsText->SetText(UnlessNone(tier.NumberOfBuffetAllowedPerMonth));
    // Both places share one number of consecutive bookings. Each text is blank unless the tier
    // allows bookings at that place.
    consecutiveCorvaneText->SetText(UnlessNone(tier.RoomBookingEnabled ? tier.ConsecutiveRoomBookings : 0));
    consecutiveQuillavaneText->SetText(UnlessNone(tier.QuillavaneRoomBookingEnabled ? tier.ConsecutiveRoomBookings : 0));
    gemDiscountText->SetText(UnlessNone(tier.LoyaltyDiscount, "%"));
    coinBonusText->SetText(UnlessNone(tier.StoreBonus, "%"));
}

void VIPProfileView::Populate() {
    // `place` is captured by value, so each button keeps its own index after the loop has moved
    // on.
    for (int place = 0; place < tabButtons.Count(); ++place) AddTab(tabButtons[place], {this, [this, place] { ShowTab(place); }});
    ShowTab(0);
    GameEngine::AddEventListener(BasePlayerStateEvent::OnVipStatsToUpdate, {this, [this] { PopulateStatus(), PopulateBenefits(); }});
    PopulateStatus();
    PopulateBenefits();
    detailsContentText->SetText(Format(GetLocalizedString("VIPDetailsContent"), GameSettings<VIPSettings>().VIPStatusDurationInDays()));
}

// Buttons and contents are matched by index, so both lists must have the same order, and `place`
// must be a valid index of `tabButtons`.
void VIPProfileView::ShowTab(int place) {
    ShowAsOpen(tabButtons[place]);
    for (int i = 0; i < tabContents.Count(); ++i) tabContents[i]->SetActive(i == place);
}

// For a tier of level 2 that requires 500 points, 500 gives "VIPStatusMaintain", 120
// "VIPStatusNoMaintain" and 0 "VIPStatusPoints0". The requirement is compared first, so a tier
// that requires 0 points is maintained even with none.
const char* VIPProfileView::StatusKey(const VIPTierVO& tier, std::int64_t points) {
    if (tier.Level < 1) return points < 1 ? "VIPStatusPoints0Level0" : "VIPStatusLevel0";
    return points >= tier.PointRequired ? "VIPStatusMaintain" : points < 1 ? "VIPStatusPoints0" : "VIPStatusNoMaintain";
}

void VIPProfileView::PopulateStatus() {
    const Ptr<VIPStatusTO> status = Vip().CurrentVIPStatusTO();
    // Without a status or a tier, the view keeps what it showed before.
    if (!status || !status->VIPTierVO) return;
    const VIPTierVO& tier = *status->VIPTierVO;
    const std::int64_t points = status->CurrentVIPPoint;
    currentLevelText->SetText(ToText(tier.Level));
    currentPointsText->SetText(FormatCount(points));

    SceneObjectExtensions::ToggleVisibilityForEach(maintenanceTransforms, tier.Level > 0);
    if (tier.Level > 0) {
        // Points beyond the requirement aren't shown here: 1200 points of 1000 appear as 1000 of
        // 1000, with a full bar. The progress to the next tier below uses the uncapped points.
        maintainProgressText->SetText(FormatCount(std::min(points, tier.PointRequired)) + separator + FormatCount(tier.PointRequired));
        maintainProgressBar->SetProgress(std::min(ShareOf(points, tier), 1.f));
    }
    // At the highest tier there is no next one, and its whole block is hidden.
    const Ptr<VIPTierVO> next = VIPManager::TierAbove(tier);
    SceneObjectExtensions::ToggleVisibilityForEach(nextLevelTransforms, bool(next));
    if (next) {
        nextLevelText->SetText(ToText(next->Level));
        nextProgressText->SetText(FormatCount(points) + separator + FormatCount(next->PointRequired));
        nextProgressBar->SetProgress(ShareOf(points, *next));
    }
    // The text is formatted twice. Here {0} is replaced by itself, so that the placeholder
    // survives for the countdown to fill in with the time. If there is no tier for the present
    // points, {1} becomes 0.
    statusText->SetSentence(Format(GetLocalizedString(StatusKey(tier, points)), "{0}",
                                   status->VIPTierVOByPoints ? status->VIPTierVOByPoints->Level : 0,
                                   GameSettings<VIPSettings>().VIPStatusDurationInDays()));
    statusText->UpdateTimer({});
}

void VIPProfileView::PopulateBenefits() {
    SceneObjectExtensions::ToggleVisibilityForEach(level0Transforms, displayLevel0);
    // The columns show consecutive bookings, so the elements for them are always on, and their
    // counterparts always off.
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenUseConsecutiveRoomBookings, true);
    SceneObjectExtensions::ToggleVisibilityForEach(invisibleWhenUseConsecutiveRoomBookings, false);
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenCoinBonusEnabled, GameSettings().LoyaltyAllowVIPCoinBonus());
    const Ptr<VIPStatusTO> status = Vip().CurrentVIPStatusTO();
    // Tier 1 goes to column 0, and tier 3 to column 2. A tier for which no column is found, such
    // as tier 0, is skipped. The held tier is recognised by its id, and without a status no column
    // is marked.
    for (const Ptr<VIPTierVO>& tier : GameEngine::GetVOList<VIPTierVO>())
        if (const auto column = columns.At(tier->Level - 1)) column->Populate(*tier, status && status->TierId() == tier->Id);
}

}
