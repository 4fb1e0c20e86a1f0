#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Com::Velquor::Cook {

struct Source;

// An element of a recipe, with its formulas not yet filled in.
struct RecipeElement {
    std::string name;
    int line = 0;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<RecipeElement> children;

    const std::string* Find(std::string_view attribute) const;
};

// A vector file whose colours and sizes have names.
struct Recipe {
    // Reads the file. Throws a Fault if it isn't well-formed.
    explicit Recipe(const Source& source);

    std::string file;
    RecipeElement root;
};

}
