/*
 * Brings what the threads have gathered into a fixed order, drops rows without an id and repeated
 * names, and then builds the index that `Find` reads. The index comes last because it points into
 * the list of entries.
 */
#include "tools/cook/run/Harvest.h"

#include "engine/core/text/Format.h"

namespace Com::Velquor::Cook {

namespace {

template <class Item, class Name> void OrderAndDropRepeats(Harvest& harvest, std::vector<Item>& items, Name nameOf) {
    // The sort is stable, so items from the same line keep the order they had before.
    std::ranges::stable_sort(items, {}, [](const Item& item) { return std::tie(item.source->path, item.line); });
    std::map<std::string, Origin> firsts;
    std::erase_if(items, [&](const Item& item) {
        // The first in order of path and line stays: of "a.jsonc:9" and "b.jsonc:2", the second is
        // dropped.
        const auto [first, isNew] = firsts.emplace(nameOf(item), item);
        if (!isNew) harvest.Blame(item, Format("{0} is defined twice, first at {1}", first->first, first->second.Place()));
        return !isNew;
    });
}

}

void Harvest::Settle() {
    // This comes first because a row's name, which the search for repeats needs, contains its id.
    std::erase_if(rows, [&](const Row& row) {
        const bool hasId = row.fields.IsObject() && row.fields["Id"].IsText() && !row.fields["Id"].AsText().empty();
        if (!hasId) Blame(row, Format("a row of {0} must be an object with a text \"Id\"", row.table));
        return !hasId;
    });
    // Sorts by kind and id first, so that entries from the same line of a file have a fixed order. Threads add them in any order.
    std::ranges::stable_sort(entries, {}, [](const Entry& entry) { return std::tie(entry.kind, entry.id); });
    OrderAndDropRepeats(*this, entries, [](const Entry& entry) { return Format("the {0} \"{1}\"", entry.kind, entry.id); });
    OrderAndDropRepeats(*this, rows, [](const Row& row) { return Format("the row \"{0}\" of {1}", row.fields["Id"].AsText(), row.table); });
    OrderAndDropRepeats(*this, texts, [](const LocalizedText& text) { return Format("the text \"{0}\" of {1}", text.key, text.sheet); });

    for (const auto& entry : entries) {
        // Keys and pointers refer to the entries themselves, so the list must not change from here
        // on.
        entriesByKey[{entry.kind, entry.id}] = &entry;
        if (entry.bundle != BuiltIn) bundles.try_emplace(entry.bundle);
    }
}

const Entry* Harvest::Find(std::string_view kind, std::string_view id) const {
    const auto found = entriesByKey.find({kind, id});
    return found == entriesByKey.end() ? nullptr : found->second;
}

}
