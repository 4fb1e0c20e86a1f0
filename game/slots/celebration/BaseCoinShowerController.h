#pragma once
#include "engine/core/Routine.h"
#include "framework/services/assets/IGameAsset.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseCoinShowerViewComponent;
class BaseSlotsHomeView;
class BaseSlotSymbolsResultRenderer;

// Shows the coin shower that celebrates a large win, and tells the results renderer when the player skips it and when it is gone.
class BaseCoinShowerController : public Object {
public:
    BaseCoinShowerController(Ref<BaseSlotsHomeView> homeView, Ref<BaseSlotSymbolsResultRenderer> resultRenderer)
        : homeView(std::move(homeView)), resultRenderer(std::move(resultRenderer)) {}

    // A machine can override these two functions to show no coin shower for a win, or another one.
    virtual bool IsValidJackpotCoinShowerResult() const { return true; }
    virtual std::string PreDisplayCoinShower(const std::string& coinShowerAssetId) { return coinShowerAssetId; }

    // Whether a coin shower is shown, is loading, or waits until no window lies over the machine.
    bool IsCoinShowerDisplayed() const { return isCoinShowerDisplayed; }
    void DisplayCoinShower(const std::string& assetId);
    void Clear();

    bool HasJackpots() const { return JackpotsOfThisSpin().coins > 0; }

protected:
    struct WonJackpots {
        std::int64_t coins = 0;
        std::string name; // as the message says it, such as "GRAND JACKPOT"
        // Whether the title may say JACKPOT! instead of praising the size of the win.
        bool isTitle = true;
    };
    virtual WonJackpots JackpotsOfThisSpin() const;

    Ref<BaseSlotsHomeView> homeView;
    Ref<BaseSlotSymbolsResultRenderer> resultRenderer;

private:
    void Load(const IAssetManifestVO& entry);
    void OnCoinShowerReady(const Ref<SceneObject>& effect);
    Routine HearStop();
    void OnCoinShowerSkipped();

    Ref<BaseCoinShowerViewComponent> coinShowerView;
    int request = 0; // raised by `Clear`, so that a shower that loads after that isn't shown
    bool isCoinShowerDisplayed = false;
    std::int64_t coins = 0, seenCoins = 0;
};

}
