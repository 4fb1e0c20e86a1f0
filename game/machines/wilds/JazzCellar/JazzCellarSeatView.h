#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::JazzCellar {

// A musician above the reels, who belongs to a symbol. While the symbol counts several times ("is split"), the seat is lit and says how
// often.
class JazzCellarSeatView : public BaseViewComponent {
public:
    // The id of the musician's symbol as the strips have it, "JC_S1_X".
    const std::string& SymbolId() const { return symbolId; }
    bool Plays(std::string_view shownId) const { return shownId.starts_with(std::string_view(symbolId).substr(0, symbolId.size() - 1)); }

    // Shows that the musician's symbol now counts `players` times in a win. Returns whether that is more than before.
    bool Seat(int players);
    void PlayFirstNotes() const;
    void Cheer() const { animator->SetTriggerIfActive("Cheer"); }

private:
    int seated = 1;

    std::string symbolId, soundId;
    Ref<Animator> animator;
    Ref<Label> count;

    FIELDS(JazzCellarSeatView, BaseViewComponent, symbolId, soundId, animator, count)
};

}
