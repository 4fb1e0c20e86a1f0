#pragma once
#include "framework/core/services/IGameService.h"
#include "framework/core/state/IPlayerStateController.h"

namespace Com::Velquor::Pelmont {

// The store of the player's records, kept from one run to the next.
class IPlayerStateManager : public virtual IGameService {
public:
    virtual bool Init(const std::string& defaultStateJSONPath) = 0;
    // Saves the player's records. If the last save was only just now, this one waits a moment, unless it is `immediate`.
    virtual void CommitState(bool immediate = false) = 0;
    virtual void SuspendAllCommits() = 0;
    virtual void ClearAllControllersData() = 0;
    virtual bool IsStateSyncWithServerRequired() const = 0;
    virtual void RequestStateSyncOnNextStartup() = 0;

    // FindController finds a controller by its class, and FindOwner by the type of the records that it keeps. If there is none, they return
    // null without an error.
    virtual IPlayerStateController* FindController(TypeKey controllerType) const = 0;
    virtual IPlayerStateController* FindOwner(TypeKey recordType) const = 0;

    template <class T> bool HasController() const { return FindController(KeyOfType<T>()); }
    // The next functions log an error if the controller or the record type is unknown.
    template <class T> Ref<T> GetController() const { return static_cast<T*>(RequireController(KeyOfType<T>())); }
    template <class T> Ptr<T> GetTO(std::string_view id) const { return Cast<T>(GetRecord(KeyOfType<T>(), id)); }
    template <class T> List<Ptr<T>> GetAllTOs() const {
        const IPlayerStateController* owner = RequireOwner(KeyOfType<T>());
        return owner ? owner->GetAllTOs<T>() : List<Ptr<T>>();
    }

private:
    IPlayerStateController* RequireController(TypeKey controllerType) const;
    const IPlayerStateController* RequireOwner(TypeKey recordType) const;
    Ptr<ITransferObject> GetRecord(TypeKey recordType, std::string_view id) const;
};

}
