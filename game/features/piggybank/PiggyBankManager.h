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
    // The free break's before a promotion's, and that before the level's.
    static std::string PersonalPiggyBankProductId();

    bool IsPiggyBankFull() const override { return SavedAmount() >= MaxAmount(); }
    void Open(bool isLowOnCoins) override { Start(Opening(machineLayer, isLowOnCoins, false)); }
    void OpenClanBank(Ref<SceneObject> over) override { Start(Opening(std::move(over), false, true)); }
    void SetMachineLayer(Ref<SceneObject> layer) { machineLayer = std::move(layer); }

    void Destroy() override {}

private:
    Routine Opening(Ref<SceneObject> parent, bool isLowOnCoins, bool isClan);

    Ref<SceneObject> machineLayer;
};

}
