/*
 * Fills the parts of the profile popup, mostly by matching records to labels by position. Chests
 * and medals share one path: the settings give the item ids, and ShowAmounts looks each id up
 * among the records that the player owns. Trophies are matched in two steps, first by the name of
 * the tier and then by the rank within it. A record that isn't found counts as zero, so callers
 * needn't fill gaps in the data.
 */
#include "game/profile/popup/ProfileStatsViews.h"

#include "engine/core/text/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/economy/IStorageManager.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/data/player/PlayerServiceResponse.h"
#include "game/profile/account/PlayerIdView.h"
#include "game/profile/account/SupportLinks.h"
#include "game/profile/images/PlayerProfileImageView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(PrimaryStatsView)
COMPONENT(BattleStatsView)
COMPONENT(CollectionChestStatsView)
COMPONENT(JourneyStatsView)
COMPONENT(TournamentTierStatsView)
COMPONENT(TournamentStatsView)

namespace {

using IntegerExtensions::FormatWithCommas;

// Skips null records and returns the first match, or null if there is none. If two records match,
// the second is ignored, not added to the first.
template <class T, class Test> Ptr<T> FirstOf(const List<Ptr<T>>& records, Test matches) {
    for (const Ptr<T>& record : records)
        if (record && matches(*record)) return record;
    return nullptr;
}

// Each label shows how much of the item with the same index is owned.
void ShowAmounts(const List<Ref<Label>>& labels, const List<std::string>& itemIds, const List<Ptr<StorageItemSTO>>& owned, bool isShort) {
    // The order of the ids in the settings decides which label shows which item. Labels without an
    // id keep their old text, and ids without a label aren't shown.
    for (int i = 0; i < labels.Count() && i < itemIds.Count(); ++i) {
        const auto item = FirstOf(owned, [&](const StorageItemSTO& each) { return each.StorageItemId == itemIds[i]; });
        labels[i]->SetText(FormatWithCommas(item ? item->AmountToStore : 0, isShort));
    }
}

}

void PrimaryStatsView::Populate(const Ptr<PlayerProfile>& profile) {
    Base::Populate(profile);
    playerIdView->Populate(profile->PlayerId);
    xpTextField->SetText(FormatWithCommas(profile->PlayerLevel));
    vipPointsTextField->SetText(FormatWithCommas(profile->VIPLevel));
    jackpotTextField->SetText(FormatWithCommas(profile->BiggestJackpotWon, true));
    profileImageView->Populate(profile->ProfileImageUrl());
    // Must come before the return below, so that the private objects are also updated in another
    // player's profile.
    SceneObjectExtensions::ToggleVisibilityForEach(visibleWhenSelf, PrivateVisible());
    if (!PrivateVisible()) return;

    const auto& settings = GameSettings();
    // The balances come from the storage of the running game, not from `profile`, so they would be
    // wrong for anyone but the player himself.
    const auto storage = GameEngine::GetService<IStorageManager>();
    coinsTextField->SetText(FormatWithCommas(storage->GetStoredAmount(settings.RegularCurrencyId())));
    gemsTextField->SetText(FormatWithCommas(storage->GetStoredAmount(settings.PremiumCurrencyId())));
    deleteAccountButton->OwnerSceneObject().SetActive(SupportLinks::CanDeleteAccount());
    deleteAccountButton->SetOnClick({this, [] { SupportLinks::OpenDeleteAccount(); }});
}

void BattleStatsView::Populate(const Ptr<PlayerProfile>& profile) {
    Base::Populate(profile);
    shieldsTextField->SetText(FormatWithCommas(profile->Shields));
    biggestWinTextField->SetText(Format(GetLocalizedString("ProfileBattleBiggest"), FormatWithCommas(profile->BiggestBattleWin)));
    totalBattlesTextField->SetText(Format(GetLocalizedString("ProfileBattleTotal"), FormatWithCommas(profile->BattlesPlayed)));
}

void CollectionChestStatsView::Populate(const PlayerProfile& profile) {
    const auto& settings = GameSettings();
    // The field chestType picks the ids, so the same class serves both kinds of chests.
    const List<std::string> chestIds =
        chestType == ChestType::Mini ? settings.MiniCollectionChestCurrencyList() : settings.CollectionChestCurrencyList();
    ShowAmounts(chestTextFields, chestIds, profile.CollectedChests, false);
    for (int i = 0; i < chestTextFields.Count() && i < chestIds.Count(); ++i) {
        // Inactive children are searched too, so an icon that is hidden at this moment still gets
        // its sprite. If the icon or the item's row is missing, the image stays as it is.
        const Ref<Image> icon = chestTextFields[i]->OwnerSceneObject().GetInChildren<Image>(Search::IncludeInactive);
        if (const auto item = GameEngine::GetVO<EconomyItemVO>(chestIds[i]); icon && item) ImageExtension::LoadSprite(icon, item->SpriteId);
    }
}

void JourneyStatsView::Populate(const PlayerProfile& profile) {
    ShowAmounts(journeyTextFields, GameSettings().Get<SettingKind::Texts>("JourneyEconomyItemIds"), profile.PlayerMedals, true);
}

void TournamentTierStatsView::Populate(const Ptr<TierTrophy>& trophy) {
    // This pass only logs. A place with rank "4" is reported here and then never matched below.
    if (trophy)
        for (const Ptr<TotalEarnRankTO>& place : trophy->RankDetails)
            if (place && !List<std::string>{"1", "2", "3"}.Contains(place->Rank))
                GameEngine::LogWarning("Unexpected Rank {0} in TierTrophy Data", place->Rank);
    bool hasPlace = false;
    for (int i = 0; i < earnedTextFields.Count(); ++i) {
        // Ranks are texts that count from 1, so the label at index 0 looks for "1".
        const auto isThisRank = [i](const TotalEarnRankTO& each) { return each.Rank == ToText(i + 1); };
        const Ptr<TotalEarnRankTO> rank = trophy ? FirstOf(trophy->RankDetails, isThisRank) : nullptr;
        const int earned = rank ? rank->TotalEarn : 0;
        // A record with a total of 0 is treated like a missing one. With totals of 2 for rank "1"
        // and 0 for rank "3", only the first place is shown, and shownWithoutPlace is hidden.
        parentTransforms[i]->SetActive(earned != 0);
        earnedTextFields[i]->SetText(FormatWithCommas(earned));
        hasPlace |= earned != 0;
    }
    shownWithoutPlace->SetActive(!hasPlace);
}

void TournamentStatsView::Populate(const List<Ptr<TierTrophy>>& trophies) {
    for (int i = 0; i < tierStatsViews.Count(); ++i) {
        // The index of a view is its tier, so view 0 takes the trophy named "Bronze" in upper or
        // lower case, wherever it is in the list. Without such a trophy the view gets null and
        // shows its state without places.
        const std::string name = Text::ToLower(NameOf(static_cast<TierIndex>(i)));
        tierStatsViews[i]->Populate(FirstOf(trophies, [&](const TierTrophy& each) { return Text::ToLower(each.Tier) == name; }));
    }
}

}
