/*
 * Ties the EconomyItems table to its row class and controller.
 */
#include "framework/core/economy/EconomyItemsConfigController.h"
#include "framework/core/config/ConfigTable.h"

namespace Com::Velquor::Pelmont {

CONFIG_TABLE(EconomyItems, EconomyItemVO, EconomyItemsConfigController)

}
