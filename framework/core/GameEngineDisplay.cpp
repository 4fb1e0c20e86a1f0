// The screen's orientation, and whether views use simpler variants on a weak device.
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Screen.h"
#include "framework/core/RootState.h"

namespace Com::Velquor::Pelmont {

GameEngine::GameOrientation GameEngine::CurrentOrientation() { return RootState::Get().currentOrientation; }

// Only the target is recorded here, and the one pending routine reads it later. Asking for
// Vertical and then Horizontal in one frame therefore applies Horizontal alone. Without a root the
// target is kept, but no routine starts.
void GameEngine::ChangeOrientation(GameOrientation orientation) {
    RootState& state = RootState::Get();
    state.targetOrientation = orientation;
    if (state.root && !state.orientationCoroutine)
        state.orientationCoroutine = ExecuteCoroutine(state.root->ChangeOrientationAtEndOfFrame());
}

Routine GameEngine::ChangeOrientationAtEndOfFrame() {
    co_await EndOfFrame{};

    RootState& state = RootState::Get();
    // The handle is cleared and the target taken before the event goes out, so that a listener
    // which calls ChangeOrientation starts a new routine instead of relying on this one, which is
    // about to end.
    state.orientationCoroutine = {};
    const GameOrientation target = std::exchange(state.targetOrientation, GameOrientation::None);
    if (target == GameOrientation::None || (target == GameOrientation::Horizontal && !Screen::IsPortrait())) co_return;

    state.currentOrientation = target;
    Screen::SetOrientation(target == GameOrientation::Vertical ? Orientation::Portrait : Orientation::Landscape);
    DispatchEvent(BaseGameEvent::OnOrientationChanged);
}

bool GameEngine::IsSdPerformance() { return RootState::Get().isSdPerformance; }

void GameEngine::SetIsSdPerformance(bool value) {
    RootState::Get().isSdPerformance = value;
    Preferences::SetBool(IsSdPerformanceLocalDataKey, value);
}

void GameEngine::RestoreIsSdPerformance() {
    RootState::Get().isSdPerformance = Preferences::GetBool(IsSdPerformanceLocalDataKey).value_or(false);
    LogEntry("Marked isSdPerformance in local data = {0}", IsSdPerformance());
}

bool GameEngine::IsForcedSD() { return Preferences::GetBool(IsForcedSdPerformanceLocalDataKey).value_or(false); }
void GameEngine::SetIsForcedSD(bool value) { Preferences::SetBool(IsForcedSdPerformanceLocalDataKey, value); }

bool GameEngine::IsPossiblyLowEndDevice() { return RootState::Get().isPossiblyLowEndDevice; }
void GameEngine::SetIsPossiblyLowEndDevice(bool value) { RootState::Get().isPossiblyLowEndDevice = value; }

// One of the three tests is enough, and both limits are inclusive: with limits of 1024 and 800, a
// device with 1024 MB counts as low-end at any screen width.
void GameEngine::CalculateIsPossiblyLowEndDevice(int graphicsMemorySize, int screenWidth, const List<std::string>& lowEndModels) {
    const int memory = Device::Facts().graphicsMemoryMb;
    SetIsPossiblyLowEndDevice(memory <= graphicsMemorySize || Screen::Width() <= screenWidth || lowEndModels.Contains(DeviceModel()));
    LogEntry("Device Model [{0}] Graphics Memory [{1}] Screen Width [{2}] IsPossiblyLowEndDevice [{3}]", DeviceModel(), memory,
             Screen::Width(), IsPossiblyLowEndDevice());
}

// Alerts add up for as long as views are in HD, since OnHighAvgFpsEvent then returns before it
// resets anything. With a threshold of 2 the second alert switches, but on a possibly low-end
// device the first one does.
void GameEngine::OnLowAvgFpsEvent() {
    if (IsSdPerformance()) return;
    highFpsAlertsCount = 0;
    if (++lowFpsAlertsCount < SwitchToSDThreshold() && !IsPossiblyLowEndDevice())
        return LogEntry("Received OnLowAvgFpsEvent, switch postponed");

    // Set directly and not through SetIsSdPerformance, so this switch is not written to the
    // preferences that RestoreIsSdPerformance reads.
    RootState::Get().isSdPerformance = true;
    const int sdSwitchCount = Preferences::GetInt(SdSwitchCountLocalDataKey).value_or(0) + 1;
    Preferences::SetInt(SdSwitchCountLocalDataKey, sdSwitchCount);
    // The count is stored and so spans runs: with 2 stored and a threshold of 3, this switch
    // forces SD on a possibly low-end device.
    if (sdSwitchCount >= ForceSDThreshold() && IsPossiblyLowEndDevice()) {
        SetIsForcedSD(true);
        LogEntry("Forcing the device to permanent SD quality");
    }
    LogEntry("Switched to SD performance sdSwitchCount[{0}]", sdSwitchCount);
    DispatchEvent(GameEngineEvent::OnDisplayDefinitionChangeEvent);
}

void GameEngine::OnHighAvgFpsEvent() {
    if (!IsSdPerformance() || IsForcedSD()) return;
    // Clears what the last HD period left, so that the next one counts from zero.
    lowFpsAlertsCount = 0;
    if (++highFpsAlertsCount < SwitchToHDThreshold()) return LogEntry("Received OnHighAvgFpsEvent, switch postponed");

    RootState::Get().isSdPerformance = false;
    LogEntry("Switched to HD performance");
}

}
