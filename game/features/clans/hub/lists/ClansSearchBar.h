#pragma once
#include "engine/core/Routine.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class Button;
class InputField;
}

namespace Com::Velquor::Corvane {

// Above the list of clans: it searches when an edit ends, and its button brings back the first page. The list hears the replies.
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
