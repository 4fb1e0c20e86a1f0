#pragma once
#include "engine/scene/Component.h"

namespace Com::Velquor {

// A control that the keys can reach inside a form.
class IFormEntry {
public:
    virtual ~IFormEntry() = default;
    // Becomes the selected control. False when there is nothing to enter here now.
    virtual bool TakeTurn() = 0;
};

// The fields and dropdowns below it are filled in one after the other, in their order: Tab and Enter go on, Shift with Tab goes back.
class Form : public Component {
public:
    enum class Ends { Stop, Wrap };

    // Passes the turn to the next entry (1) or the one before (-1) that takes it. False when none does, or `from` is in no form.
    static bool PassTurn(const Component& from, int step, Ends ends);

    FIELDS(Form, Component)
};

}
