#pragma once

#include <string>
#include <string_view>

namespace Com::Velquor::Cook {

// A font from node_modules, and the name by which recipes and themes know it.
struct Typeface {
    std::string_view name, package;
    int weight = 400;
    bool isJoined = false;          // its letters are joined, so only the first letter of a word is a capital
    double spacing = 0;             // in a machine's messages: extra space between the letters, as a part of the font size
    std::string_view messages = {}; // the font for a machine's messages, if this one suits only the logo
    char unclear = 0;               // a capital that looks like another one; its small letter is used instead

    std::string File() const {
        const std::string family(package);
        return "@fontsource/" + family + "/files/" + family + "-latin-" + std::to_string(weight) + "-normal.woff2";
    }
};

// `display` and `text` are the game's usual fonts. They must stay first, as `Lettering.cpp` scales all that come after them.
inline constexpr Typeface Fonts[] = {
    {"display", "lilita-one"},
    {"text", "baloo-2", 800},
    {"block", "bungee"},
    {"comic", "bangers"},
    {"fiesta", "spicy-rice", 400, false, 0.07},
    {"future", "audiowide"},
    {"gothic", "germania-one", 400, false, 0.07},
    {"roman", "cinzel", 900},
    {"script", "lobster", 400, true, 0, "fiesta"},
    {"slab", "alfa-slab-one"},
    {"uncial", "uncial-antiqua", 400, false, 0, "gothic", 'H'},
    {"tale", "berkshire-swash", 400, true, 0, "fiesta"},
};

}
