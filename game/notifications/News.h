#pragma once
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// On what a machine shows for a moment between its reels and the win: how good a win is, what the next spin costs, what may drop at this
// bet, or a symbol that leaps over the edge.
class News : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

    FIELDS(News, Component)
};

// On a machine's own hint, which always stands there: it fades while there is news.
class GivesWayToNews : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;

    FIELDS(GivesWayToNews, Component)
};

}
