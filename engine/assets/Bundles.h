#pragma once
#include "engine/assets/Bundle.h"
#include "engine/assets/Resources.h"

namespace Com::Velquor {

// Makes the entries of a bundle available as resources.
class BundlePack : public ResourcePack {
public:
    explicit BundlePack(Bundle::Shared bundle) : bundle(Create<Bundle::Shared>(std::move(bundle))) {}

    const Bundle::Shared& GetBundle() const { return *bundle; }
    std::optional<ResourceBytes> Find(std::string_view kind, std::string_view id) const override;
    List<std::string> Ids(std::string_view kind) const override;

private:
    Ptr<Bundle::Shared> bundle;
};

// The loaded bundles, by name. `Resources` finds all that is in them.
namespace Bundles {

// Adds a bundle. It replaces one of the same name.
void Hold(Bundle::Shared bundle);
// The held bundle of that name, or an empty one.
Bundle::Shared Find(std::string_view name);
List<std::string> HeldNames();
// Removes the bundle and its entries from the resources. What was decoded from it is freed once nothing shows it any more.
void Unload(std::string_view name);
void UnloadAll();

}

}
