#pragma once
#include "engine/core/List.h"

namespace Com::Velquor {

// The base of a static object by which a file joins something that does not know it. `All` are those of the class that exist.
template <class T> class Enlisted {
public:
    Enlisted() { Living().Add(this); }
    Enlisted(const Enlisted&) = delete;

    static List<const T*> All() {
        return Living().Select([](const Enlisted* one) { return static_cast<const T*>(one); });
    }

    // Null without a match. Of several the latest counts, so that a test can stand in for a feature.
    static const T* Latest(const auto& matches) {
        const List<const T*> matching = All().Where(matches);
        return matching.IsEmpty() ? nullptr : matching.Last();
    }

protected:
    ~Enlisted() { Living().Remove(this); }

private:
    static List<const Enlisted*>& Living() {
        static auto& living = *new List<const Enlisted*>;
        return living;
    }
};

}
