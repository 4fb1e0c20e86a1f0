#pragma once
#include "engine/core/Delegate.h"
#include "framework/core/config/IGameConfigController.h"
#include "framework/core/services/IGameService.h"

namespace Com::Velquor::Pelmont {

// Holds the game's configuration, whose version the backend chooses: tables of rows, each with a controller.
class IGameConfigManager : public virtual IGameService {
public:
    // Loads the configuration: `configText` if that is given, or else the stored or the built-in one.
    virtual void Init(const std::string& bundledConfigPath, bool forceBundledConfig = false, std::string_view configText = {}) = 0;
    virtual void CommitConfig(bool immediate = false) = 0;
    virtual void SuspendAllCommits() = 0;
    // Downloads these versions and restarts the game. An empty version means that the present one may stay.
    virtual void OnNewConfigRequired(const std::string& configVersion, const std::string& localizationVersion) = 0;
    virtual void DownloadNewConfig(const std::string& version, Delegate<void()> onLoaded, Delegate<void()> onFail) = 0;
    virtual List<Ptr<IGameConfigController>> GetAllControllers() const = 0;

    // FindController and FindOwner return null, without an error, if there is none.
    virtual IGameConfigController* FindController(TypeKey controllerType) const = 0;
    virtual IGameConfigController* FindOwner(TypeKey rowType) const = 0;

    // The next functions log an error if the controller or the row type is unknown. A missing row is no error.
    template <class T> Ref<T> GetController() const { return static_cast<T*>(RequireController(KeyOfType<T>())); }
    template <class T> Ptr<T> GetVO(std::string_view id) const { return RequireOwner(KeyOfType<T>()).template GetVO<T>(id); }
    template <class T> Dictionary<std::string, Ptr<T>> GetAllVOs() const { return RequireOwner(KeyOfType<T>()).template GetAllVOs<T>(); }
    template <class T> List<Ptr<T>> GetVOList() const { return RequireOwner(KeyOfType<T>()).template GetVOList<T>(); }

private:
    IGameConfigController* RequireController(TypeKey controllerType) const;
    const IGameConfigController& RequireOwner(TypeKey rowType) const;
};

}
