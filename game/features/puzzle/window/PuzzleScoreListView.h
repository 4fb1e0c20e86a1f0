#pragma once
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/quests/QuestItemVO.h"

namespace Com::Velquor::Corvane {

// Shows one thing that the player can do for the puzzle, and how many points he gets for it.
class PuzzleScoringView : public BaseViewComponent {
public:
    void Populate(const QuestItemVO& requirement);
    // How many points the player gets for doing what `requirement` asks. 0 if that brings only other rewards.
    static int GetPointRewards(const QuestItemVO& requirement);

private:
    Ref<Image> thumb;
    Ref<Label> descriptionText, amountText;

    FIELDS(PuzzleScoringView, BaseViewComponent, thumb, descriptionText, amountText)
};

class PuzzleScoreListView : public BaseViewComponent {
public:
    void Populate();

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && scoreViewTemplate && separatorTemplate; }

private:
    Ref<SceneObject> scoreViewParent;
    Ptr<Template> scoreViewTemplate, separatorTemplate;

    FIELDS(PuzzleScoreListView, BaseViewComponent, scoreViewParent, scoreViewTemplate, separatorTemplate)
};

}
