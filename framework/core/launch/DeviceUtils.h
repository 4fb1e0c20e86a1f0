#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Pelmont::DeviceUtils {

// A hash of the device's own id, or without one of its network address, or else of zeros. Never throws.
std::string GenerateDeviceUniqueIdentifier();
// The text's MD5 hash in lower-case hexadecimal digits. Empty for an empty text.
std::string GetMd5Hash(std::string_view text);

}
