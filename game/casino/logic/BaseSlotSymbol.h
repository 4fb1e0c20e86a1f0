#pragma once
#include "engine/core/Delegate.h"
#include "game/casino/config/SlotReelRecords.h"

namespace Com::Velquor::Corvane {

class BaseSlotSymbol;
using SlotSymbolDelegate = Delegate<void(Ptr<BaseSlotSymbol>)>;

// One kind of symbol in one game mode; every place on the strips that shows it shares this object.
class BaseSlotSymbol : public Object {
public:
    explicit BaseSlotSymbol(Ptr<SlotSymbolVO> symbolVO) : symbolVO(std::move(symbolVO)) {}

    const Ptr<SlotSymbolVO>& SymbolVO() const { return symbolVO; }
    const std::string& Id() const { return symbolVO->Id; }

    bool AreAssetsLoaded() const { return areAssetsLoaded; }
    void LoadSymbolAssets(SlotSymbolDelegate ready, SlotSymbolDelegate fail);
    // Gives the assets back.
    virtual void Destroy();

    // A feature has turned it into something else, such as a wild.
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
