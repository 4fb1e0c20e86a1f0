/*
 * Links each record type to the controller that keeps it, and saves the player's state as one
 * file. A lookup goes from the record type to its owner, and from there to the record. A save goes
 * from `CommitState` through the schedule, which decides when to call `WriteState`; there a
 * snapshot is checked and turned into text before the file is touched. Loading and saving both ask
 * `IsValidState`, so they agree on what counts as a usable state.
 */
#include "framework/core/state/BasePlayerStateManager.h"

#include "engine/platform/Preferences.h"
#include "framework/core/state/BasePlayerStateController.h"
#include "framework/core/storage/BackedUpFile.h"
#include "framework/core/storage/CommitSchedule.h"

namespace Com::Velquor::Pelmont {

namespace {

// Returning null for an invalid state makes `Read` turn to the backup, and keeps `Write` from
// copying a damaged file over a good backup. The lambda holds only a reference to the manager,
// which is enough because a later write takes along just the path and the bytes, not the parser.
auto FileOf(const BasePlayerStateManager& store) {
    return BackedUpFile(store.PersistentPlayerStatePath(), [&store](const std::string& text) {
        const auto state = store.GetStateSerializer(text);
        return state && state->IsValidState() ? state : nullptr;
    });
}

}

IPlayerStateController* IPlayerStateManager::RequireController(TypeKey controllerType) const {
    IPlayerStateController* controller = FindController(controllerType);
    if (!controller) GameEngine::LogError("Failed to find state controller [{0}]", controllerType->Name());
    return controller;
}

const IPlayerStateController* IPlayerStateManager::RequireOwner(TypeKey recordType) const {
    const IPlayerStateController* owner = FindOwner(recordType);
    if (!owner) GameEngine::LogError("There was no registered state controller found for TO [{0}]", recordType->FullName());
    return owner;
}

Ptr<ITransferObject> IPlayerStateManager::GetRecord(TypeKey recordType, std::string_view id) const {
    if (id.empty()) {
        GameEngine::LogMissingArgument("id");
        return nullptr;
    }
    const IPlayerStateController* owner = RequireOwner(recordType);
    return owner ? owner->GetTO(recordType, id) : nullptr;
}

BasePlayerStateManager::BasePlayerStateManager(int commitIntervalSeconds)
    : commits(
          Create<CommitSchedule>("CommitState", commitIntervalSeconds, Delegate<void(bool)>(this, &BasePlayerStateManager::WriteState))) {}

void BasePlayerStateManager::OnCreated() {
    for (const auto* declared = DeclaredStateController::first; declared; declared = declared->next)
        RegisterStateContoller(declared->key, declared->make());
}

void BasePlayerStateManager::Destroy() {
    // This must come first: a commit that still waits could otherwise run after the controllers
    // have dropped their records, and save the emptied state.
    SuspendAllCommits();
    for (const auto& entry : RegisteredControllersDic) entry.value->Destroy();
    RegisteredControllersDic.Clear();
    RegisteredTOsDic.Clear();
}

void BasePlayerStateManager::RegisterStateContoller(TypeKey controllerType, const Ptr<IPlayerStateController>& stateController) {
    if (!stateController) return GameEngine::LogMissingArgument("stateController", "Failed to register a null state controller!");
    if (FindController(controllerType))
        return GameEngine::LogError("[{0}] controller is already registered in player state manager.", controllerType->Name());
    RegisteredControllersDic.Set(controllerType, stateController);
    for (const RecordType& type : stateController->SupportedTOs()) RegisterTO(type.key, stateController);
    // Comes last, so that the subclass can already find the controller by its class and by its
    // record types.
    OnControllerRegistered(stateController);
}

void BasePlayerStateManager::RegisterTO(TypeKey recordType, const Ptr<IPlayerStateController>& controller) {
    // The first owner stays. If a controller supports A and B and A is already taken, it is
    // registered for B alone.
    if (FindOwner(recordType)) return GameEngine::LogError("TO [{0}] already has a state controller.", recordType->FullName());
    RegisteredTOsDic.Set(recordType, controller);
}

void BasePlayerStateManager::UnregisterStateController(TypeKey controllerType, bool destroy) {
    if (IPlayerStateController* controller = FindController(controllerType); controller && destroy) controller->Destroy();
    RegisteredControllersDic.Remove(controllerType);
}

IPlayerStateController* BasePlayerStateManager::FindController(TypeKey controllerType) const {
    const auto* found = RegisteredControllersDic.Find(controllerType);
    return found ? found->Get() : nullptr;
}

IPlayerStateController* BasePlayerStateManager::FindOwner(TypeKey recordType) const {
    const auto* found = RegisteredTOsDic.Find(recordType);
    return found ? found->Get() : nullptr;
}

void BasePlayerStateManager::ClearAllControllersData() {
    for (const auto& entry : RegisteredControllersDic) entry.value->ClearData();
}

void BasePlayerStateManager::CommitState(bool immediate) { commits->Commit(immediate); }
void BasePlayerStateManager::SuspendAllCommits() { commits->Suspend(); }

bool BasePlayerStateManager::IsStateSyncWithServerRequired() const {
    return Preferences::GetBool(IsPlayerStateSyncRequiredKeyName).value_or(false);
}

void BasePlayerStateManager::RequestStateSyncOnNextStartup() { Preferences::SetBool(IsPlayerStateSyncRequiredKeyName, true); }

Ptr<IPlayerStateSerializer> BasePlayerStateManager::ReadStoredState() const { return FileOf(*this).Read(); }

// Writes the player's state to its file. Unless `immediate`, another thread does that, so that no frame waits for the disk.
void BasePlayerStateManager::WriteState(bool immediate) {
    // A copy of the present records, turned into text on the calling thread. Only the finished
    // bytes go to the other one, so the game may change its records meanwhile.
    const auto state = GetStateSerializer();
    if (!state->IsValidState()) {
        // Later commits are refused as well, so the file keeps its last content.
        SuspendAllCommits();
        return GameEngine::LogError("Invalid state, aborting state write and suspending all commits.");
    }
    // An immediate write reports a failure by an exception, a later one through the delegate. Both
    // end in `OnWriteFailed`.
    try {
        // Both ways first wait for an earlier write to end, since they read the present file to
        // make the backup.
        if (immediate) FileOf(*this).Write(state->Stringify(true));
        else FileOf(*this).WriteLater(state->Stringify(true), {this, &BasePlayerStateManager::OnWriteFailed});
    } catch (const std::exception& exception) {
        OnWriteFailed(exception.what());
    }
}

void BasePlayerStateManager::OnWriteFailed(const std::string& error) {
    GameEngine::LogError("{0}", error);
    GameEngine::ShowStorageFullAndReload();
}

}
