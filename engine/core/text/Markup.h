#pragma once
#include <algorithm>
#include <string>

namespace Com::Velquor {

// Stands for "<" in the game's own texts, so that tags such as <br> work only there. Neither JSON nor a keyboard can enter this character,
// so tags that players write are shown as they are.
constexpr char TagStart = '\x02';

// Turns "<" into `TagStart`, so that the tags in a text composed by code work. Texts of templates and of the localization don't need this.
inline std::string Markup(std::string ownText) {
    std::ranges::replace(ownText, '<', TagStart);
    return ownText;
}

// Turns `TagStart` back into "<", so that scripts and tests can compare the text with what was written.
inline std::string AsWritten(std::string text) {
    std::ranges::replace(text, TagStart, '<');
    return text;
}

}
