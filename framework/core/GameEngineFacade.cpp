// The functions of `GameEngine` that lead to its services, events, time, log and device.
#include "engine/core/Log.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"
#include "framework/core/RootState.h"
#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/extensions/IntegerExtensions.h"
#include "framework/core/localization/ILocalizationManager.h"
#include "framework/core/logging/IGameLogger.h"
#include "framework/core/performance/IPerformanceManager.h"
#include "framework/core/time/ServerTime.h"

#include <cmath>

namespace Com::Velquor::Pelmont {

namespace {

// Every log function of the root ends here. The engine's Log gets the entry whether or not a game
// logger is set, so messages written before SetGameLogger still appear there. The two outputs are
// classed separately: DebugMsg is Trace for the logger but Plain for the Log, just like LogEntry.
void Write(std::string_view text, LogEntryTypeEnum type, LogKind kind) {
    if (const auto logger = GameEngine::GameLogger()) Guarded([&] { logger->Log(text, type); });
    Log::Write({.kind = kind, .text = std::string(text), .sender = KeyOfType<GameEngine>()});
}

}

// GetService asks this first, so a missing registry gives an error and an empty result. HasService
// and FindService test the pointer themselves and stay silent.
bool GameEngine::HasRegistry() {
    if (!registry) LogError("GameServicesManager is not set.");
    return registry;
}

// Lets GetVO stop at an empty id, with an error, before it looks for the configuration service.
bool GameEngine::HasId(std::string_view id) {
    if (id.empty()) LogMissingArgument("id");
    return !id.empty();
}

Ref<ICameraManager> GameEngine::CameraManager() { return RootState::Get().cameraManager; }
Ptr<IGateway> GameEngine::Gateway() { return RootState::Get().gateway; }
void GameEngine::SetGateway(Ptr<IGateway> gateway) { RootState::Get().gateway = std::move(gateway); }
Ptr<IGameLogger> GameEngine::GameLogger() { return RootState::Get().logger; }
void GameEngine::SetGameLogger(Ptr<IGameLogger> logger) { RootState::Get().logger = std::move(logger); }
Ptr<ILocalPlayerDataManager> GameEngine::LocalPlayerDataManager() { return RootState::Get().localPlayerDataManager; }
void GameEngine::SetLocalPlayerDataManager(Ptr<ILocalPlayerDataManager> manager) { RootState::Get().localPlayerDataManager = manager; }
Ptr<ILocalizationManager> GameEngine::LocalizationManager() { return RootState::Get().localizationManager; }
void GameEngine::SetLocalizationManager(Ptr<ILocalizationManager> manager) { RootState::Get().localizationManager = std::move(manager); }
Ptr<IGameServicesManager> GameEngine::GameServicesManager() { return RootState::Get().servicesManager; }

void GameEngine::SetGameServicesManager(Ptr<IGameServicesManager> manager) {
    // The raw pointer must be read before the move empties the handle. It owns nothing: the Ptr in
    // RootState holds the manager, so both have to change together, and passing null clears both.
    registry = manager.Get();
    RootState::Get().servicesManager = std::move(manager);
}

std::string GameEngine::GetLocalizedString(std::string_view key) { return LocalizationManager()->GetString(key); }

// Without an events service, Require logs the error and the listener is dropped; it is not kept
// for a service that is registered later.
void GameEngine::AddEventListener(std::string_view eventType, const GameEventListener& listener, GameEventListenerPriorityEnum priority) {
    if (auto* events = Require<IGameEventsManager>()) events->AddEventListener(eventType, listener, priority);
}

// Removes a listener. Logs no error if there is no events service: objects do this when they are destroyed, which may be after the service.
void GameEngine::RemoveEventListener(std::string_view eventType, const GameEventListener& listener) {
    if (auto* events = FindService<IGameEventsManager>()) events->RemoveEventListener(eventType, listener);
}

// The type comes from the event itself, so an event is required here. The other overload takes the
// type separately and can be called without one.
void GameEngine::DispatchEvent(const Ptr<IGameEvent>& event) { DispatchEvent(event->EventType(), event); }

void GameEngine::DispatchEvent(std::string_view eventType, const Ptr<IGameEvent>& event) {
    if (auto* events = Require<IGameEventsManager>()) events->DispatchEvent(eventType, event);
}

void GameEngine::AddOnUpdateListener(const TimeManagerListener& listener, TimeManagerListenersPriority priority) {
    if (auto* time = Require<ITimeManager>()) time->AddOnFrameUpdateListener(listener, priority);
}

void GameEngine::AddOnLateUpdateListener(const TimeManagerListener& listener, TimeManagerListenersPriority priority) {
    if (auto* time = Require<ITimeManager>()) time->AddOnLateFrameUpdateListener(listener, priority);
}

// Uses FindService where adding uses Require, so removing a listener after the time service has
// gone logs no error.
void GameEngine::RemoveOnUpdateListener(const TimeManagerListener& listener) {
    if (auto* time = FindService<ITimeManager>()) time->RemoveOnFrameUpdateListener(listener);
}

void GameEngine::RemoveOnLateUpdateListener(const TimeManagerListener& listener) {
    if (auto* time = FindService<ITimeManager>()) time->RemoveLateFrameUpdateListener(listener);
}

// Without a runner the routine is dropped, and the caller gets an empty Running.
Running GameEngine::ExecuteCoroutine(Routine routine) {
    const auto runner = RootState::Get().coroutineRunner;
    return runner ? runner->Start(std::move(routine)) : Running();
}

void GameEngine::StopAllExecutingCoroutines() {
    if (const auto runner = RootState::Get().coroutineRunner) runner->StopAllRoutines();
}

void GameEngine::LogEntry(std::string_view text) { Write(text, LogEntryTypeEnum::Log, LogKind::Plain); }
void GameEngine::LogWarning(std::string_view text) { Write(text, LogEntryTypeEnum::Warning, LogKind::Warning); }
void GameEngine::LogError(std::string_view text) { Write(text, LogEntryTypeEnum::Error, LogKind::Error); }
void GameEngine::DebugMsg(std::string_view text) { Write(text, LogEntryTypeEnum::Trace, LogKind::Plain); }
void GameEngine::LogError(const std::exception& exception) { LogError(exception.what()); }

// The start must come from ServerTime too, or the difference between the two clocks would be
// counted as elapsed time. Fractions of a millisecond are not shown.
void GameEngine::LogElapsed(std::string_view text, const DateTime& startTime) {
    DebugMsg("{0} Time[ {1}]", text, IntegerExtensions::FormatTimeFromMilliSeconds((ServerTime::Now() - startTime).WholeMilliseconds()));
}

// Called with just "id", it logs "Value cannot be null." and, on the next line, "Parameter name:
// id". An explanation replaces the first line only.
void GameEngine::LogMissingArgument(std::string_view name, std::string_view explanation) {
    LogError("{0}\nParameter name: {1}", explanation.empty() ? "Value cannot be null." : explanation, name);
}

const std::string& GameEngine::GameVersion() { return Device::Facts().appVersion; }
const std::string& GameEngine::DeviceModel() { return Device::Facts().model; }
const std::string& GameEngine::ProcessorType() { return Device::Facts().processor; }
const std::string& GameEngine::CurrentPlatform() { return Device::Facts().platform; }
const std::string& GameEngine::DeviceId() { return RootState::Get().deviceId; }
Reachability GameEngine::InternetReachability() { return Device::Facts().reachability; }
bool GameEngine::IsMainThread() { return std::this_thread::get_id() == RootState::Get().mainThread; }
bool GameEngine::IsRequestReloadOnAppResume() { return RootState::Get().isRequestReloadOnAppResume; }
void GameEngine::SetIsRequestReloadOnAppResume(bool value) { RootState::Get().isRequestReloadOnAppResume = value; }

// False only for an Android device, not a computer, whose processor text contains "intel" or "x86"
// in any case. The computer test comes first, so that a PC with such a processor passes even if
// its platform reads as Android.
bool GameEngine::IsSupportArchitecture() {
    if (Device::Facts().isComputer) return true;
    return !IsAndroid() || !(Text::ContainsIgnoreCase(ProcessorType(), "intel") || Text::ContainsIgnoreCase(ProcessorType(), "x86"));
}

// A result of 0 can also mean that there is no performance service or no tracker yet, so callers
// can't take it as a measured rate.
float GameEngine::CurrentFPS() {
    const auto* performance = FindService<IPerformanceManager>();
    return performance && performance->FPSTracker() ? performance->FPSTracker()->CurrentFPS() : 0;
}

// Adds the stretch that is still running, if there is one, to the total saved so far. With 60000
// saved and a stretch begun 2500.4 ms ago it returns 62500; with no start time set it returns
// 60000.
std::int64_t GameEngine::PlayTimeMilliSeconds() {
    const RootState& state = RootState::Get();
    return state.playTimeMilliSeconds + (state.playTime ? std::llrint((DateTime::UtcNow() - *state.playTime).TotalMilliseconds()) : 0);
}

}
