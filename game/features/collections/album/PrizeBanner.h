#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/collections/CardCollectionSeason.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

// The coins of a book's prize, or of the season's prize if there is no book, with the button that claims them.
class PrizeBanner : public BaseViewComponent {
public:
    void Populate(Ptr<CardCollectionSeason> season, Ptr<CardCollectionBookVO> book = {});
    void Refresh();

private:
    void OnClaimClicked();

    Ptr<CardCollectionSeason> selectedSeason;
    Ptr<CardCollectionBookVO> selectedBook;

    List<Ref<SceneObject>> visibleWhenClaimable, visibleWhenComplete, visibleWhenInProgress;
    Ref<Button> claimButton;
    Ref<Label> grandPrizeText;

    OPTIONAL(visibleWhenClaimable, visibleWhenComplete, visibleWhenInProgress)
    FIELDS(PrizeBanner, BaseViewComponent, visibleWhenClaimable, visibleWhenComplete, visibleWhenInProgress, claimButton, grandPrizeText)
};

}
