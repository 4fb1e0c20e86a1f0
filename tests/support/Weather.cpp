#include "tests/support/Weather.h"

#include "engine/core/text/Text.h"
#include "engine/net/InProcess.h"
#include "engine/platform/Device.h"
#include "engine/ui/controls/Selectable.h"
#include "framework/services/gateway/BatchRecords.h"

namespace Com::Velquor {
namespace {

// Within this many seconds a client has sent a lost request again, or has noticed that its socket is dead.
constexpr double LongestRetry = 40;
constexpr int LongestStory = 100;

constexpr struct {
    const char* does;
    bool isHeardNow, isHeardLater;
    HostReply::Fate fate;
} mishaps[] = {{"loses", false, false, HostReply::Fate::Withheld},
               {"holds back", false, true, HostReply::Fate::Withheld},
               {"doubles", true, true, HostReply::Fate::Whole},
               {"loses the answer to", true, false, HostReply::Fate::Withheld},
               {"cuts the answer to", true, false, HostReply::Fate::Cut}};

List<std::string> EntriesOf(const HttpRequest& request) {
    const FormFields form = Url::DecodeForm(request.body);
    return form.Contains("batch") ? Text::Split(form["batch"], Pelmont::BatchDelimiter) : List<std::string>();
}

// The methods that a batch calls, or the path of a request that is no batch.
std::string NameOf(const HttpRequest& request) {
    const List<std::string> methods =
        EntriesOf(request).Select([](const std::string& entry) { return entry.substr(0, entry.find('/', entry.find('/') + 1)); });
    return methods.IsEmpty() ? request.url.substr(0, request.url.find('?')) : Text::Join(methods, ", ");
}

}

// The backend's end of a web socket. Messages in the same direction are delayed, but keep their order.
struct Weather::Socket : Object, ISocketPeer {
    Socket(Weather& weather, Ptr<ISocketPeer> client) : weather(weather), client(std::move(client)) {}

    void Send(std::string data, bool isText) override {
        Carry(toClient, [this, data = std::move(data), isText] { client->Send(data, isText); });
    }
    void Close(std::string reason) override {
        Carry(toClient, [this, reason = std::move(reason)] { client->Close(reason); });
    }

    void Carry(double& latest, std::function<void()> deed) {
        latest = std::max(latest, weather.now + weather.DelayLike(weather.socketDelay));
        weather.arrivals.emplace(latest, [self = PtrTo(this), deed = std::move(deed)] {
            if (!self->isDead) deed();
        });
    }

    Weather& weather;
    Ptr<ISocketPeer> client;
    double toClient = 0, toBackend = 0;
    bool isDead = false; // whether the connection is lost, which neither end has been told
};

// The player's other phone. It opens the same sockets as the first one, and fetches the player's data now and then.
struct Weather::OtherPhone : Object {
    struct Ear : Object, ISocketPeer {
        void Send(std::string, bool) override {}
        void Close(std::string) override {}
    };

    Dictionary<std::string, Ptr<Ear>> ears; // its sockets, by the path that they were opened with
    HttpRequest fetch;
    int fetches = 0;
};

std::uint64_t Weather::Seed(std::uint64_t usual) {
    const char* seed = std::getenv("CORVANE_FUZZ_SEED");
    return seed ? std::strtoull(seed, nullptr, 10) : usual;
}

Weather::Weather(TestBackend& backend, std::uint64_t seed) : backend(backend), seed(seed), whim(~seed) {
    if (whim.Chance(0.3)) otherPhone = Create<OtherPhone>();
    StepIn();
}

// Ends the backend, which could otherwise send messages through a socket that is gone.
Weather::~Weather() { backend.Kill(); }

void Weather::StepIn() {
    arrivals.clear();
    lateRequests.clear();
    sockets.Clear();
    if (otherPhone) otherPhone->ears.Clear();
    InProcess::Mount(TestBackend::HostName, Ref<IHost>(this, backend.Core().GetWatch()));
}

void Weather::SetFair(bool fair) {
    isFair = fair;
    outageEndsAt = 0;
    Turn();
}

void Weather::Turn() {
    const auto pick = [&](const List<double>& choices) { return isFair ? choices.First() : whim.Pick(choices); };
    for (double* delay : {&gatewayDelay, &serviceDelay, &socketDelay}) *delay = pick({0, 0, 0.1, 0.3, 1, 2.5});
    trouble = pick({0, 0.01, 0.05});
    frameSeconds = pick({Clock::FrameSeconds, Clock::FrameSeconds, Clock::FrameSeconds, 0.2});
    turnsAt = now + whim.Range(5, 60);
}

// Whether something goes wrong now. If so, nothing else does for the next `LongestRetry` seconds.
bool Weather::Strikes(double chance) {
    if (isFair || now < holdsUntil || !whim.Chance(chance)) return false;
    holdsUntil = now + LongestRetry;
    return true;
}

// The connection

HostReply Weather::OnRequest(const HttpRequest& request) {
    if (request.url.starts_with("/dev/")) return host.OnRequest(request);
    if (otherPhone)
        for (const std::string& entry : EntriesOf(request))
            if (entry.starts_with("playerService/fetchPlayer/")) (otherPhone->fetch = request).body = "batch=" + Url::Escape(entry);

    const bool isForGateway = request.url.starts_with("/gateway/"), isAskedAgain = isForGateway || request.url.starts_with("/raids/");
    const double delay = DelayLike(isForGateway ? gatewayDelay : serviceDelay);
    const bool isHit = isAskedAgain && Strikes(trouble);
    if (isHit && whim.Chance(0.2)) {
        outageEndsAt = now + whim.Range(7.f, 20.f);
        Note(Format("the phone has no network for {0} s", outageEndsAt - now));
    }
    // While the phone has no network, requests that the client would repeat fail at once and don't reach the backend.
    if (isAskedAgain && now < outageEndsAt) return {.status = 0, .fate = HostReply::Fate::Cut};
    if (!isHit) {
        HostReply reply = host.OnRequest(request);
        reply.delaySeconds += delay;
        return reply;
    }
    const auto& mishap = mishaps[whim.Index(std::size(mishaps))];
    Note(Format("the line {0} {1}", mishap.does, NameOf(request)));
    if (mishap.isHeardLater) lateRequests.emplace(now + whim.Range(1.f, 50.f), request);
    HostReply reply = mishap.isHeardNow ? host.OnRequest(request) : HostReply();
    reply.delaySeconds += delay;
    reply.fate = mishap.fate;
    return reply;
}

void Weather::OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) {
    host.OnSocketOpened(sockets.Add(Create<Socket>(*this, std::move(peer))), target);
    if (!otherPhone || otherPhone->ears.Contains(target)) return;
    host.OnSocketOpened(otherPhone->ears.Ensure(target) = Create<OtherPhone::Ear>(), target);
}

void Weather::OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) {
    if (const Ptr<Socket> socket = SocketOf(peer))
        socket->Carry(socket->toBackend, [this, socket = socket.Get(), data, isText] { host.OnSocketMessage(*socket, data, isText); });
}

void Weather::OnSocketClosed(ISocketPeer& peer) {
    const Ptr<Socket> socket = SocketOf(peer);
    if (!socket) return;
    sockets.Remove(socket);
    // The backend hears that a socket is closed only after the messages that are still on their way. It hears this even if the socket is
    // dead and carries no messages any more.
    arrivals.emplace(std::max(socket->toBackend, now), [this, socket] { host.OnSocketClosed(*socket); });
}

Ptr<Weather::Socket> Weather::SocketOf(const ISocketPeer& peer) const {
    return sockets.Find([&](const Ptr<Socket>& socket) { return socket->client.Get() == &peer; });
}

void Weather::OnTick() {
    now += Clock::RealDeltaTime();
    if (now >= turnsAt) Turn();
    while (!arrivals.empty() && arrivals.begin()->first <= now) arrivals.extract(arrivals.begin()).mapped()();
    while (!lateRequests.empty() && lateRequests.begin()->first <= now) {
        const HttpRequest request = lateRequests.extract(lateRequests.begin()).mapped();
        Note("the line brings a late " + NameOf(request));
        host.OnRequest(request);
    }
    if (!sockets.IsEmpty() && Strikes(trouble / 100)) {
        const Ptr<Socket> socket = whim.Pick(sockets);
        socket->isDead = whim.Chance(0.5);
        Note(socket->isDead ? "a socket dies" : "a socket breaks");
        if (!socket->isDead) socket->client->Close("The line is gone");
    }
    if (otherPhone && !otherPhone->fetch.url.empty() && whim.Chance(0.001)) {
        HttpRequest fetch = otherPhone->fetch;
        fetch.headers = {{Pelmont::RequestIdHeader, Format("other phone {0}", ++otherPhone->fetches)}};
        Note("the other phone asks for the player");
        host.OnRequest(fetch);
    }
    host.OnTick();
}

// What the player does

void Weather::Tap(const SceneObject& object) {
    ScriptPlayer hand([this] { FrameLoop::Step(frameSeconds); });
    hand.Tap(object);
    if (isFair || !whim.Chance(0.1)) return;
    Note("and again, without looking");
    hand.TapAgain();
}

void Weather::Rest(int frames) const {
    for (double left = frames * Clock::FrameSeconds; left > 0; left -= frameSeconds) FrameLoop::Step(frameSeconds);
}

void Weather::Pause(TimeSpan length) {
    Note(Format("the game is in the background for {0} s", length.TotalSeconds()));
    Device::SetPaused(true), Rest(1);
    WallClock::Advance(length);
    Device::SetPaused(false), Rest(1);
}

void Weather::LetHappen(const std::string& command) {
    try {
        backend.Command(command);
        Note(command);
    } catch (const std::exception&) {
        // The command doesn't apply, for example because the player is in no clan.
    }
}

// The story: the latest events, which are printed if a test fails

void Weather::Note(std::string_view event) {
    story.Add(Format("{0}: {1}", Clock::Frame(), event));
    if (story.Count() > LongestStory) story.RemoveAt(0);
}

void Weather::TellStory() const {
    std::cout << Format("Seed {0}, by frame:\n", seed) << Text::Join(story, "\n") << "\nNow he could tap:\n";
    for (const Ref<Selectable>& control : Scene::Root().GetAllInChildren<Selectable>())
        if (control->CanBeUsed() && ScriptPlayer::CanTap(control->OwnerSceneObject()))
            std::cout << control->OwnerSceneObject().Path() << "\n";
    std::cout << std::flush;
}

void Weather::JudgeErrors(EngineTest& test) {
    static const List<std::string> explained =
        Text::Split("Failed to execute service batch|Retrying execution|Batch execution failed|server connection error", '|');
    for (const std::string& error : test.Errors())
        if (!explained.Any([&](const std::string& part) { return Text::Contains(error, part); })) ADD_FAILURE() << error;
    test.ForgetErrors();
}

}
