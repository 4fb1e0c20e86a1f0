#pragma once
#include "engine/core/Dictionary.h"

#include <optional>

namespace Com::Velquor {

// The bytes of one resource. A copy keeps them valid, also after their pack was unmounted.
struct ResourceBytes {
    std::string_view view;
    Keeper keeper;
};

// Cooked resources by kind ("template", "sprite", "sound" …) and id: a bundle or the built-in pack.
class ResourcePack : public Object {
public:
    virtual std::optional<ResourceBytes> Find(std::string_view kind, std::string_view id) const = 0;
    virtual List<std::string> Ids(std::string_view kind) const = 0;
};

// Finds resources in the mounted packs, the last mounted first, and decodes each once. A resource class has
//     static constexpr const char* ResourceKind;
//     static Ptr<T> Decode(std::string_view id, const ResourceBytes& bytes);   // may throw
// and, so that templates can name it, static Ptr<T> Load(std::string_view id).
class Resources {
public:
    static void Mount(Ptr<ResourcePack> pack);
    // Removes a pack. Resources that were decoded from it live on while something holds them.
    static void Unmount(const Ptr<ResourcePack>& pack);
    // Adds a single resource. It is used in place of one with the same kind and id in a pack.
    static void Add(std::string_view kind, std::string_view id, std::string bytes);

    static std::optional<ResourceBytes> Bytes(std::string_view kind, std::string_view id);
    static bool Has(std::string_view kind, std::string_view id) { return Bytes(kind, id).has_value(); }
    static List<std::string> Ids(std::string_view kind);

    // Returns the resource with this id. Empty if there is none, or if it can't be decoded, which is logged once.
    template <class T> static Ptr<T> Find(std::string_view id) { return As<T>(Decoded(T::ResourceKind, id, Decoder<T>, false)); }
    // Like `Find`, but a missing resource is logged, too.
    template <class T> static Ptr<T> Load(std::string_view id) { return As<T>(Decoded(T::ResourceKind, id, Decoder<T>, true)); }

    // A decoded resource of any class.
    struct Any {
        void* object = nullptr;
        Keeper keeper;
    };

private:
    using Decode = Any (*)(std::string_view id, const ResourceBytes& bytes);
    template <class T> static Any Decoder(std::string_view id, const ResourceBytes& bytes) {
        const Ptr<T> decoded = T::Decode(id, bytes);
        return {decoded.Get(), decoded.GetKeeper()};
    }
    template <class T> static Ptr<T> As(Any any) { return {static_cast<T*>(any.object), std::move(any.keeper)}; }
    static Any Decoded(std::string_view kind, std::string_view id, Decode decode, bool logsMissing);
};

}
