#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Pelmont::DeviceUtils {

// A digest of the device's own id, else of its wireless address, else of zeros. Never throws.
std::string GenerateDeviceUniqueIdentifier();
// Lower-case hexadecimal; empty for an empty text.
std::string GetMd5Hash(std::string_view text);

}
