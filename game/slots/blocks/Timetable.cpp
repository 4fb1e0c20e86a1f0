#include "game/slots/blocks/Timetable.h"

#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

void Timetable::SetRows(Rows value) {
    Stop();
    rows = std::move(value);
}

void Timetable::Play(int step) {
    Stop();
    currentStep = step;
    PlayFrom(0, false);
}

void Timetable::AnimationComplete() {
    if (waitingRow < 0) return;
    limit.Stop();
    PlayFrom(std::exchange(waitingRow, -1), true);
}

void Timetable::Stop() {
    ++run;
    waitingRow = -1;
    limit.Stop();
    for (const Tween& timeLine : std::exchange(pending, {})) timeLine.Kill();
}

void Timetable::PlayFrom(int firstRow, bool hasWaited) {
    const int thisRun = run;
    List<Delegate<void()>> dueNow;
    Sequence later;
    float time = 0;
    for (int i = firstRow; i < rows.Count() && waitingRow < 0; ++i) {
        const Row& row = rows[i];
        if (row.step != currentStep) continue;
        if (row.when.kind == When::Kind::AfterAnimation && !(hasWaited && i == firstRow)) {
            waitingRow = i;
            limit = CallAfter(time + LongestAnimationSeconds, {this, &Timetable::OnAnimationMissed});
            break;
        }
        time = row.when.seconds + (row.when.kind == When::Kind::Then ? time : 0);
        if (time <= 0) {
            dueNow.Add(row.action);
            continue;
        }
        if (!later) pending.Add(later = Sequence::New(this));
        later.InsertCallback(time, row.action);
    }
    for (const Delegate<void()>& action : dueNow)
        if (run == thisRun) action();
}

void Timetable::OnAnimationMissed() {
    GameEngine::LogError("No animation reported its end in step [{0}] of a sequence", currentStep);
    AnimationComplete();
}

}
