#pragma once
#include "engine/core/Object.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class TermsModalPopupView;

// What a player who starts the game inside a machine must answer first, one popup after the other.
class EntryPopups : public Object {
public:
    void ShowNext() { ShowTermsPopup(); }

private:
    // Whether it is open.
    bool ShowTermsPopup();
    void OnTermsClosed();

    Ref<TermsModalPopupView> termsView;
};

}
