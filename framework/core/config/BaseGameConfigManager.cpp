#include "framework/core/config/BaseGameConfigManager.h"

#include "engine/assets/CookedContent.h"
#include "engine/assets/Resources.h"
#include "engine/core/files/Gzip.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/core/storage/BackedUpFile.h"
#include "framework/core/storage/CommitSchedule.h"
#include "framework/core/storage/VersionedDownload.h"

namespace Com::Velquor::Pelmont {

namespace {

Ptr<IGameConfigSerializer> Unpack(const BaseGameConfigManager& store, std::string_view bytes) {
    if (bytes.empty()) return nullptr;
    return Gzip::HasSignature(bytes) ? store.GetConfigSerializer(Gzip::Decompress(bytes)) : store.GetConfigSerializer(bytes);
}

auto FileOf(const BaseGameConfigManager& store) {
    return BackedUpFile(store.PersistentConfigPath(), [&store](const std::string& bytes) { return Unpack(store, bytes); });
}

// The empty table that stands in for one that nobody has declared.
class NoTable final : public RowOwner {
public:
    NoTable() : RowOwner(nullptr) {}
};

}

IGameConfigController* IGameConfigManager::RequireController(TypeKey controllerType) const {
    IGameConfigController* controller = FindController(controllerType);
    if (!controller) GameEngine::LogError("Failed to find config controller [{0}]", controllerType->Name());
    return controller;
}

const IGameConfigController& IGameConfigManager::RequireOwner(TypeKey rowType) const {
    if (const IGameConfigController* owner = FindOwner(rowType)) return *owner;
    GameEngine::LogError("There was no registered config controller found for VO [{0}]", rowType->FullName());
    static const NoTable none;
    return none;
}

BaseGameConfigManager::BaseGameConfigManager(int commitIntervalSeconds)
    : commits(
          Create<CommitSchedule>("CommitConfig", commitIntervalSeconds, Delegate<void(bool)>(this, &BaseGameConfigManager::WriteConfig))),
      download(Create<VersionedDownload>(VersionedDownload::Document{.name = "game config",
                                                                     .fileName = "game config",
                                                                     .isStoredCompressed = true,
                                                                     .install = {this, &BaseGameConfigManager::InstallDownload}})) {}

void BaseGameConfigManager::OnCreated() {
    for (const ConfigTable* table : ConfigTable::All()) {
        const Ptr<IGameConfigController> controller = table->makeController();
        RegisterConfigContoller(table->controllerKey, controller);
        // If the controller names an interface as the class of its rows, the table can also be found by the rows' own class.
        if (controller->SupportedVO() != table->rowKey) RegisterVO(table->rowKey, controller);
    }
}

void BaseGameConfigManager::RegisterConfigContoller(TypeKey controllerType, const Ptr<IGameConfigController>& configController) {
    if (!configController)
        return GameEngine::LogMissingArgument("configController",
                                              "Failed to register a null config controller! Perhaps the CMS sheet is missing?");
    if (FindController(controllerType))
        return GameEngine::LogWarning("Config controller {0} already exists! Aborting registration...", controllerType->Name());
    RegisteredControllersDic.Set(controllerType, configController);
    if (const TypeKey rowType = configController->SupportedVO()) RegisterVO(rowType, configController);
}

void BaseGameConfigManager::RegisterVO(TypeKey rowType, const Ptr<IGameConfigController>& controller) {
    if (FindOwner(rowType)) return GameEngine::LogError("VO [{0}] already has a config controller.", rowType->FullName());
    RegisteredVOsDic.Set(rowType, controller);
}

void BaseGameConfigManager::UnregisterConfigController(TypeKey controllerType, bool destroy) {
    if (IGameConfigController* controller = FindController(controllerType); controller && destroy) controller->Destroy();
    RegisteredControllersDic.Remove(controllerType);
}

IGameConfigController* BaseGameConfigManager::FindController(TypeKey controllerType) const {
    const Ptr<IGameConfigController>* found = RegisteredControllersDic.Find(controllerType);
    return found ? found->Get() : nullptr;
}

IGameConfigController* BaseGameConfigManager::FindOwner(TypeKey rowType) const {
    const Ptr<IGameConfigController>* found = RegisteredVOsDic.Find(rowType);
    return found ? found->Get() : nullptr;
}

List<Ptr<IGameConfigController>> BaseGameConfigManager::GetAllControllers() const {
    List<Ptr<IGameConfigController>> all;
    for (const auto& entry : RegisteredControllersDic) all.Add(entry.value);
    return all;
}

void BaseGameConfigManager::DestroyAllControllers() {
    RegisteredVOsDic.Clear();
    for (const auto& controller : GetAllControllers()) controller->Destroy();
    RegisteredControllersDic.Clear();
}

void BaseGameConfigManager::ResetAllControllersData() {
    for (const auto& controller : GetAllControllers()) controller->ClearData();
}

Ptr<IGameConfigSerializer> BaseGameConfigManager::GetConfigSerializer(std::string_view text) const {
    if (!text.empty()) return Create<BaseGameConfigSerializer>(text);
    const auto snapshot = Create<BaseGameConfigSerializer>();
    snapshot->Sync(*this);
    return snapshot;
}

void BaseGameConfigManager::CreateConfigFromSerializer(IGameConfigSerializer& serializer, bool clearAll) {
    if (clearAll) ResetAllControllersData();
    for (auto& table : serializer.Tables()) {
        const TypeKey rowType = ProcessVOType(table.declaration->rowKey);
        if (IGameConfigController* owner = FindOwner(rowType)) owner->UpdateData(std::exchange(table.rows, {}));
        else
            GameEngine::LogError("VO Type [{0}] has no registered config controller, please make sure to register a corresponding config "
                                 "controller.",
                                 rowType->FullName());
    }
    for (const auto& controller : GetAllControllers()) {
        // Bad rows in one table must not keep the other tables from getting ready.
        try {
            controller->OnParentConfigParsed();
        } catch (const std::exception& exception) {
            GameEngine::LogError(exception);
        }
    }
}

Ptr<IGameConfigSerializer> BaseGameConfigManager::ReadStoredConfig() const { return FileOf(*this).Read(); }

Ptr<IGameConfigSerializer> BaseGameConfigManager::ReadBundledConfig(std::string_view resourceName) const {
    const auto bytes = Resources::Bytes(CookedContent::TextKind, resourceName);
    return bytes ? Unpack(*this, bytes->view) : nullptr;
}

void BaseGameConfigManager::CommitConfig(bool immediate) { commits->Commit(immediate); }

void BaseGameConfigManager::SuspendAllCommits() { commits->Suspend(); }

void BaseGameConfigManager::WriteConfig() {
    GameEngine::LogEntry("Committing game config to disk");
    FileOf(*this).Write(Gzip::Compress(GetConfigSerializer()->Stringify(true)));
}

void BaseGameConfigManager::DownloadNewConfig(const std::string& version, Delegate<void()> onNewConfigLoaded,
                                              Delegate<void()> onNewConfigLoadFail) {
    SuspendAllCommits();
    download->Start(version, ConfigFileCDNPath(version), PersistentConfigPath(), std::move(onNewConfigLoaded),
                    std::move(onNewConfigLoadFail));
}

bool BaseGameConfigManager::InstallDownload(const std::string& text) {
    const auto serializer = GetConfigSerializer(text);
    GameEngine::LogEntry("New game config download completed, reseting game config manager.");
    commits->Resume();
    CreateConfigFromSerializer(*serializer, true);
    return true;
}

}
