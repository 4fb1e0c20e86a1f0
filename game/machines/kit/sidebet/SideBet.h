#pragma once
#include "framework/core/GameEngine.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/casino/logic/SlotEvents.h"

// A machine with a side bet has a SideBetLogic, a SideBetFreeLogic for its free game, and a selector of SideBetSelector.h on its screen.
namespace Com::Velquor::Corvane {

// The stakes of a side bet: the minimum bet of each level, which the machine's setting "AdditionalBetList" has. Level 0 is the plain game.
class SideBet {
public:
    // A level beyond the list is logged and has the machine's plain minimum, as on the backend.
    static std::int64_t MinBet(const SlotsConfigVO& config, int level);
    // Tells of a new level: the logic hears it first, then the bet meter and the views.
    static void Announce(int level);
};

// A logic whose stake follows its level.
template <class Logic> class WithSideBet : public Logic {
public:
    using Logic::Logic;

    std::int64_t MinBet() const override { return this->MinBetAt(this->AdditionalBetIndex()); }
    std::int64_t MinBetAt(int additionalBetIndex) const override { return SideBet::MinBet(*this->SlotsConfigVO(), additionalBetIndex); }
};

// The base game, which takes each level that is announced.
template <std::derived_from<BaseGameLogicController> Logic = BaseGameLogicController> class SideBetLogic : public WithSideBet<Logic> {
public:
    using WithSideBet<Logic>::WithSideBet;

    void Destroy() override {
        GameEngine::RemoveEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, Listener());
        Logic::Destroy();
    }

protected:
    void OnCreated() override {
        Logic::OnCreated();
        GameEngine::AddEventListener(BaseSlotGameEvent::OnAdditionalBetIndexChanged, Listener(), Priority::High);
    }

private:
    GameEventListener Listener() { return {this, &SideBetLogic::OnAdditionalBetIndexChangedEvent}; }
    void OnAdditionalBetIndexChangedEvent(const Ptr<IGameEvent>& event) {
        if (const auto change = Cast<BaseSlotGameEvent>(event)) this->SetAdditionalBetIndex(change->AdditionalBetIndex);
    }
};

// The free game, which stays at the level that it was won at.
template <std::derived_from<BaseFreeGameLogicController> Logic = BaseFreeGameLogicController> class SideBetFreeLogic
    : public WithSideBet<Logic> {
public:
    using WithSideBet<Logic>::WithSideBet;

    void NewGameReadyToStart(std::int64_t playerBetMultiplier) override {
        Logic::NewGameReadyToStart(playerBetMultiplier);
        this->SetAdditionalBetIndex(this->BaseGameLogicController()->AdditionalBetIndex());
    }
};

}
