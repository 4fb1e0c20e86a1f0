#pragma once
#include "engine/core/Fields.h"

#include <string>

namespace Com::Velquor::Pelmont {

// One of the game's texts, and the id by which the code asks for it. The texts of a language are in one or more lists, called sheets.
struct BaseLocalizationEntry {
    std::string Id;
    std::string Value;

    FIELDS(BaseLocalizationEntry, void, Id, Value)
};

using LocalizationSheet = List<BaseLocalizationEntry>;

// All texts of one language, as read from its JSON.
class ILocalizationSerializer {
public:
    struct NamedSheet {
        const char* name;
        const LocalizationSheet* entries;
    };

    virtual ~ILocalizationSerializer() = default;
    virtual std::string MainStringsSheetKey() const = 0;
    virtual List<NamedSheet> Sheets() const = 0;
};

// A document with the main sheet only. A subclass adds each further sheet as a field and to `Sheets`.
struct BaseLocalizationSerializer : ILocalizationSerializer {
    std::string MainStringsSheetKey() const override { return "Strings"; }
    List<NamedSheet> Sheets() const override { return {{"Strings", &Strings}}; }

    LocalizationSheet Strings;

    FIELDS(BaseLocalizationSerializer, void, Strings)
};

}
