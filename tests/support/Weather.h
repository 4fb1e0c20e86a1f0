#pragma once
#include "engine/core/values/DateTime.h"
#include "engine/core/values/Random.h"
#include "engine/script/ScriptPlayer.h"
#include "tests/support/EngineTest.h"
#include "tests/support/TestBackend.h"

#include <functional>
#include <map>

namespace Com::Velquor {

// What a phone goes through while somebody plays. It stands between the game and the backend, where each reply and each socket message
// takes its time. Now and then a request or its answer is lost, is cut or comes late or twice, the phone has no network, or a socket dies.
// The phone may draw slowly, and another phone of the same player may lie in the lobby. After a mishap the line holds until a client has
// asked again, so none ever has to give up. All of it comes from the seed.
class Weather : public Object, public IHost {
public:
    // CORVANE_FUZZ_SEED, or the usual one.
    static std::uint64_t Seed(std::uint64_t usual = 1);

    Weather(TestBackend& backend, std::uint64_t seed);
    ~Weather() override;

    // Takes the backend's place; needed again after a restart of that.
    void StepIn();
    // While it is fair, as at first, everything comes at once, and nothing goes wrong.
    void SetFair(bool fair);

    // The player, at the pace of the phone's pictures. At times he taps once more, whatever is there by then.
    void Tap(const SceneObject& object);
    void Rest(int frames) const;
    // Another app is in front for so long.
    void Pause(TimeSpan length);
    // Gives the backend this command, if it applies to the player.
    void LetHappen(const std::string& command);

    // What he and the weather did of late, and what he could do now.
    void Note(std::string_view event);
    void TellStory() const;
    // Fails for each logged error that a bad line doesn't explain.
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
