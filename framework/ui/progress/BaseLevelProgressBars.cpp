/*
 * Shows a standing on a ladder of levels with two bars, one for the current level and one for the
 * next. An update event for the chosen meter type leads to `Refresh`, which fetches the standing
 * from the VIP or clan service. The two getters also fill in the level labels or rank images on
 * the way, so they are more than plain reads.
 */
#include "framework/ui/progress/BaseLevelProgressBars.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/ui/progress/BaseProgressBar.h"

#include <algorithm>

namespace Com::Velquor::Pelmont {

COMPONENT(BaseLevelProgressBars)

bool BaseLevelProgressBars::IsValidComponent() {
    // VIP levels are shown as numbers and clan levels as images, so just the pair that the
    // matching getter writes to is required.
    const bool hasLevels = meterType == MeterType::VIP ? currentLevelText && nextLevelText : currentLevelImage && nextLevelImage;
    return Base::IsValidComponent() && hasLevels;
}

void BaseLevelProgressBars::OnComponentReady() {
    // Without an events manager the meter changes only when someone calls `Populate` or `Refresh`.
    if (GameEngine::HasService<IGameEventsManager>()) GameEngine::AddEventListener(UpdateEvent(), {this, &BaseLevelProgressBars::Refresh});
}

const char* BaseLevelProgressBars::UpdateEvent() const {
    return meterType == MeterType::Clan ? BasePlayerStateEvent::OnClanToUpdate : BasePlayerStateEvent::OnVipStatsToUpdate;
}

void BaseLevelProgressBars::Refresh() {
    const bool isClan = meterType == MeterType::Clan;
    const auto [points, current, next] = isClan ? GetClanData() : GetVIPData();
    // Clans start at level 1 and VIP levels at 0. At the lowest level the parts for the current
    // level are hidden.
    const int lowestLevel = isClan ? 1 : 0;
    for (const Ref<SceneObject>& part : currentLevelTransforms) part->SetActive(current.number > lowestLevel);
    for (const Ref<SceneObject>& part : nextLevelTransforms) part->SetActive(next.has_value());

    // Level 0 requires no points, so there is no progress to show.
    if (current.number >= 1) {
        // Points beyond the requirement are cut off here: 1500 points at a level that requires
        // 1000 read as 1000 / 1000, with a full bar.
        currentLevelProgressText->SetText(FormatCount(std::min(points, current.pointsRequired)) + " / " +
                                          FormatCount(current.pointsRequired));
        currentLevelProgressBar->SetProgress(std::min(float(points) / float(current.pointsRequired), 1.0f));
    }
    if (next) {
        nextLevelProgressText->SetText(FormatCount(points) + "/" + FormatCount(next->pointsRequired));
        // With 1500 points and 2000 required, the bar stands at 0.75. For 0 of 0 the quotient is
        // no number, and `SetProgress` ignores it.
        nextLevelProgressBar->SetProgress(float(points) / float(next->pointsRequired));
    }
}

LevelStanding BaseLevelProgressBars::GetVIPData() {
    const auto* source = GameEngine::FindService<IVipStandingSource>();
    const LevelStanding standing = source ? source->VipStanding() : LevelStanding{};
    currentLevelText->SetText(FormatCount(standing.current.number));
    // At the highest level this writes 0, but `Refresh` hides the parts for the next level then.
    nextLevelText->SetText(FormatCount(standing.next ? standing.next->number : 0));
    return standing;
}

LevelStanding BaseLevelProgressBars::GetClanData() {
    const auto* source = GameEngine::FindService<IClanStandingSource>();
    const auto standing = source ? source->ClanStanding() : std::nullopt;
    // A missing service and a player without a clan are treated alike: level 1, no points, and an
    // empty next level so that its parts stay visible.
    if (!standing) return {.current = {.number = 1}, .next = LevelStanding::Level{}};
    ImageExtension::LoadSprite(currentLevelImage, standing->current.rankSprite);
    if (standing->next) ImageExtension::LoadSprite(nextLevelImage, standing->next->rankSprite);
    return *standing;
}

}
