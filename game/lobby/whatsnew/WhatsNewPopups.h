#pragma once
#include "game/lobby/whatsnew/WhatsNewTO.h"

namespace Com::Velquor::Pelmont {
class BaseViewComponent;
}

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Shows the backend's announcements in the lobby, each as often as its row allows, and carries out the button that is pressed.
class WhatsNewPopups : public Object {
public:
    static constexpr const char* WHATS_NEW_LAST_DISPLAY_DATE_KEY = "WhatsNew.LastDisplayDate.";

    static List<Ptr<WhatsNewTO>> GetActiveWhatsNewPopups();
    static bool CanSeeWhatsNew(const Ptr<WhatsNewTO>& row);
    static bool IsWhatNewActionEnabled(WhatsNewActions action);
    static bool HasPendingWhatsNew() { return GetActiveWhatsNewPopups().Any(CanSeeWhatsNew); }

    explicit WhatsNewPopups(PlayerHomeView& lobby) : lobby(lobby) {}

    bool CheckForWhatsNew();
    // Empty while none is showing.
    const Ref<BaseViewComponent>& WhatsNewPopup() const { return whatsNewPopup; }

private:
    struct Showing {
        Ptr<WhatsNewTO> row;
        DateTime startLoadTime;
        bool isCached = true;
        double loadTime = 0; // milliseconds
    };

    static void OnWhatsNewDisplayed(const WhatsNewTO& row);

    void DisplayWhatsNewPopup(Showing showing);
    void WhatsNewResultCallback(int result, const Showing& showing);
    void OnWhatsNewAction(const WhatsNewTO& row, WhatsNewActions action);

    PlayerHomeView& lobby;
    Ref<BaseViewComponent> whatsNewPopup;
};

}
