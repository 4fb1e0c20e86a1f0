#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/casino/config/SlotConfigControllers.h"

namespace Com::Velquor::Corvane {

// A tile of the pay table. Shows what a symbol pays for each number of matches, or with `isTag` what symbols with the same tag pay when
// they are mixed.
class BasePayTableTileView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    // Chooses whose wins the tile lists: those of the symbol `id` or, with `namesTag`, mixed wins of symbols that share the tag `id`. Call
    // it only if the template doesn't say it.
    void SetSubject(std::string id, bool namesTag, std::int64_t multiplier);
    virtual void Populate(const SlotsConfigVO& config);

protected:
    virtual void PopulatePayout(const SlotsPayTableEntryVO& entry, const SlotsConfigVO& config);
    virtual PayEntriesByCount GetPayDic(const SlotsConfigVO& config) const;
    virtual List<int> GetPayDicKeys() const;

    PayEntriesByCount payDic;
    bool isFirstEntry = false;
    std::int64_t betMultiplier = 1;

    bool isTag = false, doNotUseCommas = false;
    // Whether the numbers of matching symbols (3, 4, 5) stand only once, beside the whole pay table, and not on each tile. The amounts on
    // this tile must then line up with them.
    bool isIndexed = false;
    int maxEntries = 0;
    std::string symbolVoId;
    Ref<SceneObject> payoutParent;
    Ptr<Template> payoutTextTemplate;
    Ref<SceneObject> matchesParent;
    Ptr<Template> matchesTextTemplate;
    Ref<Image> symbolImage;

    FIELDS(BasePayTableTileView, BaseViewComponent, isTag, doNotUseCommas, isIndexed, maxEntries, symbolVoId, payoutParent,
           payoutTextTemplate, matchesParent, matchesTextTemplate, symbolImage)
};

// A tile that shows the amount in one entry of the pay table as it is, without multiplying it by the player's bet.
class SimplePayTableTileView : public BaseViewComponent {
public:
    bool IsValidComponent() override { return payoutText && !payTableEntryVoId.empty(); }

    virtual void Populate();

protected:
    std::string payTableEntryVoId;
    Ref<Label> payoutText;

    FIELDS(SimplePayTableTileView, BaseViewComponent, payTableEntryVoId, payoutText)
};

// A pay table whose template already has a tile for each symbol or tag that it shows.
class BasePayTableView : public BaseViewComponent {
public:
    bool IsValidComponent() override;

    virtual void Populate(const std::string& slotConfigId);

protected:
    void PopulateMatchesText(const SlotsConfigVO& config);

    List<Ref<BasePayTableTileView>> tiles;
    bool hasIndexedTiles = false;
    Ref<SceneObject> matchesParent;
    Ptr<Template> matchesTextTemplate;

    FIELDS(BasePayTableView, BaseViewComponent, tiles, hasIndexedTiles, matchesParent, matchesTextTemplate)
};

// A pay table that makes a tile for everything the machine pays, the best first, in the coins of the player's bet.
class WholePayTableView : public BasePayTableView {
public:
    bool IsValidComponent() override { return grid && note && tileTemplate && combinationTemplate; }

    void Populate(const std::string& slotConfigId) override;

protected:
    void OnEnable() override;

private:
    void AddCombination(const SlotsPayTableEntryVO& entry, const SlotsConfigVO& config, std::int64_t multiplier);

    std::string configId;

    Ref<SceneObject> grid;
    Ref<Label> note;
    Ptr<Template> tileTemplate;
    Ptr<Template> combinationTemplate;

    FIELDS(WholePayTableView, BasePayTableView, grid, note, tileTemplate, combinationTemplate)
};

}
