#include "game/slots/results/WinLineView.h"

#include "engine/core/text/Format.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Polyline.h"

namespace Com::Velquor::Corvane {

COMPONENT(WinLineView)

void WinLineView::Draw(const List<Vec2>& worldPoints, Color color, int lineNumber, float seconds) {
    Clear();
    const SceneObject& space = line->OwnerSceneObject();
    List<Vec2> points = worldPoints.Select([&](Vec2 point) { return space.WorldToLocal(point); });
    // A line that covers only the first reels ends just behind the last of these.
    const Rect reels = space.LocalRect();
    const float beside = points.First().x - reels.min.x;
    points.Insert(0, {reels.min.x, points.First().y});
    points.Add({std::min(points.Last().x + beside, reels.max.x), points.Last().y});

    for (const auto& [tag, end] : {std::pair{startTag, points.First()}, std::pair{endTag, points.Last()}}) {
        tag->SetWorldPosition(space.LocalToWorld(end));
        tag->GetInChildren<Label>(Search::IncludeInactive)->SetText(ToText(lineNumber));
    }
    startTag->SetActive(true);
    line->SetColor(color);
    line->SetPoints(std::move(points));
    line->SetProgress(0);
    drawing = Tween::Value(0, 1, seconds, {line.Get(), &Polyline::SetProgress}).OnComplete({this, [this] { endTag->SetActive(true); }});
}

void WinLineView::Clear() {
    drawing.Kill();
    line->SetPoints({});
    startTag->SetActive(false);
    endTag->SetActive(false);
}

}
