#pragma once
#include <string>
#include <typeinfo>

namespace Com::Velquor {

// The name with its namespaces, such as "Com.Velquor.Pelmont.IAudioManager".
std::string FullTypeName(const std::type_info& type);
// The name without its namespaces, such as "IAudioManager".
std::string TypeName(const std::type_info& type);

template <class T> std::string FullTypeName() { return FullTypeName(typeid(T)); }
template <class T> std::string TypeName() { return TypeName(typeid(T)); }

}
