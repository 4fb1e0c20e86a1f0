#pragma once
#include <stdexcept>

namespace Com::Velquor {

// For divisions by a number from data: `spins / NonZero(steps)` throws if `steps` is 0. Without it some processors would return 0.
template <class Number> constexpr Number NonZero(Number number) {
    if (number == 0) throw std::domain_error("Division by zero");
    return number;
}

}
