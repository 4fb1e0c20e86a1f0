#pragma once
#include "engine/core/List.h"
#include <string>
#include <string_view>

// Helpers for UTF-8 text. Lengths and positions count characters; letter case is that of ASCII and Latin-1.
namespace Com::Velquor::Text {

constexpr char32_t ReplacementCharacter = 0xFFFD;

// The character at byte `offset`, which is moved behind it. A broken sequence reads as the replacement character.
char32_t DecodeNext(std::string_view text, std::size_t& offset);
std::u32string Decode(std::string_view text);
void Append(std::string& text, char32_t character);
std::string Encode(std::u32string_view characters);
// The same text with every broken sequence replaced.
std::string Repair(std::string text);

int Length(std::string_view text);
// These give fewer characters if the text has no more; a negative `count` takes all up to the end.
std::string Substring(std::string_view text, int start, int count = -1);
std::string Left(std::string_view text, int count);
std::string PadLeft(std::string_view text, int length, char filler = ' ');
std::string PadRight(std::string_view text, int length, char filler = ' ');

enum class Empties { Keep, Drop };

// With Empties::Keep an empty text gives one empty part.
List<std::string> Split(std::string_view text, std::string_view separator, Empties empties = Empties::Keep);
List<std::string> Split(std::string_view text, char separator, Empties empties = Empties::Keep);

constexpr std::string_view Blanks = " \t\r\n\v\f";

// A part of `text` itself, for code that must not allocate.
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

// For ToText and Text::Join, which most code that handles text needs, too.
#include "engine/core/text/Format.h"
