#pragma once
#include "engine/core/Object.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class FUEPopupView;
class TermsModalPopupView;

// Shows the popups that a player must answer before he plays at a machine: the terms, and the welcome for a new player. The lobby can't
// have shown them if the setting `NewUserDropIntoGame` brings new players directly to a machine.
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
