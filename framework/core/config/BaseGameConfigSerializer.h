#pragma once
#include "framework/core/config/IGameConfigController.h"

namespace Com::Velquor::Pelmont {

class ConfigTable;
class IGameConfigManager;

// The whole configuration as a document: one JSON object with an array of rows per table.
class IGameConfigSerializer {
public:
    struct Table {
        const ConfigTable* declaration;
        RowsById rows;
    };

    virtual ~IGameConfigSerializer() = default;

    // The setting "ConfigVersion"; empty without one.
    virtual std::string GetVersion() const = 0;
    // Replaces the document's rows by those that `store` has now.
    virtual void Sync(const IGameConfigManager& store) = 0;
    virtual std::string Stringify(bool pretty) const = 0;
    virtual List<Table>& Tables() = 0;
};

// The rows of all configuration tables, as read from JSON. A table that the JSON lacks is empty. One that no feature has declared is
// skipped.
class BaseGameConfigSerializer : public IGameConfigSerializer {
public:
    BaseGameConfigSerializer();
    // Reads a configuration from JSON, and throws if the text is no JSON object. If two rows have the same id, logs an error and keeps the
    // first.
    explicit BaseGameConfigSerializer(std::string_view json);

    std::string GetVersion() const override;
    void Sync(const IGameConfigManager& store) override;
    std::string Stringify(bool pretty) const override;
    List<Table>& Tables() override { return tables; }

private:
    List<Table> tables;
};

}
