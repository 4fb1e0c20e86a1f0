#pragma once
#include "engine/ui/controls/ScrollView.h"

namespace Com::Velquor {

class Button;

// Pages side by side that snap into the viewport. Each active child of the content is a page, laid out when it appears.
class Pager : public ScrollView {
public:
    Pager() { vertical = false; }

    int PageCount() const;
    int CurrentPage() const { return currentPage; }
    // If there is no such page, goes to the nearest one.
    void GoToPage(int page, bool animate = true);
    void NextPage() { GoToPage(currentPage + 1); }
    void PreviousPage() { GoToPage(currentPage - 1); }
    // Lays the pages out now; otherwise that happens before the frame is drawn.
    void RefreshPages();

    // `OnPageChanged` is raised when another page becomes the current one, and `OnChangeEnded` when that page has come to rest.
    Listeners<int>& OnPageChanged() { return onPageChanged; }
    Listeners<int>& OnChangeEnded() { return onChangeEnded; }

    void OnEndDrag(const PointerEvent& event) override;
    void OnWheel(const PointerEvent& event) override;

protected:
    void OnWake() override;
    void Glide(float seconds) override;

private:
    void TurnTo(int page, int pageCount);

    Listeners<int> onPageChanged, onChangeEnded;
    int currentPage = 0;
    float pageWidth = 0;
    bool isChanging = false;

    int startingPage = 0;
    Ref<Button> previousButton;
    Ref<Button> nextButton;

    OPTIONAL(previousButton, nextButton)
    FIELDS(Pager, ScrollView, startingPage, previousButton, nextButton)
};

}
