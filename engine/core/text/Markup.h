#pragma once
#include <algorithm>
#include <string>

namespace Com::Velquor {

// Tags such as <br> are read in the game's own texts only. There this character takes the place of each "<", and neither JSON nor a
// keyboard can bring it in: what players write is shown as they wrote it, wherever it is put.
constexpr char TagStart = '\x02';

// Has the tags read of a text that code has put together. In texts of templates and of the localization they are marked already.
inline std::string Markup(std::string ownText) {
    std::ranges::replace(ownText, '<', TagStart);
    return ownText;
}

// The same text with "<" again, for scripts and for what leaves the game.
inline std::string AsWritten(std::string text) {
    std::ranges::replace(text, TagStart, '<');
    return text;
}

}
