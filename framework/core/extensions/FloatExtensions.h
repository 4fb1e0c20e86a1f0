/*
 * Stateless helpers that write floats as currency or byte sizes and compare them within a
 * tolerance.
 */
#pragma once
#include "engine/core/text/Format.h"
#include <cmath>

namespace Com::Velquor::Pelmont::FloatExtensions {

inline std::string FormatCurrency(float amount) { return ToText(amount, "C2"); }

inline std::string FormatToByteSize(float bytes) {
    constexpr float Kilobyte = 1024, Megabyte = Kilobyte * Kilobyte;
    if (bytes < Kilobyte) return ToText(bytes, "0.00") + "B";
    /* 1536 gives "1.50KB"; MB is the largest unit, however big the number. */
    return bytes < Megabyte ? ToText(bytes / Kilobyte, "0.00") + "KB" : ToText(bytes / Megabyte, "0.00") + "MB";
}

/* The comparison is strict, so with a `floatDiff` of 0 even identical values don't match. */
inline bool AlmostEquals(float target, float second, float floatDiff) { return std::abs(target - second) < floatDiff; }

}
