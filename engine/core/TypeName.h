#pragma once
#include <string>
#include <typeinfo>

namespace Com::Velquor {

// "Com.Velquor.Pelmont.IAudioManager"
std::string FullTypeName(const std::type_info& type);
// "IAudioManager"
std::string TypeName(const std::type_info& type);

template <class T> std::string FullTypeName() { return FullTypeName(typeid(T)); }
template <class T> std::string TypeName() { return TypeName(typeid(T)); }

}
