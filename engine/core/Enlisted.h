#pragma once
#include "engine/core/List.h"

namespace Com::Velquor {

// The base class of objects that register themselves: a file defines a static one to take part in code that doesn't know the file. `All`
// gives the registered objects of class T.
template <class T> class Enlisted {
public:
    Enlisted() { Living().Add(this); }
    Enlisted(const Enlisted&) = delete;

    static List<const T*> All() {
        return Living().Select([](const Enlisted* one) { return static_cast<const T*>(one); });
    }

    // The last registered object that matches, or null. So a test can register one that replaces a feature's.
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
