#pragma once
#include "engine/core/List.h"

namespace Com::Velquor {

// If T derives from Enlisted<T>, `T::All` finds every object of T's subclasses. Features define such objects as static ones, and the code
// that uses them needn't include the features.
template <class T> class Enlisted {
public:
    Enlisted() { Living().Add(this); }
    Enlisted(const Enlisted&) = delete;

    static List<const T*> All() {
        return Living().Select([](const Enlisted* one) { return static_cast<const T*>(one); });
    }

    // The last registered object that matches, or null. So a test can replace a feature's object by registering another one.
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
