#include "tools/cook/run/TemplateCheck.h"

#include "engine/assets/Hash128.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/text/Format.h"
#include "engine/core/text/Text.h"
#include "engine/scene/Template.h"
#include "engine/scene/TemplateBuilder.h"
#include "tools/cook/run/Harvest.h"
#include "tools/cook/run/Project.h"

namespace Com::Velquor::Cook {

namespace {

using Templates = std::vector<const Entry*>;

// The resources that a bundle's templates used when they were last built.
struct BuiltBundle {
    List<std::string> uses; // such as "style gold"; includes missing ones, as the templates must be built again once these exist
    std::string stamp;      // identifies what is in these resources; if it changes, the templates must be built again

    FIELDS(BuiltBundle, void, uses, stamp)
};

struct LastBuilt {
    std::string program; // identifies the version of the cook that built the bundles; it changes with the code of any component
    Dictionary<std::string, BuiltBundle> bundles;

    FIELDS(LastBuilt, void, program, bundles)
};

// Copies of the bytes of cooked resources. The engine may still use these after the cook has freed the originals.
using Copies = std::map<const Entry*, Ptr<Bytes>>;

// Builds the templates of one bundle as the game would, from the resources that the cook has made. Notes which resources the templates use,
// and which errors they log.
class Probe : public ResourcePack {
public:
    Probe(Harvest& harvest, Copies& copies) : harvest(harvest), copies(copies) {}

    const std::set<std::string>& Uses() const { return uses; }
    bool HasFaults() const { return hasFaults; }

    // Builds one template. All its references must be set, unless it is a base for other templates, which may set them.
    void Build(const Entry& entry, bool isBase) {
        building = &entry;
        Guarded([&] {
            const SceneObject& top = Template::Load(entry.id)->Prototype();
            if (!isBase) CheckReferences(top);
        });
        building = nullptr;
    }

    std::optional<ResourceBytes> Find(std::string_view kind, std::string_view id) const override {
        const Entry* entry = harvest.Find(kind, id);
        if (building) uses.insert(Format("{0} {1}", kind, id));
        if (!entry) return {};
        if (building) CheckUse(*entry);
        auto& copy = copies[entry];
        if (!copy) copy = Create<Bytes>(entry->bytes);
        return ResourceBytes{*copy, copy.GetKeeper()};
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
    void CheckReferences(const SceneObject& top) {
        for (const Ref<Component>& component : top.GetAllInChildren<Component>(Search::IncludeInactive)) {
            const List<std::string> missing = TemplateBuilder::MissingReferences(*component);
            if (missing.IsEmpty() || component->IsValidComponent()) continue;
            hasFaults = true;
            harvest.Blame(*building, Format("the {0} on [{1}] finds no {2}", component->GetClass().Name(),
                                            component->OwnerSceneObject().Path(), Text::Join(missing, ", ")));
        }
    }

    void CheckUse(const Entry& used) const {
        if (building->bundle != BuiltIn || used.bundle == BuiltIn) return;
        hasFaults = true;
        harvest.Blame(*building, Format("built-in content cannot use the {0} \"{1}\" of {2}", used.kind, used.id, used.source->folder));
    }

    // Replaces the file's name in an error by its whole path. The engine knows a resource's file only as "<id>.<kind>.jsonc".
    void OnLog(const LogMessage& message) {
        if (!message.IsError() || !building) return;
        hasFaults = true;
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
    mutable std::set<std::string> uses;
    mutable bool hasFaults = false;
};

// Builds the templates of one bundle after another. Leaves out bundles in which nothing that the templates use has changed since the last
// run.
class Builder {
public:
    Builder(Harvest& harvest, std::set<std::string> bases, const std::string& notes) : harvest(harvest), bases(std::move(bases)) {
        if (!notes.empty()) last = *FromJson<LastBuilt>(notes);
        if (const std::string program = Project::ProgramStamp(); last.program != program) last = {.program = program};
    }

    void Build(const std::string& bundle, const Templates& templates) {
        BuiltBundle built = last.bundles.Get(bundle);
        if (built.stamp.empty() || built.stamp != StampOf(templates, built.uses)) built = BuildNow(templates);
        for (const std::string& use : built.uses)
            if (const Entry* used = Find(use); bundle != BuiltIn && used && used->bundle != BuiltIn)
                harvest.bundles[bundle].needs.insert(used->bundle);
        if (!built.stamp.empty()) next.bundles.Set(bundle, std::move(built));
    }

    std::string Notes() {
        next.program = last.program;
        return ToJson(next);
    }

private:
    // Builds the templates of one bundle. Each bundle needs a Probe of its own, as a Probe notes only the first use of each resource.
    BuiltBundle BuildNow(const Templates& templates) {
        const auto probe = Create<Probe>(harvest, copies);
        Resources::Mount(probe);
        for (const Entry* entry : templates)
            probe->Build(*entry, std::islower(static_cast<unsigned char>(entry->id.front())) && bases.contains(entry->id));
        Resources::Unmount(probe);
        FrameLoop::Reset(); // frees what was built; without this call, it would be freed only in later frames
        BuiltBundle built;
        for (const std::string& use : probe->Uses()) built.uses.Add(use);
        if (!probe->HasFaults()) built.stamp = StampOf(templates, built.uses);
        return built;
    }

    const Entry* Find(std::string_view use) const {
        const auto gap = use.find(' ');
        return harvest.Find(use.substr(0, gap), use.substr(gap + 1));
    }

    std::string StampOf(const Templates& templates, const List<std::string>& uses) {
        std::string stamps;
        for (const Entry* entry : templates) stamps += entry->id + "\n";
        for (const std::string& use : uses) {
            const Entry* used = Find(use);
            if (used && !stampsOf.contains(used)) stampsOf.emplace(used, used->bundle + " " + used->bytes.Stamp());
            stamps += (used ? stampsOf.at(used) : "") + "\n";
        }
        return Hash128::Of(stamps).ToString();
    }

    Harvest& harvest;
    std::set<std::string> bases; // the ids that are named as a "base" somewhere
    LastBuilt last, next;
    Copies copies;
    std::map<const Entry*, std::string> stampsOf;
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

void NoteBases(std::set<std::string>& bases, const JsonValue& value) {
    if (value.IsArray())
        for (const auto& item : value.Items()) NoteBases(bases, item);
    if (value.IsObject())
        for (const auto& member : value.Members()) {
            if (member.key == "base" && member.value.IsText()) bases.insert(member.value.AsText());
            NoteBases(bases, member.value);
        }
}

void AddIndirectNeeds(std::map<std::string, BundlePlan>& bundles) {
    for (const auto& [middle, middlePlan] : bundles)
        for (auto& [name, plan] : bundles)
            if (name != middle && plan.needs.contains(middle)) plan.needs.insert(middlePlan.needs.begin(), middlePlan.needs.end());
    for (auto& [name, plan] : bundles) plan.needs.erase(name);
}

}

std::string CheckTemplates(Harvest& harvest, const std::string& notes) {
    std::set<std::string_view> textKeys;
    for (const auto& text : harvest.texts) textKeys.insert(text.key);

    std::set<std::string> bases;
    std::map<std::string, Templates> templatesByBundle;
    for (const auto& entry : harvest.entries) {
        if (entry.kind != Template::ResourceKind) continue;
        templatesByBundle[entry.bundle].push_back(&entry);
        const JsonValue value = JsonValue::ParseFile(entry.bytes, entry.source->path);
        CheckTexts(harvest, textKeys, *entry.source, value);
        NoteBases(bases, value);
    }

    Builder builder(harvest, std::move(bases), notes);
    for (const auto& [bundle, templates] : templatesByBundle) builder.Build(bundle, templates);
    AddIndirectNeeds(harvest.bundles);
    return builder.Notes();
}

}
