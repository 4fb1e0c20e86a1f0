/*
 * Derives a repeatable identifier for the device by hashing its id, or else the address of its
 * wireless network interface.
 */
#include "framework/core/launch/DeviceUtils.h"

#include "engine/core/files/Digest.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "framework/core/GameEngine.h"

#include <fstream>

namespace Com::Velquor::Pelmont::DeviceUtils {

std::string GenerateDeviceUniqueIdentifier() {
    // A known id ends the search, so the address file isn't opened.
    if (!Device::Facts().id.empty()) return GetMd5Hash(Device::Facts().id);

    constexpr const char* addressFile = "/sys/class/net/wlan0/address";
    std::string address;
    if (std::ifstream file(addressFile); !std::getline(file, address)) {
        GameEngine::LogError("Could not read [{0}]", addressFile);
        address.assign(32, '0');
    }
    // The colons are dropped before hashing, so "aa:bb" counts as "aabb".
    return GetMd5Hash(Text::Replace(address, ":", ""));
}

std::string GetMd5Hash(std::string_view text) { return text.empty() ? std::string() : Digest::Md5Hex(text); }

}
