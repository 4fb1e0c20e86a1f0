#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// What the "look" of a machine's symbol amounts to.
struct SymbolLook {
    SymbolLook(const MachineFile& machine, const MachineSymbol& symbol);

    JsonValue sprite;   // its entry in an art file
    std::string motion; // the clip line that it plays on a win
    std::optional<std::string> ribbonText;
    bool isEmpty = false;
    bool hasPlate = false;
    bool hasValue = false;  // it carries a label that the machine fills
    bool isSpecial = false; // a wild or a scatter, which may reach over its neighbours
};

// Not a folder of the project: it gives each machine's tile and logo a small bundle that comes with the app.
inline constexpr const char* CoversFolder = "game/covers/";

// The lines of the machine's logo.
JsonValue TitleLinesOf(const MachineFile& machine);
// A sprite of the hero of a tile or poster, which stands there at this size and place. The `parts` of the cover go with it.
JsonValue TakeHero(JsonValue& cover, double size, double x, double y);

}
