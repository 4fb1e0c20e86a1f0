#pragma once
#include <algorithm>
#include <string>

namespace Com::Velquor {

// Stands for "<" in the game's own texts, so that tags such as <br> work only there. Neither JSON nor a keyboard can enter this character,
// so tags that players write are shown as they are.
constexpr char TagStart = '\x02';

// Makes the tags work in a text that code has composed. In texts of templates and of the localization they already do.
inline std::string Markup(std::string ownText) {
    std::ranges::replace(ownText, '<', TagStart);
    return ownText;
}

// The text with "<" in place of each `TagStart`, for scripts and for all that leaves the game.
inline std::string AsWritten(std::string text) {
    std::ranges::replace(text, TagStart, '<');
    return text;
}

}
