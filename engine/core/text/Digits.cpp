/*
 * Keeps a number as its significant decimal digits and the position of the point, and rounds those
 * digits instead of the binary value. OfWhole and OfReal produce the digits, and AppendTo picks a
 * format. Whatever writes digits ends in AppendFixed, which calls Rounded first and fills up with
 * the zeros that At gives outside the stored digits. Rounded and Percent return new objects, so
 * writing leaves the number as it was.
 */
#include "engine/core/text/Digits.h"
#include "engine/core/text/Parse.h"
#include <algorithm>
#include <charconv>
#include <cmath>

namespace Com::Velquor {

Digits::Digits(std::string_view figures, int beforePoint, bool isNegative) : isNegative(isNegative) {
    const std::size_t first = figures.find_first_not_of('0');
    // Zero keeps count and point at 0, whatever beforePoint says.
    if (first == std::string_view::npos) return;
    figures = figures.substr(first, figures.find_last_not_of('0') + 1 - first);
    count = static_cast<int>(figures.copy(digits, sizeof digits));
    // Each leading zero that was dropped moves the point: "0050" with beforePoint 4 becomes "5"
    // with point 2, which is still 50.
    point = beforePoint - static_cast<int>(first);
}

Digits Digits::OfWhole(std::uint64_t magnitude, bool isNegative) {
    // The largest unsigned 64-bit number has 20 digits.
    char buffer[20];
    const char* end = std::to_chars(buffer, buffer + sizeof buffer, magnitude).ptr;
    return Digits({buffer, end}, static_cast<int>(end - buffer), isNegative);
}

Digits Digits::OfReal(double value, int significant) {
    char buffer[32];
    const auto written = significant > 0
                             ? std::to_chars(buffer, std::end(buffer), std::abs(value), std::chars_format::scientific, significant - 1)
                             : std::to_chars(buffer, std::end(buffer), std::abs(value), std::chars_format::scientific);
    // Without its point, 1.25e+02 reads 125e+02. One digit stood before the point, so beforePoint
    // is the exponent plus 1, here 3.
    const std::string_view text(buffer, std::remove(buffer, written.ptr, '.'));
    const std::size_t exponent = text.find('e');
    return Digits(text.substr(0, exponent), Parse::Int(text.substr(exponent + 1)).value_or(0) + 1, value < 0);
}

Digits Digits::Rounded(int decimals) const {
    const int kept = point + decimals;
    if (kept >= count) return *this;
    // If the first digit lies further right, kept is negative: for 0.004 without decimals it is
    // -2, At gives '0', and the result is zero.
    if (At(kept) < '5') return Digits({digits, static_cast<std::size_t>(std::max(0, kept))}, point, isNegative);

    // Nines before the cut become zeros and are dropped, and the digit before them is raised. With
    // one decimal, 1.25 turns into 1.3.
    int last = kept - 1;
    while (last >= 0 && digits[last] == '9') --last;
    // No digit is left to raise, so a new 1 appears one place further left: 9.96 with one decimal
    // becomes 10, and 0.5 without decimals becomes 1.
    if (last < 0) return Digits("1", point + 1, isNegative);
    Digits raised = *this;
    ++raised.digits[last];
    raised.count = last + 1;
    return raised;
}

// Moves the point instead of multiplying, which would bring in binary rounding errors.
Digits Digits::Percent() const { return Digits({digits, static_cast<std::size_t>(count)}, point + 2, isNegative); }

void Digits::AppendFixed(std::string& out, int minWhole, int minDecimals, int maxDecimals, bool grouped, std::string_view prefix) const {
    const Digits shown = Rounded(maxDecimals);
    // Looks at the rounded digits, so that -0.001 with two decimals reads 0.00 without a minus.
    if (isNegative && shown.count > 0) out += '-';
    out += prefix;
    for (int left = std::max(minWhole, shown.point); left > 0; --left) {
        out += shown.At(shown.point - left);
        // `left` includes the digit just written, so a comma follows when a multiple of three
        // remains: in 1234567 after the 1 and the 4.
        if (grouped && left > 1 && left % 3 == 1) out += ',';
    }
    const int decimals = std::max(minDecimals, shown.count - shown.point);
    if (decimals > 0) out += '.';
    for (int i = 0; i < decimals; ++i) out += shown.At(shown.point + i);
}

void Digits::AppendGeneral(std::string& out) const {
    if (point > -12 && point <= 28) return AppendFixed(out, 1, 0, count - point, false);
    // A point of 1 takes the branch above, so the recursion goes only one level deep. 1.5e30 has
    // point 31 and reads 1.5E+30.
    Digits({digits, static_cast<std::size_t>(count)}, 1, isNegative).AppendGeneral(out);
    out += point > 0 ? "E+" : "E";
    out += std::to_string(point - 1);
}

void Digits::AppendPicture(std::string& out, std::string_view picture) const {
    const std::size_t first = picture.find_first_of("0#.");
    if (first == std::string_view::npos) {
        out += picture;
        return;
    }
    const std::size_t end = std::min(picture.size(), picture.find_first_not_of("0#.,", first));
    const std::string_view number = picture.substr(first, end - first);
    const std::string_view whole = number.substr(0, number.find('.'));
    const std::string_view fraction = number.substr(std::min(number.size(), whole.size() + 1));
    const Digits value = picture.find('%') == std::string_view::npos ? *this : Percent();
    // Zeros set the least number of digits and the length of the fraction the greatest: #,##0.0#
    // asks for one whole digit and one to two decimals, and writes 1234.5 as 1,234.5. Without a
    // zero, rfind gives npos, and npos + 1 is 0. The text in front is passed as prefix, so that a
    // minus comes before it.
    value.AppendFixed(out, static_cast<int>(std::ranges::count(whole, '0')), static_cast<int>(fraction.rfind('0') + 1),
                      static_cast<int>(fraction.size()), whole.find(',') != std::string_view::npos, picture.substr(0, first));
    out += picture.substr(end);
}

void Digits::AppendTo(std::string& out, std::string_view format) const {
    if (format.empty()) return AppendGeneral(out);
    const std::optional<int> precision = format.size() == 1 ? 2 : Parse::Int(format.substr(1));
    if (!precision || *precision < 0 || *precision > 99) return AppendPicture(out, format);

    // This bit makes capital letters small but leaves '0' and '#' alone, so a picture such as 00
    // reaches the default.
    switch (format[0] | 0x20) {
    case 'd': return AppendFixed(out, format.size() == 1 ? 1 : std::max(1, *precision), 0, 0, false);
    case 'n': return AppendFixed(out, 1, *precision, *precision, true);
    case 'f': return AppendFixed(out, 1, *precision, *precision, false);
    case 'c': return AppendFixed(out, 1, *precision, *precision, true, "$");
    case 'p':
        Percent().AppendFixed(out, 1, *precision, *precision, true);
        out += '%';
        return;
    case 'g':
    case 'r': return AppendGeneral(out);
    default: return AppendPicture(out, format);
    }
}

}
