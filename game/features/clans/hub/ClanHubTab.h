#pragma once
#include "engine/core/Enlisted.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/clans/ClanViewEnum.h"

namespace Com::Velquor::Corvane {

class ClansView;

// A view of the clans' window, such as a tab. The file that fills it registers it as a static object:
//     const ClanHubTab quests(ClanViewEnum::Event, {.fill = FillClanQuest, .refresh = RefreshClanQuest});
// The setting for that view names its template, which is loaded with the window. A tab that nobody registers is hidden.
struct ClanHubTab : Enlisted<ClanHubTab> {
    struct Hooks {
        // Called when the view has been created.
        void (*fill)(Ref<BaseViewComponent> view, Ref<ClansView> hub);
        // Called after `fill`, and each time the clan changes while the view is shown.
        void (*refresh)(Ref<BaseViewComponent> view) = nullptr;
    };

    ClanHubTab(ClanViewEnum view, const Hooks& hooks) : view(view), hooks(hooks) {}

    // The functions that were registered for the view, or null if there are none.
    static const Hooks* Of(ClanViewEnum view);

    ClanViewEnum view;
    Hooks hooks;
};

// The usual `fill` of a `ClanHubTab`: it calls the view's `Populate`.
template <class View> void PopulateInHub(Ref<BaseViewComponent> view, Ref<ClansView> hub) { Cast<View>(view)->Populate(hub); }

}
