#include "tools/cook/run/TemplateCheck.h"

#include "engine/core/Log.h"
#include "engine/core/text/Format.h"
#include "engine/scene/Template.h"
#include "tools/cook/run/Harvest.h"

namespace Com::Velquor::Cook {

namespace {

// Decoded resources may keep their bytes for longer than the harvest lives.
using Copies = std::map<const Entry*, Ptr<Bytes>>;

// Offers all entries as resources while the templates of one bundle are built, and notes what these ask for and what they log.
class Probe : public ResourcePack {
public:
    Probe(Harvest& harvest, Copies& copies) : harvest(harvest), copies(copies) {}

    void Build(const Entry& entry) {
        building = &entry;
        Guarded([&] { Template::Load(entry.id)->Prototype(); });
        building = nullptr;
    }

    std::optional<ResourceBytes> Find(std::string_view kind, std::string_view id) const override {
        const Entry* entry = harvest.Find(kind, id);
        if (!entry) return {};
        if (building) NoteUse(*entry);
        auto& copy = copies[entry];
        if (!copy) copy = Create<Bytes>(entry->bytes);
        return ResourceBytes{*copy, copy.GetShare()};
    }

    List<std::string> Ids(std::string_view kind) const override {
        List<std::string> ids;
        for (const auto& entry : harvest.entries)
            if (entry.kind == kind) ids.Add(entry.id);
        return ids;
    }

protected:
    void OnCreated() override { Log::Written().Add({this, &Probe::OnLog}); }

private:
    void NoteUse(const Entry& used) const {
        if (used.bundle == BuiltIn || used.bundle == building->bundle) return;
        if (building->bundle != BuiltIn) harvest.bundles[building->bundle].needs.insert(used.bundle);
        else
            harvest.Blame(*building, Format("built-in content cannot use the {0} \"{1}\" of {2}", used.kind, used.id, used.source->folder));
    }

    // The engine knows a resource's file only as "<id>.<kind>.jsonc"; a fault names the whole path.
    void OnLog(const LogMessage& message) {
        if (!message.IsError() || !building) return;
        const std::string& text = message.text;
        const std::size_t nameEnd = text.find(".jsonc:");
        const std::size_t point = nameEnd == text.npos || nameEnd == 0 ? text.npos : text.rfind('.', nameEnd - 1);
        const Entry* named =
            point == text.npos ? nullptr : harvest.Find(text.substr(point + 1, nameEnd - point - 1), text.substr(0, point));
        if (named) harvest.faults.insert(named->source->path + text.substr(text.find(':', nameEnd)));
        else harvest.Blame(*building, text);
    }

    Harvest& harvest;
    Copies& copies;
    const Entry* building = nullptr;
};

void CheckTexts(Harvest& harvest, const std::set<std::string_view>& keys, const Source& source, const JsonValue& value) {
    if (value.IsArray())
        for (const auto& item : value.Items()) CheckTexts(harvest, keys, source, item);
    if (value.IsObject())
        for (const auto& member : value.Members()) CheckTexts(harvest, keys, source, member.value);
    if (!value.IsText() || !value.AsText().starts_with('@')) return;

    const auto key = std::string_view(value.AsText()).substr(1);
    const bool isComposed = key.find('$') != key.npos;
    if (!key.empty() && !isComposed && !keys.contains(key)) harvest.Blame({&source, value.Line()}, Format("there is no text \"{0}\"", key));
}

void AddIndirectNeeds(std::map<std::string, BundlePlan>& bundles) {
    for (const auto& [middle, middlePlan] : bundles)
        for (auto& [name, plan] : bundles)
            if (name != middle && plan.needs.contains(middle)) plan.needs.insert(middlePlan.needs.begin(), middlePlan.needs.end());
    for (auto& [name, plan] : bundles) plan.needs.erase(name);
}

}

void CheckTemplates(Harvest& harvest) {
    std::set<std::string_view> textKeys;
    for (const auto& text : harvest.texts) textKeys.insert(text.key);

    std::map<std::string, std::vector<const Entry*>> templatesByBundle;
    for (const auto& entry : harvest.entries) {
        if (entry.kind != Template::ResourceKind) continue;
        templatesByBundle[entry.bundle].push_back(&entry);
        CheckTexts(harvest, textKeys, *entry.source, JsonValue::ParseFile(entry.bytes, entry.source->path));
    }

    Copies copies;
    // A new pack for each bundle, so that nothing is found among the decoded resources without being asked for.
    for (const auto& [bundle, templates] : templatesByBundle) {
        const auto probe = Create<Probe>(harvest, copies);
        Resources::Mount(probe);
        for (const Entry* entry : templates) probe->Build(*entry);
        Resources::Unmount(probe);
    }
    AddIndirectNeeds(harvest.bundles);
}

}
