#pragma once
#include "engine/animation/Tween.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/pooling/IPoolObject.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// A card on the table. It sends an event when it has landed and when it has turned, and the table waits for both before it goes on.
class PlayingCardView : public BaseViewComponent, public IPoolObject {
public:
    void Populate(Ref<Card> card);
    // The card that this view shows. Null while the view is in the pool.
    const Ref<Card>& OwnerCard() const { return ownerCard; }
    bool IsSpawnedAndFlipped() const { return isSpawnedAndFlipped; }

    // Shows the card's face if it is face up, and otherwise its back.
    void UpdateCardFace();
    void UpdateCardRankAndSuit() { LoadCardSuitAndRank(); }
    // Deals the card into `parent`. With `isResume` it lies there at once, without events. A card that is already face up only changes its
    // place.
    void AddToView(const Ref<SceneObject>& parent, bool isResume);
    // Returns the view to the pool.
    void RemoveFromView();
    // Lifts the card for a moment, as the dealer looks at the hidden card. Calls `onComplete` when it lies down again.
    void ShowCheckCardAnimation(Delegate<void()> onComplete);

    // Where the card is seen at this moment, in world coordinates. While it glides, that isn't yet its place in the hand.
    Vec2 SeenAt() const { return body->WorldPosition(); }
    void GlideFrom(Vec2 worldPosition);

    void OnTakenFromPool() override;
    void OnReturnedToPool() override;
    void Destroy() override { Base::Destroy(); }

protected:
    bool IsValidComponent() override;

private:
    void LoadCardSuitAndRank();
    void AnimOnCardSpawnComplete();
    void AnimOnCardFlipComplete();

    Ref<Card> ownerCard;
    bool isSpawnedAndFlipped = false;
    Tween glide;

    Ref<Animator> stateAnimator;
    Ref<SceneObject> body, pips; // `courtImage` replaces `pips` on a jack, queen or king
    Ref<Image> cardFaceImg, cardBackImg, courtImage;
    List<Ref<Image>> suitImages;
    List<Ref<Label>> rankTexts;

    CALLS(PlayingCardView, AnimOnCardSpawnComplete, AnimOnCardFlipComplete)
    FIELDS(PlayingCardView, BaseViewComponent, stateAnimator, body, pips, cardFaceImg, cardBackImg, courtImage, suitImages, rankTexts)
};

class PlayingCardEvent : public BaseGameEvent {
public:
    static constexpr const char* OnCardSpawnAnimationDone = "PlayingCardEvent.OnCardSpawnAnimationDone";
    static constexpr const char* OnCardFlipAnimationDone = "PlayingCardEvent.OnCardFlipAnimationDone";

    PlayingCardEvent(std::string_view eventType, Ref<PlayingCardView> cardView) : BaseGameEvent(eventType), CardView(std::move(cardView)) {}

    Ref<PlayingCardView> CardView;
};

}
