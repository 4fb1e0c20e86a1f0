#pragma once
#include "engine/core/Delegate.h"
#include "engine/core/Enum.h"

#include <string>

namespace Com::Velquor {

ENUM(Reachability, NotReachable, ViaCarrierDataNetwork, ViaLocalAreaNetwork)
ENUM(Haptic, Light, Medium, Heavy)

// What the game knows about the device on which it runs. The defaults describe a mid-range phone; a test changes what it needs.
struct DeviceFacts {
    std::string id;
    std::string model = "Desktop";
    std::string processor = "Unknown";
    int graphicsMemoryMb = 2048;
    Reachability reachability = Reachability::ViaLocalAreaNetwork;
    std::string appVersion = "9.6.0";
    std::string platform = "Android"; // also names the folder of the bundles
    std::string advertisingId;
    bool isComputer = false; // a computer, which only pretends to be a device of that platform
    bool isLowEnd = false;
    bool hasHaptics = false;
    std::string launchLink;
};

// Functions of the operating system, which the window sets. Without a window, their calls are only recorded.
struct DeviceOutlets {
    void (*openAddress)(const std::string& address) = nullptr;
    void (*setClipboard)(const std::string& text) = nullptr;
    std::string (*clipboard)() = nullptr;
    void (*setKeyboardVisible)(bool isVisible) = nullptr;
    void (*setNeverSleep)(bool neverSleep) = nullptr;
};

namespace Device {

DeviceFacts& Facts();
DeviceOutlets& Outlets();

// Fills `Facts` with the id and the processor of this computer, and keeps all data in `dataFolder`, or in the user's own folder if that is
// empty.
void Open(const std::string& dataFolder = {});

// The folder for the game's files, without a slash at the end. If none has been set, this is a temporary one, and each test gets its own.
const std::string& DataFolder();
void SetDataFolder(const std::string& folder);

// Opens a page or a mail outside the game. Anything but http, https and mailto is refused with a warning.
bool OpenAddress(const std::string& address);
const List<std::string>& OpenedAddresses();

std::string Clipboard();
void SetClipboard(const std::string& text);

void PlayHaptic(Haptic haptic);
int HapticCount(Haptic haptic);

// The keyboard on the screen, with which the player edits a text. `KeyboardHeight` returns how many pixels of the picture it covers.
bool IsKeyboardVisible();
void SetKeyboardVisible(bool isVisible);
float KeyboardHeight();
void SetKeyboardHeight(float height);

void SetNeverSleep(bool neverSleep);

// The callers of this function, innermost first, one a line.
std::string CallStack();

// The window calls these functions. Listeners are told of each change once, at the start of the next frame.
void SetPaused(bool isPaused);
void SetFocused(bool isFocused);
void OpenLink(const std::string& link);
void Quit();

bool IsPaused();
// True once `Quitting` was raised. The main loop ends after that frame.
bool HasQuit();

Listeners<bool>& PauseChanged();
Listeners<bool>& FocusChanged();
Listeners<const std::string&>& LinkOpened();
Listeners<>& Quitting();

}
}
