/*
 * Holds loaded bundles by name and keeps `Resources` in step with them. `Hold` and `Unload` change
 * the dictionary and the mounted packs together, so a held name has exactly one pack mounted from
 * here. A pack answers lookups straight from its bundle, without copying the bytes.
 */
#include "engine/assets/Bundles.h"

#include "engine/core/FrameLoop.h"

namespace Com::Velquor {

namespace {

struct HeldBundles : FrameSystem {
    HeldBundles() : FrameSystem(FramePhase::Arrivals) {}
    void Restore() override { Bundles::UnloadAll(); }

    Dictionary<std::string, Ptr<BundlePack>> byName;
};

auto& held = *new HeldBundles;

}

std::optional<ResourceBytes> BundlePack::Find(std::string_view kind, std::string_view id) const {
    const auto bytes = GetBundle()->Find(kind, id);
    if (!bytes) return {};
    // The bytes are only a view into the bundle, so its keeper travels with them.
    return ResourceBytes{*bytes, bundle.GetKeeper()};
}

List<std::string> BundlePack::Ids(std::string_view kind) const {
    List<std::string> ids;
    for (const auto& entry : GetBundle()->Entries())
        if (entry.kind == kind) ids.Add(std::string(entry.id));
    return ids;
}

void Bundles::Hold(Bundle::Shared bundle) {
    Unload(bundle->Name());
    const auto pack = Create<BundlePack>(bundle);
    held.byName.Set(bundle->Name(), pack);
    Resources::Mount(pack);
}

Bundle::Shared Bundles::Find(std::string_view name) {
    const auto pack = held.byName.Get(name);
    return pack ? pack->GetBundle() : nullptr;
}

List<std::string> Bundles::HeldNames() { return held.byName.Keys(); }

void Bundles::Unload(std::string_view name) {
    if (const auto pack = held.byName.Get(name)) {
        held.byName.Remove(name);
        Resources::Unmount(pack);
    }
}

void Bundles::UnloadAll() {
    // `HeldNames` returns a list of its own, so `Unload` can remove from the dictionary during the
    // loop.
    for (const auto& name : HeldNames()) Unload(name);
}

}
