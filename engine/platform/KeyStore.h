#pragma once
#include <string>
#include <string_view>

// Secret keys of this installation, each in a file of the data folder that only its owner can read.
namespace Com::Velquor::KeyStore {

inline constexpr int KeySize = 32;

// The bytes of the key of that name, random and made at first use. Throws when the key can't be stored: what it sealed would be lost.
std::string Key(std::string_view name);

}
