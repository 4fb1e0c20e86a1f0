#pragma once
#include "engine/animation/Tween.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"
#include "rules/slots/Cell.h"

namespace Com::Velquor::Corvane {

// The symbols that stay in place over a reel while it turns, such as sticky and walking wilds. They come from the reels' pools and stay
// until the machine releases them.
class Layer : public Object {
public:
    static constexpr float WalkSeconds = 0.4f;

    explicit Layer(BaseReelView& reel) : reel(reel) {}

    // Puts the symbol `id` over each of these cells that is on this reel.
    void Stick(const List<Rules::Cell>& cells, std::string_view id);
    // Covers the row with that symbol. A cover that already shows it stays as it is. Null for a row outside the window.
    Ref<BaseReelSymbolComponent> Stick(int row, std::string_view id);
    // The symbol that covers this row; null if none does.
    Ref<BaseReelSymbolComponent> At(int row) const;
    // The symbols that cover this reel, from the top.
    const SymbolViews& Views() const { return views; }
    bool IsEmpty() const { return views.IsEmpty(); }

    // Lets all covers slide down by `rows`, or up if it is negative. `At` finds them in their new rows at once. Covers that leave the
    // window are released.
    void Walk(int rows, Delegate<void()> done = {}, float seconds = WalkSeconds);
    // Sets a trigger on the animator of each cover.
    void Animate(std::string_view name);
    void Release(int row);
    void Release();
    // Lets the covers roll out of view together with the turning reel, in place of the symbols below them. Call it as a spin starts.
    void TurnAway();

private:
    void EndWalk();

    BaseReelView& reel;
    SymbolViews views, leaving;
    Tween walk;
    Delegate<void()> onWalked;
};

}
