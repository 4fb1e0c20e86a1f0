#pragma once
#include <optional>

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"

namespace Com::Velquor::Corvane {

// What lies between two scenes of a machine. It falls for a message and rises on the scene that follows, so behind it reels, frames and
// skies may change at one blow. What has won the feature flies over it and becomes the message.
class StageVeil : public BaseViewComponent {
public:
    // Empty for a screen without one.
    static Ref<StageVeil> Of(const BaseSlotsMachineView& machine);

    // A machine in view that is now told to go waits behind the veil, if its animator knows "IsBehind".
    static void KeepBehind(const Ref<Animator>& machine, bool isKept);

    // Lowers the veil. It stays down until each of these views is hidden or has let it go; the first that lets go says in how many seconds.
    void FallFor(const Ref<Component>& view);
    // The same, and for a blink nothing is seen behind it. That is when one scene takes the place of the other.
    static constexpr float ClosedTime = 0.3f;
    void CloseFor(const Ref<Component>& view);
    void LetGo(const Component& view, double inSeconds = 0);
    bool IsDown() const { return !holders.IsEmpty(); }

    // Whether the reels keep the symbols of the old win, without its lights: the feature needs them, or the base game gets them back.
    bool KeepsSymbols() const { return keepsSymbols; }

    // Notes what the next message is made of, and where that is now.
    void Gather(const SymbolViews& symbols);
    void Gather(Label& amount);
    // Coins in place of the amount, for a message that counts up to it.
    void GatherCoins(const Label& amount);
    // Call it if something has closed on them: only the picture of the first is left, for OpenIcon.
    void HideGathered();
    // Lets them meet in the middle and open as the message comes, so many seconds from now.
    void FlyToMessage(float seconds);
    // Lets the total of a message that goes shine on until the veil rises or another message comes.
    void Keep(Label& amount);
    // Like FlyToMessage, for a feature whose symbols are out of sight, or that none have won: then an icon of the machine opens.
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
        // The symbol's value, or an amount by itself.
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
    // `icon` and `coins` only lend their sprites.
    Ref<Image> face, icon, coins;
    Ref<SceneObject> air;
    Ptr<Template> flyingSymbol, flyingAmount;
    bool keepsSymbols = false;

    FIELDS(StageVeil, BaseViewComponent, cloth, curtain, emblem, face, icon, coins, air, flyingSymbol, flyingAmount, keepsSymbols)
};

}
