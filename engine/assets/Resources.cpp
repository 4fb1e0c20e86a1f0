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

// Whatever any pack gave lately, or none had, so that not all of them are asked each time; until the packs change.
struct Lately {
    ByKindAndId<Resources::Any> decoded;
    ByKindAndId<std::optional<ResourceBytes>> bytes;

    void Clear() {
        decoded.Clear();
        bytes.Clear();
    }
};
Lately& Recent() {
    static auto& recent = *new Lately;
    return recent;
}

Mounted* MountOf(const Ptr<ResourcePack>& pack) {
    const int index = Mounts().FindIndex([&](const Mounted& mounted) { return mounted.pack == pack; });
    return index < 0 ? nullptr : &Mounts()[index];
}

struct Unmounting final : FrameSystem {
    Unmounting() : FrameSystem(FramePhase::Platform, -100) {}
    void Restore() override {
        Recent().Clear();
        std::exchange(Mounts(), {});
    }
} unmounting;

}

void Resources::Mount(Ptr<ResourcePack> pack) {
    Recent().Clear();
    if (!MountOf(pack)) Mounts().Insert(1, {std::move(pack)});
}

void Resources::Unmount(const Ptr<ResourcePack>& pack) {
    Recent().Clear();
    if (const Mounted* mounted = MountOf(pack)) Mounts().RemoveAt(int(mounted - Mounts().data()));
}

void Resources::Add(std::string_view kind, std::string_view id, std::string bytes) {
    Recent().Clear();
    Mounted& loose = Mounts().First();
    Cast<LoosePack>(loose.pack)->entries.Ensure(kind).Set(id, Create<std::string>(std::move(bytes)));
    loose.decoded.Ensure(kind).Remove(id);
}

std::optional<ResourceBytes> Resources::Bytes(std::string_view kind, std::string_view id) {
    auto& recentOfKind = Recent().bytes.Ensure(kind);
    if (const auto* recent = recentOfKind.Find(id)) return *recent;
    std::optional<ResourceBytes> bytes;
    for (int i = 0; !bytes && i < Mounts().Count(); ++i) bytes = Mounts()[i].pack->Find(kind, id);
    recentOfKind.Set(id, bytes);
    return bytes;
}

List<std::string> Resources::Ids(std::string_view kind) {
    Dictionary<std::string, bool> ids;
    for (const Mounted& mounted : Mounts())
        for (const std::string& id : mounted.pack->Ids(kind)) ids.Ensure(id);
    return ids.Keys();
}

Resources::Any Resources::Decoded(std::string_view kind, std::string_view id, Decode decode, bool logsMissing) {
    const auto* recentOfKind = Recent().decoded.Find(kind);
    if (const Any* recent = recentOfKind ? recentOfKind->Find(id) : nullptr) return *recent;

    const auto name = [&] { return std::string(kind) + " [" + std::string(id) + "]"; };
    for (const Mounted& mounted : Mounts()) {
        const std::optional<ResourceBytes> bytes = mounted.pack->Find(kind, id);
        if (!bytes) continue;
        const auto* ofKind = mounted.decoded.Find(kind);
        if (const Any* known = ofKind ? ofKind->Find(id) : nullptr) {
            if (known->object) Recent().decoded.Ensure(kind).Set(id, *known);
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
    if (logsMissing) Log::Error("There is no " + name());
    return {};
}

}
