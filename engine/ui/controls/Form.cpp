/*
 * Hands the turn to the nearest entry of the form that accepts it, in the order in which the
 * search lists them.
 */
#include "engine/ui/controls/Form.h"

#include "engine/scene/SceneObject.h"

namespace Com::Velquor {

COMPONENT(Form)

bool Form::PassTurn(const Component& from, int step, Ends ends) {
    const Ref<Form> form = from.OwnerSceneObject().GetInParent<Form>();
    if (!form) return false;
    const List<Ref<IFormEntry>> entries = form->OwnerSceneObject().GetAllInChildren<IFormEntry>();
    const int start = entries.IndexOf(from.OwnerSceneObject().Get<IFormEntry>()), count = entries.Count();
    for (int away = 1; away < count; ++away) {
        const int place = start + away * step;
        if (ends == Ends::Stop && !entries.HasIndex(place)) break;
        // Of four entries, one step back from the first is (-1 + 4) % 4 = 3, the last.
        if (entries[(place + count) % count]->TakeTurn()) return true;
    }
    return false;
}

}
