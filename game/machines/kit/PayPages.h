#pragma once
#include "engine/animation/Tween.h"
#include "game/slots/info/BaseSlotsInfoScreenView.h"

namespace Com::Velquor::Corvane {

// The tiles of a further page of pay lines. They come in a few at a time whenever the page is turned to.
class PayPageGridView : public BaseViewComponent {
public:
    static constexpr int CHUNK_SIZE = 5;

    void SetOwnerLayout(Ref<SceneObject> value) { ownerLayout = std::move(value); }
    void ToggleVisibility(bool isVisible) override;
    void ToggleIndividualLineGridsVisibility(bool isVisible);
    void ToggleLoadingScreenVisibility(bool isVisible) { loadingScreen->SetActive(isVisible); }

private:
    Ref<SceneObject> ownerLayout;
    Tween displaySequence;

    Ref<SceneObject> loadingScreen;
    float chunkSeconds = 0.1f;

    FIELDS(PayPageGridView, BaseViewComponent, loadingScreen, chunkSeconds)
};

// A page with the lines from one index to another, both included.
class PayPageLinesView : public BasePayLinesView {
public:
    bool IsValidComponent() override { return startIndex >= 0 && endIndex >= 1 && gridView && layout && Base::IsValidComponent(); }

    void Populate(const std::string& slotConfigId) override;
    const Ref<PayPageGridView>& GridView() const { return gridView; }

private:
    int startIndex = 0, endIndex = 0;
    Ref<PayPageGridView> gridView;
    Ref<SceneObject> layout;

    FIELDS(PayPageLinesView, BasePayLinesView, startIndex, endIndex, gridView, layout)
};

// An info screen with further pages for the lines of another configuration, too many for one page.
class PayPagesInfoScreen : public BaseSlotsInfoScreenView {
public:
    bool IsValidComponent() override;

    void Populate(const std::string& slotConfigId, Ref<BaseSlotsHomeView> ownerHomeView, std::int64_t minBet) override;

protected:
    void OnComponentDestroyed() override;

    List<Ref<PayPageLinesView>> ExtraPayLineViews;
    std::string alternativeSlotConfigId;
    // How many such pages the machine must have; 0 allows any number.
    int requiredPages = 0;

private:
    void ManageExtraPayLinesViewsVisibility(int selectedPage);

    FIELDS(PayPagesInfoScreen, BaseSlotsInfoScreenView, ExtraPayLineViews, alternativeSlotConfigId, requiredPages)
};

}
