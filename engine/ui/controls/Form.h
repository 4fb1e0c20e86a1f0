#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {

// A control in a form that the player can reach with the Tab and Enter keys.
class IFormEntry {
public:
    virtual ~IFormEntry() = default;
    // Selects this control. Returns false if the player can't enter anything here now.
    virtual bool TakeTurn() = 0;
};

// Lets the player fill in the fields and dropdowns inside this object one after the other: Tab and Enter go to the next one, Shift with Tab
// goes back.
class Form : public Component {
public:
    enum class Ends { Stop, Wrap };

    // Selects the next entry (`step` 1) or the one before (-1) that can be filled in. False if there is none, or if `from` is in no form.
    static bool PassTurn(const Component& from, int step, Ends ends);

    FIELDS(Form, Component)
};

}
