// The tab of the clan's window that shows the clan's quest.
#include "game/features/clans/hub/ClanHubTab.h"
#include "game/features/clans/hub/ClansView.h"
#include "game/features/quests/window/QuestView.h"

namespace Com::Velquor::Corvane {

namespace {

void FillClanQuest(Ref<BaseViewComponent> view, Ref<ClansView> hub) { Cast<QuestView>(view)->Populate(hub->HomeView()); }
void RefreshClanQuest(Ref<BaseViewComponent> view) { Cast<QuestView>(view)->RefreshView(); }

const ClanHubTab clanQuestTab(ClanViewEnum::Event, {.fill = FillClanQuest, .refresh = RefreshClanQuest});

}

}
