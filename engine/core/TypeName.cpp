/*
 * Turns the compiler's mangled type names into readable ones with dots; the short form is cut out
 * of the full one.
 */
#include "engine/core/TypeName.h"

#include <cstdlib>
#include <cxxabi.h>

namespace Com::Velquor {

std::string FullTypeName(const std::type_info& type) {
    char* demangled = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = demangled ? demangled : type.name();
    std::free(demangled);
    for (auto at = name.find("::"); at != name.npos; at = name.find("::", at)) name.replace(at, 2, ".");
    return name;
}

std::string TypeName(const std::type_info& type) {
    const std::string name = FullTypeName(type);
    // Searching back from the first `<` keeps template arguments whole: "A.List<A.Foo>" gives
    // "List<A.Foo>".
    return name.substr(name.rfind('.', name.find('<')) + 1);
}

}
