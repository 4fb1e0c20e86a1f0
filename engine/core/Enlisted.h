#pragma once
#include "engine/core/List.h"

namespace Com::Velquor {

// A base class for objects that register themselves. A file takes part in code that doesn't include it by defining a static object of a
// class that derives from Enlisted<T>. That code finds all such objects with `T::All`.
template <class T> class Enlisted {
public:
    Enlisted() { Living().Add(this); }
    Enlisted(const Enlisted&) = delete;

    static List<const T*> All() {
        return Living().Select([](const Enlisted* one) { return static_cast<const T*>(one); });
    }

    // The last registered object that matches, or null. As the last one counts, a test can register one in place of a feature's.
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
