#include "game/hud/levelup/LevelUpPopupView.h"

#include "engine/core/values/Saturate.h"
#include "engine/scene/Template.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/BaseStorageItemView.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/data/economy/PlayerLevelVO.h"
#include "game/hud/levelup/LevelNews.h"
#include "game/hud/rewards/RewardPlace.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LevelUpPopupView)
COMPONENT(MiniLevelUpPopupView)

namespace {

constexpr float RewardRollSeconds = 1;

std::string CoinsId() { return GameSettings().RegularCurrencyId(); }
void PlayLevelUpSound() { AudioUtils::PlayAudioClip(GameSettings().LevelUpSoundId()); }

void ShowNews(const Ref<Label>& text, const std::string& news) {
    text->SetText(news);
    text->OwnerSceneObject().Parent()->SetActive(!news.empty());
}

}

List<Ptr<Withheld>> WithholdRewards(const PlayerLevelVO& level) {
    return level.Rewards().Select([](const auto& reward) { return Create<Withheld>(reward->StorageItemId(), reward->AmountToStore()); });
}

void LevelUpPopupView::Populate(Ptr<PlayerLevelVO> level, Delegate<void()> onClose) {
    playerLevelVO = std::move(level);
    onCloseCallback = std::move(onClose);

    playerLevelText->SetText(ToText(playerLevelVO->PlayerLevel));
    ShowNews(newsText, LevelNews::Of(playerLevelVO->PlayerLevel));
    collectButton->SetOnClick({this, &LevelUpPopupView::OnCollectButtonClick});
    collectButton->OwnerSceneObject().SetActive(true);
    if (collectEffect) collectEffect->SetActive(false);
    rewardsContainer->RemoveAllChildren();
    for (const auto& reward : playerLevelVO->Rewards())
        rewardViewTemplate->Instantiate<BaseStorageItemView>(rewardsContainer)->Populate(reward);
    uncollected = WithholdRewards(*playerLevelVO);
    PlayLevelUpSound();
}

// Makes sure that `onClose` isn't called any more if the popup is hidden while it counts the coins.
void LevelUpPopupView::OnVisibilityChanged(bool isVisible) {
    if (!isVisible) onCloseCallback = {}, uncollected.Clear();
}

void LevelUpPopupView::OnCollectButtonClick() {
    collectButton->OnClick().Clear();
    collectButton->OwnerSceneObject().SetActive(false);
    AudioUtils::PlayHappyButtonSound();
    if (playerLevelVO->Rewards().IsEmpty()) return CallCloseCallback();

    if (collectEffect) collectEffect->SetActive(true);
    for (const auto& reward : playerLevelVO->Rewards())
        if (reward->StorageItemId() != CoinsId())
            RewardPlace::Send({reward->StorageItemId(), reward->AmountToStore()}, rewardsContainer, {});
    for (const auto& reward : uncollected) reward->Bring(RewardRollSeconds); // what flies is withheld by its flight from here on
    CallAfter(RewardRollSeconds, {this, &LevelUpPopupView::CallCloseCallback});
}

void MiniLevelUpPopupView::Populate(int level, std::int64_t coins, const std::string& news, Delegate<void()> closed) {
    onClose = std::move(closed);
    shownCoins = Saturate::Add(shownCoins, coins);

    playerLevelText->SetText(ToText(level));
    ShowNews(newsText, news);
    rewardsContainer->RemoveAllChildren();
    const auto reward = Create<BaseStorageItem>(CoinsId(), shownCoins, GameEngine::GetVO<EconomyItemVO>(CoinsId())->SpriteId);
    rewardViewTemplate->Instantiate<BaseStorageItemView>(rewardsContainer)->Populate(reward);
    PlayLevelUpSound();

    autoClose.Stop();
    autoClose = CallAfter(AutoCloseSeconds, {this, &MiniLevelUpPopupView::OnAutoCloseTimeDone});
}

void MiniLevelUpPopupView::ToggleVisibility(bool isVisible) {
    Base::ToggleVisibility(isVisible);
    if (isVisible) return;
    shownCoins = 0;
    autoClose.Stop();
}

void MiniLevelUpPopupView::OnAutoCloseTimeDone() {
    Hide();
    std::exchange(onClose, {})();
}

}
