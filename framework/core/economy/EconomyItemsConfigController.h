#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "framework/core/economy/EconomyItemVO.h"

namespace Com::Velquor::Pelmont {

// The owner of the table of economy items.
class EconomyItemsConfigController : public BaseGameConfigController<EconomyItemVO> {};

}
