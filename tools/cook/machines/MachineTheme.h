#pragma once
#include "tools/cook/machines/MachineFile.h"

namespace Com::Velquor::Cook {

// What a machine's "theme" chooses from the palette of docs/look.md. Throws for a value that the palette lacks.
struct MachineTheme {
    explicit MachineTheme(const MachineFile& machine);

    // The part of the theme that the machine's art files read: its colours, and what it has chosen for the frame, the letters, the logo and
    // the like.
    JsonValue ForArt() const;
    // Returns the changes to the result of `ForArt` for a sprite that shows the landscape under another sky.
    static JsonValue UnderSky(const std::string& sky);

    JsonValue colors;
    std::string landscape, frame, material, lining, letters, plates, font, fill, logo, weather, featureSky, respinSky, arrangement;
    std::string message, entrance, light, heroSide, motion, landing;
    std::string instrument, featureMusic, winTunes, reelKit, ambience;
};

}
