// Writing and reading dates, in the one culture the game shows: US English.
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/DateTime.h"
#include <algorithm>
#include <span>
#include <stdexcept>

namespace Com::Velquor {

namespace {

constexpr std::string_view MonthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                           "July",    "August",   "September", "October", "November", "December"};
// In the order of the enum DayOfWeek, whose values serve as indexes here.
constexpr std::string_view DayNames[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
constexpr std::string_view Figures = "0123456789";
// A tick is a ten-millionth of a second, so seven decimals show it exactly.
constexpr int FractionDigits = 7;

std::string_view PictureOf(std::string_view format) {
    // One letter alone is a shorthand, so a pattern needs at least two characters. An unknown
    // single letter falls through to `default` and is treated as a pattern.
    if (format.size() > 1) return format;
    switch (format.empty() ? 'G' : format[0]) {
    case 'd': return "M/d/yyyy";
    case 'D': return "dddd, MMMM d, yyyy";
    case 't': return "h:mm tt";
    case 'T': return "h:mm:ss tt";
    case 'g': return "M/d/yyyy h:mm tt";
    case 'G': return "M/d/yyyy h:mm:ss tt";
    case 's': return "yyyy-MM-ddTHH:mm:ss";
    case 'u': return "yyyy-MM-dd HH:mm:ssZ";
    case 'o':
    case 'O': return "yyyy-MM-ddTHH:mm:ss.fffffffK";
    default: return format;
    }
}

std::string ZoneText(DateTime date) {
    // An unspecified date counts as local here, because `ToUniversalTime` takes it so. A UTC date
    // gives +00:00.
    const TimeSpan offset = date - date.ToUniversalTime();
    // For an offset of -5:30 both `Hours` and `Minutes` are negative. The sign is written once in
    // front, and the parts without it.
    return Format("{0}{1:D2}:{2:D2}", offset < TimeSpan() ? '-' : '+', std::abs(offset.Hours()), std::abs(offset.Minutes()));
}

// What `letter`, repeated `run` times, stands for in a date format: "MMM" gives "Mar".
std::string FieldText(DateTime date, char letter, int run) {
    const auto number = [](std::int64_t value, int digits) { return Text::PadLeft(ToText(value), digits, '0'); };
    const auto name = [run](std::string_view whole) { return std::string(run == 3 ? whole.substr(0, 3) : whole); };
    switch (letter) {
    case 'y': return number(run <= 2 ? date.Year() % 100 : date.Year(), run);
    case 'M': return run <= 2 ? number(date.Month(), run) : name(MonthNames[date.Month() - 1]);
    case 'd': return run <= 2 ? number(date.Day(), run) : name(DayNames[static_cast<int>(date.DayOfWeek())]);
    case 'H': return number(date.Hour(), run);
    // Maps 0 to 12, 12 to 12 and 13 to 1: (13 + 11) % 12 + 1 = 1.
    case 'h': return number((date.Hour() + 11) % 12 + 1, run);
    case 'm': return number(date.Minute(), run);
    case 's': return number(date.Second(), run);
    // Padded to seven digits before the cut, so that leading zeros survive: 500,000 ticks are
    // "0500000", and "ff" gives "05". Further digits are cut off, not rounded.
    case 'f': return number(date.Ticks() % TimeSpan::TicksPerSecond, FractionDigits).substr(0, run);
    case 't': return Text::Left(date.Hour() < 12 ? "AM" : "PM", run);
    case 'z': return ZoneText(date).substr(0, run < 3 ? 3 : 6);
    case 'K': return date.Kind() == DateTimeKind::Utc ? "Z" : date.Kind() == DateTimeKind::Local ? ZoneText(date) : "";
    // Separators such as '/' and ':', and letters without a meaning such as 'T', are copied. So
    // are the bytes of characters outside ASCII.
    default: return std::string(run, letter);
    }
}

// Reads a date text in lower case from left to right. A part that is missing counts as -1, which no date accepts.
class DateReader {
public:
    explicit DateReader(std::string_view text) : rest(text) {}

    std::optional<DateTime> Read() {
        // A weekday is taken off and forgotten. It isn't compared with the date.
        TakeName(DayNames);
        if (!ReadDay()) return std::nullopt;
        // The "t" stands between date and time in texts like "2024-03-09t13:05:00".
        if (!Take("t")) Skip(" ,");
        // The time may be missing, but once a figure follows the date, it must be a valid time.
        if (rest.find_first_of(Figures) == 0 && !ReadTime()) return std::nullopt;
        const bool isUtc = Take("z") || Take("utc") || Take("gmt");
        const bool hasOffset = rest.starts_with('+') || rest.starts_with('-');
        if (hasOffset && !ReadOffset()) return std::nullopt;
        // Anything left over makes the whole text invalid.
        if (!rest.empty()) return std::nullopt;

        const DateTime date = DateTime(year, month, day) + time;
        // 12:00 at +02:00 is 10:00 in UTC, so the offset is subtracted. Without one `offset` is
        // zero, and "gmt+2" sets both flags.
        return isUtc || hasOffset ? (date - offset).WithKind(DateTimeKind::Utc) : date;
    }

private:
    // Tells the order of the parts by how the text starts: a month name, four figures (the year),
    // or one or two figures, which are the day if a month name follows and else the month. The
    // last part is read with `TakeFigures`, so that a "-" after it is left for `ReadOffset`.
    bool ReadDay() {
        std::string_view yearText;
        if ((month = TakeName(MonthNames)) > 0) {
            day = Number(TakeDatePart());
            yearText = TakeFigures();
        } else if (const std::string_view first = TakeDatePart(); first.size() == 4) {
            yearText = first;
            month = Number(TakeDatePart());
            day = Number(TakeFigures());
        } else {
            const int named = TakeName(MonthNames);
            month = named > 0 ? named : Number(first);
            day = Number(named > 0 ? first : TakeDatePart());
            yearText = TakeFigures();
        }
        year = Number(yearText);
        // "49" becomes 2049 and "50" becomes 1950. The length of the text decides, so "0049" stays
        // the year 49.
        if (yearText.size() == 2) year += year < 50 ? 2000 : 1900;
        // Checked here because the constructor that `Read` calls would throw, while `TryParse` has
        // to return nothing.
        return year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= DateTime::DaysInMonth(year, month);
    }

    bool ReadTime() {
        int hour = Number(TakeFigures());
        // Minutes are required: "5 pm" leaves -1 here and fails the check below. Seconds may be
        // missing.
        const int minute = Take(":") ? Number(TakeFigures()) : -1;
        const int second = Take(":") ? Number(TakeFigures()) : 0;
        // Filled up to seven figures, the fraction is a number of ticks: ".5" becomes "5000000",
        // half a second.
        const int fraction = Take(".") ? Number(Text::PadRight(TakeFigures().substr(0, FractionDigits), FractionDigits, '0')) : 0;
        Skip(" ");
        if (Take("pm")) hour += hour < 12 ? 12 : 0;
        else if (Take("am") && hour == 12) hour = 0;
        Skip(" ");
        time = TimeSpan(0, hour, minute, second) + TimeSpan(fraction);
        return hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
    }

    bool ReadOffset() {
        // `Read` calls this only when the text starts with a sign, so one character can be dropped
        // unseen.
        const int sign = rest.starts_with('-') ? -1 : 1;
        rest.remove_prefix(1);
        const std::string_view figures = TakeFigures();
        // Four figures are hours and minutes together: "+0530" means the same as "+05:30".
        const bool isCompact = figures.size() == 4;
        const int hours = Number(isCompact ? figures.substr(0, 2) : figures);
        const int minutes = isCompact ? Number(figures.substr(2)) : Take(":") ? Number(TakeFigures()) : 0;
        // The sign goes to both parts, or -05:30 would come out as -4:30.
        offset = TimeSpan(0, sign * hours, sign * minutes, 0);
        return hours >= 0 && hours <= 14 && minutes >= 0 && minutes < 60;
    }

    static int Number(std::string_view figures) { return Parse::Int(figures).value_or(-1); }

    bool Take(std::string_view word) {
        if (!rest.starts_with(word)) return false;
        rest.remove_prefix(word.size());
        return true;
    }

    std::string_view Skip(std::string_view characters) {
        // If all the rest matches, the search gives npos and `substr` takes everything.
        const std::string_view skipped = rest.substr(0, rest.find_first_not_of(characters));
        rest.remove_prefix(skipped.size());
        return skipped;
    }

    std::string_view TakeFigures() { return Skip(Figures); }

    std::string_view TakeDatePart() {
        const std::string_view figures = TakeFigures();
        Skip(" ,./-");
        return figures;
    }

    // Takes a whole or three-letter name off the text. Returns its place in `names`, counted from 1, or 0 if the text doesn't start with
    // one.
    int TakeName(std::span<const std::string_view> names) {
        if (rest.find_first_of(Figures) == 0) return 0;
        for (int i = 0; i < std::ssize(names); ++i) {
            const std::string name = Text::ToLower(names[i]);
            // The whole name is tried first. Otherwise "march" would lose only "mar" and leave
            // "ch" behind.
            if (!Take(name) && !Take(name.substr(0, 3))) continue;
            Skip(" ,./-");
            return i + 1;
        }
        return 0;
    }

    // A view into the caller's text, which must outlive the reader.
    std::string_view rest;
    int year = 0, month = 0, day = 0;
    TimeSpan time, offset;
};

}

std::string DateTime::ToString(std::string_view format) const {
    std::string out;
    for (std::string_view rest = PictureOf(format); !rest.empty();) {
        const char letter = rest[0];
        std::size_t taken = 0;
        if (letter == '\'') {
            // Without a closing quote, the length becomes huge and `substr` takes all that is
            // left.
            const std::string_view quoted = rest.substr(1, rest.find('\'', 1) - 1);
            out += quoted;
            taken = quoted.size() + 2;
        } else if (letter == '\\') {
            out += rest.substr(1, 1);
            taken = 2;
        } else {
            taken = std::min(rest.size(), rest.find_first_not_of(letter));
            out += FieldText(*this, letter, static_cast<int>(taken));
        }
        // An unclosed quote or a backslash at the end makes `taken` larger than the rest, hence
        // the limit.
        rest.remove_prefix(std::min(rest.size(), taken));
    }
    return out;
}

// The reader compares with lower-case names only. The temporary string it looks into lives until
// `Read` has returned.
std::optional<DateTime> DateTime::TryParse(std::string_view text) { return DateReader(Text::ToLower(Text::TrimView(text))).Read(); }

DateTime DateTime::Parse(std::string_view text) {
    if (const std::optional<DateTime> date = TryParse(text)) return *date;
    throw std::invalid_argument(Format("[{0}] is not a date.", text));
}

}
