#pragma once
#include "framework/core/config/BaseGameConfigSerializer.h"
#include "framework/core/config/IGameConfigManager.h"

namespace Com::Velquor::Pelmont {

class CommitSchedule;
class VersionedDownload;

// Holds an owner for every declared table, fills them from a document, and downloads and stores new versions.
// The game's subclass says where the files lie and which one to start with.
class BaseGameConfigManager : public Object, public virtual IGameConfigManager {
public:
    explicit BaseGameConfigManager(int commitIntervalSeconds = 0);

    void Destroy() override { DestroyAllControllers(); }

    virtual std::string PersistentConfigPath() const = 0;
    virtual std::string ConfigFileCDNPath(const std::string& version) const = 0;

    template <class T> void RegisterConfigContoller(const Ptr<T>& controller) { RegisterConfigContoller(KeyOfType<T>(), controller); }
    // Lookups still find the controller's rows afterwards.
    template <class T> void UnregisterConfigController(bool destroy = true) { UnregisterConfigController(KeyOfType<T>(), destroy); }
    template <class T> void RegisterVO(const Ptr<IGameConfigController>& controller) { RegisterVO(KeyOfType<T>(), controller); }

    IGameConfigController* FindController(TypeKey controllerType) const final;
    IGameConfigController* FindOwner(TypeKey rowType) const final;
    List<Ptr<IGameConfigController>> GetAllControllers() const override;
    virtual void DestroyAllControllers();
    virtual void ResetAllControllersData();

    // The document that `text` holds, or one of the present tables if it is empty. Throws if the text is no configuration.
    virtual Ptr<IGameConfigSerializer> GetConfigSerializer(std::string_view text = {}) const;
    // Hands the document's rows over to their owners, which leaves it empty, and runs the after-load hooks.
    void CreateConfigFromSerializer(IGameConfigSerializer& serializer, bool clearAll = false);

    void CommitConfig(bool immediate = false) override;
    void SuspendAllCommits() override;
    void DownloadNewConfig(const std::string& version, Delegate<void()> onNewConfigLoaded, Delegate<void()> onNewConfigLoadFail) override;

protected:
    // Registers the owners of the declared tables.
    void OnCreated() override;

    // The configuration stored on the device, else its backup, else empty.
    Ptr<IGameConfigSerializer> ReadStoredConfig() const;
    // The configuration that is packed with the app under that resource name; empty when it is missing.
    Ptr<IGameConfigSerializer> ReadBundledConfig(std::string_view resourceName) const;
    // The type whose owner takes the rows of this class.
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
