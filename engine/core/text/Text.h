#pragma once
#include "engine/core/List.h"
#include <string>
#include <string_view>

// Helpers for UTF-8 text. Lengths and positions count characters, not bytes. Upper and lower case are known for ASCII and Latin-1 only.
namespace Com::Velquor::Text {

constexpr char32_t ReplacementCharacter = 0xFFFD;

// Reads the character at byte `offset`, and moves `offset` to the next one. Broken UTF-8 gives `ReplacementCharacter`.
char32_t DecodeNext(std::string_view text, std::size_t& offset);
std::u32string Decode(std::string_view text);
void Append(std::string& text, char32_t character);
std::string Encode(std::u32string_view characters);
// The same text, with a `ReplacementCharacter` in place of all broken UTF-8.
std::string Repair(std::string text);

int Length(std::string_view text);
// `Substring` and `Left` give fewer characters if the text is too short. With a negative `count`, `Substring` goes to the end.
std::string Substring(std::string_view text, int start, int count = -1);
std::string Left(std::string_view text, int count);
std::string PadLeft(std::string_view text, int length, char filler = ' ');
std::string PadRight(std::string_view text, int length, char filler = ' ');

enum class Empties { Keep, Drop };

// With Empties::Keep an empty text gives one empty part.
List<std::string> Split(std::string_view text, std::string_view separator, Empties empties = Empties::Keep);
List<std::string> Split(std::string_view text, char separator, Empties empties = Empties::Keep);

constexpr std::string_view Blanks = " \t\r\n\v\f";

// Returns a part of `text` itself, for code that must not allocate.
std::string_view TrimView(std::string_view text, std::string_view characters = Blanks);
std::string Trim(std::string_view text, std::string_view characters = Blanks);
std::string TrimEnd(std::string_view text, std::string_view characters = Blanks);
bool IsBlank(std::string_view text);

std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoreCase(std::string_view a, std::string_view b);
bool ContainsIgnoreCase(std::string_view text, std::string_view part);

inline bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

}

// Included for the users of this header: most code that handles text also needs ToText and Text::Join.
#include "engine/core/text/Format.h"
