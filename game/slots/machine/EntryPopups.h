#pragma once
#include "engine/core/Object.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class FUEPopupView;
class TermsModalPopupView;

// What a player who starts the game inside a machine must answer first, one popup after the other.
class EntryPopups : public Object {
public:
    void ShowNext();

private:
    // These two open their popup if it is needed, and return whether it is open.
    bool ShowTermsPopup();
    bool ShowFUEPopup();
    void OnTermsClosed();
    void OnFUEPopupAction();

    Ref<TermsModalPopupView> termsView;
    Ref<FUEPopupView> fueView;
};

}
