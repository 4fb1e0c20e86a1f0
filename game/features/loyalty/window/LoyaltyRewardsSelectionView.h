#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/loyalty/LoyaltyRecords.h"

namespace Com::Velquor {
class Image;
class Template;
}

namespace Com::Velquor::Pelmont {
class BaseProgressBar;
}

namespace Com::Velquor::Corvane {

class LoyaltyRewardsView;

// The loyalty window's first page, with two resorts side by side and a tile for each room and buffet.
class LoyaltyRewardsSelectionView : public BaseViewComponent {
public:
    void Populate(Ref<LoyaltyRewardsView> window);
    void OnTileClick(const Ptr<LoyaltyRewardsTileVO>& tile);
    // Shows the tile's description in place of this page, until the player closes it.
    void OnInfoClick(const Ptr<LoyaltyRewardsTileVO>& tile);

protected:
    bool IsValidComponent() override;

private:
    Ref<LoyaltyRewardsView> ownerView;

    Ptr<Template> tileTemplate, infoViewTemplate;
    List<Ref<SceneObject>> locationsTilesParents;
    List<Ref<Label>> locationsTexts;
    Ref<SceneObject> announcementParent;
    Ref<Label> announcementText;

    FIELDS(LoyaltyRewardsSelectionView, BaseViewComponent, tileTemplate, infoViewTemplate, locationsTilesParents, locationsTexts,
           announcementParent, announcementText)
};

// The tile of a room or buffet. It shows the lowest price and what the player still lacks for it, or why he can't book. If he has booked
// it, the tile says so, and a tap opens the reservation.
class LoyaltyRewardsSelectionTileView : public BaseViewComponent {
public:
    void Populate(Ref<LoyaltyRewardsSelectionView> page, const Ptr<LoyaltyRewardsTileVO>& tile);

private:
    // The text for the player that says why the tile can't be booked. Empty if it can.
    static std::optional<std::string> ClosedReason(const LoyaltyRewardsTileVO& tile);
    void ShowPrice(const LoyaltyRewardsTileVO& tile, std::int64_t gems);

    Ref<Button> mainButton, infoButton;
    Ref<Label> tileTitle, closedText;
    Ref<Image> tileImage;
    Ref<SceneObject> dimmer, reservedContainer, price, bookSign;
    Ref<Label> gemsText, wayText;
    Ref<BaseProgressBar> wayBar;

    FIELDS(LoyaltyRewardsSelectionTileView, BaseViewComponent, mainButton, infoButton, tileTitle, closedText, tileImage, dimmer,
           reservedContainer, price, bookSign, gemsText, wayText, wayBar)
};

// The picture and description of a tile's room or buffet.
class LoyaltyRewardTileInfoView : public BaseWindowView {
public:
    void Populate(const LoyaltyRewardsTileVO& tile, Delegate<void()> onClose);

private:
    Ref<Label> titleText, info1Text, info2Text;
    Ref<Image> image;

    FIELDS(LoyaltyRewardTileInfoView, BaseWindowView, titleText, info1Text, info2Text, image)
};

}
