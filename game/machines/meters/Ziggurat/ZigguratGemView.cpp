#include "game/machines/meters/Ziggurat/ZigguratGemView.h"

#include "framework/services/audio/AudioUtils.h"
#include "game/machines/meters/Ziggurat/ZigguratSettings.h"

namespace Com::Velquor::Corvane::Ziggurat {

COMPONENT(ZigguratGemView)

void ZigguratGemView::OnComponentReady() {
    Base::OnComponentReady();
    flight->sounds = {GameSettings().ZigguratGemFlySoundId(), GameSettings().ZigguratGemIncrementSoundId()};
    flight->onArrival.Add({this, [this] {
                               gems->Show(float(count.Shown()));
                               burst->Instantiate(landing);
                           }});
}

void ZigguratGemView::ShowGems(int newCount) {
    count.Set(newCount);
    gems->Show(float(newCount));
}

bool ZigguratGemView::LoseGem() {
    const int left = int(count.Shown()) - 1;
    if (left < 0) return false;
    ShowGems(left);
    AudioUtils::PlayAudioClip(GameSettings().ZigguratGemDecrementSoundId());
    if (const auto lost = lostGems.At(left)) {
        lost->SetActive(false);
        lost->SetActive(true);
    }
    return true;
}

void ZigguratGemView::Collect(const SymbolViews& symbols, float delay, int total, Delegate<void()> done) {
    const auto holders = symbols.Select([](const auto& symbol) { return Flight::Holder{symbol}; });
    if (const auto socket = sockets.At(std::max(total - 1, 0))) landing->SetWorldPosition(socket->WorldPosition());
    CallAfter(delay, {this, [=, this] { flight->Run(holders, count, total, done); }});
}

}
