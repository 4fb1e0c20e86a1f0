/*
 * Holds the checks behind the strict kinds of settings, which throw an error that names the bad
 * text instead of falling back to a default.
 */
#include "game/settings/SettingKinds.h"
#include "engine/core/text/Parse.h"
#include <stdexcept>

namespace Com::Velquor::Corvane::SettingKind {

std::int64_t ParseOrThrow(std::string_view text, std::int64_t min, std::int64_t max) {
    const std::optional<std::int64_t> value = Parse::Long(text);
    // Both limits are allowed: a Short accepts 32767 and throws for 32768.
    if (!value || *value < min || *value > max)
        throw std::invalid_argument(Format("[{0}] is no whole number from {1} to {2}.", text, min, max));
    return *value;
}

void ThrowRepeatedKey(const std::string& key) { throw std::invalid_argument(Format("[{0}] is given twice in the settings.", key)); }

}
