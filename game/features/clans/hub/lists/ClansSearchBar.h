#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class InputField;
}

namespace Com::Velquor::Corvane {

// The search field above the list of clans. A button shows the first page of all clans again. `ClansListView` handles the replies.
class ClansSearchBar : public BaseViewComponent {
public:
    static constexpr int MIN_SEARCH_LENGTH = 3;

    bool MeetsSearchCriteria() const;

protected:
    void OnComponentReady() override;
    void OnEnable() override;

private:
    void OnSubmit();
    void OnEndEdit();
    Routine Searching();
    void OnRefreshClick();

    Ref<InputField> searchInput;
    Ref<Button> refreshButton;

    FIELDS(ClansSearchBar, BaseViewComponent, searchInput, refreshButton)
};

}
