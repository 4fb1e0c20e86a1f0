#pragma once
#include "engine/core/Routine.h"
#include "game/features/piggybank/PiggyBankContract.h"
#include "game/features/piggybank/PiggyBankRecords.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

// The player's own piggy bank. The backend fills and breaks it; this says what its figures mean, and opens its window outside the lobby's.
class PiggyBankManager : public Object, public virtual IPiggyBank {
public:
    // Null only without any level.
    static Ptr<PiggyBankLevelsVO> GetPiggyBankLevelVO(int level);
    static int Level();
    static std::int64_t SavedAmount();
    static std::int64_t MaxAmount();
    static StampCard Card();
    // The product that breaks the bank now: the free one if it is due, else a promotion's, else the level's.
    static std::string PersonalPiggyBankProductId();

    static bool IsPiggyBankFull() { return SavedAmount() >= MaxAmount(); }
    // Opens the bank over a machine. In the lobby it is a window like the others.
    void Open(Ref<SceneObject> over, bool isLowOnCoins) { Start(Opening(std::move(over), isLowOnCoins, false)); }
    void OpenClanBank(Ref<SceneObject> over) override { Start(Opening(std::move(over), false, true)); }

    void Destroy() override {}

private:
    Routine Opening(Ref<SceneObject> parent, bool isLowOnCoins, bool isClan);
};

}
