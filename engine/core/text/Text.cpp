/*
 * Handles UTF-8 text. Lengths, substrings, padding and letter case go by characters, which
 * DecodeNext reads one by one, while splitting, trimming and replacing compare bytes. DecodeNext
 * moves its offset by at least one byte and gives ReplacementCharacter for malformed input, so the
 * loops built on it come to an end with any text. Append does the reverse for one character.
 */
#include "engine/core/text/Text.h"
#include <algorithm>

namespace Com::Velquor::Text {

namespace {

constexpr auto NotFound = std::string_view::npos;

// The byte offset that lies `count` characters behind `offset`.
std::size_t Skip(std::string_view text, std::size_t offset, int count) {
    // Stops at the end of a text that is too short. A negative count skips nothing.
    for (; count > 0 && offset < text.size(); --count) DecodeNext(text, offset);
    return offset;
}

// Covers A to Z and the accented capitals of Latin-1, whose small letters all lie 0x20 higher.
// 0xD7 is the multiplication sign in their midst. Other alphabets keep their case.
bool IsCapital(char32_t c) { return (c >= 'A' && c <= 'Z') || (c >= 0xC0 && c <= 0xDE && c != 0xD7); }
char32_t Lower(char32_t c) { return IsCapital(c) ? c + 0x20 : c; }
// Below 0x20 the subtraction wraps around to a huge number, which is no capital, so the character
// stays as it is.
char32_t Upper(char32_t c) { return IsCapital(c - 0x20) ? c - 0x20 : c; }

template <class Change> std::string MapCharacters(std::string_view text, Change change) {
    std::string out;
    out.reserve(text.size());
    for (std::size_t offset = 0; offset < text.size();) Append(out, change(DecodeNext(text, offset)));
    return out;
}

// Counts characters, not bytes, and is empty if the text is long enough already.
std::string Filling(std::string_view text, int length, char filler) { return std::string(std::max(0, length - Length(text)), filler); }

}

char32_t DecodeNext(std::string_view text, std::size_t& offset) {
    const unsigned char lead = text.at(offset++);
    if (lead < 0x80) return lead;
    // Bytes from 0x80 to 0xC1 either continue a character or would spell an ASCII one in two
    // bytes. Those above 0xF4 lead beyond 0x10FFFF.
    if (lead < 0xC2 || lead > 0xF4) return ReplacementCharacter;

    const int followers = lead < 0xE0 ? 1 : lead < 0xF0 ? 2 : 3;
    // Keeps the bits of the lead byte that belong to the character: 5, 4 or 3 of them for 1, 2 or
    // 3 followers.
    char32_t character = lead & (0x3F >> followers);
    for (int i = 0; i < followers; ++i) {
        // The unfitting byte isn't consumed, as it may start the next character: C3 41 gives a
        // ReplacementCharacter and then "A".
        if (offset == text.size() || (text[offset] & 0xC0) != 0x80) return ReplacementCharacter;
        character = character << 6 | (text[offset++] & 0x3F);
    }
    // Turns down characters spelled with more bytes than they need: E0 80 AF yields 0x2F, but
    // three bytes must give at least 0x800.
    constexpr char32_t SmallestOfLength[] = {0, 0x80, 0x800, 0x10000};
    const bool isSurrogate = character >= 0xD800 && character <= 0xDFFF;
    return character < SmallestOfLength[followers] || character > 0x10FFFF || isSurrogate ? ReplacementCharacter : character;
}

std::u32string Decode(std::string_view text) {
    std::u32string characters;
    for (std::size_t offset = 0; offset < text.size();) characters += DecodeNext(text, offset);
    return characters;
}

void Append(std::string& text, char32_t character) {
    if (character > 0x10FFFF) character = ReplacementCharacter;
    const int followers = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    constexpr char32_t Leads[] = {0, 0xC0, 0xE0, 0xF0};
    // The lead byte takes the highest bits and each follower the next six: 0x20AC becomes E2 82
    // AC.
    text += static_cast<char>(Leads[followers] | character >> 6 * followers);
    for (int i = followers - 1; i >= 0; --i) text += static_cast<char>(0x80 | (character >> 6 * i & 0x3F));
}

std::string Encode(std::u32string_view characters) {
    std::string text;
    for (char32_t character : characters) Append(text, character);
    return text;
}

std::string Repair(std::string text) {
    const std::string_view bytes = text;
    // Hands the text back as it is unless a bad part turns up. Only then is everything decoded and
    // encoded anew.
    for (std::size_t offset = 0; offset < bytes.size();) {
        if ((bytes[offset] & 0x80) == 0) ++offset;
        else if (DecodeNext(bytes, offset) == ReplacementCharacter) return MapCharacters(bytes, [](char32_t c) { return c; });
    }
    return text;
}

int Length(std::string_view text) {
    int length = 0;
    for (std::size_t offset = 0; offset < text.size(); ++length) DecodeNext(text, offset);
    return length;
}

std::string Substring(std::string_view text, int start, int count) {
    const std::size_t from = Skip(text, 0, start);
    // A negative count takes all the rest. Skip stays within the text, so substr can't throw.
    return std::string(text.substr(from, count < 0 ? NotFound : Skip(text, from, count) - from));
}

// Without the clamp, a negative count would give the whole text.
std::string Left(std::string_view text, int count) { return Substring(text, 0, std::max(0, count)); }
std::string PadLeft(std::string_view text, int length, char filler) { return Filling(text, length, filler).append(text); }
std::string PadRight(std::string_view text, int length, char filler) { return std::string(text) + Filling(text, length, filler); }

List<std::string> Split(std::string_view text, std::string_view separator, Empties empties) {
    List<std::string> parts;
    while (true) {
        // An empty separator would be found at once each time and never shorten the text, so the
        // text stays in one part.
        const std::size_t end = separator.empty() ? NotFound : text.find(separator);
        const std::string_view part = text.substr(0, end);
        if (!part.empty() || empties == Empties::Keep) parts.Add(std::string(part));
        // Comes after the part is added, so with Empties::Keep "a," split at the comma gives "a"
        // and an empty part.
        if (end == NotFound) return parts;
        text.remove_prefix(end + separator.size());
    }
}

List<std::string> Split(std::string_view text, char separator, Empties empties) { return Split(text, {&separator, 1}, empties); }

std::string_view TrimView(std::string_view text, std::string_view characters) {
    // If nothing but these characters is found, npos becomes the full size and the text gets
    // empty. The npos + 1 in the next step is then 0.
    text.remove_prefix(std::min(text.size(), text.find_first_not_of(characters)));
    return text.substr(0, text.find_last_not_of(characters) + 1);
}

std::string Trim(std::string_view text, std::string_view characters) { return std::string(TrimView(text, characters)); }

std::string TrimEnd(std::string_view text, std::string_view characters) {
    return std::string(text.substr(0, text.find_last_not_of(characters) + 1));
}

bool IsBlank(std::string_view text) { return text.find_first_not_of(Blanks) == NotFound; }

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    std::string out;
    // Goes on behind each match, so inserted text isn't searched again. An empty `what` leaves the
    // text unchanged, as it would be found forever.
    for (std::size_t at; !what.empty() && (at = text.find(what)) != NotFound; text.remove_prefix(at + what.size())) {
        out.append(text.substr(0, at)).append(with);
    }
    return out.append(text);
}

std::string ToLower(std::string_view text) { return MapCharacters(text, Lower); }
std::string ToUpper(std::string_view text) { return MapCharacters(text, Upper); }

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
    // Lower never changes how many bytes a character takes, so texts of different sizes can't be
    // equal. With equal sizes and offsets, b can't run out before a.
    if (a.size() != b.size()) return false;
    std::size_t inA = 0, inB = 0;
    while (inA < a.size()) {
        if (Lower(DecodeNext(a, inA)) != Lower(DecodeNext(b, inB)) || inA != inB) return false;
    }
    return true;
}

bool ContainsIgnoreCase(std::string_view text, std::string_view part) { return Contains(ToLower(text), ToLower(part)); }

}
