#pragma once
#include "engine/core/Routine.h"
#include "game/features/piggybank/PiggyBankContract.h"
#include "game/features/piggybank/PiggyBankRecords.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// The player's own piggy bank, as the backend last sent it: its level, its coins and its price. Also opens the window at a machine.
class PiggyBankManager : public Object, public virtual IPiggyBank {
public:
    // The configuration's row for that level, or for the lowest one if there is none. Null only if the configuration has no levels.
    static Ptr<PiggyBankLevelsVO> GetPiggyBankLevelVO(int level);
    static int Level();
    static std::int64_t SavedAmount();
    static std::int64_t MaxAmount();
    static StampCard Card();
    // The product with which the player can break his piggy bank now. It is free if he has earned a free break. Otherwise it comes from a
    // special offer, or else from the level of his bank.
    static std::string PersonalPiggyBankProductId();

    static bool IsPiggyBankFull() { return SavedAmount() >= MaxAmount(); }
    // Opens the piggy bank on top of a machine. The lobby uses `OpenWindow` instead.
    void Open(Ref<SceneObject> over, bool isLowOnCoins) { Start(Opening(std::move(over), isLowOnCoins, false)); }
    void OpenClanBank(Ref<SceneObject> over) override { Start(Opening(std::move(over), false, true)); }

    void Destroy() override {}

private:
    Routine Opening(Ref<SceneObject> parent, bool isLowOnCoins, bool isClan);
};

}
