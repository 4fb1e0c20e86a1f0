#pragma once
#include "framework/core/config/BaseGameConfigSerializer.h"
#include "framework/core/config/IGameConfigManager.h"

namespace Com::Velquor::Pelmont {

class CommitSchedule;
class VersionedDownload;

// Holds a controller for every table that is declared with CONFIG_TABLE, fills them from JSON, and downloads and stores new versions. The
// game's subclass says where the files lie and which one to start with.
class BaseGameConfigManager : public Object, public virtual IGameConfigManager {
public:
    explicit BaseGameConfigManager(int commitIntervalSeconds = 0);

    void Destroy() override { DestroyAllControllers(); }

    virtual std::string PersistentConfigPath() const = 0;
    virtual std::string ConfigFileCDNPath(const std::string& version) const = 0;

    template <class T> void RegisterConfigContoller(const Ptr<T>& controller) { RegisterConfigContoller(KeyOfType<T>(), controller); }
    // Removes only the controller. `GetVO` and similar functions still find its rows.
    template <class T> void UnregisterConfigController(bool destroy = true) { UnregisterConfigController(KeyOfType<T>(), destroy); }
    template <class T> void RegisterVO(const Ptr<IGameConfigController>& controller) { RegisterVO(KeyOfType<T>(), controller); }

    IGameConfigController* FindController(TypeKey controllerType) const final;
    IGameConfigController* FindOwner(TypeKey rowType) const final;
    List<Ptr<IGameConfigController>> GetAllControllers() const override;
    virtual void DestroyAllControllers();
    virtual void ResetAllControllersData();

    // The configuration that `text` holds or, if it is empty, a copy of the present one. Throws if the text is no configuration.
    virtual Ptr<IGameConfigSerializer> GetConfigSerializer(std::string_view text = {}) const;
    // Moves the rows of `serializer` to the controllers of their tables, then calls `OnParentConfigParsed` of all controllers.
    void CreateConfigFromSerializer(IGameConfigSerializer& serializer, bool clearAll = false);

    void CommitConfig(bool immediate = false) override;
    void SuspendAllCommits() override;
    void DownloadNewConfig(const std::string& version, Delegate<void()> onNewConfigLoaded, Delegate<void()> onNewConfigLoadFail) override;

protected:
    // Creates and registers the controllers of the declared tables.
    void OnCreated() override;

    // The configuration stored on the device, else its backup, else empty.
    Ptr<IGameConfigSerializer> ReadStoredConfig() const;
    // The configuration that comes with the app as the resource of this name. Empty if there is none.
    Ptr<IGameConfigSerializer> ReadBundledConfig(std::string_view resourceName) const;
    // By default, rows go to the controller of their own class. An override can return another class, whose controller then gets them.
    virtual TypeKey ProcessVOType(TypeKey rowType) const { return rowType; }
    virtual void WriteConfig();

private:
    void RegisterConfigContoller(TypeKey controllerType, const Ptr<IGameConfigController>& configController);
    void UnregisterConfigController(TypeKey controllerType, bool destroy);
    void RegisterVO(TypeKey rowType, const Ptr<IGameConfigController>& controller);
    bool InstallDownload(const std::string& text);

    Ptr<CommitSchedule> commits;
    Ptr<VersionedDownload> download;
    Dictionary<TypeKey, Ptr<IGameConfigController>> RegisteredControllersDic;
    Dictionary<TypeKey, Ptr<IGameConfigController>> RegisteredVOsDic;
};

}
