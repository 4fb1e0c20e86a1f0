#include "engine/assets/Resources.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"

namespace Com::Velquor {

namespace {

template <class V> using ByKindAndId = Dictionary<std::string, Dictionary<std::string, V>>;

// The resources that `Resources::Add` has added one by one.
class LoosePack final : public ResourcePack {
public:
    std::optional<ResourceBytes> Find(std::string_view kind, std::string_view id) const override {
        const auto* ofKind = entries.Find(kind);
        const Ptr<std::string> bytes = ofKind ? ofKind->Get(id) : nullptr;
        if (!bytes) return {};
        return ResourceBytes{*bytes, bytes.GetKeeper()};
    }
    List<std::string> Ids(std::string_view kind) const override { return entries.Get(kind).Keys(); }

    ByKindAndId<Ptr<std::string>> entries;
};

struct Mounted {
    Ptr<ResourcePack> pack;
    ByKindAndId<Resources::Any> decoded;
};

// The packs in search order. The pack of single resources is the first.
List<Mounted>& Mounts() {
    static auto& mounts = *new List<Mounted>;
    if (mounts.IsEmpty()) mounts.Add({Create<LoosePack>()});
    return mounts;
}

// For each resource, the index in `Mounts` of the pack that has it, or -1. The whole table is cleared when a pack is added or removed.
ByKindAndId<int>& Places() {
    static auto& places = *new ByKindAndId<int>;
    return places;
}

Mounted* MountWith(std::string_view kind, std::string_view id) {
    Dictionary<std::string, int>& ofKind = Places().Ensure(kind);
    const int* known = ofKind.Find(id);
    const int index = known ? *known : Mounts().FindIndex([&](const Mounted& mounted) { return mounted.pack->Find(kind, id).has_value(); });
    if (!known) ofKind.Set(id, index);
    return index < 0 ? nullptr : &Mounts()[index];
}

Mounted* MountOf(const Ptr<ResourcePack>& pack) {
    const int index = Mounts().FindIndex([&](const Mounted& mounted) { return mounted.pack == pack; });
    return index < 0 ? nullptr : &Mounts()[index];
}

struct Unmounting final : FrameSystem {
    Unmounting() : FrameSystem(FramePhase::Platform, -100) {}

    // In each frame, frees an eighth of the unmounted packs' resources of each kind. Closing a window may leave hundreds of templates and
    // pictures, which would take longer than a frame.
    void Step() override {
        for (List<Resources::Any>& ofKind : leftovers) ofKind.Resize(ofKind.Count() - (ofKind.Count() + 7) / 8);
        leftovers.RemoveAll([](const List<Resources::Any>& ofKind) { return ofKind.IsEmpty(); });
    }
    void Reset() override { leftovers.Clear(); }
    void Restore() override {
        Places().Clear();
        std::exchange(Mounts(), {});
        leftovers.Clear();
    }

    List<List<Resources::Any>> leftovers;
} unmounting;

}

void Resources::Mount(Ptr<ResourcePack> pack) {
    if (MountOf(pack)) return;
    Places().Clear();
    Mounts().Insert(1, {std::move(pack)});
}

void Resources::Unmount(const Ptr<ResourcePack>& pack) {
    Places().Clear();
    const Mounted* mounted = MountOf(pack);
    if (!mounted) return;
    for (const auto& ofKind : mounted->decoded) unmounting.leftovers.Add(ofKind.value.Values());
    Mounts().RemoveAt(int(mounted - Mounts().data()));
}

void Resources::Add(std::string_view kind, std::string_view id, std::string bytes) {
    Places().Clear();
    Mounted& loose = Mounts().First();
    Cast<LoosePack>(loose.pack)->entries.Ensure(kind).Set(id, Create<std::string>(std::move(bytes)));
    loose.decoded.Ensure(kind).Remove(id);
}

std::optional<ResourceBytes> Resources::Bytes(std::string_view kind, std::string_view id) {
    const Mounted* mounted = MountWith(kind, id);
    return mounted ? mounted->pack->Find(kind, id) : std::nullopt;
}

List<std::string> Resources::Ids(std::string_view kind) {
    Dictionary<std::string, bool> ids;
    for (const Mounted& mounted : Mounts())
        for (const std::string& id : mounted.pack->Ids(kind)) ids.Ensure(id);
    return ids.Keys();
}

Resources::Any Resources::Decoded(std::string_view kind, std::string_view id, Decode decode, bool logsMissing) {
    const auto name = [&] { return std::string(kind) + " [" + std::string(id) + "]"; };
    Mounted* mounted = MountWith(kind, id);
    if (!mounted) {
        if (logsMissing) Log::Error("There is no " + name());
        return {};
    }
    Dictionary<std::string, Any>& ofKind = mounted->decoded.Ensure(kind);
    if (const Any* known = ofKind.Find(id)) return *known;

    // The entry stays empty while it is decoded, which ends the recursion if a resource refers to itself. `pack` is held, as decoding may
    // mount other packs.
    ofKind.Set(id, {});
    const Ptr<ResourcePack> pack = mounted->pack;
    Any decoded;
    try {
        decoded = decode(id, *pack->Find(kind, id));
    } catch (const std::exception& error) {
        Log::Error("The " + name() + " cannot be read: " + error.what());
    }
    if (Mounted* still = MountOf(pack)) still->decoded.Ensure(kind).Set(id, decoded);
    return decoded;
}

}
