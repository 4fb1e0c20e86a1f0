/*
 * Splits the text of an enum's declaration into names and values once, then searches that list in
 * order for each lookup.
 */
#include "engine/core/Enum.h"

#include "engine/core/Log.h"

#include <cstdlib>
#include <strings.h>

namespace Com::Velquor {

EnumNames::EnumNames(const char* name, std::string_view declaration) : name(name) {
    // Counts as the language does: a name without a number gets the previous value plus one.
    // "None, Standard = 1, Battle = 4, Last" gives 0, 1, 4 and 5.
    std::int64_t next = 0;
    for (std::size_t start = 0, end = 0; start < declaration.size(); start = end + 1) {
        end = std::min(declaration.find(',', start), declaration.size());
        std::string one(declaration.substr(start, end - start));
        std::erase(one, ' ');
        const auto equals = one.find('=');
        if (equals != one.npos) next = std::strtoll(one.c_str() + equals + 1, nullptr, 0);
        // An empty piece, such as after a trailing comma, adds no entry and uses up no value.
        if (!one.empty()) entries.Add({one.substr(0, equals), next++});
    }
}

std::string_view EnumNames::NameOf(std::int64_t value) const {
    // If several names share a value, the first declared wins.
    for (const Entry& entry : entries)
        if (entry.value == value) return entry.name;
    return {};
}

const EnumNames::Entry* EnumNames::Find(std::string_view wanted) const {
    for (const Entry& entry : entries)
        if (entry.name.size() == wanted.size() && strncasecmp(entry.name.data(), wanted.data(), wanted.size()) == 0) return &entry;
    return nullptr;
}

std::int64_t EnumNames::ValueOf(std::string_view wanted, std::int64_t otherwise) const {
    if (const Entry* entry = Find(wanted)) return entry->value;
    Log::Error("No " + name + " is named [" + std::string(wanted) + "]");
    return otherwise;
}

}
