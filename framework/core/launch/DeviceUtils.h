#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Pelmont::DeviceUtils {

// A hash that stands for this device. It is made from the device's id or, if that is unknown, from its network address. If neither can be
// read, it is the same for all such devices. Never throws.
std::string GenerateDeviceUniqueIdentifier();
// The text's MD5 hash in lower-case hexadecimal digits. Empty for an empty text.
std::string GetMd5Hash(std::string_view text);

}
