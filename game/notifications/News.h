#pragma once
#include "engine/animation/Tween.h"
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class CanvasGroup;
}

namespace Com::Velquor::Corvane {

// Marks what a machine shows for a moment between its reels and the win: how good a win is, what the next spin costs, what may drop at this
// bet, or a symbol that leaps over the edge. They all stand in one place, so only the latest is seen.
class News : public Component {
public:
    bool CanBeSeen() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void GiveWay();

    bool hasGivenWay = false;
    Tween fade;

    bool isSign = true;
    // What fades for a later sign, where the object has a fade of its own.
    Ref<CanvasGroup> whole;

    OPTIONAL(whole)
    FIELDS(News, Component, isSign, whole)
};

// Marks a machine's own hint in that place: it fades while there is news.
class GivesWayToNews : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;
    Tween fade;

    FIELDS(GivesWayToNews, Component)
};

}
