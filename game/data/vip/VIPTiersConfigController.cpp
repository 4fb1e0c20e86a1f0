/*
 * Registers VIPTiers as a config table with rows of VIPTierVO.
 */
#include "game/data/vip/VIPTiersConfigController.h"
#include "framework/core/config/ConfigTable.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(VIPTiers, VIPTierVO, VIPTiersConfigController)

}
