#include "framework/core/config/ConfigTable.h"
#include "framework/core/config/PlainRow.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/casino/registry/Machine.h"
#include "game/machines/cash/OlympusBolt/OlympusBoltSettings.h"
#include "game/machines/cash/OlympusBolt/OlympusBoltSlotDataSTO.h"
#include "game/machines/cash/coinTrail/CoinTrail.h"
#include "game/machines/kit/CarrySpinOver.h"
#include "game/machines/kit/CashSymbolView.h"
#include "game/slots/blocks/Values.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"

namespace Com::Velquor::Corvane::OlympusBolt {

// What a coin can show while it rolls past without landing: `Value` times the bet, or a jackpot. `PrizeNonWin` is the weight with which
// this is drawn.
struct OlympusBoltPrizeWeightVO : BaseValueObject {
    std::int64_t Value = 0;
    std::string Jackpot;
    int PrizeNonWin = 0;

    FIELDS(OlympusBoltPrizeWeightVO, BaseValueObject, Value, Jackpot, PrizeNonWin)
};
CONFIG_TABLE(OlympusBoltPrizeWeights, OlympusBoltPrizeWeightVO)

// The next two tables are part of the configuration's format, but the game doesn't use them, and the content has no rows for them.
struct OlympusBoltReelSetWeightVO : BaseValueObject {
    int Index = 0;

    FIELDS(OlympusBoltReelSetWeightVO, BaseValueObject, Index)
};
PLAIN_ROW(OlympusBoltReelSizeWeightsVO, BaseValueObject)
CONFIG_TABLE(OlympusBoltReelSetWeights, OlympusBoltReelSetWeightVO)
CONFIG_TABLE(OlympusBoltReelSizeWeights, OlympusBoltReelSizeWeightsVO)

constexpr std::string_view PlaceholderPrefix = "OB_BL";

// The logic of a game mode. Takes from each reply how many reels and rows the spin has, and which strip each reel uses.
template <class Mode> class OlympusBoltLogic : public CoinTrailLogic<Mode> {
public:
    using CoinTrailLogic<Mode>::CoinTrailLogic;

    int NumberOfReels() const override { return Record().Rows().Count(); }
    int NumberOfRowsInReel(int reelIndex) const override { return Record().Rows()[reelIndex]; }

    ReelStrips GetPositionReelsSymbols(std::string_view) const override {
        ReelStrips strips;
        for (int reel = 0; reel < OlympusBoltSlotDataSTO::MostReels; ++reel)
            strips.Add(CoinTrailLogic<Mode>::GetPositionReelsSymbols(Record().ReelSetIdOf(reel))[reel]);
        return strips;
    }

protected:
    bool IsPlaceholder(const std::string& id) const override { return id.starts_with(PlaceholderPrefix); }

private:
    const OlympusBoltSlotDataSTO& Record() const {
        static const OlympusBoltSlotDataSTO& none = *new OlympusBoltSlotDataSTO;
        const auto data = this->template Data<OlympusBoltSlotDataSTO>();
        return data ? *data : none;
    }
};

using OlympusBoltBaseGameLogicController = OlympusBoltLogic<BaseGameLogicController>;
using OlympusBoltFreeGameLogicController = OlympusBoltLogic<BaseFreeGameLogicController>;

MACHINE(OlympusBolt, OlympusBoltBaseGameLogicController, OlympusBoltFreeGameLogicController)

// A reel on which coins that roll past without landing show a random prize.
class OlympusBoltReelView : public CoinTrailReelView {
public:
    void Populate(int number, const Ptr<SlotReelVO>& row, Ref<BaseSlotsMachineView> machine, int index,
                  const ReelStrip& symbolsSet) override {
        for (const auto& [id, prize] : GameEngine::GetAllVOs<OlympusBoltPrizeWeightVO>())
            fillers.Ensure(prize->Jackpot.empty() ? std::to_string(prize->Value) : prize->Jackpot) += prize->PrizeNonWin;
        Base::Populate(number, row, std::move(machine), index, symbolsSet);
    }

    Ref<BaseReelSymbolComponent> GetViewFromThePool(std::string_view symbolId, int symbolIndex, bool forSymbolSwap) override {
        const auto data = ActiveController()->Data<OlympusBoltSlotDataSTO>();
        const bool hasResult = !IsSpinning() || spinResult >= 0;
        const bool isPassing = !forSymbolSwap && symbolId.starts_with(PlaceholderPrefix) &&
                               !(hasResult && data && data->CoinOnStrip(ReelNumber(), symbolIndex));
        if (!isPassing) return Base::GetViewFromThePool(symbolId, symbolIndex, forSymbolSwap);
        const std::string prize = Values::Draw(fillers, ActiveController()->PlayerBet());
        const auto view = Base::GetViewFromThePool(OlympusBoltSlotDataSTO::GetCoinSymbolId(prize), symbolIndex, false);
        if (const auto coin = Cast<CashSymbolView>(view)) coin->SetValue(prize);
        return view;
    }

private:
    Values::Fillers fillers;

    FIELDS(OlympusBoltReelView, CoinTrailReelView)
};

// The view of a machine with five or six reels of three or four rows. Each reply says how many its spin has. The first two reels always
// have three rows.
class OlympusBoltMachineView : public BaseSlotsMachineView {
public:
    using Record = OlympusBoltSlotDataSTO;

    bool IsValidComponent() override { return reelParents.Count() == ReelsOfAllSizes && Base::IsValidComponent(); }
    int NumberOfReels() const override { return ActiveController()->NumberOfReels(); }

    // Shows by how much a bought free game multiplies wins. After a restart, also shows as many reels and rows as the last spin had.
    void ShowMode(MachineMode mode) override {
        if (IsResuming()) SetReelsConfig(*Data<Record>());
        const std::int64_t multiplier = mode == MachineMode::Free ? Data<Record>()->HyperBonusMultiplier : 0;
        multiplierContainer->SetActive(multiplier > 1);
        multiplierText->SetText(Format("{0}x", multiplier));
    }

    void OnSpinResultReadyEvent(const Ptr<IGameEvent>& event) override {
        SetReelsConfig(*Data<Record>());
        Base::OnSpinResultReadyEvent(event);
    }

    void RecordSpinResultAnalytics(const std::string& featureGameType) override {
        if (!Data<Record>()->IsCoinFeature) return Base::RecordSpinResultAnalytics(featureGameType);
        Base::RecordSpinResultAnalytics(IsInFreeGame() ? "FREEGAME_COIN_FEATURE" : "BASEGAME_COIN_FEATURE");
    }

protected:
    // Creates six reels with three rows, and for the last four places also a reel with four rows. The configuration lists every reel in
    // both heights, but the first two never have four rows.
    void PopulateReels() override {
        const List<Ptr<SlotReelVO>> rows = ActiveSlotsConfigVO()->ReelsVOs();
        List<Ptr<SlotReelVO>> low, tall;
        for (int reel = 0; reel < Record::MostReels; ++reel) {
            low.Add(rows[reel]);
            if (reel >= Record::LowReels) tall.Add(rows[Record::MostReels + reel]);
        }
        lowReels = CreateReels(low, ActiveController()->GetPositionReelsSymbols({}), reelsContainer);
        tallReels = CreateReels(tall, {}, reelsContainer);
        for (int reel = 0; reel < tallReels.Count(); ++reel) tallReels[reel]->SetReelNumber(reel + Record::LowReels);
        ReelViews all = lowReels;
        all.AddRange(tallReels);
        for (int reel = 0; reel < all.Count(); ++reel) all[reel]->Transform()->SetParentAndResetTransform(reelParents[reel]);
        SetReelsConfig(*Data<Record>());
    }

private:
    static constexpr int ReelsOfAllSizes = 2 * Record::MostReels - Record::LowReels;

    void SetReelsConfig(const Record& record) {
        const List<int>& rows = record.Rows();
        ReelViews reels;
        std::int64_t ways = 1;
        for (int col = 0; col < rows.Count(); ++col) {
            reels.Add(rows[col] == Record::LowRows ? lowReels[col] : tallReels[col - Record::LowReels]);
            ways *= rows[col];
        }
        const ReelViews before = Reels();
        SetReels(reels);
        CarrySpinOver(*this, before);
        RestFormerReels(*this, before);
        for (const ReelViews* all : {&lowReels, &tallReels})
            for (const auto& reel : *all) reel->ToggleVisibility(reels.Contains(reel));
        waysBadgeText->SetText(record.ReelSizeInfo.IsEmpty() ? GetLocalizedString("OlympusBoltDefaultWays")
                                                             : Format(GetLocalizedString("OlympusBoltDynamicWays"), FormatCount(ways)));

        const std::int64_t old = std::exchange(shownWays, ways);
        if (old > 0 && ways > old) frameAnimator->SetTrigger("HasMoreWays");

        const bool isTall = rows.Last() > Record::LowRows;
        if (isTall && !frameAnimator->GetBool("IsExpanded")) AudioUtils::PlayAudioClip(OwnSetting("ReelExpandSoundId"));
        frameAnimator->SetBool("IsExpanded", isTall);
        frameAnimator->SetBool("IsReelVisible", rows.Count() == Record::MostReels);
    }

    ReelViews lowReels, tallReels;
    std::int64_t shownWays = 0;

    // The parents of all reels: first of the six low reels, and then of the four tall ones.
    List<Ref<SceneObject>> reelParents;
    // The animator of the frame around the reels. "IsExpanded" raises the frame to four rows, "IsReelVisible" makes room for the sixth
    // reel, and "HasMoreWays" emphasizes the number of ways to win.
    Ref<Animator> frameAnimator;
    Ref<Label> waysBadgeText, multiplierText;
    // The sign that says by how much wins are multiplied. It is only shown in a free game that the player has bought with a multiplier.
    Ref<SceneObject> multiplierContainer;

    FIELDS(OlympusBoltMachineView, BaseSlotsMachineView, reelParents, frameAnimator, waysBadgeText, multiplierText, multiplierContainer)
};

// The popup in which the player buys free games. Unlike those of other machines, it keeps the prices that it has read first, even if
// another configuration is loaded.
class OlympusBoltHyperBonusPopupView : public BaseHyperBonusPopupView {
public:
    Options HyperSpinInfoDic() const override { return GameSettings().OlympusBoltHyperSpinInfoDic(); }

    FIELDS(OlympusBoltHyperBonusPopupView, BaseHyperBonusPopupView)
};

COMPONENT(OlympusBoltReelView)
COMPONENT(OlympusBoltMachineView)
COMPONENT(OlympusBoltHyperBonusPopupView)

}
