#include "engine/assets/Resources.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"

namespace Com::Velquor {

namespace {

template <class V> using ByKindAndId = Dictionary<std::string, Dictionary<std::string, V>>;

// The resources that were added one by one.
class LoosePack final : public ResourcePack {
public:
    std::optional<ResourceBytes> Find(std::string_view kind, std::string_view id) const override {
        const auto* ofKind = entries.Find(kind);
        const Ptr<std::string> bytes = ofKind ? ofKind->Get(id) : nullptr;
        if (!bytes) return {};
        return ResourceBytes{*bytes, bytes.GetShare()};
    }
    List<std::string> Ids(std::string_view kind) const override { return entries.Get(kind).Keys(); }

    ByKindAndId<Ptr<std::string>> entries;
};

struct Mounted {
    Ptr<ResourcePack> pack;
    ByKindAndId<Resources::Any> decoded;
};

// In search order; the loose pack is the first.
List<Mounted>& Mounts() {
    static auto& mounts = *new List<Mounted>;
    if (mounts.IsEmpty()) mounts.Add({Create<LoosePack>()});
    return mounts;
}

// Whatever any pack gave lately, or none had, so that not all of them are asked each time.
template <class V> class Lately {
public:
    void Clear() { known.Clear(); }
    void Note(std::string_view kind, std::string_view id, V value) { known.Ensure(kind).Set(id, {std::move(value), Mounts().Count()}); }

    // What was mounted since stands in front, and may have another.
    const V* Find(std::string_view kind, std::string_view id) {
        auto* ofKind = known.Find(kind);
        Answer* answer = ofKind ? ofKind->Find(id) : nullptr;
        if (!answer) return nullptr;
        for (int newer = Mounts().Count() - answer->packCount; newer > 0; --newer)
            if (Mounts()[newer].pack->Find(kind, id)) return nullptr;
        answer->packCount = Mounts().Count();
        return &answer->value;
    }

private:
    struct Answer {
        V value;
        int packCount = 0;
    };
    ByKindAndId<Answer> known;
};

struct Answers {
    Lately<Resources::Any> decoded;
    Lately<std::optional<ResourceBytes>> bytes;

    void Clear() {
        decoded.Clear();
        bytes.Clear();
    }
};
Answers& Recent() {
    static auto& recent = *new Answers;
    return recent;
}

Mounted* MountOf(const Ptr<ResourcePack>& pack) {
    const int index = Mounts().FindIndex([&](const Mounted& mounted) { return mounted.pack == pack; });
    return index < 0 ? nullptr : &Mounts()[index];
}

struct Unmounting final : FrameSystem {
    Unmounting() : FrameSystem(FramePhase::Platform, -100) {}

    // Hundreds of templates and pictures may go with a window. To free them takes longer than to draw the one behind it, so each frame
    // takes a few of every kind.
    void Step() override {
        for (List<Resources::Any>& ofKind : leftovers) ofKind.Resize(ofKind.Count() - (ofKind.Count() + 7) / 8);
        leftovers.RemoveAll([](const List<Resources::Any>& ofKind) { return ofKind.IsEmpty(); });
    }
    void Reset() override { leftovers.Clear(); }
    void Restore() override {
        Recent().Clear();
        std::exchange(Mounts(), {});
        leftovers.Clear();
    }

    List<List<Resources::Any>> leftovers;
} unmounting;

}

void Resources::Mount(Ptr<ResourcePack> pack) {
    if (!MountOf(pack)) Mounts().Insert(1, {std::move(pack)});
}

void Resources::Unmount(const Ptr<ResourcePack>& pack) {
    Recent().Clear();
    const Mounted* mounted = MountOf(pack);
    if (!mounted) return;
    for (const auto& ofKind : mounted->decoded) unmounting.leftovers.Add(ofKind.value.Values());
    Mounts().RemoveAt(int(mounted - Mounts().data()));
}

void Resources::Add(std::string_view kind, std::string_view id, std::string bytes) {
    Recent().Clear();
    Mounted& loose = Mounts().First();
    Cast<LoosePack>(loose.pack)->entries.Ensure(kind).Set(id, Create<std::string>(std::move(bytes)));
    loose.decoded.Ensure(kind).Remove(id);
}

std::optional<ResourceBytes> Resources::Bytes(std::string_view kind, std::string_view id) {
    if (const auto* known = Recent().bytes.Find(kind, id)) return *known;
    std::optional<ResourceBytes> bytes;
    for (int i = 0; !bytes && i < Mounts().Count(); ++i) bytes = Mounts()[i].pack->Find(kind, id);
    Recent().bytes.Note(kind, id, bytes);
    return bytes;
}

List<std::string> Resources::Ids(std::string_view kind) {
    Dictionary<std::string, bool> ids;
    for (const Mounted& mounted : Mounts())
        for (const std::string& id : mounted.pack->Ids(kind)) ids.Ensure(id);
    return ids.Keys();
}

Resources::Any Resources::Decoded(std::string_view kind, std::string_view id, Decode decode, bool logsMissing) {
    if (const Any* known = Recent().decoded.Find(kind, id)) return *known;

    const auto name = [&] { return std::string(kind) + " [" + std::string(id) + "]"; };
    const auto* recentBytes = Recent().bytes.Find(kind, id);
    const bool isMissing = recentBytes && !*recentBytes;
    for (int i = 0; !isMissing && i < Mounts().Count(); ++i) {
        const Mounted& mounted = Mounts()[i];
        const std::optional<ResourceBytes> bytes = mounted.pack->Find(kind, id);
        if (!bytes) continue;
        const auto* ofKind = mounted.decoded.Find(kind);
        if (const Any* known = ofKind ? ofKind->Find(id) : nullptr) {
            if (known->object) Recent().decoded.Note(kind, id, *known);
            return *known;
        }

        // Noted as empty first, so that a resource that names itself ends; decoding may load and mount others.
        const Ptr<ResourcePack> pack = mounted.pack;
        MountOf(pack)->decoded.Ensure(kind).Set(id, {});
        Any decoded;
        try {
            decoded = decode(id, *bytes);
        } catch (const std::exception& error) {
            Log::Error("The " + name() + " cannot be read: " + error.what());
        }
        if (Mounted* still = MountOf(pack)) still->decoded.Ensure(kind).Set(id, decoded);
        return decoded;
    }
    if (!isMissing) Recent().bytes.Note(kind, id, {});
    if (logsMissing) Log::Error("There is no " + name());
    return {};
}

}
