#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/collections/CardCollectionSeason.h"

namespace Com::Velquor {
class Button;
class Label;
}

namespace Com::Velquor::Corvane {

// The coin prize of a book, or without one of the season, and the button that claims it.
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
