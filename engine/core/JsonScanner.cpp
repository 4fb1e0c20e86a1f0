/*
 * Turns JSON text into values and values back into text. The scanner moves a cursor, `at`, over
 * the text: Peek stops it at the next value and judges that by its first character, while Open,
 * Next and Close walk through arrays and objects. Texts are returned as views into the source or
 * into the shared buffer `unescaped`, so a view must be used or copied before another text is
 * read. JsonPrinter goes the other way and needs Item or Key before each nested value to place
 * commas and line breaks.
 */
#include "engine/core/JsonScanner.h"
#include "engine/core/text/Markup.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"

#include <bit>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>
#include <mutex>
#include <set>

namespace Com::Velquor {

namespace {

// Returns a copy of the file's name that is never freed, as every JsonValue read from the file points at it.
const char* Intern(std::string_view name) {
    // The nodes of a set don't move when names are added, so pointers handed out earlier stay
    // valid. Reading a file again gives the same pointer.
    static std::mutex mutex;
    static auto& names = *new std::set<std::string, std::less<>>;
    const std::lock_guard lock(mutex);
    return names.emplace(name).first->c_str();
}

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

// Without the cast, bytes above 127, as in "é", would be negative where char is signed and count
// as control characters.
bool NeedsEscape(char c) { return static_cast<unsigned char>(c) < ' ' || c == '"' || c == '\\'; }

// How many of eight characters come before the first that needs an escape.
int PlainAmong(const char* eight) {
    constexpr std::uint64_t ones = 0x0101010101010101, tops = ones << 7;
    static_assert(std::endian::native == std::endian::little, "the first character is the lowest byte");
    std::uint64_t word;
    std::memcpy(&word, eight, sizeof word);
    // Marks the bytes below `limit`. Only the lowest mark is reliable, which is the one needed here.
    const auto hasLess = [](std::uint64_t bytes, std::uint64_t limit) { return (bytes - ones * limit) & ~bytes & tops; };
    // The XOR turns the wanted character into 0, the only byte below 1. A mark is the top bit of
    // its byte: in `ab"cdefg` the lowest is bit 23, and 23 / 8 = 2. Without a mark, countr_zero
    // gives 64 and the result is 8.
    return std::countr_zero(hasLess(word, ' ') | hasLess(word ^ ones * '"', 1) | hasLess(word ^ ones * '\\', 1)) / 8;
}

const char* SkipPlain(const char* at, const char* end) {
    for (; end - at >= 8; at += 8)
        if (const int plain = PlainAmong(at); plain < 8) return at + plain;
    while (at != end && !NeedsEscape(*at)) ++at;
    return at;
}

}

Dictionary<std::string, std::string_view> SplitJson(std::string_view json) {
    Dictionary<std::string, std::string_view> members;
    JsonScanner scanner(json);
    scanner.ForEachMember([&](std::string_view key) {
        // The entry is made before the value is read, as ReadRaw can overwrite the buffer in which
        // `key` may lie.
        std::string_view& member = members.Ensure(key);
        member = scanner.ReadRaw();
    });
    scanner.ExpectEnd();
    return members;
}

JsonScanner::JsonScanner(std::string_view text, std::string_view fileName) : at(text.data()), end(at + text.size()) {
    if (text.starts_with("\xEF\xBB\xBF")) at += 3;
    if (!fileName.empty()) file = Intern(fileName);
}

void JsonScanner::Fail(const std::string& problem) const {
    throw JsonError(file ? file + (":" + std::to_string(line)) : "JSON line " + std::to_string(line), problem);
}

// Skips blanks and comments, and returns the character that follows, or 0 at the end.
char JsonScanner::Current() {
    while (at != end) {
        if (*at == ' ' || *at == '\n' || *at == '\t' || *at == '\r') line += *at++ == '\n';
        else if (*at != '/' || !SkipComment()) return *at;
    }
    return 0;
}

bool JsonScanner::SkipComment() {
    const std::string_view rest(at, end);
    if (!file || !(rest.starts_with("//") || rest.starts_with("/*"))) return false;
    const bool isBlock = rest[1] == '*';
    const auto close = isBlock ? rest.find("*/", 2) : rest.find('\n');
    if (isBlock && close == rest.npos) Fail("the comment does not end");
    const char* after = close == rest.npos ? end : at + close + (isBlock ? 2 : 0);
    line += int(std::count(at, after, '\n'));
    at = after;
    return true;
}

JsonKind JsonScanner::Peek() {
    switch (const char c = Current()) {
    case '{': return JsonKind::Object;
    case '[': return JsonKind::Array;
    case '"': return JsonKind::Text;
    case 't':
    case 'f': return JsonKind::Bool;
    case 'n': return JsonKind::Null;
    default:
        if (c == '-' || IsDigit(c)) return JsonKind::Real;
        Fail(at == end ? "the text ends too early" : "a value is expected");
    }
}

// Returns whether a first item follows. `depth` counts the brackets that are still open, and the
// 97th nested one throws, which limits the recursion in Skip and ReadValue.
bool JsonScanner::Open(char closer) {
    if (Current() != (closer == ']' ? '[' : '{')) Fail(closer == ']' ? "an array is expected" : "an object is expected");
    if (++depth > MaxDepth) Fail("the values are nested too deeply");
    ++at;
    return !Close(closer);
}

bool JsonScanner::Next(char closer) {
    if (Close(closer)) return false;
    if (Current() != ',') Fail(std::string("',' or '") + closer + "' is expected");
    ++at;
    // With a file name, `[1,]` ends here. Otherwise the result is true, and reading the missing
    // item fails at the bracket.
    return !(file && Close(closer));
}

bool JsonScanner::Close(char closer) {
    if (Current() != closer) return false;
    ++at;
    --depth;
    return true;
}

void JsonScanner::ExpectEnd() {
    Current();
    if (at != end) Fail("there is more text after the value");
}

void JsonScanner::ExpectWord(std::string_view word) {
    if (!std::string_view(at, end).starts_with(word)) Fail("a value is expected");
    at += word.size();
}

std::string_view JsonScanner::ReadKey() {
    if (Current() != '"') Fail("a key in quotes is expected");
    const std::string_view key = ReadText();
    if (Current() != ':') Fail("':' is expected");
    ++at;
    return key;
}

// Expects the cursor on the opening quote. A text without escapes is returned as a part of the
// source. The first escape clears `unescaped`, where the pieces are then collected.
std::string_view JsonScanner::ReadText() {
    const char* start = ++at;
    for (bool hasEscapes = false;;) {
        const char* stop = SkipPlain(at, end);
        if (stop == end || (*stop != '"' && *stop != '\\')) Fail("the text has no closing quote");
        at = stop + 1;
        if (*stop == '"' && !hasEscapes) return {start, stop};
        if (!std::exchange(hasEscapes, true)) unescaped.clear();
        unescaped.append(start, stop);
        if (*stop == '"') return unescaped;
        // For `a\"b` the loop has appended `a`. Now `start` is the quote and `at` moves past it,
        // so the next search doesn't end there and `"b` is appended in one piece.
        start = at;
        // Most escapes are quotes, as the backend's replies contain JSON as text. To save time, an escaped quote is copied together with
        // the plain text after it.
        if (at != end && *at == '"') ++at;
        else ReadEscape(), start = at;
    }
}

void JsonScanner::ReadEscape() {
    static constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
    const char letter = at == end ? 0 : *at++;
    if (const auto known = letters.find(letter); known != letters.npos) {
        unescaped += meanings[known];
        return;
    }
    if (letter != 'u') Fail("unknown escape in a text");
    char32_t code = ReadHex();
    // Characters above U+FFFF come as two escapes: D83D and DE00 give 0x10000 + 0xF400 + 0x200 =
    // 0x1F600. If the second isn't a low half, the cursor goes back and it is read as an escape of
    // its own.
    if (code >= 0xD800 && code < 0xDC00 && std::string_view(at, end).starts_with("\\u")) {
        const char* second = at;
        at += 2;
        const char32_t low = ReadHex();
        if (low >= 0xDC00 && low < 0xE000) code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
        else at = second;
    }
    // A lone half is no character, and JsonPrinter::Text would write a TagStart as `<`, so both
    // are replaced.
    const bool isNone = (code >= 0xD800 && code < 0xE000) || code == TagStart;
    Text::Append(unescaped, isNone ? Text::ReplacementCharacter : code);
}

char32_t JsonScanner::ReadHex() {
    unsigned code = 0;
    if (end - at < 4 || std::from_chars(at, at + 4, code, 16).ptr != at + 4) Fail("four hexadecimal digits are expected");
    at += 4;
    return code;
}

JsonScanner::Scalar JsonScanner::ReadNumber() {
    const char* start = at;
    const auto takes = [&](char a, char b) { return at != end && (*at == a || *at == b) && ++at; };
    const auto digits = [&] {
        if (at == end || !IsDigit(*at)) Fail("a digit is expected");
        while (at != end && IsDigit(*at)) ++at;
    };
    takes('-', '-');
    digits();
    const char* wholeEnd = at;
    if (takes('.', '.')) digits();
    if (takes('e', 'E')) {
        takes('+', '-');
        digits();
    }

    Scalar number{.kind = JsonKind::Whole, .text = {start, at}};
    // Digits alone, such as "12", make a Whole. 9223372036854775808 is one too large for 64 bits,
    // so it becomes a Real, as "1.0" and "1e3" do.
    if (at == wholeEnd && std::from_chars(start, at, number.whole).ec == std::errc()) {
        number.real = double(number.whole);
        return number;
    }
    // Unlike from_chars, strtod tells a number that is too large from one that is too small.
    if (std::from_chars(start, at, number.real).ec != std::errc()) {
        // strtod needs a terminated string, hence the copy. It turns "1e999" into infinity, which
        // is clamped to the largest double.
        constexpr double largest = std::numeric_limits<double>::max();
        number.real = std::clamp(std::strtod(std::string(start, at).c_str(), nullptr), -largest, largest);
    }
    number.kind = JsonKind::Real;
    number.whole = Saturate::ToLong(number.real);
    return number;
}

JsonScanner::Scalar JsonScanner::ReadScalar() {
    switch (Peek()) {
    case JsonKind::Null: ExpectWord("null"); return {};
    case JsonKind::Bool: {
        const bool isTrue = *at == 't';
        const std::string_view word = isTrue ? "true" : "false";
        ExpectWord(word);
        return {JsonKind::Bool, isTrue, double(isTrue), word};
    }
    case JsonKind::Text: return {.kind = JsonKind::Text, .text = ReadText()};
    case JsonKind::Real: return ReadNumber();
    default: Fail("a single value is expected");
    }
}

void JsonScanner::Skip() {
    switch (Peek()) {
    case JsonKind::Array: return ForEachItem([&] { Skip(); });
    case JsonKind::Object: return ForEachMember([&](std::string_view) { Skip(); });
    default: ReadScalar();
    }
}

std::string_view JsonScanner::ReadRaw() {
    Current();
    const char* start = at;
    Skip();
    return {start, at};
}

JsonValue JsonScanner::ReadValue() {
    JsonValue value;
    // Peek must come before `line` is copied, because it skips the line breaks in front of the
    // value.
    value.kind = Peek();
    value.file = file;
    value.line = line;
    if (value.IsArray()) {
        ForEachItem([&] { value.items.Add(ReadValue()); });
    } else if (value.IsObject()) {
        ForEachMember([&](std::string_view key) {
            if (file && value.Contains(key)) Fail("the key [" + std::string(key) + "] is given twice");
            // Braces are evaluated from left to right, so the key is copied before ReadValue can
            // overwrite the scanner's buffer.
            value.members.Add({std::string(key), ReadValue()});
        });
    } else {
        const Scalar scalar = ReadScalar();
        value.kind = scalar.kind;
        value.whole = scalar.whole;
        value.real = scalar.real;
        // Numbers and bools have a scalar text too. If it were kept, operator== would find a
        // parsed 1 different from JsonValue(1).
        if (value.IsText()) value.text = scalar.text;
    }
    return value;
}

void JsonPrinter::Open(char bracket, int) {
    out += bracket;
    ++depth;
    isFirst = true;
}

void JsonPrinter::Close(char bracket) {
    --depth;
    // If nothing was added, `isFirst` is still set and the brackets stay together, as in "[]".
    // Clearing it makes the enclosing array or object write a comma before its next item.
    if (!std::exchange(isFirst, false)) NewLine();
    out += bracket;
}

void JsonPrinter::Item() {
    if (!std::exchange(isFirst, false)) out += ',';
    NewLine();
}

void JsonPrinter::Key(std::string_view key) {
    Item();
    Text(key);
    out += ':';
    if (isIndented) out += ' ';
}

void JsonPrinter::NewLine() {
    if (isIndented) out.append(1, '\n').append(2 * depth, ' ');
}

// Collects the text in a small buffer, and appends that when it is full. Appending each piece would be slow, as JSON inside a text has a
// quote to escape every few characters.
void JsonPrinter::Text(std::string_view text) {
    constexpr int MostAtOnce = 8 + 6; // eight plain characters, or seven and an escape
    char piece[256];
    int filled = 0;
    piece[filled++] = '"';
    for (const char *at = text.data(), *end = at + text.size(); at != end;) {
        if (filled > int(sizeof piece) - MostAtOnce) out.append(piece, std::exchange(filled, 0));
        if (end - at >= 8) {
            const int plain = PlainAmong(at);
            // Copies all eight bytes but counts only the plain ones, so the others are
            // overwritten. If there are any, `at` now stands on the first character to escape.
            std::memcpy(piece + filled, at, 8);
            filled += plain, at += plain;
            if (plain == 8) continue;
        }
        const char c = *at++;
        // The copy above doesn't look for TagStart, so this exchange relies on NeedsEscape being
        // true for it.
        if (!NeedsEscape(c) || c == TagStart) {
            piece[filled++] = c == TagStart ? '<' : c;
            continue;
        }
        piece[filled++] = '\\';
        if (static_cast<unsigned char>(c) >= ' ') piece[filled++] = c;
        else if (c == '\n' || c == '\r' || c == '\t') piece[filled++] = c == '\n' ? 'n' : c == '\r' ? 'r' : 't';
        else
            for (const char digit : {'u', '0', '0', c < 16 ? '0' : '1', "0123456789abcdef"[c & 15]}) piece[filled++] = digit;
    }
    out.append(piece, filled) += '"';
}

template <class N> void JsonPrinter::Digits(N number) {
    char digits[32];
    out.append(digits, std::to_chars(digits, std::end(digits), number).ptr - digits);
}

// JSON can't express "infinite" or "not a number", so these become 0.
void JsonPrinter::Number(std::int64_t number) { Digits(number); }
void JsonPrinter::Number(double number) { Digits(std::isfinite(number) ? number : 0); }
// Converting to double first would write 0.1f as 0.10000000149011612 instead of 0.1.
void JsonPrinter::Number(float number) { Digits(std::isfinite(number) ? number : 0); }

void JsonPrinter::Value(const JsonValue& value) {
    switch (value.Kind()) {
    case JsonKind::Null: return Null();
    case JsonKind::Bool: return Bool(value.AsBool());
    case JsonKind::Whole: return Number(value.AsInt64());
    case JsonKind::Real: return Number(value.AsDouble());
    case JsonKind::Text: return Text(value.AsText());
    case JsonKind::Array:
        Open('[');
        for (const JsonValue& item : value.Items()) {
            Item();
            Value(item);
        }
        return Close(']');
    case JsonKind::Object:
        Open('{');
        for (const auto& [key, member] : value.Members()) {
            Key(key);
            Value(member);
        }
        return Close('}');
    }
}

}
