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

// The first page: two resorts side by side, each with its tiles.
class LoyaltyRewardsSelectionView : public BaseViewComponent {
public:
    void Populate(Ref<LoyaltyRewardsView> window);
    void OnTileClick(const Ptr<LoyaltyRewardsTileVO>& tile);
    // The description takes the page's place until it is closed.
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

// A room or a buffet: open, with its lowest price and the way there, closed with a reason, or reserved, when it leads to the reservation.
class LoyaltyRewardsSelectionTileView : public BaseViewComponent {
public:
    void Populate(Ref<LoyaltyRewardsSelectionView> page, const Ptr<LoyaltyRewardsTileVO>& tile);

private:
    // Why the tile is closed, as a text for the player; nothing for an open one.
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

// A tile's picture and description.
class LoyaltyRewardTileInfoView : public BaseWindowView {
public:
    void Populate(const LoyaltyRewardsTileVO& tile, Delegate<void()> onClose);

private:
    Ref<Label> titleText, info1Text, info2Text;
    Ref<Image> image;

    FIELDS(LoyaltyRewardTileInfoView, BaseWindowView, titleText, info1Text, info2Text, image)
};

}
