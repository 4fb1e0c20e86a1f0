#pragma once
#include "game/analytics/AnalyticsRecords.h"
#include "game/slots/respins/BaseRespinMachineView.h"

namespace Com::Velquor::Corvane {

// If this spin is a respin, sends it to analytics, with the names from the machine's settings. Returns false for any other spin.
inline bool ReportRespin(BaseRespinMachineView& machine) {
    if (!machine.IsRespin()) return false;
    machine.RecordSpinResultAnalyticsWithGameId(
        machine.ActiveSlotsConfigVO()->Id + machine.OwnSetting("AnalyticsRespinSuffix"),
        machine.OwnSetting(machine.IsInFreeGame() ? "AnalyticsRespinModeFG" : "AnalyticsRespinModeBG"));
    return true;
}

// Sends this spin to analytics, which counts respins apart from other spins.
inline void ReportSpin(const BaseRespinMachineView& machine, const std::string& extraParams) {
    machine.RecordSpinResultWith([&](FinishedSpin& spin) {
        if (machine.IsRespin()) spin.gameId += "_RESPIN";
        spin.featureGameType = machine.IsRespin() ? "RESPIN" : "";
        spin.extraParams = extraParams;
    });
}

}
