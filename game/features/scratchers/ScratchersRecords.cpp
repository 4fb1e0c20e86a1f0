/*
 * Ties the configuration's table of scratch cards to its record, and reads the records' text
 * fields as enums.
 */
#include "game/features/scratchers/ScratchersRecords.h"

#include "framework/core/config/ConfigTable.h"
#include "framework/core/extensions/MiscUtils.h"

namespace Com::Velquor::Corvane::Backend {

CONFIG_TABLE(Scratchers, ScratcherVO)

ScratcherTypeEnum ScratcherVO::ScratcherTypeEnum() const { return MiscUtils::TryParseEnum<Backend::ScratcherTypeEnum>(ScratcherType); }
// Inside the class, the plain name means this method, so the enum needs `Backend::`.
ScratcherTypeEnum ScratcherTO::ScratcherTypeEnum() const { return MiscUtils::TryParseEnum<Backend::ScratcherTypeEnum>(ScratcherType); }
ScratcherWinSourceEnum ScratcherTO::WinSourceEnum() const { return MiscUtils::TryParseEnum<ScratcherWinSourceEnum>(WinSource); }

}
