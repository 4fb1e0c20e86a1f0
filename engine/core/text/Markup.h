#pragma once
#include <algorithm>
#include <string>

namespace Com::Velquor {

// Tags such as <br> are read in the game's own texts only. There this character takes the place of each "<", and neither JSON nor a
// keyboard can bring it in: what players write is shown as they wrote it, wherever it is put.
constexpr char TagStart = '\x02';

// Has the tags of a text of our own read. Those of templates and of the localization are without it.
inline std::string Markup(std::string ownText) {
    std::ranges::replace(ownText, '<', TagStart);
    return ownText;
}

// The same text for people who read it in a script, and for whoever is outside.
inline std::string AsWritten(std::string text) {
    std::ranges::replace(text, TagStart, '<');
    return text;
}

}
