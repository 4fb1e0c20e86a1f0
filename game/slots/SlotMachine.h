#pragma once

// Includes everything that a machine's own classes derive from or call.

#include "engine/animation/Animator.h"
#include "engine/scene/Template.h"
#include "game/CorvaneEngine.h"
#include "game/analytics/AnalyticsRecords.h"
#include "game/settings/SettingsConfigController.h"
#include "game/slots/celebration/BaseWinMessageView.h"
#include "game/slots/info/BaseSlotsInfoScreenView.h"
#include "game/slots/jackpots/ProgressivesValuesDisplayView.h"
#include "game/slots/machine/BaseSlotsHomeView.h"
#include "game/slots/machine/BaseSlotsMachineView.h"
#include "game/slots/purchase/BaseHyperBonusPopupView.h"
#include "game/slots/reels/BaseReelSymbolComponent.h"
#include "game/slots/reels/BaseReelView.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"
#include "game/slots/sequences/BaseSlotGameUISequenceView.h"

// Defines a machine's view class without code of its own, so that the machine's template can name it.
#define PLAIN_VIEW(Class, BaseClass)                                                                                                       \
    class Class : public BaseClass {                                                                                                       \
        FIELDS(Class, BaseClass)                                                                                                           \
    };                                                                                                                                     \
    COMPONENT(Class)
