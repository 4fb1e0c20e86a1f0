#include "game/slots/info/BasePayLinesView.h"

#include "engine/ui/graphics/Image.h"
#include "framework/core/GameEngine.h"

namespace Com::Velquor::Corvane {

COMPONENT(BasePayLinesTileView)
COMPONENT(BasePayLinesView)

void BasePayLinesTileView::BuildReels(const List<int>& rowsByReel) {
    if (!cellTemplate || reels->ChildCount() > 0 || rowsByReel.IsEmpty()) return;
    const float step = std::min(reels->Width() / float(rowsByReel.Count()), reels->Height() / float(std::ranges::max(rowsByReel)));
    for (int k = 0; k < rowsByReel.Count(); ++k) {
        const Ref<SceneObject> reel = reels->AddChild("reel" + ToText(k));
        reel->SetAnchoredPosition({step * (float(k) - float(rowsByReel.Count() - 1) / 2), 0});
        for (int row = 0; row < rowsByReel[k]; ++row) {
            const Ref<SceneObject> cell = cellTemplate->Instantiate(reel);
            cell->SetSize({step * 0.88f, step * 0.88f});
            cell->SetAnchoredPosition({0, step * (float(rowsByReel[k] - 1) / 2 - float(row))});
        }
    }
}

void BasePayLinesTileView::Populate(const SlotLineVO& line) {
    for (int k = 0; k < std::min(line.Reels.Count(), reels->ChildCount()); ++k)
        if (const SceneObject* cell = reels->Child(k)->Children().At(line.Reels[k])) cell->Get<Image>()->SetColor(boxColor);
    label->SetText(Format("{0} {1}", GetLocalizedString("Line"), line.LineNumber));
}

List<Ptr<SlotLineVO>> BasePayLinesView::LinesOf(const SlotsConfigVO& config) {
    if (config.LineSetId.empty()) return {};
    return GameEngine::GetConfigController<SlotLinesSetsConfigController>()->GetSetLines(config.LineSetId);
}

void BasePayLinesView::Populate(const std::string& slotConfigId) {
    const Ptr<SlotsConfigVO> config = GameEngine::GetVO<SlotsConfigVO>(slotConfigId);
    List<Ptr<SlotLineVO>> lines = LinesOf(*config);
    // A single line isn't drawn, as the rules tell it in words.
    lines.Resize(lines.Count() == 1 ? 0 : std::min(lines.Count(), mostLines));
    ShowLines(lines, config->RowsList());
}

void BasePayLinesView::ShowLines(const List<Ptr<SlotLineVO>>& lines, const List<int>& rowsByReel) {
    grid->RemoveAllChildren();
    for (const Ptr<SlotLineVO>& line : lines) {
        const Ref<BasePayLinesTileView> tile = payLineTileTemplate->Instantiate<BasePayLinesTileView>(grid);
        tile->BuildReels(rowsByReel);
        tile->Populate(*line);
    }
    ToggleVisibility(!lines.IsEmpty());
}

}
