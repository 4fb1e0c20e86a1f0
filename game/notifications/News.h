#pragma once
#include "engine/animation/Tween.h"
#include "engine/scene/Component.h"
#include "game/Corvane.h"

namespace Com::Velquor {
class CanvasGroup;
}

namespace Com::Velquor::Corvane {

// A short message between a machine's reels and the win meter, such as how good a win is or what the next spin costs. It fades out when a
// later message appears, as all have the same place.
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
    // The part that fades out for a later message, if the object's own CanvasGroup is used for something else.
    Ref<CanvasGroup> whole;

    OPTIONAL(whole)
    FIELDS(News, Component, isSign, whole)
};

// Fades out its object, such as a hint, while a `News` shows a short message in the same place.
class GivesWayToNews : public Component {
private:
    void OnUpdate() override;

    bool hasGivenWay = false;
    Tween fade;

    FIELDS(GivesWayToNews, Component)
};

}
