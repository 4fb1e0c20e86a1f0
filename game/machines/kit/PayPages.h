#pragma once
#include "engine/animation/Tween.h"
#include "game/slots/info/BaseSlotsInfoScreenView.h"

namespace Com::Velquor::Corvane {

// The tiles on an extra page of pay lines. Whenever the player turns to the page, they appear `CHUNK_SIZE` at a time.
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

// An extra page with the pay lines from `startIndex` to `endIndex`, both included.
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

// An info screen with extra pages for pay lines that the usual page doesn't show, such as those of the free game. `alternativeSlotConfigId`
// is the slot configuration that has these lines.
class PayPagesInfoScreen : public BaseSlotsInfoScreenView {
public:
    bool IsValidComponent() override;

    void Populate(const std::string& slotConfigId, Ref<BaseSlotsHomeView> ownerHomeView, std::int64_t minBet) override;

protected:
    List<Ref<PayPageLinesView>> ExtraPayLineViews;
    std::string alternativeSlotConfigId;
    // How many `ExtraPayLineViews` the template must have to be valid; 0 allows any number.
    int requiredPages = 0;

private:
    void ManageExtraPayLinesViewsVisibility(int selectedPage);

    FIELDS(PayPagesInfoScreen, BaseSlotsInfoScreenView, ExtraPayLineViews, alternativeSlotConfigId, requiredPages)
};

}
