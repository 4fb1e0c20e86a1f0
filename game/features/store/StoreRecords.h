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

// What client and backend both know of the store. The members that ask the clock, the texts or a service are the client's alone.
namespace Com::Velquor::Corvane::Backend {

// The game's name at the app store. Outside production, it and a point stand before each product's id there.
inline constexpr const char* ApplicationIdentifier = "com.velquor.corvane";

// Which feature sells a product.
ENUM(StoreRewardSystemEnum, Store, Offer, DailyRewards, PiggyBank, Bundle, WheelMultiplier, ClanPiggyBank, OfferWithRaffle,
     InvitationalCode, Raid, GamePass, ChainSales)
ENUM(StoreTileTypeEnum, None, Normal, Discount, TopSeller, BestValue, New)
ENUM(StoreOfferType, None, Default, Bundle, NewPlayer, Dynamic)

// Something that can be bought. `Id` is what the backend and other rows call it, `ProductId` what the app store and the sales do.
struct StoreProductVO : BaseValueObject, IStoreProductVO {
    using Items = Dictionary<std::string, std::int64_t>;

    const std::string& StoreProductId() const override { return ProductId; }
    StoreProductTypeEnum ProductTypeEnum() const override;
    bool IsOnSale() const override { return IsActive; }
    float PriceInDollars() const override { return Price; }

    StoreRewardSystemEnum RewardSystemEnum() const;
    StoreTileTypeEnum TileTypeEnum() const;
    // The others bring their coins among the reply's `Rewards`.
    bool PaysAmountRewarded() const;
    // What a tile shows at that multiplier, and what it then pays.
    std::int64_t CoinsAt(Decimal multiplier) const { return (Decimal(std::int64_t(Amount) + BonusAmount) * multiplier).ToLong(); }

    const Items& CachedRewardItems() const;
    // The reward items for which a running holiday or season has a use. The first answer holds for the row's life, or until the next
    // holiday.
    const Items& ActiveEventsRewardItems() const;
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
    std::string UpSellProductId, UpSellAssetId; // what is offered after this one, and in which popup
    std::string BundledProductIds, BundledShortTitle, BundledShortDescription, BundledPurchaseTitle;
    std::string RewardItems; // "Gems~5&GoldKey~1"
    std::int64_t VIPPoints = 0;

    mutable std::optional<Items> cachedRewardItems, activeEventsRewardItems;
    mutable std::string holidayOfAnswer;

    FIELDS(StoreProductVO, BaseValueObject, ProductId, Title, Amount, Price, DisplayOrder, Icon, TileType, ProductType, RewardSystem,
           IsActive, BonusAmount, AmountExtra, PercentageExtra, TileTemplateId, TileColor, BannerColor, SpecialOfferAssetId,
           SpecialOfferDisplayLimit, SpecialOfferDisplayInterval, SpecialOfferPayersMin, SpecialOfferPayersMax,
           DailyRewardsMultiplierDurationInDays, UpSellProductId, UpSellAssetId, BundledProductIds, BundledShortTitle,
           BundledShortDescription, BundledPurchaseTitle, RewardItems, VIPPoints)
};

// An offer as it is configured. The backend decides who gets it.
struct StoreOfferVO : BaseValueObject {
    StoreOfferType OfferTypeEnum() const;

    std::string OfferType;
    bool IsActive = false;
    std::string AssetId, Product1, Product2, Product3, Product1AssetId, Product2AssetId, Product3AssetId, DynamicPriceSelectorGroup;
    std::int64_t PlayerAgeMin = 0, PlayerAgeMax = 0; // seconds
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
    // An end of 0 lies in the past here; the choice of offers has its own test.
    bool HasEnded() const;
    // Whether its row, its popup and its products exist. Warns of the first that does not.
    bool CheckValidData() const;

    std::string OfferId, OfferType, AssetId;
    std::string Product1Id, Product2Id, Product3Id, Product1AssetId, Product2AssetId, Product3AssetId;
    std::int64_t StartTime = 0, EndTime = 0;         // Unix seconds; 0 for none
    std::int64_t PlayerAgeMin = 0, PlayerAgeMax = 0; // seconds
    int DisplayInterVal = 0;                         // minutes
    int DisplayWeight = 0, Priority = 0;
    bool ExcludeDuringEvent = false, IsEventOffer = false, AlwaysShow = false;
    std::string InboxTemplateId;
    std::int64_t RaffleSeedAmount = 0, RafflePrizeAmount = 0;

    FIELDS(StoreOfferTO, void, OfferId, OfferType, AssetId, Product1Id, Product2Id, Product3Id, Product1AssetId, Product2AssetId,
           Product3AssetId, StartTime, EndTime, PlayerAgeMin, PlayerAgeMax, DisplayInterVal, DisplayWeight, Priority, ExcludeDuringEvent,
           IsEventOffer, AlwaysShow, InboxTemplateId, RaffleSeedAmount, RafflePrizeAmount)
};

// One product in one sale.
struct StoreSaleProductTO {
    static constexpr const char *NormalStore = "NormalStore", *NonPayer = "NonPayer";

    bool IsNormal() const { return SaleId == NormalStore; }
    DateTime SaleEndDateTime() const;
    bool IsActive() const;
    std::string GetLocalizedTitle() const;
    std::string GetLocalizedDescription() const;
    std::string GetLocalizedStickerText() const;

    std::string ProductId; // the app store's
    int Multiplier = 0;
    std::int64_t SaleEndTime = 0; // Unix milliseconds; 0 for none
    std::string SaleId;
    bool ShowFPWheelSpin = false;

    FIELDS(StoreSaleProductTO, void, ProductId, Multiplier, SaleEndTime, SaleId, ShowFPWheelSpin)
};

// The multiplier of the product's first entry, whether or not that has ended; 1 without an entry.
int SaleMultiplierOf(const StoreProductVO& product, const List<Ptr<StoreSaleProductTO>>& sale);
// For a product of the store's own the VIP's bonus comes on top: a sale of 2 and 25 percent make 2.25.
Decimal MultiplierOf(const StoreProductVO& product, int saleMultiplier, int vipPercent);

// A wedge of a wheel that multiplies a purchase. Its id is "WheelEntry_" and its place.
struct MultiplierWedgeVO : BaseValueObject {
    int Multiplier = 0, Rotation = 0;
    std::string Color;
    bool IsJackpot = false;

    FIELDS(MultiplierWedgeVO, BaseValueObject, Multiplier, Rotation, Color, IsJackpot)
};

struct UpsellWheelVO : MultiplierWedgeVO {
    FIELDS(UpsellWheelVO, MultiplierWedgeVO)
};

// A wedge of the first purchase's bonus wheel.
struct FPBWheelVO : MultiplierWedgeVO {
    FIELDS(FPBWheelVO, MultiplierWedgeVO)
};

// One step of a chain of purchases of the same product.
struct OfferUpSellReward {
    std::int64_t CoinsFor(const StoreProductVO& product) const;

    std::int64_t Percentage = 0; // of extra coins
    bool HasWheelSpin = false;

    FIELDS(OfferUpSellReward, void, Percentage, HasWheelSpin)
};

// A campaign in which buying a product again at once pays more each time. Its first step is the ordinary purchase.
struct OfferUpSell {
    // Both ends belong to it.
    bool IsActive() const;

    std::string OfferUpSellId;
    List<std::string> ProductIds;                      // the app store's
    std::int64_t StartTimeStamp = 0, EndTimeStamp = 0; // Unix seconds
    List<Ptr<OfferUpSellReward>> Rewards;

    FIELDS(OfferUpSell, void, OfferUpSellId, ProductIds, StartTimeStamp, EndTimeStamp, Rewards)
};

struct OfferUpSellConfig {
    List<Ptr<Backend::OfferUpSell>> OfferUpSell;

    FIELDS(OfferUpSellConfig, void, OfferUpSell)
};

// Where a purchase has left the player in his chain, and what its wheel has won.
struct OfferUpSellResponseParams {
    std::string ToString() const;

    std::int64_t OfferUpSellSpinMultiplier = 0, OfferUpSellBaseCoinAmount = 0, OfferUpsellSpinBonusAmount = 0;
    int PurchaseCounter = 0; // the step to offer next; 0 for none

    FIELDS(OfferUpSellResponseParams, void, OfferUpSellSpinMultiplier, OfferUpSellBaseCoinAmount, OfferUpsellSpinBonusAmount,
           PurchaseCounter)
};

// What the latest purchase offers for the next: a step of its chain, or a wheel that multiplies its coins.
struct LastPurchase {
    std::string ProductId;
    std::int64_t Coins = 0;
    int UpsellStep = 0;

    FIELDS(LastPurchase, void, ProductId, Coins, UpsellStep)
};

// What the player is shown when he orders a product. It travels with the receipt: he gets just that, however late his payment is approved.
struct ShownTerms {
    int SaleMultiplier = 1, VipPercent = 0;
    LastPurchase Last;
    std::int64_t BankCoins = 0, ChestCoins = 0; // of the piggy bank that the product breaks, his own or his clan's

    FIELDS(ShownTerms, void, SaleMultiplier, VipPercent, Last, BankCoins, ChestCoins)
};

// Part of the player's payload, and of the reply to a purchase, which replaces all but the campaigns and the transactions.
struct StoreShare {
    List<Ptr<StoreOfferTO>> StoreOffers;
    List<Ptr<StoreSaleProductTO>> StoreSale;
    Ptr<Backend::OfferUpSellConfig> OfferUpSellConfig;
    std::string RecentTransactions;
    Backend::LastPurchase LastPurchase;

    FIELDS(StoreShare, void, StoreOffers, StoreSale, OfferUpSellConfig, RecentTransactions, LastPurchase)
};

struct PurchaseStoreProductServiceResponse : BaseServiceResponse {
    Ptr<PlayerStatsTO> PlayerTO;     // after the grant
    std::string ProductId;           // the row's `Id`
    std::int64_t AmountRewarded = 0; // coins, with all that wheels have won
    List<Ptr<StorageItemSTO>> Rewards;
    Ptr<Backend::VIPStatusTO> VIPStatusTO;
    int StoreMultiplier = 0; // of the sale
    bool IsFirstPurchase = false;
    std::string UpsellWheelId, FPBWheelId;
    Ptr<Backend::OfferUpSellResponseParams> OfferUpSellResponseParams;
    OtherMembers Shares; // the features': see `PlayerShare::TakePurchaseReply`

    FIELDS(PurchaseStoreProductServiceResponse, BaseServiceResponse, PlayerTO, ProductId, AmountRewarded, Rewards, VIPStatusTO,
           StoreMultiplier, IsFirstPurchase, UpsellWheelId, FPBWheelId, OfferUpSellResponseParams, Shares)
};

// The two tables that only the backend reads.

// A sale. The one named "NonPayer" lasts until the first pack of coins; the others take turns.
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
