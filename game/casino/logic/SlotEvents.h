#pragma once
#include "framework/core/events/GameEvents.h"
#include "game/casino/logic/SlotPayResult.h"

namespace Com::Velquor::Corvane {

// An event of a machine or of one of its spins. `ItemId` is the id of the machine's configuration.
class SlotsControllerEvent : public BaseGameEvent, public virtual ICountEvent {
public:
    static constexpr const char* OnGameLoadedAndReadyToStart = "SlotsControllerEvent.OnGameReadyToStart";
    static constexpr const char* OnSlotLoadingScreenHidden = "SlotsControllerEvent.OnSlotLoadingScreenHidden";
    static constexpr const char* OnFatalError = "SlotsControllerEvent.OnFatalError";
    static constexpr const char* OnStartSpinRequestSuccess = "SlotsControllerEvent.OnStartSpinRequestSuccess";
    // The reply has arrived. The reels may get the result only later, as a machine may first show something else.
    static constexpr const char* OnSpinAnswered = "SlotsControllerEvent.OnSpinAnswered";
    static constexpr const char* OnSpinResultReady = "SlotsControllerEvent.OnSpinResultReady";
    static constexpr const char* OnTournamentRankUp = "SlotsControllerEvent.OnTournamentRankUp";
    static constexpr const char* OnLastSpinWinsPaid = "SlotsControllerEvent.OnLastSpinWinsPaid";
    static constexpr const char* OnProgressivesWon = "SlotsControllerEvent.OnProgressivesWon";
    static constexpr const char* OnBetDeducted = "SlotsControllerEvent.OnBetDeducted";
    static constexpr const char* OnCannotAffordSpin = "SlotsControllerEvent.OnCannotAffordSpin";

    SlotsControllerEvent(std::string_view eventType, Ref<BaseSlotsLogicController> slotsController, std::int64_t amount = 0)
        : BaseGameEvent(eventType), SlotsController(std::move(slotsController)), Amount(amount) {}
    SlotsControllerEvent(std::string_view eventType, Ref<BaseSlotsLogicController> slotsController, JackpotTypeEnum jackpotType,
                         std::int64_t winAmount, Ptr<SlotsProgressivesDataVO> wonProgressivesDataVo)
        : BaseGameEvent(eventType), SlotsController(std::move(slotsController)), Amount(winAmount), JackpotType(jackpotType),
          WonProgressivesDataVo(std::move(wonProgressivesDataVo)) {}

    std::string ItemId() const override;
    std::int64_t Count() const override { return Amount; }

    Ref<BaseSlotsLogicController> SlotsController;
    std::int64_t Amount;
    JackpotTypeEnum JackpotType = JackpotTypeEnum::None;
    Ptr<SlotsProgressivesDataVO> WonProgressivesDataVo;
};

// Dispatched once for each win of a spin.
class SlotsCombinationEvent : public BaseGameEvent, public virtual ICountEvent {
public:
    static constexpr const char* OnSlotCombination = "SlotsCombinationEvent.OnSlotCombination";

    SlotsCombinationEvent(std::string_view eventType, Ref<BaseSlotsLogicController> slotsController, std::string_view symbolId,
                          int matchCount, Ptr<Corvane::SlotPayResult> slotPayResult)
        : BaseGameEvent(eventType), SlotsController(std::move(slotsController)), SymbolId(symbolId), MatchCount(matchCount),
          SlotPayResult(std::move(slotPayResult)) {}

    std::string ItemId() const override { return SymbolId; }
    std::int64_t Count() const override { return MatchCount; }

    Ref<BaseSlotsLogicController> SlotsController;
    std::string SymbolId;
    int MatchCount;
    Ptr<Corvane::SlotPayResult> SlotPayResult;
};

// Something that a machine's feature has done. Each machine derives its own events from this.
class BaseSlotGameEvent : public BaseCountEvent {
public:
    static constexpr const char* OnFreeGameMatchTriggered = "BaseSlotGameEvent.OnFreeGameMatchTriggered";
    static constexpr const char* OnSymbolCollected = "BaseSlotGameEvent.OnSymbolCollected";
    static constexpr const char* OnSymbolConverted = "BaseSlotGameEvent.OnSymbolConverted";
    static constexpr const char* OnSymbolReverted = "BaseSlotGameEvent.OnSymbolReverted";
    static constexpr const char* OnAdditionalBetIndexChanged = "BaseSlotGameEvent.OnAdditionalBetIndexChanged";

    BaseSlotGameEvent(std::string_view eventType, Ref<BaseSlotsLogicController> controller, Ptr<SlotSymbolVO> symbolVO = {},
                      List<Ptr<SlotSymbolVO>> symbolVOsList = {}, int numberOfSpins = 0, SlotPayResults payResultList = {},
                      Ptr<BaseSlotSymbol> symbol = {}, std::int64_t amount = 0)
        : BaseCountEvent(eventType, {}, amount), Controller(std::move(controller)), SymbolVO(std::move(symbolVO)),
          SymbolVOsList(std::move(symbolVOsList)), NumberOfSpins(numberOfSpins), PayResultList(std::move(payResultList)),
          Symbol(std::move(symbol)), Amount(amount) {}
    BaseSlotGameEvent(std::string_view eventType, int additionalBetIndex)
        : BaseCountEvent(eventType, {}, 0), AdditionalBetIndex(additionalBetIndex) {}

    Ref<BaseSlotsLogicController> Controller;
    Ptr<SlotSymbolVO> SymbolVO;
    List<Ptr<SlotSymbolVO>> SymbolVOsList;
    int NumberOfSpins = 0;
    SlotPayResults PayResultList;
    Ptr<BaseSlotSymbol> Symbol;
    std::int64_t Amount = 0;
    int AdditionalBetIndex = 0;
};

}
