#pragma once
#include "game/slots/sequences/FreeGameSequenceViews.h"

namespace Com::Velquor::Corvane {

// A message before or after the free game, with music that starts as the message opens.
template <class Message> class MusicMessageView : public Message {
protected:
    Timetable::Rows CreateTimetable() override {
        Timetable::Rows rows = Message::CreateTimetable();
        rows.Insert(0, {SequenceStep::Message, Timetable::At(0), this->Music(this->OwnerMachineView()->OwnSetting(musicSetting))});
        return rows;
    }

private:
    // The setting with the music's id, such as "FreeGameIntroLoopSoundId". The machine's title is put before it.
    std::string musicSetting;

    FIELDS(MusicMessageView, Message, musicSetting)
};

class MusicIntroView : public MusicMessageView<BaseFreeGameIntroSequenceView> {
    FIELDS(MusicIntroView, MusicMessageView)
};

class MusicOutroView : public MusicMessageView<BaseFreeGameOutroSequenceView> {
    FIELDS(MusicOutroView, MusicMessageView)
};

}
