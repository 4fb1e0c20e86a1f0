#pragma once
#include "engine/animation/Animator.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane::JazzCellar {

// A musician's place over the reels. It is lit while the instrument's symbol splits, and says into how many.
class JazzCellarSeatView : public BaseViewComponent {
public:
    // As on the strips: "JC_S1_X".
    const std::string& SymbolId() const { return symbolId; }
    bool Plays(std::string_view shownId) const { return shownId.starts_with(std::string_view(symbolId).substr(0, symbolId.size() - 1)); }

    // Seats so many musicians. Answers whether there are more of them than before.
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
