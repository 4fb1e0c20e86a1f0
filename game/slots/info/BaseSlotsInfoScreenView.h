#pragma once

#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Pager.h"
#include "game/slots/info/BasePayLinesView.h"
#include "game/slots/info/BasePayTableView.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"

namespace Com::Velquor {
class Toggle;
}

namespace Com::Velquor::Corvane {

class BaseSlotsHomeView;

// A page of the info screen that fills itself from the machine's configuration.
class ISlotInfoPage {
public:
    virtual ~ISlotInfoPage() = default;
    virtual void PopulatePage(const SlotsConfigVO& config) = 0;
};

// Shows a machine's pays, lines and rules on pages that the player swipes sideways.
class BaseSlotsInfoScreenView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    virtual void Populate(const std::string& slotConfigId, Ref<BaseSlotsHomeView> ownerHomeView, std::int64_t minBet);

protected:
    void OnComponentReady() override;

    virtual void OnCloseButtonClick();
    void PopulatePagination();

    Ref<BaseSlotsHomeView> homeView;

    Ref<SceneObject> screensRoot;
    Ref<Button> backButton;
    Ref<BasePayTableView> payTable;
    List<Ref<BasePayTableView>> additionalPayTables;
    std::string payMultiplierLocalizationKey;
    bool hasSimpleTiles = false;
    Ref<Label> payMultiplierText;
    List<Ref<Label>> additionalPayMultiplierTexts;
    Ref<BasePayLinesView> payLines;
    Ref<ProgressivesValuesDisplayView> progressivesView;
    Ref<Pager> scroller;
    Ref<SceneObject> contentParent;
    Ref<SceneObject> paginationParent;
    Ptr<Template> paginationButtonTemplate;

private:
    void OnPageChanged();

    OPTIONAL(payTable, additionalPayTables, payMultiplierText, additionalPayMultiplierTexts, payLines, progressivesView)
    FIELDS(BaseSlotsInfoScreenView, BaseViewComponent, screensRoot, backButton, payTable, additionalPayTables, payMultiplierLocalizationKey,
           hasSimpleTiles, payMultiplierText, additionalPayMultiplierTexts, payLines, scroller, contentParent, paginationParent,
           paginationButtonTemplate, progressivesView)
};

// One of the dots below the info screen. Each stands for a page of the screen, and opens it.
class PaginationButtonView : public BaseViewComponent {
public:
    void Populate(Ref<Pager> scroller, int page, std::string soundId);
    const Ref<Velquor::Toggle>& Toggle() const { return toggle; }

private:
    void OnClick();
    void Refresh();

    Ref<Pager> parentScroller;
    int pageIndex = 0;
    std::string screenChangeSound;

    Ref<Velquor::Toggle> toggle;
    Ref<Button> button;

    FIELDS(PaginationButtonView, BaseViewComponent, toggle, button)
};

}
