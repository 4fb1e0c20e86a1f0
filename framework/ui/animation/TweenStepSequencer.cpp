#include "framework/ui/animation/TweenStepSequencer.h"
#include "engine/core/TypeName.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Pelmont {

void TweenStepSequencer::Refresh() {
    animationSequence = Sequence::New();
    if (callbackOrder) *callbackOrder = 0;
    else callbackOrder = Create<int>(0);
}

void TweenStepSequencer::Restart() {
    Kill(false);
    Refresh();
}

const Sequence& TweenStepSequencer::Current() {
    if (!animationSequence) Refresh();
    return animationSequence;
}

Sequence TweenStepSequencer::AppendCallback(const Step& callback, std::source_location where) {
    const Sequence sequence = Current();
    if (!callback.run) return sequence;
    const auto guarded = [run = callback.run, order = callbackOrder, where] {
        if (const auto exception = run()) LogTweenException(*order, where, run.OwnerObject(), *exception);
        ++*order;
    };
    return sequence.AppendCallback({callback.run.OwnerObject(), guarded});
}

// Logs that a step's callback has thrown. Names it by the source line that appended it, as a callback has no name at run time.
void TweenStepSequencer::LogTweenException(int order, const std::source_location& where, const Object* owner,
                                           const std::string& exception) {
    const std::string_view file = where.file_name();
    GameEngine::LogWarning("TweenHandler Unfulfilled Callback: Order[{0}] - Method[{1}] - Declaring Type[{2} - Exception[{3}]", order,
                           Format("{0}:{1}", file.substr(file.rfind('/') + 1), where.line()), owner ? FullTypeName(typeid(*owner)) : "",
                           exception);
}

}
