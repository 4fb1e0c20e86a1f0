#pragma once
#include "game/analytics/AnalyticsRecords.h"
#include "game/slots/respins/BaseRespinMachineView.h"

namespace Com::Velquor::Corvane {

// For a machine on which each respin is a record of its own for analytics, under names from its settings. False for any other spin.
inline bool ReportRespin(BaseRespinMachineView& machine) {
    if (!machine.IsRespin()) return false;
    machine.RecordSpinResultAnalyticsWithGameId(
        machine.ActiveSlotsConfigVO()->Id + machine.OwnSetting("AnalyticsRespinSuffix"),
        machine.OwnSetting(machine.IsInFreeGame() ? "AnalyticsRespinModeFG" : "AnalyticsRespinModeBG"));
    return true;
}

// For a machine whose records tell respins from all other spins, and name no other feature.
inline void ReportSpin(const BaseRespinMachineView& machine, const std::string& extraParams) {
    machine.RecordSpinResultWith([&](FinishedSpin& spin) {
        if (machine.IsRespin()) spin.gameId += "_RESPIN";
        spin.featureGameType = machine.IsRespin() ? "RESPIN" : "";
        spin.extraParams = extraParams;
    });
}

}
