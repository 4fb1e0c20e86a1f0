#include "backend/Printable.h"
#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"

namespace Com::Velquor::Server {

std::string Printable(std::string_view text) {
    std::string printable;
    for (const char32_t character : Text::Decode(text)) {
        const bool isControl = character < 0x20 || (character >= 0x7F && character < 0xA0);
        if (character == '\n') printable += "\n    ";
        else if (isControl && character != '\t') printable += "\\x" + Digest::ToHex(std::string(1, char(character)));
        else Text::Append(printable, character);
    }
    return printable;
}

}
