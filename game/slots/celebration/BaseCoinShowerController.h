#pragma once
#include "engine/core/Routine.h"
#include "framework/services/assets/IGameAsset.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

class BaseCoinShowerViewComponent;
class BaseSlotsHomeView;
class BaseSlotSymbolsResultRenderer;

// Puts a coin shower on the machine's screen, and tells when it is shown, skipped and closed.
class BaseCoinShowerController : public Object {
public:
    BaseCoinShowerController(Ref<BaseSlotsHomeView> homeView, Ref<BaseSlotSymbolsResultRenderer> resultRenderer)
        : homeView(std::move(homeView)), resultRenderer(std::move(resultRenderer)) {}

    // A machine may refuse a shower, or name another one.
    virtual bool IsValidJackpotCoinShowerResult() const { return true; }
    virtual std::string PreDisplayCoinShower(const std::string& coinShowerAssetId) { return coinShowerAssetId; }

    // True also while the shower is loading, or waits until no window lies over the machine.
    bool IsCoinShowerDisplayed() const { return isCoinShowerDisplayed; }
    void DisplayCoinShower(const std::string& assetId);
    // Lets it play its way out.
    void HideCoinShower();
    // Takes it away at once, without the closing event.
    void Clear();
    void DestroyCoinShower();

    bool HasJackpots() const { return JackpotsOfThisSpin().coins > 0; }

protected:
    struct WonJackpots {
        std::int64_t coins = 0;
        std::string name; // as `NameOfWonJackpot` has it
        // Whether the title may say JACKPOT! in place of the praise for the sum.
        bool isTitle = true;
    };
    // The jackpots that the message calls out.
    virtual WonJackpots JackpotsOfThisSpin() const;

    Ref<BaseSlotsHomeView> homeView;
    Ref<BaseSlotSymbolsResultRenderer> resultRenderer;

private:
    void Load(const IAssetManifestVO& entry);
    void OnCoinShowerReady(const Ref<SceneObject>& effect);
    Routine HearStop();
    void OnCoinShowerSkipped();
    void OnCoinShowerEnded();
    void Announce(const char* eventType) const;

    Ref<BaseCoinShowerViewComponent> coinShowerView;
    int request = 0; // a shower that arrives for an earlier request was cleared or replaced meanwhile
    bool isCoinShowerDisplayed = false;
    std::int64_t coins = 0;
};

}
