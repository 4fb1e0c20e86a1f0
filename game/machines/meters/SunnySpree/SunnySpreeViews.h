#pragma once
#include "engine/animation/Particles.h"
#include "engine/ui/graphics/Image.h"
#include "game/machines/meters/SunnySpree/SunnySpreeLogic.h"
#include "game/machines/meters/SunnySpree/SunnySpreeSettings.h"
#include "game/machines/meters/bonusGame/GoldenSymbols.h"

namespace Com::Velquor::Corvane::SunnySpree {

// A collected symbol in gold, on the meter or in a message.
class SunnySpreeCollectedSymbolView : public BaseViewComponent {
public:
    // Populate lets the symbol appear out of sparks, Show shows it at once.
    void Populate(const SlotSymbolVO& symbol);
    void Show(const SlotSymbolVO& symbol);
    void Sparkle() { particlesContainer->SetActive(true); }

private:
    Ref<Image> symbolImage, womanImage;
    Ref<SceneObject> particlesContainer;

    FIELDS(SunnySpreeCollectedSymbolView, BaseViewComponent, symbolImage, womanImage, particlesContainer)
};

// The view of a machine with a meter, on which the free game collects the symbols that win. In the bonus game that follows, these symbols
// are wild. When the meter is full, it becomes wider. It stays on the screen until the bonus game is over.
class SunnySpreeMachineView : public GoldenBonusMachineView {
public:
    std::string IncrementLoopId() const override { return GameSettings().SunnySpreeIncrementLoopSoundId(); }
    void ShowMode(MachineMode mode) override;
    void OnFreeGamesSequenceComplete() override;

    static constexpr float WidenSeconds = 0.5f, CollectSeconds = 1;

    // Widens the meter if this number of symbols fills it. Returns whether it did.
    bool WidenFullMeter(int symbols);
    // Whether the meter is full and can't be widened any more.
    bool IsBagFull() const;
    // Adds the symbol to the meter. If `from` is given, the symbol flies there from that world position.
    void AddCollectedSymbolToMeter(const SlotSymbolVO& symbol, std::optional<Vec2> from = {});
    SunnySpreeFreeGameLogicController& FreeLogic() const;

private:
    void FetchFromDoors(const SlotSymbolVO& symbol);
    void TakeInFirstSymbol();
    void TellHint();
    void ResetCollectionMeter(int slots);
    void Widen(int slots);
    Vec2 MeterSize(int slots) const;

    Ref<SceneObject> collectedSymbolsContainer, symbolCollectionMeterTransform, firstSymbolPlace;
    List<Ref<Particles>> collectedSymbolMeterParticles;
    Ptr<Template> collectedSymbolTemplate;
    int collectedSymbolWidth = 120;

    FIELDS(SunnySpreeMachineView, GoldenBonusMachineView, collectedSymbolsContainer, symbolCollectionMeterTransform, firstSymbolPlace,
           collectedSymbolMeterParticles, collectedSymbolTemplate, collectedSymbolWidth)
};

}
