#pragma once
#include <optional>

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// Darkens a machine while a message is shown, so that reels, frames and background can change behind it. The symbols that have won a
// feature fly over the veil and become the message.
class StageVeil : public BaseViewComponent {
public:
    // Returns the veil that darkens this machine while a message is shown. Null if the machine has none.
    static Ref<StageVeil> Of(const BaseSlotsMachineView& machine);

    // Sets whether the reels and their frame, which the animator `machine` moves, stay visible behind the veil. If they are hidden now,
    // they stay hidden. Does nothing if the animator has no bool "IsBehind".
    static void KeepBehind(const Ref<Animator>& machine, bool isKept);

    // Lowers the veil. It stays down until each view that has called this is hidden, or has called LetGo.
    void FallFor(const Ref<Component>& view);
    // Like FallFor, but also closes the veil completely for a moment. After ClosedTime seconds nothing is seen behind it, and the scene can
    // change.
    static constexpr float ClosedTime = 0.3f;
    void CloseFor(const Ref<Component>& view);
    void LetGo(const Component& view, double inSeconds = 0);
    bool IsDown() const { return !holders.IsEmpty(); }

    // Whether the symbols of the last spin stay on the reels when a feature starts. Usually the reels then show other symbols. A machine's
    // template sets this if its feature begins with the symbols that have won it.
    bool KeepsSymbols() const { return keepsSymbols; }

    // Remembers the symbols, or the amount, that will fly to the next message.
    void Gather(const SymbolViews& symbols);
    void Gather(Label& amount);
    // Like `Gather`, but coins fly to the next message instead of the amount. Use this if the message counts up to the amount, as a flying
    // number would show it too early.
    void GatherCoins(const Label& amount);
    // Call this if something now covers the symbols that were given to `Gather`. They then don't fly to the message: a picture of the first
    // one appears where the message will be.
    void HideGathered();
    // Lets the symbols, the amount or the coins that were gathered fly to the middle of the screen, where the message appears after
    // `seconds`.
    void FlyToMessage(float seconds);
    // Call this when a message that shows a total closes. The total then stays on the screen until the veil rises or another message
    // appears.
    void Keep(Label& amount);
    // Like `Keep`, but for a feature that is part of another one: the total flies to `winMeter`, which shows it from then on.
    void Carry(Label& amount, Label& winMeter);
    // If no symbols fly to the message, as none were gathered or something covers them, shows an icon in their place.
    void OpenIcon(float seconds);

protected:
    void OnDisable() override { Clear(); }

private:
    struct Holder {
        Ref<Component> view;
        std::optional<double> secondsLeft;
    };
    struct Waiting {
        Vec2 place;
        float height;
        Ref<BaseReelSymbolComponent> onReel;
        Ptr<Sprite> symbol;
        // The text that flies to the message: the value on the symbol or, if no symbol flies, an amount.
        std::string amount;
        Ptr<TextStyle> style;
    };

    void OnUpdate() override;
    static Waiting PlaceOf(const SceneObject& object);
    static Waiting PlaceOf(Label& amount);
    Ref<SceneObject> AddLikeness(const Waiting& of);
    void TakeOff(Waiting& one);
    void Meet();
    void ShowEmblem(const Ptr<Sprite>& sprite);
    void Open();
    void OpenTotal();
    void Clear();

    List<Holder> holders;
    List<Waiting> waiting;
    Ptr<Sprite> hidden;
    List<Ref<SceneObject>> likenesses;
    SymbolViews gone;
    Sequence flight;
    bool isTotalKept = false;

    Ref<Animator> cloth, curtain, emblem;
    // `icon` and `coins` are never shown themselves. They only hold the sprites that `OpenIcon` and `GatherCoins` show.
    Ref<Image> face, icon, coins;
    Ref<SceneObject> air;
    Ptr<Template> flyingSymbol, flyingAmount;
    bool keepsSymbols = false;

    FIELDS(StageVeil, BaseViewComponent, cloth, curtain, emblem, face, icon, coins, air, flyingSymbol, flyingAmount, keepsSymbols)
};

}
