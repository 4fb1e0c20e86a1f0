#pragma once
#include "engine/animation/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "game/features/dailybonus/DailyBonusRecords.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class DailyBonusView;

// The calendar of the daily bonus. The days in one row bring the same coins. Only the day that is ready can be tapped.
class DailyBonusCalendarView : public FeatureWindowView {
public:
    void Populate(Ref<DailyBonusView> parent);
    void OnDayTileClicked();
    void Close() override;

protected:
    void OnEnable() override { Listen(true); }
    void OnDisable() override { Listen(false); }

private:
    void Listen(bool isOn);
    void Refresh();

    Ref<DailyBonusView> parentView;

    int numberOfTilesPerRow = 7;
    Ref<Label> loginCountText, bonusTitleText, statusText, hintText;
    Ptr<Template> dayTileTemplate, calendarRewardTemplate;
    Ref<SceneObject> dayTilesContainer, rewardTilesContainer;

    FIELDS(DailyBonusCalendarView, FeatureWindowView, numberOfTilesPerRow, loginCountText, bonusTitleText, statusText, hintText,
           dayTileTemplate, calendarRewardTemplate, dayTilesContainer, rewardTilesContainer)
};

// A day of the calendar: already collected, ready to collect, or with the prize that it will bring.
class DailyBonusCalendarTileView : public BaseViewComponent {
public:
    void Populate(Ref<DailyBonusCalendarView> owner, const BonusCalendarVO& day);

private:
    void DisplayPrize(const BonusCalendarVO& day);
    void DisplayReadyToCollect();

    Ref<Label> dayText, infoText, valueText, silverJackpot, goldJackpot, platinumJackpot, spinText;
    Ref<Image> backgroundImg;
    Ref<Button> tileButton;
    Ref<SceneObject> checkMarkImg, coinsImg, jackpotContainer, spinsContainer, readyLight;

    FIELDS(DailyBonusCalendarTileView, BaseViewComponent, dayText, infoText, valueText, silverJackpot, goldJackpot, platinumJackpot,
           spinText, backgroundImg, tileButton, checkMarkImg, coinsImg, jackpotContainer, spinsContainer, readyLight)
};

// Shows beside a row of the calendar how many coins each of its days brings.
class DailyBonusCalendarRewardView : public BaseViewComponent {
public:
    void Populate(std::int64_t rewardAmount);

private:
    Ref<Label> rewardText;

    FIELDS(DailyBonusCalendarRewardView, BaseViewComponent, rewardText)
};

}
