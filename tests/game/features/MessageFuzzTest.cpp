#include "tests/game/lobby/LobbyScreenTest.h"
#include "tests/support/Fuzzing.h"
#include "tests/support/Meddler.h"

namespace Com::Velquor::Corvane {
namespace {

struct MessageFuzzTest : Fuzzing<LobbyScreenTest> {
    Meddler meddler{backend};
};

// Messages about chat, gifts, jackpots, raids and clans arrive damaged. The game must go on.
TEST_F(MessageFuzzTest, NoNewsFromOthersEndsTheGame) {
    backend.Command("social off");
    meddler.StepIn();
    Start();
    SetLevel(30);
    Play("backend clan join \n fetch \n wait 1s \n play game/features/clans/parts/meetClans.play \n wait for chatTabButton \n wait 1s");
    Play("tap chatTabButton \n wait for msgInput");

    int garbled = 0;
    std::string earlier = "{}";
    meddler.garble = [&](std::string& message) {
        const std::string sound = message;
        message = Below(3) ? Reshaped(JsonValue::Parse(sound), JsonValue::Parse(earlier)) : Damaged(sound);
        earlier = sound, ++garbled;
    };
    const char* news[] = {"chat say <b>Good luck", "chat emote love", "chat jackpot", "chat enter",         "chat leave",
                          "notify gift",           "notify campaign", "raid attack",  "jackpot win Bronze", "clan apply"};
    Repeat(400, [&] {
        try {
            backend.Command(news[Below(std::size(news))]);
        } catch (const std::exception&) { // the command isn't possible now
        }
        Step(int(Below(10)));
    });
    EXPECT_GT(garbled, 200);

    meddler.garble = {};
    Restart();
    ForgetErrors();
    EXPECT_TRUE(IsUsable());
    EXPECT_TRUE(IsInSync());
}

}
}
