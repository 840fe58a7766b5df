/*
 * Displays what the controllers of the two event modes report; the mission type decides which page
 * and which time text are used. The Refresh and Show methods write texts and pages and play
 * transitions, while lost and regained gifts arrive as notifications and become short-lived
 * numbers added to `mainUI`. Those numbers dispose of themselves or are handed to `HudFlight`. The
 * one thing remembered between calls is the second last shown, which keeps the clock from being
 * rewritten every frame.
 */
#include "game/hud/HuodongTipInfoPanel.h"

#include <algorithm>

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"
#include "game/core/GameController.h"
#include "game/core/notifications/TowerCostScoreAction.h"
#include "game/core/notifications/christmasActivityAction.h"
#include "game/hud/GiftStars.h"
#include "game/hud/GiftStock.h"
#include "game/hud/displays/HudFlight.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/TweenAnimationManager.h"
#include "game/ui/pieces/Countdown.h"

namespace {

// In the order of BoardColor.
constexpr const char* kBoardSigns[] = {"ui://itrw55czi2rl1ilhotm", "ui://itrw55czi2rl1ilhotk",
                                       "ui://itrw55czi2rl1ilhotl"};

constexpr int kLastSeconds = 10;

bool GuardsGifts() { return GameController::Instance().missionType == MissionType::Tower; }

// It fades in on the first half of its way down, and out on the second.
void LetFall(ui::Object& number, Vec2 from) {
  const TweenAnimationManager& timing = TweenAnimationManager::Instance();
  const auto show = [&number, from, depth = timing.textDownValue](float share) {
    number.SetPosition({from.x, from.y + depth * share});
    // Alpha peaks halfway: a share of 0.25 gives 0.5, 0.5 gives 1, and 0.75 gives 0.5 again.
    number.SetAlpha(2 * std::min(share, 1 - share));
  };
  // The second half starts where the first ends, at a share of 0.5, with its own time and ease.
  // The number lives until this tween is done and is then disposed of.
  const auto fadeOut = [&number, &timing, show] {
    Tweens()
        .Value(number, 0.5f, 1.f, timing.textShowHideTime, show)
        .SetEase(timing.textDownhideType)
        .OnComplete([&number] { number.Dispose(); });
  };
  // Places the number at its start, invisible, before the first tween step, so it does not flash
  // up elsewhere.
  show(0);
  Tweens().Value(number, 0.f, 0.5f, timing.textshowRunTime, show).SetEase(timing.textDownshowType).OnComplete(fadeOut);
}

}  // namespace

void HuodongTipInfoPanel::OnInit() { Instance = this; }

void HuodongTipInfoPanel::OnAddEvent() {
  EngineNotifications::TowerCostScoreAction.Add(this, &HuodongTipInfoPanel::GiftCost);
  EngineNotifications::christmasActivityAction.Add(this, &HuodongTipInfoPanel::ChristmasGiftFly);
}

// Without the base's step, which would keep the player from aiming for a moment.
void HuodongTipInfoPanel::DoShowAnimation() {
  // No real second equals -1, so the first RefreshTimeText after a show is sure to write the
  // clock.
  secondsShown = -1;
  GetController("eventstype").SetPage(GuardsGifts() ? 1 : 0);
  GetTransition("show").Play();
}

void HuodongTipInfoPanel::RefreshTimeText(float seconds, int goldenFrom) {
  const int whole = std::max(ToInt(seconds), 0);
  // Called with a running time, it goes on only when the whole second changes. Time below zero
  // shows as zero.
  if (std::exchange(secondsShown, whole) == whole) return;
  const bool isGolden = goldenFrom > 0 && whole >= goldenFrom;
  // The last seconds take precedence over gold: with 9 seconds left and `goldenFrom` at 5 the page
  // is still 1.
  GetController("hurry").SetPage(whole < kLastSeconds ? 1 : isGolden ? 2 : 0);
  GetChild<ui::Text>(GuardsGifts() ? "text_gifttime" : "text_time")
      .SetText(Countdown::TextOf(TimeSpan::FromSeconds(whole), Countdown::Form::Minutes));
}

void HuodongTipInfoPanel::ShowTarget(BoardColor color, std::string_view trickId) const {
  // The colour is used directly as an index and as a page, so the signs and the skin's pages must
  // keep the order of BoardColor.
  GetChild<ui::Loader>("Gloader_target").SetUrl(kBoardSigns[static_cast<int>(color)]);
  GetController("board").SetPage(static_cast<int>(color));
  GetChild<ui::Loader>("sign").SetUrl(kBoardSigns[static_cast<int>(color)]);
  GetChild<ui::Text>("text_trick").SetTextId(trickId);
  // In the course of play it comes beside the scope's picture, where nobody aims.
  GetTransition(trickId.empty() ? "turned" : "wanted").Play();
}

void HuodongTipInfoPanel::RefreshNumText(int now, int need) const {
  GetChild<ui::Text>("text_num").SetText(Format("{0:D2}/{1:D2}", now, need));
  // Setting the count to zero at the start of a range must not look like a hit.
  if (now > 0) GetTransition("hit").Play();
}

void HuodongTipInfoPanel::ShowLastWave(int seconds) const {
  GetChild<ui::Text>("text_newwave").SetText(Format(FairyUIManager::GetLanguageStr("range_lastwave"), seconds));
  GetTransition("wave").Play();
}

void HuodongTipInfoPanel::PlayTimeTras(float seconds) const {
  const bool isWon = seconds > 0;
  GetController("won").SetPage(isWon);
  // A negative number brings its own minus, so only a gain needs a sign added: 5 becomes "+5" and
  // -5 stays "-5". Zero counts as a loss here.
  GetChild<ui::Text>("text_penalty").SetText(Format(isWon ? "+{0}" : "{0}", RoundToInt(seconds)));
  GetTransition(isWon ? "plus" : "minus").Play();
}

void HuodongTipInfoPanel::ShowStakes(int gifts, int costOfCitizen) const {
  GetChild<ui::Text>("text_stakes")
      .SetText(Format(FairyUIManager::GetLanguageStr("tower_stakes"), kGiftsToHold, gifts, costOfCitizen));
  GetTransition("stakes").Play();
}

void HuodongTipInfoPanel::ShowGifts(int left, int carried) const {
  GetChild<ui::Text>("text_giftnumble").SetText(ToText(left));
  GetController("carried").SetPage(carried > 0);
  GetChild<ui::Text>("text_carried").SetText(Format(FairyUIManager::GetLanguageStr("tower_carried"), carried));
  // The pages follow GiftStock: 65 gifts or more give page 0, 35 to 64 page 1, and fewer page 2.
  GetController("textcolor").SetPage(static_cast<int>(StockOf(left)));
  GiftStars::Show(GetChild("com_stars"), left);
}

void HuodongTipInfoPanel::ShowWave(int number, bool isLast) const {
  const std::string wave = Format(FairyUIManager::GetLanguageStr(isLast ? "tower_lastwave" : "tower_wave"), number);
  // The first text is the standing one, the second is the one that the "wave" transition brings
  // in; ShowLastWave writes the second too.
  for (const char* const text : {"text_wave", "text_newwave"}) GetChild<ui::Text>(text).SetText(wave);
  if (number > 1) GetTransition("wave").Play();  // the first comes with the stakes, in the same place
}

void HuodongTipInfoPanel::GiftCost(int count, bool killedCitizen) const {
  const std::string loss = Format("-{0}", count);
  // A killed citizen brings a popup in addition to the falling number, both with the same loss.
  if (killedCitizen) {
    ui::Panel& popup = AddNumber("Com_killgift", loss, GetChild("bg_setkillgift").CenterIn(*mainUI));
    // The popup removes itself when its transition ends.
    popup.GetTransition("show").Play([&popup] { popup.Dispose(); });
  }
  // The centre is taken in the coordinates of `mainUI`, because the number becomes its child and
  // not a child of the counter.
  const Vec2 start = GetChild("bg_setgiftminus").CenterIn(*mainUI);
  ui::Panel& number = AddNumber("Com_giftminus", loss, start);
  number.Child<ui::Text>("text_giftnumber").SetFontSize(TweenAnimationManager::Instance().Tower_TextSize);
  LetFall(number, start);
  GetTransition("giftshake").Play();
}

void HuodongTipInfoPanel::ChristmasGiftFly(const Vec3& screenPoint, int count) const {
  // The point comes in screen pixels, so it goes through the root's coordinates into those of
  // `mainUI`. Its depth is not used.
  const Vec2 start = mainUI->FromRoot(Ui().ScreenToRoot({screenPoint.x, screenPoint.y}));
  HudFlight::Fly(AddNumber("Com_giftplus", Format("+{0}", count), start), GetChild("bg_setgiftplus"));
}

ui::Panel& HuodongTipInfoPanel::AddNumber(std::string_view component, const std::string& text, Vec2 point) const {
  ui::Panel& number = Ui().Packages().Create("Fight", component);
  // Whoever calls this must see to the number's removal.
  mainUI->AddChild(number);
  number.Child<ui::Text>("text_giftnumber").SetText(text);
  number.SetPivotIsAnchor(true);
  number.SetPosition(point);
  return number;
}
