#pragma once
#include "game/lobby/whatsnew/WhatsNewTO.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Shows the server's announcements in the lobby, each as often as its `Frequency` allows, and does what the pressed button says.
class WhatsNewPopups : public Object {
public:
    static constexpr const char* WHATS_NEW_LAST_DISPLAY_DATE_KEY = "WhatsNew.LastDisplayDate.";
    // The keys of the parameters that the popup gets.
    static constexpr const char* WHATS_NEW_TO_PARAM_KEY = "WhatsNewTO";
    static constexpr const char* WHATS_NEW_START_LOAD_TIME = "WhatsNewTO.StartLoadTime";
    static constexpr const char* WHATS_NEW_LOAD_TIME = "WhatsNewTO.LoadTime"; // in milliseconds
    static constexpr const char* PLAYER_HOME_VIEW_ASSET_IS_LOAD = "PlayerHomeView.IsAssetLoaded";

    static List<Ptr<WhatsNewTO>> GetActiveWhatsNewPopups();
    static bool CanSeeWhatsNew(const Ptr<WhatsNewTO>& row);
    static bool IsWhatNewActionEnabled(WhatsNewActions action);
    static bool HasPendingWhatsNew() { return GetActiveWhatsNewPopups().Any(CanSeeWhatsNew); }

    explicit WhatsNewPopups(PlayerHomeView& lobby) : lobby(lobby) {}

    bool CheckForWhatsNew();

private:
    static void OnWhatsNewDisplayed(const WhatsNewTO& row);

    void DisplayWhatsNewPopup(const WhatsNewTO& row, DateTime startLoadTime, bool isCached);
    void WhatsNewResultCallback(int result, const JsonValue& parameters);
    void OnWhatsNewAction(const WhatsNewTO& row, WhatsNewActions action);

    PlayerHomeView& lobby;
};

}
