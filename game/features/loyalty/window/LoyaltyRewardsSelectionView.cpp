#include "game/features/loyalty/window/LoyaltyRewardsSelectionView.h"

#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/progress/BaseProgressBar.h"
#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/loyalty/LoyaltyRewardsTilesConfigController.h"
#include "game/features/loyalty/LoyaltySettings.h"
#include "game/features/loyalty/window/LoyaltyRewardsView.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(LoyaltyRewardsSelectionView)
COMPONENT(LoyaltyRewardsSelectionTileView)
COMPONENT(LoyaltyRewardTileInfoView)

namespace {

constexpr int ResortColumns = 2;

void ShowPictureOf(const LoyaltyRewardsTileVO& tile, const Ref<Image>& image) {
    ImageExtension::LoadSprite(image, tile.ImageAssetId);
    image->OwnerSceneObject().SetPivot({0.5f, tile.ImagePivot});
}

}

bool LoyaltyRewardsSelectionView::IsValidComponent() {
    return Base::IsValidComponent() && locationsTilesParents.Count() == ResortColumns && locationsTexts.Count() == ResortColumns;
}

void LoyaltyRewardsSelectionView::Populate(Ref<LoyaltyRewardsView> window) {
    ownerView = std::move(window);
    const auto table = GameEngine::GetConfigController<LoyaltyRewardsTilesConfigController>();
    const List<std::string> titleKeys = table->OrderedLocationsTitlesKeys();
    const bool hidesQuillavane = GameSettings<LoyaltySettings>().HideQuillavane();
    if (titleKeys.Count() > ResortColumns)
        GameEngine::LogWarning("Only {0} of {1} resorts have a column", ResortColumns, titleKeys.Count());

    for (int column = 0; column < std::min(ResortColumns, titleKeys.Count()); ++column) {
        locationsTexts[column]->SetText(GetLocalizedString(titleKeys[column]));
        const auto& [location, tiles] = table->OrderedTilesByLocationDictionary().Entries()[column];
        for (const Ptr<LoyaltyRewardsTileVO>& tile : tiles) {
            const auto view = tileTemplate->Instantiate<LoyaltyRewardsSelectionTileView>(locationsTilesParents[column]);
            view->OwnerSceneObject().SetName("LRTILE_" + tile->Id);
            view->Populate(this, tile);
            if (hidesQuillavane && location == LoyaltyRewardLocationEnum::Quillavane) view->Hide();
        }
    }
    if (hidesQuillavane) locationsTexts.Last()->OwnerSceneObject().SetActive(false);

    const Ref<LoyaltyRewardsManager> manager = LoyaltyRewardsManager::Get();
    announcementParent->SetActive(!manager->Announcement.empty());
    if (announcementParent->IsActive())
        announcementText->SetText(manager->IsAnnouncementLocalized ? GetLocalizedString(manager->Announcement) : manager->Announcement);
}

void LoyaltyRewardsSelectionView::OnTileClick(const Ptr<LoyaltyRewardsTileVO>& tile) {
    AudioUtils::PlayButtonSound();
    ownerView->StartBooking(tile);
}

void LoyaltyRewardsSelectionView::OnInfoClick(const Ptr<LoyaltyRewardsTileVO>& tile) {
    AudioUtils::PlayButtonSound();
    infoViewTemplate->Instantiate<LoyaltyRewardTileInfoView>(OwnerSceneObject().Parent())->Populate(*tile, {this, [this] { Show(); }});
    Hide();
}

std::optional<std::string> LoyaltyRewardsSelectionTileView::ClosedReason(const LoyaltyRewardsTileVO& tile) {
    if (tile.IsComingSoon) return GetLocalizedString("ComingSoon");
    if (const auto status = LoyaltyRewardsManager::Get()->GetStatusForTileId(tile.Id); status && !status->IsOpen)
        return status->IsLocalized ? GetLocalizedString(status->Reason) : status->Reason;
    if (const auto booked = LoyaltyRewardsManager::Get()->BookedRoomVO(); tile.IsRoom() && booked && booked->Id != tile.Id)
        return GetLocalizedString("LoyaltyRewardsReservedAnother");
    return {};
}

void LoyaltyRewardsSelectionTileView::Populate(Ref<LoyaltyRewardsSelectionView> page, const Ptr<LoyaltyRewardsTileVO>& tile) {
    tileTitle->SetText(GetLocalizedString(tile->TileTitleKey));
    ShowPictureOf(*tile, tileImage);

    const std::optional<std::string> closedReason = ClosedReason(*tile);
    const Ptr<LoyaltyRewardsTileVO> bookedRoom = LoyaltyRewardsManager::Get()->BookedRoomVO();
    const bool isReserved =
        (tile->IsBuffet() && LoyaltyRewardsManager::Get()->HasBuffetBooking()) || (bookedRoom && bookedRoom->Id == tile->Id);
    closedText->OwnerSceneObject().SetActive(closedReason.has_value());
    closedText->SetText(closedReason.value_or(""));
    reservedContainer->SetActive(isReserved);
    dimmer->SetActive(closedReason || isReserved);

    const auto status = LoyaltyRewardsManager::Get()->GetStatusForTileId(tile->Id);
    ShowPrice(*tile, closedReason || isReserved || !status ? 0 : status->LeastGems);

    mainButton->SetInteractable(!closedReason);
    mainButton->SetOnClick({this, [page, tile] { page->OnTileClick(tile); }});
    infoButton->SetOnClick({this, [page, tile] { page->OnInfoClick(tile); }});
}

void LoyaltyRewardsSelectionTileView::ShowPrice(const LoyaltyRewardsTileVO& tile, std::int64_t gems) {
    price->SetActive(gems > 0);
    if (gems < 1) return;
    const Ref<LoyaltyRewardsManager> manager = LoyaltyRewardsManager::Get();
    const auto player = CorvaneEngine::PlayerStats();
    const bool hasGems = player->PremiumCurrency() >= gems;
    const bool isOwed = (tile.IsRoom() ? manager->OwedHotelBookingCount : manager->OwedBuffetBookingCount) > 0;
    const bool isAdmitted = isOwed || player->VipLevel() >= tile.VipLevel;
    gemsText->SetText(FormatCount(gems));
    // After a stay, the player can't book a room or buffet for this many hours.
    const std::int64_t hoursToWait = manager->BookingCooldownHoursLeft();
    bookSign->SetActive(hasGems && isAdmitted && hoursToWait < 1);
    wayBar->OwnerSceneObject().SetActive(!bookSign->IsActive());
    wayBar->SetProgressWithoutAnimation(std::min(1.f, float(player->PremiumCurrency()) / float(gems)));
    if (hasGems && isAdmitted) return wayText->SetText(Format(GetLocalizedString("LoyaltyRewardsAgainIn"), hoursToWait));
    // If the price is more gems than the player's VIP tier lets him hold, the text names the tier at which he can hold enough.
    const bool lacksTier = !isAdmitted || gems > player->GemCap();
    const auto saver = GameEngine::GetVOList<VIPTierVO>().Find([gems](const Ptr<VIPTierVO>& tier) { return tier->GemCap >= gems; });
    wayText->SetText(lacksTier ? Format(GetLocalizedString("LoyaltyRewardsFromVip"), isAdmitted && saver ? saver->Level : tile.VipLevel)
                               : Format("{0} / {1}", FormatCount(player->PremiumCurrency()), FormatCount(gems)));
}

void LoyaltyRewardTileInfoView::Populate(const LoyaltyRewardsTileVO& tile, Delegate<void()> onClose) {
    SetOnClose(std::move(onClose));
    ShowPictureOf(tile, image);
    titleText->SetText(GetLocalizedString(tile.LocationTitleKey) + " - " + GetLocalizedString(tile.TileTitleKey));
    info1Text->SetText(GetLocalizedString(tile.InfoDescriptionKey1));
    info2Text->SetText(GetLocalizedString(tile.InfoDescriptionKey2));
}

}
