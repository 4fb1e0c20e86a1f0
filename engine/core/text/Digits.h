#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace Com::Velquor {

// The decimal digits of a number. All number formats use this class to round and write them.
class Digits {
public:
    // `figures` has at most 40 digits. The decimal point stands after the first `beforePoint` digits: "5" is 500 if `beforePoint` is 3, and
    // 0.05 if it is -1.
    Digits(std::string_view figures, int beforePoint, bool isNegative);

    static Digits OfWhole(std::uint64_t magnitude, bool isNegative);
    // The digits of a finite number, rounded to `significant` ones. If `significant` is 0, as many as are needed to read back the same
    // number.
    static Digits OfReal(double value, int significant);

    // Writes the number in one of the formats that Format.h lists.
    void AppendTo(std::string& out, std::string_view format) const;
    void AppendFixed(std::string& out, int minWhole, int minDecimals, int maxDecimals, bool grouped, std::string_view prefix = {}) const;

private:
    char At(int index) const { return index >= 0 && index < count ? digits[index] : '0'; }
    Digits Rounded(int decimals) const;
    Digits Percent() const;
    void AppendGeneral(std::string& out) const;
    void AppendPicture(std::string& out, std::string_view picture) const;

    char digits[40] = {};
    int count = 0; // without leading and trailing zeros, so 0 for zero
    int point = 0;
    bool isNegative = false;
};

}
