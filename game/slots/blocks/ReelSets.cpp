#include "game/slots/blocks/ReelSets.h"

#include "engine/ui/layout/Layout.h"
#include "game/slots/reels/BaseReelView.h"
#include "game/slots/results/BaseSlotSymbolsResultRenderer.h"

namespace Com::Velquor::Corvane {

void ReelSets::Add(std::string name, ReelViews reels, Ref<SceneObject> parent, Ref<SceneObject> frame) {
    sets.Set(std::move(name), {std::move(reels), std::move(parent), std::move(frame)});
}

void ReelSets::Add(std::string name, const BaseSlotsLogicController& logic, Ref<SceneObject> parent, Ref<SceneObject> frame) {
    Add(std::move(name), machine.CreateReels(logic, parent), parent, std::move(frame));
}

void ReelSets::AddGroups(const std::string& name, const BaseSlotsLogicController& logic, const List<Ref<SceneObject>>& parents,
                         const List<Ref<SceneObject>>& frames) {
    const List<Ptr<SlotReelVO>> all = logic.SlotsConfigVO()->ReelsVOs();
    const ReelStrips strips = logic.GetPositionReelsSymbols(logic.SlotsConfigVO()->ReelSetsVOs().First()->Id);
    const int share = all.Count() / parents.Count();
    for (int group = 0; group < parents.Count(); ++group) {
        List<Ptr<SlotReelVO>> rows;
        for (int i = 0; i < share; ++i) rows.Add(all[group * share + i]);
        Add(name + ToText(group), machine.CreateReels(rows, strips, parents[group]), parents[group], frames.At(group));
    }
}

// Brings the set's reels into view. Reels that aren't in it lose their highlights. The new frame is shown before the old one is hidden:
// reels that move from one to the other would otherwise be inactive for a moment, which ends their animations.
void ReelSets::Use(std::string_view name) {
    const Set& set = sets[name];
    for (const auto& reel : machine.Reels()) {
        if (set.reels.Contains(reel)) continue;
        reel->ClearAllSymbolsHighlights();
        reel->ToggleAllSymbolsAnimations(false);
    }
    if (set.frame) set.frame->SetActive(true);
    Reparent(set);
    for (const auto& [otherName, other] : sets)
        if (set.frame && other.frame && other.frame != set.frame) other.frame->SetActive(false);
    machine.SetReels(set.reels);
    inUse = name;
}

void ReelSets::Use(MachineMode mode) {
    if (sets.Contains(NameOf(mode))) Use(NameOf(mode));
}

// Moves the reels into `set.parent`, and the results renderer beside that object. As its child, the renderer would get a place in the row
// of reels.
void ReelSets::Reparent(const Set& set) {
    SceneObject& renderer = machine.ResultsRenderer()->OwnerSceneObject();
    if (renderer.Parent() != set.parent->Parent()) renderer.SetParentAndResetTransform(set.parent->Parent());
    for (const auto& reel : set.reels)
        if (reel->Transform()->Parent() != set.parent) reel->Transform()->SetParentAndResetTransform(set.parent);
    Layout::Rebuild(*set.parent);
}

}
