#pragma once
#include "engine/core/Delegate.h"
#include "game/casino/config/SlotReelRecords.h"

namespace Com::Velquor::Corvane {

class BaseSlotSymbol;
using SlotSymbolDelegate = Delegate<void(Ptr<BaseSlotSymbol>)>;

// One kind of symbol in one game mode. All places on the strips with this symbol share one object.
class BaseSlotSymbol : public Object {
public:
    explicit BaseSlotSymbol(Ptr<SlotSymbolVO> symbolVO) : symbolVO(std::move(symbolVO)) {}

    const Ptr<SlotSymbolVO>& SymbolVO() const { return symbolVO; }
    const std::string& Id() const { return symbolVO->Id; }

    bool AreAssetsLoaded() const { return areAssetsLoaded; }
    void LoadSymbolAssets(SlotSymbolDelegate ready, SlotSymbolDelegate fail);
    // Unloads the assets.
    virtual void Destroy();

    // Whether a feature has changed the symbol, as into a wild.
    bool IsConverted() const { return isConverted; }
    void Convert();
    void RevertToNormal();

private:
    void Finish(bool success);

    Ptr<SlotSymbolVO> symbolVO;
    SlotSymbolDelegate onReady, onFail;
    List<std::string> symbolsAssetsBatch;
    bool areAssetsLoaded = false;
    bool isConverted = false;
};

}
