#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/data/vip/VIPRecords.h"

namespace Com::Velquor::Corvane {

// The owner of the table of VIP tiers.
class VIPTiersConfigController : public BaseGameConfigController<VIPTierVO> {};

}
