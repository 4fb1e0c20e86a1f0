#pragma once
#include "engine/platform/Preferences.h"
#include "game/features/holiday/HolidayContract.h"
#include "game/features/store/StoreContract.h"
#include "game/firstuse/FUEPopupView.h"
#include "game/lobby/popups/LobbyPopupQueue.h"

namespace Com::Velquor::Corvane {

// Gives a scripted session the complete lobby without any popups that come by themselves, also on a new device.
inline void PrepareLobbyForScripts(bool isScripted = true) {
    for (const char* key : {LobbyPopupQueue::ShowAllKey, IHoliday::CalendarOnRequestOnlyKey, FUEPopupView::IsSeasonedKey})
        Preferences::SetBool(key, isScripted);
    if (isScripted) Preferences::SetBool(IStore::MoreRewardsPopupKey, true);
}

}
