#pragma once
#include "engine/core/List.h"

namespace Com::Velquor::Server {

// The base of what a file adds to the backend by defining one static object: methods, routes, commands, hooks.
template <class T> class Registered {
public:
    Registered(const Registered&) = delete;
    static const List<const T*>& All() { return Entries(); }

protected:
    Registered() { Entries().Add(static_cast<const T*>(this)); }
    ~Registered() { Entries().Remove(static_cast<const T*>(this)); }

private:
    static List<const T*>& Entries() {
        static List<const T*> entries;
        return entries;
    }
};

}
