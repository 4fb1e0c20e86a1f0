#pragma once
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/services/IGameService.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

namespace Com::Velquor::Corvane {

struct ScratchersEvents {
    static constexpr const char* OnShown = "ScratchersManagerEvent.OnShown";
};

// The player's scratch cards. The lobby's window "Scratcher" shows the next one. If there is none, it doesn't open.
class IScratchers : public virtual IGameService {
public:
    // Parameters for the window "Scratcher", with which it shows all cards one after another.
    static JsonValue ProcessAll() { return JsonValue::Object({{"processAll", true}}); }

    virtual bool HasScratchers() const = 0;
    // Returns the item for a type of scratch card. Null for `None`, and if the configuration has no such item.
    virtual Ptr<EconomyItemVO> GetScratcherEconomyItemVo(ScratcherTypeEnum type) const = 0;
    virtual std::string GetScratcherTitleKeyFromEnum(ScratcherTypeEnum type) const = 0;
};

}
