/*
 * Draws one level of the game pass as a tile with a cell for each of the two tracks. Populating
 * the tile stores the level, subscribes to the game pass events and draws once; after that, each
 * event draws it again. Every redraw fetches a new sheet and hands the same one to both cells, so
 * the tile and its cells can't show different states. The level has to be stored before the first
 * redraw, which dereferences it.
 */
#include "game/features/gamepass/GamePassRewardView.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/gamepass/GamePassManager.h"

namespace Com::Velquor::Corvane {

COMPONENT(GamePassRewardCell)
COMPONENT(GamePassRewardView)

void GamePassRewardCell::Refresh(const GamePassSheet& sheet, const GamePassLevelsVO& level, PassTrack track) {
    const Ptr<StorageItemSTO> item = sheet.ExtractStorageItem(level, track);
    // Without a reward on this track, or without a row for its item, the cell shows its "no
    // reward" objects.
    const Ptr<EconomyItemVO> row = item ? GameEngine::GetVO<EconomyItemVO>(item->StorageItemId) : nullptr;
    const bool isClaimed = sheet.IsClaimed(level, track), isLocked = track == PassTrack::Premium && !sheet.record.IsPremiumPassUnlocked;
    if (row) {
        ImageExtension::LoadSprite(image, row->LargestSpriteId());
        const std::string title = GetLocalizedString(row->Title);
        // An amount of 1 shows the title alone, an amount of 2 or more the short count and the
        // title.
        amountText->SetText(item->AmountToStore < 2 ? title
                                                    : Format("{0} {1}", FormatCount(item->AmountToStore, {CountForm::Short}), title));
        // `item` may already be the result of the exchange, so the lookup uses the level's
        // original reward id.
        converted->SetActive(!isClaimed && sheet.FindActiveConversion(level.RewardData(track).StorageItemId));
    }
    visibleWhenHasReward->SetActive(bool(row));
    visibleWhenHasNoReward->SetActive(!row);
    visibleWhenClaimable->SetActive(!isClaimed && sheet.IsUnlocked(level, track));
    dimmer->SetActive(isClaimed || isLocked || sheet.record.Level < level.Level);
    checkmark->SetActive(isClaimed);
    lock->SetActive(isLocked);
}

void GamePassRewardView::Populate(Ptr<GamePassLevelsVO> level, bool isNeverCurrent) {
    gamePassLevelsVO = std::move(level);
    overrideCurrentLevel = isNeverCurrent;
    OwnerSceneObject().SetName("GamePassRewardView-" + gamePassLevelsVO->Id);
    for (const char* event : {GamePassEvents::OnRewardClaimed, GamePassEvents::OnRewardUnlocked, GamePassEvents::OnGamePassStateUpdated})
        GameEngine::AddEventListener(event, {this, &GamePassRewardView::Refresh});
    Refresh();
}

void GamePassRewardView::Refresh() {
    const std::optional<GamePassSheet> sheet = GamePassManager::Sheet();
    if (!sheet) return;
    const GamePassLevelsVO& level = *gamePassLevelsVO;
    const bool isAboveCurrentLevel = sheet->record.Level < level.Level;
    // Set even if the mark is left out, because the window finds the tile to centre on by it.
    isCurrentLevel = sheet->record.Level == level.Level;
    if (levelText) {
        levelText->SetText(FormatCount(level.Level));
        levelText->SetTint(isAboveCurrentLevel ? Color{0.7f, 0.7f, 0.7f, 1} : Color{1, 1, 1, 1});
    }
    if (visibleWhenIsCurrentLevel) visibleWhenIsCurrentLevel->SetActive(isCurrentLevel && !overrideCurrentLevel);
    if (visibleWhenReached) visibleWhenReached->SetActive(!isAboveCurrentLevel);
    free->Refresh(*sheet, level, PassTrack::Free);
    premium->Refresh(*sheet, level, PassTrack::Premium);
}

}
