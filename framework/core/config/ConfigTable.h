#pragma once
#include "engine/core/Json.h"
#include "engine/core/RowTable.h"
#include "framework/core/config/BaseGameConfigController.h"

namespace Com::Velquor::Pelmont {

// A table that a feature has declared with CONFIG_TABLE.
class ConfigTable {
public:
    // A list of the table's rows, which can be read and written as JSON.
    struct RowList {
        struct Target {
            void* list;
            const Type* type;
        };
        virtual ~RowList() = default;
        virtual Target AsJson() = 0;
        virtual int Count() const = 0;
        virtual Ptr<IValueObject> At(int index) const = 0;
        virtual void Add(const Ptr<IValueObject>& row) = 0;
    };

    template <class Row, class Controller = BaseGameConfigController<Row>> struct Of {};

    template <class Row, class Controller> ConfigTable(const char* name, Of<Row, Controller>, bool rowsOutliveGame = false)
        : table(name, TypeOf<Row>()), rowKey(KeyOfType<Row>()), controllerKey(KeyOfType<Controller>()), hookOrder(Controller::HookOrder),
          rowsOutliveGame(rowsOutliveGame), hasOwnController(!std::is_same_v<Controller, BaseGameConfigController<Row>>),
          makeController([]() -> Ptr<RowOwner> { return Create<Controller>(); }),
          makeRowList([]() -> Ptr<RowList> { return Create<RowListOf<Row>>(); }), next(std::exchange(first, this)) {}

    // All declared tables, sorted by `hookOrder` and then by name. If a table is declared twice, as that of the settings is, the
    // declaration with a controller of its own counts.
    static const List<const ConfigTable*>& All();

    RowTable table;
    TypeKey rowKey;
    TypeKey controllerKey;
    int hookOrder;
    bool rowsOutliveGame;
    bool hasOwnController;
    Ptr<RowOwner> (*makeController)();
    Ptr<RowList> (*makeRowList)();

private:
    template <class Row> struct RowListOf final : RowList {
        RowList::Target AsJson() override { return {&rows, &TypeOf<List<Ptr<Row>>>()}; }
        int Count() const override { return rows.Count(); }
        Ptr<IValueObject> At(int index) const override { return rows[index]; }
        void Add(const Ptr<IValueObject>& row) override { rows.Add(RowAs<Row>(row)); }

        List<Ptr<Row>> rows;
    };

    static inline constinit const ConfigTable* first = nullptr;
    const ConfigTable* next;
};

}

// Makes a table part of the configuration; one line in a .cpp of its feature:
//   CONFIG_TABLE(GemsConversion, GemsConversionVO)
//   CONFIG_TABLE(PlayerLevels, PlayerLevelVO, PlayerLevelsConfigController)
//   CONFIG_TABLE(AudioManifest, AudioManifestVO, BaseGameConfigController<IAudioManifestVO>)   // found by class and by interface
#define CONFIG_TABLE(Name, ...)                                                                                                            \
    static const ::Com::Velquor::Pelmont::ConfigTable configTable##Name(#Name, ::Com::Velquor::Pelmont::ConfigTable::Of<__VA_ARGS__>());
// Like CONFIG_TABLE, but for a large table: it is read only once per process, even if the game starts again. So its rows must hold nothing
// but their FIELDS: a reference to a row of another table, for instance, would be out of date after a restart.
#define LASTING_CONFIG_TABLE(Name, ...)                                                                                                    \
    static const ::Com::Velquor::Pelmont::ConfigTable configTable##Name(#Name, ::Com::Velquor::Pelmont::ConfigTable::Of<__VA_ARGS__>(),    \
                                                                        true);
