/*
 * Gives the economy item rows a controller class of their own.
 */
#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "framework/core/economy/EconomyItemVO.h"

namespace Com::Velquor::Pelmont {

class EconomyItemsConfigController : public BaseGameConfigController<EconomyItemVO> {};

}
