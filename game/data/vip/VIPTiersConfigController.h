/*
 * Gives the controller of VIPTierVO rows a class name of its own.
 */
#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/data/vip/VIPRecords.h"

namespace Com::Velquor::Corvane {

class VIPTiersConfigController : public BaseGameConfigController<VIPTierVO> {};

}
