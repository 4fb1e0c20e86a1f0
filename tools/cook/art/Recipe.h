#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Com::Velquor::Cook {

struct Source;

// An XML element of a `Recipe`, as the file has it. Its attributes may contain formulas, which are worked out for each sprite.
struct RecipeElement {
    std::string name;
    int line = 0;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<RecipeElement> children;

    const std::string* Find(std::string_view attribute) const;
};

// An SVG file from which many sprites can be drawn. Its colours and sizes can be names, for which each sprite gives its own values.
struct Recipe {
    // Reads the file. Throws a Fault if it isn't well-formed.
    explicit Recipe(const Source& source);

    std::string file;
    RecipeElement root;
};

}
