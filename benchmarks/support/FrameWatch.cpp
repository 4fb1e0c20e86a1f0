#include "benchmarks/support/FrameWatch.h"

#include "engine/net/InProcess.h"
#include "engine/render/Renderer.h"

#include <algorithm>
#include <ctime>
#include <numeric>

namespace Com::Velquor {

double CpuMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

FrameWatch::FrameWatch(Window& window, std::string hostName)
    : window(window), hostName(std::move(hostName)), backend(InProcess::HostAt(this->hostName)) {
    InProcess::Mount(this->hostName, this);
    // Only a corner of the picture is drawn, or the software renderer would take most of the time. The game's own work stays the same.
    Renderer::Current()->SetViewport(0, 0, 8, 8);
}

FrameWatch::~FrameWatch() { InProcess::Mount(hostName, backend); }

void FrameWatch::EndFrame() {
    Creation::FreeRetired();
    frames.Add(CpuMilliseconds() - start - ofBackend);
    window.Present();
}

double FrameWatch::Worst() const { return frames.IsEmpty() ? 0 : *std::ranges::max_element(frames); }

double FrameWatch::Median() const {
    List<double> sorted = frames;
    sorted.Sort();
    return sorted.IsEmpty() ? 0 : sorted[sorted.Count() / 2];
}

double FrameWatch::Mean() const { return std::accumulate(frames.begin(), frames.end(), 0.0) / std::max(frames.Count(), 1); }

int FrameWatch::CountAbove(double milliseconds) const {
    return frames.Count([&](double frame) { return frame > milliseconds; });
}

template <class Work> auto FrameWatch::AsBackend(Work work) {
    struct Timer {
        double& sum;
        double start = CpuMilliseconds();
        ~Timer() { sum += CpuMilliseconds() - start; }
    } timer{ofBackend};
    return work();
}

HostReply FrameWatch::OnRequest(const HttpRequest& request) {
    return AsBackend([&] { return backend->OnRequest(request); });
}
bool FrameWatch::AcceptsSocket(const std::string& target) { return backend->AcceptsSocket(target); }
void FrameWatch::OnSocketOpened(Ptr<ISocketPeer> peer, const std::string& target) {
    AsBackend([&] { backend->OnSocketOpened(std::move(peer), target); });
}
void FrameWatch::OnSocketMessage(ISocketPeer& peer, const std::string& data, bool isText) {
    AsBackend([&] { backend->OnSocketMessage(peer, data, isText); });
}
void FrameWatch::OnSocketClosed(ISocketPeer& peer) {
    AsBackend([&] { backend->OnSocketClosed(peer); });
}
void FrameWatch::OnTick() {
    AsBackend([&] { backend->OnTick(); });
}

}
