#pragma once
#include "engine/core/Dictionary.h"
#include "framework/core/state/IPlayerStateManager.h"

namespace Com::Velquor::Pelmont {

class CommitSchedule;

// What is written to the state file.
class IPlayerStateSerializer {
public:
    virtual ~IPlayerStateSerializer() = default;

    virtual bool IsValidState() const = 0;
    // Fills this object with the player's present records. `Stringify` then writes them.
    virtual void Sync() = 0;
    // The bytes of the file: JSON, or its encrypted form.
    virtual std::string Stringify(bool prettyJSON) const = 0;
};

// Keeps the controllers that are declared with STATE_CONTROLLER, and stores the player's state in a file. The game's subclass says where
// the file lies and what is in it.
class BasePlayerStateManager : public Object, public virtual IPlayerStateManager {
public:
    static constexpr const char* IsPlayerStateSyncRequiredKeyName = "IsPlayerStateSyncRequired";

    explicit BasePlayerStateManager(int commitIntervalSeconds = 10);

    void Destroy() override;

    virtual std::string PersistentPlayerStatePath() const = 0;
    // The state that `fromText` holds, or a copy of the present records if it is empty. May throw if the text can't be read.
    virtual Ptr<IPlayerStateSerializer> GetStateSerializer(std::string_view fromText = {}) const = 0;

    template <class T> void RegisterStateContoller(const Ptr<T>& controller) { RegisterStateContoller(KeyOfType<T>(), controller); }
    // Removes the controller. With `destroy`, its records are deleted, too. Otherwise `GetTO` and similar functions still find them.
    template <class T> void UnregisterStateController(bool destroy = true) { UnregisterStateController(KeyOfType<T>(), destroy); }
    template <class T> void RegisterTO(const Ptr<IPlayerStateController>& controller) { RegisterTO(KeyOfType<T>(), controller); }

    IPlayerStateController* FindController(TypeKey controllerType) const final;
    IPlayerStateController* FindOwner(TypeKey recordType) const final;
    void ClearAllControllersData() override;

    void CommitState(bool immediate = false) override;
    void SuspendAllCommits() override;
    bool IsStateSyncWithServerRequired() const override;
    void RequestStateSyncOnNextStartup() override;

protected:
    // Registers all controllers that are declared with STATE_CONTROLLER.
    void OnCreated() override;
    virtual void OnControllerRegistered(const Ptr<IPlayerStateController>& /*controller*/) {}

    // The stored state if it is valid, else its backup if that is, else empty.
    Ptr<IPlayerStateSerializer> ReadStoredState() const;
    virtual void WriteState(bool immediate);
    void OnWriteFailed(const std::string& error);

private:
    void RegisterStateContoller(TypeKey controllerType, const Ptr<IPlayerStateController>& stateController);
    void UnregisterStateController(TypeKey controllerType, bool destroy);
    void RegisterTO(TypeKey recordType, const Ptr<IPlayerStateController>& controller);

    Ptr<CommitSchedule> commits;
    Dictionary<TypeKey, Ptr<IPlayerStateController>> RegisteredControllersDic;
    Dictionary<TypeKey, Ptr<IPlayerStateController>> RegisteredTOsDic;
};

}
