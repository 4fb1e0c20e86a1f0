#include "backend/ServiceMethod.h"
#include "backend/dev/DevCommand.h"
#include "engine/core/text/Format.h"
#include <set>

// The backend doesn't start if two registered objects have the same name, as one would hide or overwrite the other.
namespace Com::Velquor::Server {
namespace {

template <class T, class NameOf> void RequireUnique(const char* kind, NameOf nameOf) {
    std::set<std::string> names;
    for (const T* entry : T::All())
        if (const std::string name(std::invoke(nameOf, *entry)); !names.insert(name).second)
            Throw(Format("Two {0} have the name {1}", kind, name));
}

const StartCheck uniqueNames([](const BackendCore&) {
    RequireUnique<DocumentClass>("classes of documents", &DocumentClass::name);
    RequireUnique<ServiceMethod>("methods", &ServiceMethod::name);
    RequireUnique<DevCommand>("commands", &DevCommand::Name);
    RequireUnique<SocketPath>("sockets", &SocketPath::name);
    RequireUnique<Route>("routes", [](const Route& route) { return Format("{0} {1}", route.method, route.prefix); });
});

}
}
