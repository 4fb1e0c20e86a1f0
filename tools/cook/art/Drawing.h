#pragma once

#include "tools/cook/Bytes.h"
#include "tools/cook/art/Formula.h"
#include "tools/cook/art/IconSet.h"
#include "tools/cook/art/Lettering.h"
#include "tools/cook/art/Recipe.h"

#include <array>
#include <set>

namespace Com::Velquor::Cook {

// The recipes, colours, icons and fonts that sprites are drawn with.
struct Studio {
    explicit Studio(const std::filesystem::path& packages) : icons(packages), lettering(packages) {}

    std::map<std::string, Recipe> recipes;
    ArtValue palette;
    IconSet icons;
    Lettering lettering;
};

// One sprite as plain SVG, in which all parts of its recipe are drawn and all formulas replaced by their values.
struct Drawing {
    using Edges = std::array<double, 4>; // left, bottom, right, top

    // Draws `sprite`, a record of an art file. The values in `theme` replace those of the palette. Throws an ArtError.
    Drawing(Studio& studio, const ArtValue& sprite, const ArtValue* theme);

    // The drawing as a whole SVG document, which refers to the pictures of `icons` by their names.
    std::string Svg() const;

    double width = 0, height = 0;
    Edges overhang{}, border{};
    int pixelWidth = 0, pixelHeight = 0, detail = 1;
    std::string body; // the first part of the SVG document; `Svg` adds the pictures of the icons and the end
    std::set<std::string> icons;
};

}
