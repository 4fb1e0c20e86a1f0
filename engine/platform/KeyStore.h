#pragma once
#include <string>
#include <string_view>

// Secret keys of this installation, each in two files of the data folder that only their owner can read.
namespace Com::Velquor::KeyStore {

inline constexpr int KeySize = 32;

// Returns the key of that name, or makes a random one if there is none yet. If one of its two files is missing or damaged, restores it from
// the other. Throws if both are damaged, or if a new key can't be stored: what is encrypted with it would be lost.
std::string Key(std::string_view name);

}
