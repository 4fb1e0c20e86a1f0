#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/data/vip/VIPRecords.h"

namespace Com::Velquor::Corvane {

// Holds the rows of the VIP tiers.
class VIPTiersConfigController : public BaseGameConfigController<VIPTierVO> {};

}
