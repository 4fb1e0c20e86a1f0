/*
 * Lists finds in a toast with one line for each place in the lobby. CreateView makes the toast
 * from its event, Populate adds up the finds that share a place, and a FindLineView cloned from
 * the line template shows each sum.
 */
#include "game/notifications/FindsNotificationView.h"

#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/data/player/PlayerStatsEvent.h"
#include "game/notifications/LoadingToast.h"

namespace Com::Velquor::Corvane {

class FindLineView : public BaseViewComponent {
public:
    void Populate(const Find& find) {
        ImageExtension::LoadSprite(icon, find.spriteId);
        countText->SetText(Format("+{0}", FormatCount(find.count)));
        placeText->SetText(find.place);
    }

private:
    Ref<Image> icon;
    Ref<Label> countText, placeText;

    FIELDS(FindLineView, BaseViewComponent, icon, countText, placeText)
};

COMPONENT(FindLineView)
COMPONENT(FindsNotificationView)

Ref<BaseViewComponent> FindsNotificationView::CreateView(const Ptr<IGameEvent>& event, Delegate<void()> onDisappear) {
    return CreateToast<FindsNotificationView>("FindsNotification", *Cast<Event>(event), std::move(onDisappear));
}

void FindsNotificationView::Populate(const Event& event) {
    List<Find> places;
    for (const Find& find : event.Finds) {
        // Finds for 2 at A, 1 at B and 3 at A give the lines A with 5 and B with 1, each with the
        // icon of its first find. Once MostPlaces lines exist, a new place is left out, but a
        // listed one still grows.
        const int known = places.FindIndex([&](const Find& each) { return each.place == find.place; });
        if (known >= 0) places[known].count += find.count;
        else if (places.Count() < MostPlaces) places.Add(find);
    }
    for (const Find& place : places) lineTemplate->Instantiate<FindLineView>(column)->Populate(place);
    GameEngine::AddEventListener(PlayerStatsEvent::OnLevelUp, {this, &FindsNotificationView::DismissNotification});
}

}
