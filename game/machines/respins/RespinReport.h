#pragma once
#include "game/analytics/AnalyticsRecords.h"
#include "game/slots/respins/BaseRespinMachineView.h"

namespace Com::Velquor::Corvane {

// Sends a respin to analytics as a record of its own, under names from the machine's settings. False for any other spin.
inline bool ReportRespin(BaseRespinMachineView& machine) {
    if (!machine.IsRespin()) return false;
    machine.RecordSpinResultAnalyticsWithGameId(
        machine.ActiveSlotsConfigVO()->Id + machine.OwnSetting("AnalyticsRespinSuffix"),
        machine.OwnSetting(machine.IsInFreeGame() ? "AnalyticsRespinModeFG" : "AnalyticsRespinModeBG"));
    return true;
}

// Sends a record that tells respins from all other spins, and names no other feature.
inline void ReportSpin(const BaseRespinMachineView& machine, const std::string& extraParams) {
    machine.RecordSpinResultWith([&](FinishedSpin& spin) {
        if (machine.IsRespin()) spin.gameId += "_RESPIN";
        spin.featureGameType = machine.IsRespin() ? "RESPIN" : "";
        spin.extraParams = extraParams;
    });
}

}
