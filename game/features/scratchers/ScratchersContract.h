#pragma once
#include "framework/core/economy/EconomyItemVO.h"
#include "framework/core/services/IGameService.h"
#include "game/features/scratchers/ScratcherTypeEnum.h"

namespace Com::Velquor::Corvane {

struct ScratchersEvents {
    static constexpr const char* OnShown = "ScratchersManagerEvent.OnShown";
};

// The player's scratch cards. The lobby's window `Scratcher` opens the next one, and stays closed when there is none.
class IScratchers : public virtual IGameService {
public:
    // The window's parameters for all cards in a row.
    static JsonValue ProcessAll() { return JsonValue::Object({{"processAll", true}}); }

    virtual bool HasScratchers() const = 0;
    // Empty for `None`, and for a type without a row.
    virtual Ptr<EconomyItemVO> GetScratcherEconomyItemVo(ScratcherTypeEnum type) const = 0;
    virtual std::string GetScratcherTitleKeyFromEnum(ScratcherTypeEnum type) const = 0;
};

}
