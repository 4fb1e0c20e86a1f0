#pragma once
#include "engine/core/Enlisted.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/clans/ClanViewEnum.h"

namespace Com::Velquor::Corvane {

class ClansView;

// A tab of the clans' window that belongs to another folder, as a static object in its file. Its template is named by the tab's setting,
// and is loaded with the window. A tab that nobody fills is hidden.
//     const ClanHubTab quests(ClanViewEnum::Event, {.fill = FillClanQuest, .refresh = RefreshClanQuest});
struct ClanHubTab : Enlisted<ClanHubTab> {
    struct Hooks {
        // When the view has been made.
        void (*fill)(Ref<BaseViewComponent> view, Ref<ClansView> hub);
        // After that, and again whenever the clan changes while the tab is open.
        void (*refresh)(Ref<BaseViewComponent> view) = nullptr;
    };

    ClanHubTab(ClanViewEnum view, const Hooks& hooks) : view(view), hooks(hooks) {}

    // Null when nobody fills it.
    static const Hooks* Of(ClanViewEnum view);

    ClanViewEnum view;
    Hooks hooks;
};

// The `fill` of a view that has `Populate(hub)`.
template <class View> void PopulateInHub(Ref<BaseViewComponent> view, Ref<ClansView> hub) { Cast<View>(view)->Populate(hub); }

}
