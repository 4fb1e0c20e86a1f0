#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// How a symbol is drawn and how it moves. This follows from the key "look" that the symbol has in the machine file.
struct SymbolLook {
    SymbolLook(const MachineFile& machine, const MachineSymbol& symbol);

    JsonValue sprite;   // the symbol's picture, as an entry of an art file
    std::string motion; // the clip that it plays on a win, such as "throbWin"
    std::optional<std::string> ribbonText;
    bool isEmpty = false;
    bool hasPlate = false;
    bool hasValue = false;  // the symbol has a label that the machine fills, such as with coins
    bool isSpecial = false; // a wild or a scatter, which may reach over its neighbours
};

// The folder for files that the cook generates for each machine's tile and logo. It doesn't exist on the disk. But as the cook makes a
// bundle of each folder, the lobby can load these pictures without the rest of the machine.
inline constexpr const char* CoversFolder = "game/covers/";

// The lines of text in the machine's logo.
JsonValue TitleLinesOf(const MachineFile& machine);
// Returns the main figure of a tile or poster, the hero, as a sprite of its own, so that it can move in front of the picture `cover`.
// `size`, `x` and `y` say how large it is and where it stands in the picture. The picture's `parts`, such as the hero's hat, move to the
// new sprite.
JsonValue TakeHero(JsonValue& cover, double size, double x, double y);

}
