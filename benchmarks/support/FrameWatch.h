#pragma once
#include "engine/core/FrameLoop.h"
#include "engine/net/IHost.h"
#include "engine/platform/Window.h"

namespace Com::Velquor {

// The CPU time of this thread so far, which doesn't grow while other programs run.
double CpuMilliseconds();

// Times each frame of a game in a window: the main thread's work, without presenting and without the backend that lives in the process.
class FrameWatch : public Object, public IHost {
public:
    // Takes the place of the backend mounted at `hostName`, and passes all requests on to it. So the watch can measure the backend's time,
    // and subtract it from the frame's.
    FrameWatch(Window& window, std::string hostName);
    ~FrameWatch() override;

    void Restart() { frames.Clear(); }
    double Worst() const;
    double Median() const;
    double Mean() const;
    int CountAbove(double milliseconds) const;

    List<double> frames;

private:
    struct First final : FrameSystem {
        explicit First(FrameWatch& watch) : FrameSystem(FramePhase::Platform, INT32_MIN), watch(watch) {}
        void Step() override { watch.start = CpuMilliseconds(), watch.ofBackend = 0; }
        FrameWatch& watch;
    };
    struct Last final : FrameSystem {
        explicit Last(FrameWatch& watch) : FrameSystem(FramePhase::Cleanup, INT32_MAX), watch(watch) {}
        void Step() override { watch.EndFrame(); }
        FrameWatch& watch;
    };

    void EndFrame();
    template <class Work> auto AsBackend(Work work);

    HostReply OnRequest(const HttpRequest& request) override;
    bool AcceptsSocket(const std::string& target) override;
    void OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) override;
    void OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) override;
    void OnSocketClosed(ISocketPeer& peer) override;
    void OnTick() override;

    Window& window;
    std::string hostName;
    Ref<IHost> backend;
    double start = 0, ofBackend = 0;
    First first{*this};
    Last last{*this};
};

}
