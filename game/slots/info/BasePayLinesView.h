#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/config/SlotConfigControllers.h"

namespace Com::Velquor::Corvane {

// One pay line, as coloured cells in a small picture of the reels.
class BasePayLinesTileView : public BaseViewComponent {
public:
    // Adds an image for each cell of the reels, unless the template has these images already. `rowsByReel` says how many rows each reel
    // has.
    void BuildReels(const List<int>& rowsByReel);
    virtual void Populate(const SlotLineVO& line);

protected:
    Ref<Label> label;
    // One child for each reel, and in it one image for each row.
    Ref<SceneObject> reels;
    Ptr<Template> cellTemplate;
    Color boxColor{1, 0, 0, 1};

    OPTIONAL(cellTemplate)
    FIELDS(BasePayLinesTileView, BaseViewComponent, label, reels, cellTemplate, boxColor)
};

// All pay lines of a machine. It hides when there are none.
class BasePayLinesView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return grid && payLineTileTemplate; }

    virtual void Populate(const std::string& slotConfigId);
    // Shows only these lines, for a page with a part of the machine's lines.
    void ShowLines(const List<Ptr<SlotLineVO>>& lines, const List<int>& rowsByReel);
    const Ref<SceneObject>& Grid() const { return grid; }
    static List<Ptr<SlotLineVO>> LinesOf(const SlotsConfigVO& config);

protected:
    Ref<SceneObject> grid;
    Ptr<Template> payLineTileTemplate;
    // The most lines that this page shows, if further pages show the others.
    int mostLines = INT32_MAX;

    FIELDS(BasePayLinesView, BaseViewComponent, grid, payLineTileTemplate, mostLines)
};

}
