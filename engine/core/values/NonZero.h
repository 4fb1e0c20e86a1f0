#pragma once
#include <stdexcept>

namespace Com::Velquor {

// For a division by a number from data: `spins / NonZero(steps)` throws if `steps` is 0. Some processors, such as a phone's, would give 0
// and go on.
template <class Number> constexpr Number NonZero(Number number) {
    if (number == 0) throw std::domain_error("Division by zero");
    return number;
}

}
