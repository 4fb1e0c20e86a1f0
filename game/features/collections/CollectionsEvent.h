#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/features/collections/CollectionsContract.h"

namespace Com::Velquor::Corvane {

// Sent when something has changed in a season of the card albums. Each type of event sets only some of the fields.
struct CollectionsEvent : BaseGameEvent {
    using Cards = List<Ptr<CollectionCardVO>>;

    CollectionsEvent(Ptr<PlayerCardCollectionsTO> record, Ptr<PlayerCardCollectionsTO> previous)
        : BaseGameEvent(CollectionsEvents::CardCollectionTOUpdated), PlayerTO(std::move(record)), Previous(std::move(previous)) {}
    CollectionsEvent(std::string chestId, Cards newCards, Cards ownedCards)
        : BaseGameEvent(CollectionsEvents::CardsCollected), ClaimedChestId(std::move(chestId)), NewCards(std::move(newCards)),
          OwnedCards(std::move(ownedCards)) {}
    explicit CollectionsEvent(Ptr<LootBoxRewardTO> loot)
        : BaseGameEvent(CollectionsEvents::StarsExchanged), ResponseObjectLootBoxRewardTO(std::move(loot)) {}
    // Reports the prize for a complete book or season, which the player has claimed.
    CollectionsEvent(Ptr<CardCollectionBookVO> book, Ptr<CardCollectionSeasonVO> season, Ptr<CardCollectionRewardTO> reward)
        : BaseGameEvent(CollectionsEvents::CollectionReward), collectionBookVO(std::move(book)), collectionSeasonVO(std::move(season)),
          ResponseObjectCardCollectionRewardTO(std::move(reward)) {}

    Ptr<PlayerCardCollectionsTO> PlayerTO, Previous;
    std::string ClaimedChestId;
    Cards NewCards, OwnedCards;
    Ptr<LootBoxRewardTO> ResponseObjectLootBoxRewardTO;
    Ptr<CardCollectionBookVO> collectionBookVO;
    Ptr<CardCollectionSeasonVO> collectionSeasonVO;
    Ptr<CardCollectionRewardTO> ResponseObjectCardCollectionRewardTO;
};

}
