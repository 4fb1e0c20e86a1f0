#pragma once
#include <stdexcept>

namespace Com::Velquor {

// A number from data, to divide by: `spins / NonZero(steps)`. By 0 it throws. Only some processors notice a division by zero themselves; a
// phone's gives 0 and goes on.
template <class Number> constexpr Number NonZero(Number number) {
    if (number == 0) throw std::domain_error("Division by zero");
    return number;
}

}
