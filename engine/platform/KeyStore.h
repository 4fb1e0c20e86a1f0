#pragma once
#include <string>
#include <string_view>

// Secret keys of this installation, each in two files of the data folder that only their owner can read.
namespace Com::Velquor::KeyStore {

inline constexpr int KeySize = 32;

// The bytes of the key of that name, random and made at first use. A missing or damaged file is restored from the other, and the damaged
// one is kept aside. Throws if both are damaged, or if a new key can't be stored, as what it encrypts would be lost.
std::string Key(std::string_view name);

}
