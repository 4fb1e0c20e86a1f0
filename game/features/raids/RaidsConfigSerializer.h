#pragma once
#include "framework/core/GameEngine.h"
#include "game/features/raids/RaidsRecords.h"

namespace Com::Velquor::Corvane {

// The parts of the configuration that a raid server needs, as JSON. Developers' tools send them there.
struct RaidsConfigSerializer {
    // Copies the rows from the current configuration.
    void Sync() {
        Settings = GameEngine::GetAllVOs<SettingVO>().Values().Where(
            [](const Ptr<SettingVO>& row) { return row->Id.starts_with("Raid") || row->Id == "ConfigVersion"; });
        RaidSlotSymbolsPayout = GameEngine::GetAllVOs<RaidSlotSymbolsPayoutVO>().Values();
    }
    std::string Stringify(bool prettyFormatting) const { return JsonValueOf(*this).ToText(prettyFormatting); }
    std::string GetVersion() const {
        const Ptr<SettingVO> version = Settings.Find([](const Ptr<SettingVO>& row) { return row->Id == "ConfigVersion"; });
        return version ? version->Value : "";
    }

    List<Ptr<SettingVO>> Settings;
    List<Ptr<RaidSlotSymbolsPayoutVO>> RaidSlotSymbolsPayout;

    FIELDS(RaidsConfigSerializer, void, Settings, RaidSlotSymbolsPayout)
};

}
