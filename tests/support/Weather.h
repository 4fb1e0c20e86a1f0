#pragma once
#include "engine/core/values/DateTime.h"
#include "engine/core/values/Random.h"
#include "engine/script/ScriptPlayer.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestBackend.h"

#include <functional>
#include <map>

namespace Com::Velquor {

// A bad connection and a slow phone. `Weather` stands between the game and the backend, and delays each reply and each socket message. Now
// and then it loses, cuts, delays or doubles a request or its answer, takes the network away, or breaks a socket. The phone may draw
// slowly, and another phone of the same player may be in the lobby. After each fault nothing goes wrong until clients have tried again, so
// none has to give up. The seed decides all of it.
class Weather : public Object, public IHost {
public:
    // The seed in CORVANE_FUZZ_SEED, or else `usual`.
    static std::uint64_t Seed(std::uint64_t usual = 1);

    Weather(TestBackend& backend, std::uint64_t seed);
    ~Weather() override;

    // Receives all requests to the backend from now on. Call this again after each restart of the backend.
    void StepIn();
    // In fair weather, as at the start, nothing is delayed and nothing goes wrong.
    void SetFair(bool fair);

    // `Tap` and `Rest` step the game as slowly as the phone draws. At times `Tap` taps again, whatever is there by then.
    void Tap(const SceneObject& object);
    void Rest(int frames) const;
    // Puts the game into the background for this long.
    void Pause(TimeSpan length);
    // Runs the command on the backend. Does nothing if it isn't possible now, such as a command for a clan if the player is in none.
    void LetHappen(const std::string& command);

    // `Note` adds an event to the story. `TellStory` prints the latest events, and what the player could tap now.
    void Note(std::string_view event);
    void TellStory() const;
    // Fails the test for each logged error that the bad connection doesn't explain.
    static void JudgeErrors(EngineTest& test);

private:
    struct Socket;
    struct OtherPhone;

    HostReply OnRequest(const HttpRequest& request) override;
    bool AcceptsSocket(const std::string& target) override { return host.AcceptsSocket(target); }
    void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) override;
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override;
    void OnSocketClosed(ISocketPeer& peer) override;
    void OnTick() override;

    void Turn();
    bool Strikes(double chance);
    double DelayLike(double typical) { return isFair ? 0 : 2 * typical * whim.Value(); }
    Ptr<Socket> SocketOf(const ISocketPeer& peer) const;

    TestBackend& backend;
    IHost& host = backend;
    const std::uint64_t seed;
    Random whim;

    bool isFair = true;
    double now = 0, turnsAt = 0, holdsUntil = 0, outageEndsAt = 0;
    double gatewayDelay = 0, serviceDelay = 0, socketDelay = 0, trouble = 0, frameSeconds = Clock::FrameSeconds;
    std::multimap<double, std::function<void()>> arrivals;
    std::multimap<double, HttpRequest> lateRequests;
    List<Ptr<Socket>> sockets;
    Ptr<OtherPhone> otherPhone;
    List<std::string> story;
};

}
