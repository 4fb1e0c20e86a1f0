/*
 * Shows the magnifying glasses over the reels, each with a count of coins. After a spin, Update
 * walks the glasses that are present to their new cells, spawns one for each position in the
 * waiting column, and fades out those that are no longer listed. Rebuild instead replaces the
 * whole set without movement. A win runs as a chain of callbacks: PlayWin starts the trail,
 * LandMultiplier raises the count, and PlaySymbol animates glass and clue and then calls done.
 * Glasses are matched to positions by id.
 */
#include "game/machines/meters/SleuthSpin/SleuthSpinGlasses.h"

#include "engine/ui/graphics/CanvasGroup.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/meters/SleuthSpin/SleuthSpinSettings.h"

namespace Com::Velquor::Corvane::SleuthSpin {

COMPONENT(SleuthSpinMagnifyingGlassView)
COMPONENT(SleuthSpinGlassesView)

namespace {

constexpr float WalkSeconds = 1, FadeSeconds = 0.25f;
// The multiplier's rise and its stay start together. It begins to shrink 1.5 seconds after it has
// appeared and is gone after 1.75. The count, which takes 1 second, has ended by then.
constexpr float MultiplierRise = 40, MultiplierRiseSeconds = 0.7f, MultiplierStaySeconds = 1.5f, MultiplierLeaveSeconds = 0.25f;
constexpr float CountSeconds = 1;
constexpr float MiddleOfReels = 2.5f;
constexpr int BottomRow = 2;

}

// Must run before Place, which reads the position that is stored here.
void SleuthSpinMagnifyingGlassView::Take(const Position& newPosition, std::int64_t newValue) {
    position = newPosition;
    value.Bind(valueText, CountForm::Short);
    value.Set(newValue);
}

// The glass's position over its cell, measured from the middle of the reels' lower edge.
Vec2 SleuthSpinMagnifyingGlassView::Place() const {
    // Offsets are in units of the glass's own size, so that size has to match a cell. Col 0, row 2
    // gives 2.5 widths to the left at height 0. The waiting column 5 gives 2.5 widths to the
    // right, and row 0 lies two heights up.
    return OwnerSceneObject().LocalRect().Size() * Vec2{float(position.Col) - MiddleOfReels, float(BottomRow - position.Row)};
}

void SleuthSpinMagnifyingGlassView::Spawn(const Position& newPosition, std::int64_t newValue) {
    Take(newPosition, newValue);
    OwnerSceneObject().SetAnchoredPosition(Place());
    skeleton->Play("Attention");
    // The multiplier and the trail stay hidden until PlayWin needs them.
    multiplierText->OwnerSceneObject().SetActive(false);
    trailSkeleton->Hide();
}

void SleuthSpinMagnifyingGlassView::MoveToPosition(const Position& newPosition, std::int64_t newValue) {
    Take(newPosition, newValue);
    skeleton->Play("Move_1");
    // Ends a walk that may still be running, as two tweens would otherwise pull the same object to
    // different cells.
    walk.Kill();
    walk = Tween::MoveAnchored(&OwnerSceneObject(), Place(), WalkSeconds);
}

void SleuthSpinMagnifyingGlassView::Despawn() {
    // The object outlives this call by the length of the fade and is destroyed when the fade ends.
    Tween::Fade(canvasGroup, 0, FadeSeconds).OnComplete({this, [this] { OwnerSceneObject().Destroy(); }});
}

void SleuthSpinMagnifyingGlassView::HideValue() { valueText->OwnerSceneObject().SetActive(false); }

void SleuthSpinMagnifyingGlassView::PlayWin(std::int64_t multiplier, Ref<BaseReelSymbolComponent> symbol, Delegate<void()> done) {
    // Binds symbol and done into one step, so that the way with a multiplier and the way without
    // one end alike.
    const Delegate<void()> playSymbol{this, [=, this] { PlaySymbol(symbol, done); }};
    // A multiplier of 0 or 1 has nothing to show: no trail, and the count stays as it is.
    if (multiplier < 2) return playSymbol();
    AudioUtils::PlayAudioClip(GameSettings().SleuthSpinTrailInitAudioId());
    trailSkeleton->Show();
    trailSkeleton->Play("TrailInitiation", {}, {this, [=, this] { LandMultiplier(multiplier, playSymbol); }});
}

void SleuthSpinMagnifyingGlassView::LandMultiplier(std::int64_t multiplier, const Delegate<void()>& next) {
    AudioUtils::PlayAudioClip(GameSettings().SleuthSpinTrailLandAudioId());
    trailSkeleton->Hide();
    SceneObject& badge = multiplierText->OwnerSceneObject();
    multiplierText->SetText(Format("{0}X", multiplier));
    badge.SetActive(true);
    Tween::MoveAnchoredY(&badge, badge.AnchoredPosition().y + MultiplierRise, MultiplierRiseSeconds);
    // The chain goes on only when the multiplier has shrunk away, so the symbol's animation
    // doesn't overlap it.
    Tween::Scale(&badge, 0, MultiplierLeaveSeconds).Delay(MultiplierStaySeconds).OnComplete(next);
    // Counts up from the value on show: 500 coins with multiplier 3 run up to 1500. The saturating
    // product keeps a huge value from wrapping around.
    value.CountTo(Saturate::Multiply(value.Shown(), multiplier), CountSeconds);
}

void SleuthSpinMagnifyingGlassView::PlaySymbol(Ref<BaseReelSymbolComponent> symbol, Delegate<void()> done) {
    AudioUtils::PlayAudioClip(GameSettings().SleuthSpinFP1AudioId());
    if (symbol) symbol->ToggleAnimation(true);
    // Captures by value, since PlaySymbol has long returned when the animation ends.
    const auto end = [=, this] {
        skeleton->ClearCurrentOnAnimationCompleteCallback();
        if (symbol) symbol->ToggleAnimation(false);
        done();
    };
    skeleton->Play("Win", {}, {this, end});
}

void SleuthSpinGlassesView::Spawn(const Position& position, const Worth& worth) {
    const auto glass = magnifyingGlassViewTemplate->Instantiate<SleuthSpinMagnifyingGlassView>(&OwnerSceneObject());
    glass->Spawn(position, worth(position));
    magnifyingGlassViews.Add(glass);
}

void SleuthSpinGlassesView::Rebuild(const List<Position>& positions, const Worth& worth) {
    // The exchange empties the member list first, so the spawns below fill a fresh one. The old
    // glasses vanish at once, without the fade of Despawn.
    for (const auto& glass : std::exchange(magnifyingGlassViews, {})) glass->OwnerSceneObject().Destroy();
    for (const Position& position : positions)
        if (!position.IsWin) Spawn(position, worth);
}

void SleuthSpinGlassesView::Update(const List<Position>& positions, const Worth& worth) {
    // A position in the waiting column makes a new glass. For one in another column whose id finds
    // no glass, nothing happens.
    for (const Position& position : positions)
        if (position.Col == Position::WaitingCol) Spawn(position, worth);
        else if (const auto glass = GetMagnifyingGlass(position.Id)) glass->MoveToPosition(position, worth(position));
    // Runs after the loop. The glasses just spawned carry ids from the list, so they stay.
    RemoveWhere([&](const auto& glass) { return !positions.Any([&](const Position& position) { return position.Id == glass.Id(); }); });
    // One sound for the whole move, however many glasses walk.
    if (!positions.IsEmpty()) AudioUtils::PlayAudioClip(GameSettings().SleuthSpinMagnifierMoveAudioId());
}

void SleuthSpinGlassesView::RemoveWinners() {
    RemoveWhere([](const auto& glass) { return glass.IsWin(); });
}

void SleuthSpinGlassesView::Clear() {
    RemoveWhere([](const auto&) { return true; });
}

void SleuthSpinGlassesView::RemoveWhere(const std::function<bool(const SleuthSpinMagnifyingGlassView&)>& leaves) {
    for (const auto& glass : magnifyingGlassViews.Where([&](const auto& glass) { return leaves(*glass); })) {
        // Leaves the list before it fades, so that a lookup by id or a later Update no longer
        // meets a glass that is on its way out.
        magnifyingGlassViews.Remove(glass);
        glass->Despawn();
    }
}

Ref<SleuthSpinMagnifyingGlassView> SleuthSpinGlassesView::GetMagnifyingGlass(std::string_view id) const {
    return magnifyingGlassViews.Find([&](const auto& glass) { return glass->Id() == id; });
}

}
