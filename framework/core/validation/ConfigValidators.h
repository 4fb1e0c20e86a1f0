#pragma once
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

class ISpriteAtlasManifestVO;

// The base of classes that check the rows of one configuration table.
template <class Controller> class BaseConfigControllerValidator {
public:
    virtual ~BaseConfigControllerValidator() = default;

    virtual bool ValidateVO(const IValueObject& row) const = 0;

    static bool HasNullElements(const List<std::string>& ids) { return ids.Contains({}); }
    template <class Table> static bool VOExists(std::string_view id) {
        const auto table = GameEngine::GetConfigController<Table>();
        return table && table->GetSupportedVOById(id);
    }
    template <class Table> static bool HasOrphanElements(const List<std::string>& ids) { return !ids.All(VOExists<Table>); }

protected:
    Ref<Controller> configController = GameEngine::GetConfigController<Controller>();
};

// Checks that the file of a sprite atlas row exists below the project's data folder.
class SpriteAtlasManifestConfigControllerCustomValidator {
public:
    explicit SpriteAtlasManifestConfigControllerCustomValidator(std::string dataFolder) : dataFolder(std::move(dataFolder)) {}

    bool IsValidVo(const ISpriteAtlasManifestVO& row) const { return IsAssetFound(row); }
    bool IsAssetFound(const ISpriteAtlasManifestVO& row) const;
    std::string GetPath(const ISpriteAtlasManifestVO& row) const;

private:
    std::string dataFolder;
};

}
