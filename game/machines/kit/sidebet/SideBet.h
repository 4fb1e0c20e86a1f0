#pragma once
#include "framework/core/GameEngine.h"
#include "game/casino/logic/GameModeLogicControllers.h"
#include "game/casino/logic/SlotEvents.h"

// With a side bet the player pays more for each spin and gets more in return, such as better wilds or another window of reels. It has
// levels; level 0 is the usual game. The machine needs a SideBetLogic, a SideBetFreeLogic for its free game, and a selector of
// SideBetSelector.h on its screen.
namespace Com::Velquor::Corvane {

// The minimum bet at each level of a side bet, from the machine's setting "AdditionalBetList". Level 0 is the game without the side bet.
class SideBet {
public:
    // The minimum bet at this level of the side bet. If the setting doesn't list the level, logs an error and returns the minimum bet of
    // level 0, as the backend does.
    static std::int64_t MinBet(const SlotsConfigVO& config, int level);
    // Dispatches the event that the level has changed. The logic gets it first, as the bet meter and the views then ask the logic for the
    // new level and bet.
    static void Announce(int level);
};

// A logic for machines with a side bet, whose level decides on the minimum bet.
template <class Logic> class WithSideBet : public Logic {
public:
    using Logic::Logic;

    std::int64_t MinBet() const override { return this->MinBetAt(this->AdditionalBetIndex()); }
    std::int64_t MinBetAt(int additionalBetIndex) const override { return SideBet::MinBet(*this->SlotsConfigVO(), additionalBetIndex); }
};

// The logic of the base game. It always has the level of the side bet that the player has chosen, as it listens to `SideBet::Announce`.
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

// The logic of the free game. Until its end, the side bet stays at the level at which the free game was won.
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
