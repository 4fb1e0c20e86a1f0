/*
 * Holds the device's state in one DeviceSystem and passes requests between the game and the
 * window. What the window reports (focus, pause, links, quit) is only queued by the setters;
 * `Step` applies it in the next frame and then tells the listeners. What the game asks for is
 * recorded in `state` and handed to the window if there is an outlet for it. Data that is stored
 * before `Open` or `SetDataFolder` lands in a temporary folder.
 */
#include "engine/platform/Device.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"
#include "engine/core/files/Digest.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Text.h"

#include <cstdlib>
#include <execinfo.h>
#include <memory>
#include <sys/utsname.h>

namespace Com::Velquor {
namespace {

// The device's state. `Restore` clears it, as a new process would start without it.
struct DeviceState {
    DeviceFacts facts;
    std::string dataFolder, clipboard;
    std::unique_ptr<Files::TemporaryFolder> temporaryFolder;
    List<std::string> openedAddresses, arrivedLinks;
    int hapticCounts[3] = {};
    float keyboardHeight = 0;
    bool isKeyboardVisible = false;
    bool isPaused = false, isFocused = true, wantsQuit = false, hasQuit = false;
    bool neverSleeps = false;
    List<bool> pauseReports, focusReports;
};

class DeviceSystem final : public FrameSystem {
public:
    DeviceSystem() : FrameSystem(FramePhase::Platform) {}

    void Step() override {
        // Each queue is emptied before its loop, so a report that a listener adds to the same
        // queue waits for the next frame. Repeats raise nothing: while focused, the reports true,
        // false, true call the listeners twice, with false and then true.
        for (const bool isFocused : std::exchange(state.focusReports, {}))
            if (std::exchange(state.isFocused, isFocused) != isFocused) focusChanged(isFocused);
        for (const bool isPaused : std::exchange(state.pauseReports, {}))
            if (std::exchange(state.isPaused, isPaused) != isPaused) KeepAwake(), pauseChanged(isPaused);
        for (const std::string& link : std::exchange(state.arrivedLinks, {})) linkOpened(link);
        // `hasQuit` is set before `quitting` is raised, so listeners already see `HasQuit` as
        // true, and a second `Quit` raises nothing.
        if (state.wantsQuit && !std::exchange(state.hasQuit, true)) quitting();
    }
    // Outlets and listeners lie outside `state`, so the window and the subscribers stay connected.
    // The object of the temporary folder goes, and the next call of `DataFolder` makes another.
    void Restore() override { state = {}; }

    // Keeps the screen on if the game wants that, but never while it is in the background.
    void KeepAwake() const {
        if (outlets.setNeverSleep) outlets.setNeverSleep(state.neverSleeps && !state.isPaused);
    }

    DeviceState state;
    DeviceOutlets outlets;
    Listeners<bool> pauseChanged, focusChanged;
    Listeners<const std::string&> linkOpened;
    Listeners<> quitting;
};

DeviceSystem device;

std::string UserDataFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return Files::Combine(data, "corvane");
    const char* home = std::getenv("HOME");
    return Files::Combine(home && *home ? home : ".", ".local/share/corvane");
}

// Returns the id of this installation, which is made and saved at the first start. Empty if it can't be saved.
std::string InstallationId() {
    const std::string path = Files::Combine(Device::DataFolder(), "device-id");
    if (const std::string stored = Text::Trim(Files::Read(path).value_or("")); !stored.empty()) return stored;
    const std::string made = Digest::NewGuid();
    // An id that couldn't be saved would be a different one at each start, so none is returned
    // then.
    return Guarded([&] { Files::Write(path, made, Files::Access::OwnerOnly); }) ? made : "";
}

}

DeviceFacts& Device::Facts() { return device.state.facts; }
DeviceOutlets& Device::Outlets() { return device.outlets; }

void Device::Open(const std::string& dataFolder) {
    // The folder must be set first, as InstallationId reads and writes its file there.
    SetDataFolder(dataFolder.empty() ? UserDataFolder() : dataFolder);
    Facts().id = InstallationId();
    if (utsname system{}; uname(&system) == 0) Facts().processor = system.machine;
    Facts().isComputer = true;
}

const std::string& Device::DataFolder() {
    if (device.state.dataFolder.empty()) {
        device.state.temporaryFolder = std::make_unique<Files::TemporaryFolder>();
        device.state.dataFolder = device.state.temporaryFolder->Path();
    }
    return device.state.dataFolder;
}

// Without the trimming, `data/` and `data` would look like two folders to PreferenceStore, which
// compares the text to see whether it must read its file again.
void Device::SetDataFolder(const std::string& folder) { device.state.dataFolder = Text::TrimEnd(folder, "/"); }

bool Device::OpenAddress(const std::string& address) {
    const std::string lower = Text::ToLower(address);
    if (!lower.starts_with("http://") && !lower.starts_with("https://") && !lower.starts_with("mailto:")) {
        Log::Warning("An address was not opened: only http, https and mailto are");
        return false;
    }
    device.state.openedAddresses.Add(address);
    if (device.outlets.openAddress) device.outlets.openAddress(address);
    return true;
}

const List<std::string>& Device::OpenedAddresses() { return device.state.openedAddresses; }

std::string Device::Clipboard() { return device.outlets.clipboard ? device.outlets.clipboard() : device.state.clipboard; }

void Device::SetClipboard(const std::string& text) {
    device.state.clipboard = text;
    if (device.outlets.setClipboard) device.outlets.setClipboard(text);
}

void Device::PlayHaptic(Haptic haptic) { ++device.state.hapticCounts[int(haptic)]; }
int Device::HapticCount(Haptic haptic) { return device.state.hapticCounts[int(haptic)]; }

bool Device::IsKeyboardVisible() { return device.state.isKeyboardVisible; }

void Device::SetKeyboardVisible(bool isVisible) {
    device.state.isKeyboardVisible = isVisible;
    if (device.outlets.setKeyboardVisible) device.outlets.setKeyboardVisible(isVisible);
}

// The height is kept while the keyboard is hidden: once 300 is set, this returns 0 until the
// keyboard is shown, and then 300.
float Device::KeyboardHeight() { return IsKeyboardVisible() ? device.state.keyboardHeight : 0; }
void Device::SetKeyboardHeight(float height) { device.state.keyboardHeight = height; }

void Device::SetNeverSleep(bool neverSleep) {
    device.state.neverSleeps = neverSleep;
    device.KeepAwake();
}

std::string Device::CallStack() {
    void* frames[48];
    const int count = backtrace(frames, std::size(frames));
    // `backtrace_symbols` returns one block from `malloc` that holds the texts as well, so a
    // single `free` is enough. It is null if memory runs out, and then the result stays empty.
    const std::unique_ptr<char*[], void (*)(void*)> names(backtrace_symbols(frames, count), std::free);
    std::string stack;
    // Starts at 1, as frame 0 is this function itself; so 48 frames give at most 47 lines.
    for (int i = 1; names && i < count; ++i) stack += Files::NameOf(names[i]) + '\n';
    return stack;
}

void Device::SetPaused(bool isPaused) { device.state.pauseReports.Add(isPaused); }
void Device::SetFocused(bool isFocused) { device.state.focusReports.Add(isFocused); }
void Device::OpenLink(const std::string& link) { device.state.arrivedLinks.Add(link); }
void Device::Quit() { device.state.wantsQuit = true; }

bool Device::IsPaused() { return device.state.isPaused; }
bool Device::HasQuit() { return device.state.hasQuit; }

Listeners<bool>& Device::PauseChanged() { return device.pauseChanged; }
Listeners<bool>& Device::FocusChanged() { return device.focusChanged; }
Listeners<const std::string&>& Device::LinkOpened() { return device.linkOpened; }
Listeners<>& Device::Quitting() { return device.quitting; }

}
