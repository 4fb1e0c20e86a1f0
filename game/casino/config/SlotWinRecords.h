#pragma once
#include "framework/core/config/ConfigRecords.h"
#include "game/casino/config/SlotsEnum.h"

namespace Com::Velquor::Pelmont {
class IAudioManifestVO;
}

// The configuration's tables for a machine's sounds, and for how its wins are celebrated. Each struct is a row of one table.
namespace Com::Velquor::Corvane {

struct SlotAudioConfigVO : BaseValueObject {
    SlotGameMusicTypeEnum MusicTypeEnum() const;
    List<Ptr<IAudioManifestVO>> StopSoundsVOs() const;

    std::string MusicLoopId, StopSounds, SpinSound, AmbientSound, PlayButtonSound, BetUpSound, BetDownSound, WinTunesSetId, MusicType;
    std::string InteractiveMusicLoopsNamePrefix;
    int InteractiveMusicLoopsCount = 0;

    FIELDS(SlotAudioConfigVO, BaseValueObject, MusicLoopId, StopSounds, SpinSound, AmbientSound, PlayButtonSound, BetUpSound, BetDownSound,
           WinTunesSetId, MusicType, InteractiveMusicLoopsNamePrefix, InteractiveMusicLoopsCount)
};

struct SlotWinTunesSetVO : BaseValueObject {
    int BetAmount = 0;

    FIELDS(SlotWinTunesSetVO, BaseValueObject, BetAmount)
};

// The tune for wins from `MinCredit` to `MaxCredit` coins. A win at a higher bet is first scaled down to the machine's minimum bet. A
// `MaxCredit` of -1 means no limit.
struct SlotWinTunesEntryVO : BaseValueObject {
    std::string SetId;
    int TrackNumber = 0;
    std::string SoundId;
    int MinCredit = 0, MaxCredit = 0;
    bool StopsMusic = false;
    std::string TurboReplacement;

    FIELDS(SlotWinTunesEntryVO, BaseValueObject, SetId, TrackNumber, SoundId, MinCredit, MaxCredit, StopsMusic, TurboReplacement)
};

// How wins of a certain size are celebrated: those from MinBetMultiplier times the bet to just below MaxBetMultiplier times. -1 means no
// limit.
struct SlotWinMessagesSetVO : BaseValueObject {
    std::string SetName;
    int Level = 0;
    float MinBetMultiplier = 0, MaxBetMultiplier = 0;
    std::string CoinsShowerAsset;
    bool ShowBigWinPopup = false;

    FIELDS(SlotWinMessagesSetVO, BaseValueObject, SetName, Level, MinBetMultiplier, MaxBetMultiplier, CoinsShowerAsset, ShowBigWinPopup)
};

struct SlotWinMessageEntryVO : BaseValueObject {
    std::string SetId;
    int Index = 0;
    std::string Message; // the key of a text

    FIELDS(SlotWinMessageEntryVO, BaseValueObject, SetId, Index, Message)
};

}
