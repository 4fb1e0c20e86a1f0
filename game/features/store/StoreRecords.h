#pragma once
#include "engine/core/OtherMembers.h"
#include "engine/core/values/DateTime.h"
#include "engine/core/values/Decimal.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "framework/services/purchases/PurchaseRecords.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/data/vip/VIPRecords.h"

// The records of the store that client and backend exchange. The backend runs without the game, so it can't call functions that use the
// game's clock, texts or services.
namespace Com::Velquor::Corvane::Backend {

// The game's id at the app store. Outside production, the products' ids there begin with this and a dot.
inline constexpr const char* ApplicationIdentifier = "com.velquor.corvane";

// Which feature sells a product.
ENUM(StoreRewardSystemEnum, Store, Offer, DailyRewards, PiggyBank, Bundle, WheelMultiplier, ClanPiggyBank, OfferWithRaffle,
     InvitationalCode, Raid, GamePass, ChainSales)
ENUM(StoreTileTypeEnum, None, Normal, Discount, TopSeller, BestValue, New)
ENUM(StoreOfferType, None, Default, Bundle, NewPlayer, Dynamic)

// A product. The backend and other tables know it by its `Id`, the app store and sales by its `ProductId`.
struct StoreProductVO : BaseValueObject, IStoreProductVO {
    using Items = Dictionary<std::string, std::int64_t>;

    const std::string& StoreProductId() const override { return ProductId; }
    StoreProductTypeEnum ProductTypeEnum() const override;
    bool IsOnSale() const override { return IsActive; }
    float PriceInDollars() const override { return Price; }

    StoreRewardSystemEnum RewardSystemEnum() const;
    StoreTileTypeEnum TileTypeEnum() const;
    // Whether the reply to a purchase has the product's coins in `AmountRewarded`. For some kinds of products, they are among its `Rewards`
    // instead.
    bool PaysAmountRewarded() const;
    // How many coins the product brings, for the store's tile and for the backend. `MultiplierOf` returns the `multiplier`.
    std::int64_t CoinsAt(Decimal multiplier) const { return (Decimal(std::int64_t(Amount) + BonusAmount) * multiplier).ToLong(); }

    const Items& CachedRewardItems() const;
    // The items that the product brings now, without those for a holiday or a card album that isn't running.
    Items ActiveEventsRewardItems() const;
    bool HasHolidayRewards() const;

    std::string ProductId, Title;
    int Amount = 0;
    float Price = 0; // US dollars
    int DisplayOrder = 0;
    std::string Icon, TileType, ProductType, RewardSystem;
    bool IsActive = false;
    int BonusAmount = 0, AmountExtra = 0, PercentageExtra = 0;
    std::string TileTemplateId, TileColor, BannerColor, SpecialOfferAssetId;
    int SpecialOfferDisplayLimit = 0, SpecialOfferDisplayInterval = 0, SpecialOfferPayersMin = 0, SpecialOfferPayersMax = 0;
    int DailyRewardsMultiplierDurationInDays = 0;
    std::string UpSellProductId, UpSellAssetId; // the product that is offered after this one, and the popup for that
    std::string BundledProductIds, BundledShortTitle, BundledShortDescription, BundledPurchaseTitle;
    std::string RewardItems; // such as "Gems~5&GoldKey~1"
    std::int64_t VIPPoints = 0;

    mutable std::optional<Items> cachedRewardItems;

    FIELDS(StoreProductVO, BaseValueObject, ProductId, Title, Amount, Price, DisplayOrder, Icon, TileType, ProductType, RewardSystem,
           IsActive, BonusAmount, AmountExtra, PercentageExtra, TileTemplateId, TileColor, BannerColor, SpecialOfferAssetId,
           SpecialOfferDisplayLimit, SpecialOfferDisplayInterval, SpecialOfferPayersMin, SpecialOfferPayersMax,
           DailyRewardsMultiplierDurationInDays, UpSellProductId, UpSellAssetId, BundledProductIds, BundledShortTitle,
           BundledShortDescription, BundledPurchaseTitle, RewardItems, VIPPoints)
};

// An offer in the configuration. The backend decides which players get it.
struct StoreOfferVO : BaseValueObject {
    StoreOfferType OfferTypeEnum() const;

    std::string OfferType;
    bool IsActive = false;
    std::string AssetId, Product1, Product2, Product3, Product1AssetId, Product2AssetId, Product3AssetId, DynamicPriceSelectorGroup;
    std::int64_t PlayerAgeMin = 0, PlayerAgeMax = 0; // seconds since the player's account was created
    std::int64_t StartTime = 0, EndTime = 0;         // Unix seconds; 0 for none
    int PayerMin = 0, PayerMax = 0, DisplayInterVal = 0, DisplayWeight = 0, Priority = 0;
    bool ExcludeDuringEvent = false, IsEventOffer = false, AlwaysShow = false;
    std::string InboxTemplateId;
    std::int64_t RaffleSeedAmount = 0, RafflePrizeAmount = 0;

    FIELDS(StoreOfferVO, BaseValueObject, OfferType, IsActive, AssetId, Product1, Product2, Product3, Product1AssetId, Product2AssetId,
           Product3AssetId, DynamicPriceSelectorGroup, PlayerAgeMin, PlayerAgeMax, StartTime, EndTime, PayerMin, PayerMax, DisplayInterVal,
           DisplayWeight, Priority, ExcludeDuringEvent, IsEventOffer, AlwaysShow, InboxTemplateId, RaffleSeedAmount, RafflePrizeAmount)
};

// An offer that the player has now.
struct StoreOfferTO {
    Backend::StoreOfferType StoreOfferType() const;
    int ItemWeight() const { return DisplayWeight; }
    int IndexedItemWeight(int index) const;
    // Whether `EndTime` has passed. Also true for an offer without an end, unlike `OfferSchedule::HasEnded`.
    bool HasEnded() const;
    // Whether the offer's row, its popup and its products exist. Logs a warning about the first that doesn't.
    bool CheckValidData() const;

    std::string OfferId, OfferType, AssetId;
    std::string Product1Id, Product2Id, Product3Id, Product1AssetId, Product2AssetId, Product3AssetId;
    std::int64_t StartTime = 0, EndTime = 0;         // Unix seconds; 0 for none
    std::int64_t PlayerAgeMin = 0, PlayerAgeMax = 0; // seconds since the player's account was created
    int DisplayInterVal = 0;                         // minutes until the lobby may show the offer again
    int DisplayWeight = 0, Priority = 0;
    bool ExcludeDuringEvent = false, IsEventOffer = false, AlwaysShow = false;
    std::string InboxTemplateId;
    std::int64_t RaffleSeedAmount = 0, RafflePrizeAmount = 0;

    FIELDS(StoreOfferTO, void, OfferId, OfferType, AssetId, Product1Id, Product2Id, Product3Id, Product1AssetId, Product2AssetId,
           Product3AssetId, StartTime, EndTime, PlayerAgeMin, PlayerAgeMax, DisplayInterVal, DisplayWeight, Priority, ExcludeDuringEvent,
           IsEventOffer, AlwaysShow, InboxTemplateId, RaffleSeedAmount, RafflePrizeAmount)
};

struct StoreSaleProductTO {
    static constexpr const char *NormalStore = "NormalStore", *NonPayer = "NonPayer";

    bool IsNormal() const { return SaleId == NormalStore; }
    DateTime SaleEndDateTime() const;
    bool IsActive() const;
    std::string GetLocalizedTitle() const;
    std::string GetLocalizedDescription() const;
    std::string GetLocalizedStickerText() const;

    std::string ProductId; // the id at the app store
    int Multiplier = 0;
    std::int64_t SaleEndTime = 0; // Unix milliseconds; 0 for none
    std::string SaleId;
    bool ShowFPWheelSpin = false;

    FIELDS(StoreSaleProductTO, void, ProductId, Multiplier, SaleEndTime, SaleId, ShowFPWheelSpin)
};

// By how much `sale` multiplies the product's coins, or 1 if the product isn't part of it. A sale that has just ended still counts, as the
// player may still see it in the store.
int SaleMultiplierOf(const StoreProductVO& product, const List<Ptr<StoreSaleProductTO>>& sale);
// Adds the VIP bonus to the sale's multiplier, if the product belongs to the store's own window: a sale of 2 and a bonus of 25 percent make
// 2.25.
Decimal MultiplierOf(const StoreProductVO& product, int saleMultiplier, int vipPercent);

// A wedge of a wheel that multiplies the coins of a purchase. Its id is "WheelEntry_" and its place on the wheel, counted from 0.
struct MultiplierWedgeVO : BaseValueObject {
    int Multiplier = 0, Rotation = 0;
    std::string Color;
    bool IsJackpot = false;

    FIELDS(MultiplierWedgeVO, BaseValueObject, Multiplier, Rotation, Color, IsJackpot)
};

struct UpsellWheelVO : MultiplierWedgeVO {
    FIELDS(UpsellWheelVO, MultiplierWedgeVO)
};

// A wedge of the wheel that a first purchase brings.
struct FPBWheelVO : MultiplierWedgeVO {
    FIELDS(FPBWheelVO, MultiplierWedgeVO)
};

// What the player gets in addition to the product at one step of an `OfferUpSell`: more coins, and perhaps a spin of a wheel.
struct OfferUpSellReward {
    std::int64_t CoinsFor(const StoreProductVO& product) const;

    std::int64_t Percentage = 0; // by how many percent the player gets more coins than the product usually has
    bool HasWheelSpin = false;

    FIELDS(OfferUpSellReward, void, Percentage, HasWheelSpin)
};

// A chain of purchases: when the player has bought one of these products, he can buy it again at once, and gets more coins each time. Step
// 0 is the first purchase.
struct OfferUpSell {
    // True from the start to the end, including these exact times.
    bool IsActive() const;

    std::string OfferUpSellId;
    List<std::string> ProductIds;                      // the ids that the products have at the app store
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0; // Unix seconds
    List<Ptr<OfferUpSellReward>> Rewards;

    FIELDS(OfferUpSell, void, OfferUpSellId, ProductIds, StartTimeStamp, EndTimeStamp, Rewards)
};

struct OfferUpSellConfig {
    List<Ptr<Backend::OfferUpSell>> OfferUpSell;

    FIELDS(OfferUpSellConfig, void, OfferUpSell)
};

// What the reply to a purchase says about its chain of purchases (`OfferUpSell`): which step comes next, and what the wheel has won if this
// step brought a spin.
struct OfferUpSellResponseParams {
    std::string ToString() const;

    std::int64_t OfferUpSellSpinMultiplier = 0, OfferUpSellBaseCoinAmount = 0, OfferUpsellSpinBonusAmount = 0;
    int PurchaseCounter = 0; // the next step of the chain of purchases, or 0 if there is none

    FIELDS(OfferUpSellResponseParams, void, OfferUpSellSpinMultiplier, OfferUpSellBaseCoinAmount, OfferUpsellSpinBonusAmount,
           PurchaseCounter)
};

// The player's last purchase. It decides what the store may offer him next: the same product with more coins, at the step `UpsellStep` of
// an `OfferUpSell` (0 for none), or a wheel that multiplies `Coins`.
struct LastPurchase {
    std::string ProductId;
    std::int64_t Coins = 0;
    int UpsellStep = 0;

    FIELDS(LastPurchase, void, ProductId, Coins, UpsellStep)
};

// What the player was shown when he ordered a product. The receipt includes this, so that he gets the same even if the payment is approved
// days later. The development backend believes it. A public one must not, as a changed client can write anything.
struct ShownTerms {
    int SaleMultiplier = 1, VipPercent = 0;
    LastPurchase Last;
    // The coins in the piggy bank that the player breaks. If it is the bank that he shares with his clan, he also gets a chest with
    // `ChestCoins`.
    std::int64_t BankCoins = 0, ChestCoins = 0;

    FIELDS(ShownTerms, void, SaleMultiplier, VipPercent, Last, BankCoins, ChestCoins)
};

// The player's offers and sales, and his latest purchases. It comes with his data, and also with the reply to a purchase, from which the
// client takes only the offers, the sales and `LastPurchase`.
struct StoreSlice {
    List<Ptr<StoreOfferTO>> StoreOffers;
    List<Ptr<StoreSaleProductTO>> StoreSale;
    Ptr<Backend::OfferUpSellConfig> OfferUpSellConfig;
    std::string RecentTransactions;
    Backend::LastPurchase LastPurchase;

    FIELDS(StoreSlice, void, StoreOffers, StoreSale, OfferUpSellConfig, RecentTransactions, LastPurchase)
};

struct PurchaseStoreProductServiceResponse : BaseServiceResponse {
    Ptr<PlayerStatsTO> PlayerTO;     // after the purchase
    std::string ProductId;           // the product's `Id`, and not what `StoreProductVO` calls `ProductId`
    std::int64_t AmountRewarded = 0; // the coins of the purchase, with what a bonus wheel has added
    List<Ptr<StorageItemSTO>> Rewards;
    Ptr<Backend::VIPStatusTO> VIPStatusTO;
    int StoreMultiplier = 0; // how many times as many coins the sale has brought; 1 without a sale
    bool IsFirstPurchase = false;
    std::string UpsellWheelId, FPBWheelId;
    Ptr<Backend::OfferUpSellResponseParams> OfferUpSellResponseParams;
    OtherMembers Slices; // records of other features, which get them in `FeatureState::TakePurchaseReply`

    FIELDS(PurchaseStoreProductServiceResponse, BaseServiceResponse, PlayerTO, ProductId, AmountRewarded, Rewards, VIPStatusTO,
           StoreMultiplier, IsFirstPurchase, UpsellWheelId, FPBWheelId, OfferUpSellResponseParams, Slices)
};

// Only the backend reads the two tables below.

// A sale, in which some products bring `Multiplier` times as many coins. Players who have never bought coins always get the sale
// "NonPayer". For all others, the other sales take turns.
struct StoreSaleVO : BaseValueObject {
    int Multiplier = 0;
    List<std::string> ProductIds;

    FIELDS(StoreSaleVO, BaseValueObject, Multiplier, ProductIds)
};

struct OfferUpSellVO : BaseValueObject {
    List<std::string> ProductIds;
    List<Ptr<OfferUpSellReward>> Rewards;

    FIELDS(OfferUpSellVO, BaseValueObject, ProductIds, Rewards)
};

}
