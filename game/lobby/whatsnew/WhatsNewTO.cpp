#include "game/lobby/whatsnew/WhatsNewTO.h"

#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane::Backend {

WhatsNewActions WhatsNewTO::PrimaryEnum() const { return MiscUtils::TryParseEnum<WhatsNewActions>(PrimaryAction); }
WhatsNewActions WhatsNewTO::SecondaryEnum() const { return MiscUtils::TryParseEnum<WhatsNewActions>(SecondaryAction); }
WhatsNewActions WhatsNewTO::CloseEnum() const { return MiscUtils::TryParseEnum<WhatsNewActions>(CloseAction); }

}
