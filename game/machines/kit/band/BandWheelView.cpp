#include "game/machines/kit/band/BandWheelView.h"

#include "engine/core/Clock.h"
#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/slots/SlotMachine.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr double AppearSeconds = 2, SettleSeconds = 0.5, RestSeconds = 0.2, StaySeconds = 1.5, LeaveSeconds = 0.5;

float HeightOf(const BandWedgeView& wedge) { return wedge.OwnerSceneObject().AnchoredPosition().y; }
void SetHeight(const BandWedgeView& wedge, float height) { wedge.OwnerSceneObject().SetAnchoredPosition({0, height}); }

}

std::string BandWheelView::SoundOf(std::string_view moment) const {
    return OwnerSceneObject().GetInParent<BaseSlotsMachineView>()->OwnSetting(Format("Wheel{0}SoundId", moment));
}

void BandWheelView::Put(const Ref<BandWedgeView>& wedge, int index) {
    wedge->SetIndex(index);
    ShowRow(wedge, index);
}

void BandWheelView::GenerateWedges() {
    wedgesParent->RemoveAllChildren();
    wedgesList.Clear();
    const int first = Random::Shared().Index(WedgeCount() - 2);
    for (int place = 0; place < 3; ++place) {
        const auto wedge = wedgesList.Add(wedgeTemplate->Instantiate<BandWedgeView>(wedgesParent));
        SetHeight(*wedge, RestingHeight(place));
        Put(wedge, first + place);
    }
}

void BandWheelView::Turn(int wonIndex, float seconds, Delegate<void()> done, Delegate<void()> leaves) {
    Show();
    Start(Run(wonIndex, seconds, std::move(done), std::move(leaves)));
}

bool BandWheelView::Roll() {
    for (const auto& wedge : wedgesList) SetHeight(*wedge, HeightOf(*wedge) - speed);
    if (HeightOf(*wedgesList.Last()) >= bottom) return false;
    wedgesList.Insert(0, wedgesList.TakeLast());
    SetHeight(*wedgesList.First(), top);
    Put(wedgesList.First(), (wedgesList.First()->Index() + 1) % WedgeCount());
    wheelAnimator->SetTrigger("Tick");
    AudioUtils::PlayAudioClip("wheelTickSound");
    return true;
}

Routine BandWheelView::Run(int wonIndex, float seconds, Delegate<void()> done, Delegate<void()> leaves) {
    GenerateWedges();
    wheelAnimator->SetBoolIfActive("IsVisible", true);
    AudioUtils::PlayAudioClip(SoundOf("Appear"));
    co_await Seconds{AppearSeconds};

    AudioUtils::PlayAudioClip(SoundOf("Start"));
    AudioUtils::PlayAudioClip(SoundOf("Loop"));
    const auto hasArrived = [&] { return CentreWedge()->Index() == wonIndex && std::abs(HeightOf(*CentreWedge())) < reach; };
    bool isWinningIndexSet = false;
    for (double elapsed = 0; elapsed <= seconds || !hasArrived();) {
        co_await NextFrame{};
        elapsed += Clock::DeltaTime();
        // Once the time is up, the next wedge that comes in shows the won prize, unless such a wedge already stands in the middle. The
        // wheel stops when one is there.
        if (!Roll() || elapsed <= seconds || hasArrived() || std::exchange(isWinningIndexSet, true)) continue;
        Put(wedgesList.First(), wonIndex);
    }
    for (int place = 0; place < wedgesList.Count(); ++place)
        Tween::MoveAnchoredY(&wedgesList[place]->OwnerSceneObject(), RestingHeight(place), SettleSeconds);
    co_await Seconds{SettleSeconds + RestSeconds};

    CentreWedge()->OnWin();
    wheelAnimator->SetTrigger("Win");
    AudioUtils::StopAudioClip(SoundOf("Loop"));
    AudioUtils::PlayAudioClip(SoundOf("Stop"));
    AudioUtils::PlayAudioClip(SoundOf("Win"));
    Answer<> shown;
    ShowPrize(shown);
    co_await shown;
    co_await Seconds{StaySeconds};
    AudioUtils::PlayAudioClip(SoundOf("Disappear"));
    wheelAnimator->SetBoolIfActive("IsVisible", false);
    leaves();
    co_await Seconds{LeaveSeconds};
    done();
    Hide();
}

}
