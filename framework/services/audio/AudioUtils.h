#pragma once
#include <string>

namespace Com::Velquor::Pelmont {

// Plays and stops sounds for all views. Nothing is heard if the id is empty, the audio service is missing or the settings have not arrived
// yet.
class AudioUtils {
public:
    static bool PlayAudioClip(const std::string& id, float fadeInTime = 0);
    static bool StopAudioClip(const std::string& id, float fadeOutTime = 0);

    static std::string MainGameMusicId() { return IdOf("MainGameMusicId"); }
    static std::string ButtonSoundId() { return IdOf("ButtonSoundId"); }
    static std::string ToggleSoundId() { return IdOf("ToggleSoundId"); }
    static std::string ClosePopupSoundId() { return IdOf("ClosePopupSoundId"); }
    static std::string SwipeSoundId() { return IdOf("SwipeSoundId"); }
    static std::string NextButtonSoundId() { return IdOf("NextButtonSoundId"); }
    static std::string InfoScreenButtonSoundId() { return IdOf("InfoScreenButtonSoundId"); }
    static std::string HappyButtonSoundId() { return IdOf("HappyButtonSoundId"); }
    static std::string SadButtonSoundId() { return IdOf("SadButtonSoundId"); }

    static void PlayMainGameMusic();
    static void PlayButtonSound() { PlayAudioClip(ButtonSoundId()); }
    static void PlayToggleSound() { PlayAudioClip(ToggleSoundId()); }
    static void PlayClosePopupSound() { PlayAudioClip(ClosePopupSoundId()); }
    static void PlaySwipeSound() { PlayAudioClip(SwipeSoundId()); }
    static void PlayNextButtonSound() { PlayAudioClip(NextButtonSoundId()); }
    static void PlayInfoScreenButtonSound() { PlayAudioClip(InfoScreenButtonSoundId()); }
    static void PlayHappyButtonSound() { PlayAudioClip(HappyButtonSoundId()); }
    static void PlaySadButtonSound() { PlayAudioClip(SadButtonSoundId()); }

private:
    static std::string IdOf(const char* setting);
};

}
