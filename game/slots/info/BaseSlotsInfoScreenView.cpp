#include "game/slots/info/BaseSlotsInfoScreenView.h"

#include "engine/ui/controls/Toggle.h"
#include "framework/core/GameEngine.h"
#include "framework/core/scene/SceneObjectExtensions.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"

namespace Com::Velquor::Corvane {

COMPONENT(BaseSlotsInfoScreenView)
COMPONENT(PaginationButtonView)

bool BaseSlotsInfoScreenView::IsValidComponent() {
    return Base::IsValidComponent() && paginationButtonTemplate && !payMultiplierLocalizationKey.empty() &&
           HasLocalizedString(payMultiplierLocalizationKey);
}

void BaseSlotsInfoScreenView::OnComponentReady() { backButton->SetOnClick({this, &BaseSlotsInfoScreenView::OnCloseButtonClick}); }

void BaseSlotsInfoScreenView::Populate(const std::string& slotConfigId, Ref<BaseSlotsHomeView> ownerHomeView, std::int64_t minBet) {
    homeView = std::move(ownerHomeView);
    SceneObjectExtensions::ToggleAllChildrenVisibility(screensRoot, true);

    if (payTable) payTable->Populate(slotConfigId);
    for (const Ref<BasePayTableView>& table : additionalPayTables)
        if (table) table->Populate(slotConfigId);
    if (hasSimpleTiles)
        for (const auto& tile : OwnerSceneObject().GetAllInChildren<SimplePayTableTileView>(Search::IncludeInactive)) tile->Populate();
    if (payLines) payLines->Populate(slotConfigId);
    for (const Ref<ISlotInfoPage>& page : contentParent->GetAllInChildren<ISlotInfoPage>(Search::IncludeInactive))
        page->PopulatePage(*GameEngine::GetVO<SlotsConfigVO>(slotConfigId));

    const std::string multiplierText = Format(GetLocalizedString(payMultiplierLocalizationKey), minBet);
    if (payMultiplierText) payMultiplierText->SetText(multiplierText);
    for (const Ref<Label>& label : additionalPayMultiplierTexts)
        if (label) label->SetText(multiplierText);

    if (progressivesView)
        progressivesView->Populate({.configId = slotConfigId, .ownerMachine = homeView ? homeView->SlotMachineView() : nullptr});

    PopulatePagination();
    scroller->OnPageChanged().Add({this, &BaseSlotsInfoScreenView::OnPageChanged});
}

void BaseSlotsInfoScreenView::PopulatePagination() {
    paginationParent->RemoveAllChildren();
    for (int page = 0; page < scroller->PageCount(); ++page) {
        const Ref<PaginationButtonView> button = paginationButtonTemplate->Instantiate<PaginationButtonView>(paginationParent);
        button->OwnerSceneObject().SetName("PaginationButton" + ToText(page));
        button->Populate(scroller, page, AudioUtils::SwipeSoundId());
    }
}

void BaseSlotsInfoScreenView::OnPageChanged() { AudioUtils::PlaySwipeSound(); }

void BaseSlotsInfoScreenView::OnCloseButtonClick() {
    Hide();
    AudioUtils::PlayClosePopupSound();
}

void PaginationButtonView::Populate(Ref<Pager> scroller, int page, std::string soundId) {
    parentScroller = std::move(scroller);
    pageIndex = page;
    screenChangeSound = std::move(soundId);
    button->SetOnClick({this, &PaginationButtonView::OnClick});
    parentScroller->OnPageChanged().Add({this, &PaginationButtonView::Refresh});
    Refresh();
}

void PaginationButtonView::Refresh() { toggle->SetIsOnWithoutNotify(parentScroller->CurrentPage() == pageIndex); }

void PaginationButtonView::OnClick() {
    // Plays the sound only if the page stays the same. If it changes, `OnPageChanged` plays the sound.
    if (parentScroller->CurrentPage() == pageIndex) AudioUtils::PlayAudioClip(screenChangeSound);
    parentScroller->GoToPage(pageIndex);
}

}
