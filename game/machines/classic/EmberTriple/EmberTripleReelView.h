#pragma once
#include "game/slots/reels/BaseReelView.h"

namespace Com::Velquor::Corvane::EmberTriple {

struct EmberTripleConstants {
    static constexpr float SYMBOL_HEIGHT = 100, SYMBOL_EFFECTIVE_HEIGHT_MULT = 0.55f, BOUND_OFFSET = -20;
    static constexpr int SYMBOL_BUFFER = 4;
};

// A reel whose rows are closer together than a symbol is tall, so that each symbol reaches into the blanks above and below it.
class EmberTripleReelView : public BaseReelView {
public:
    int BufferSize() const override { return EmberTripleConstants::SYMBOL_BUFFER; }
    void CalculateBounds() override;

    FIELDS(EmberTripleReelView, BaseReelView)
};

}
