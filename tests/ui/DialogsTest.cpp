/*
 * Opens the game's dialogs, tips and text effects through the window manager and checks what is on
 * show, what the texts say and when they go away. Many tests stop game time with a pace of 0 and
 * still expect the windows to move on, because these also appear over a paused mission. Waits are
 * chosen close to the moments at which a window changes, so altering a duration in a window can
 * break a test here.
 */
#include "game/core/AudioManager.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/mission/MissionDirector.h"
#include "game/ui/ConfirmWindow.h"
#include "game/ui/GuidManager.h"
#include "game/ui/LoadingPanel.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/CommonBgPanel.h"
#include "game/ui/panels/ConfirmWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/LoadingPanel.h"
#include "game/ui/panels/StartPanel.h"
#include "game/ui/panels/TipWindow.h"
#include "game/ui/records/confirmBase.h"
#include "tests/ui/GameWindows.h"

namespace {

using testing::MatchesRegex;

// Gives the game controller a mission to point at, which is how the language test tells it that
// one is running.
class IdleMission : public MissionDirector {
 public:
  std::string GetMissionID() const override { return "Main_01_01"; }
};

class Dialogs : public GameWindows {
 protected:
  // The waits let the window open before the tap and act on the answer after it. This also runs at
  // pace 0, so neither may depend on game time.
  void ConfirmChinese() {
    const auto choice = std::make_shared<confirmBase>();
    choice->languageindex = 1;
    windows.ShowPanelNew(PanelName::ConfirmWindow, choice);
    Advance(0.6);
    Tap(PanelName::ConfirmWindow, "btn_yes");
    Advance(0.3);
  }
  static ui::Text& Field(std::string_view text = {}) {
    ui::Text& field = ui::Make<ui::Text>();
    field.SetText(text);
    return field;
  }
};

TEST_F(Dialogs, ATipDropsOthersOnlyDuringItsFirstShow) {
  SetPace(0);
  windows.ShowTipWindow("trial_tip", "3");
  windows.ShowTipWindow("vision_no");
  // The second tip was asked for while the first was up and is dropped, so the text with its
  // number stays.
  EXPECT_EQ(TextOf(PanelName::TipWindow, "Text_Title"), "Opens after mission 3");
  ASSERT_TRUE(AdvanceUntil([&] { return !windows.PanelIsShow(PanelName::TipWindow); }));

  windows.ShowTipWindow("vision_no");
  Advance(2);
  windows.ShowTipWindow("trial_tip");
  // From the second show on, a new tip replaces the text. It brings no argument, so the
  // placeholder stays as it is.
  EXPECT_EQ(TextOf(PanelName::TipWindow, "Text_Title"), "Opens after mission {0}");
  Advance(0.5);
  // Replacing the text doesn't give the window more time: it goes 2.5 seconds or less after it was
  // opened.
  EXPECT_FALSE(windows.PanelIsShow(PanelName::TipWindow));
}

// The first tip is destroyed before it can close by itself. If it still counted as being on show,
// the next one would be dropped.
TEST_F(Dialogs, TipsGoOnAfterOneWasDestroyedOnShow) {
  windows.ShowTipWindow("vision_no");
  windows.HideAllGameOutPanel();
  windows.ShowTipWindow("vision_yes");
  EXPECT_TRUE(windows.PanelIsShow(PanelName::TipWindow));
}

TEST_F(Dialogs, AGameTipMayLeadToTheNextAndFollowsTheLanguage) {
  std::string closed;
  // The second tip is opened from inside the callback of the first, so closing the first must
  // neither hide the new window nor lose its callback.
  GuidManager::Instance().ShowGameTipWindow("tip001", [&] {
    GuidManager::Instance().ShowGameTipWindow("tip009", [&] { closed += "second "; });
    closed += "first ";
  });
  Advance(0.6);
  Tap(PanelName::GameTipWindow, "label_gametip/btn_continue");
  EXPECT_TRUE(AudioManager::Instance().CheckClipPlaying(UISound::Click));
  ConfirmWindow::ChangeLanguageByIndex(1);
  EXPECT_EQ(TextOf(PanelName::GameTipWindow, "label_gametip/Text_Title"), "定位器");
  // A click on the background closes the tip just as the button does.
  Child(PanelName::GameTipWindow, "bg").Click();
  EXPECT_EQ(closed, "first second ");
  EXPECT_FALSE(windows.PanelIsShow(PanelName::GameTipWindow));
}

TEST_F(Dialogs, TheNewChapterTipComesOnce) {
  windows.GetNewChapterTip();
  EXPECT_FALSE(windows.GetPanelObj(PanelName::GameTipWindow));
  windows.SetNewChapterTip();
  windows.GetNewChapterTip();
  EXPECT_TRUE(windows.PanelIsShow(PanelName::GameTipWindow));
  // Takes the window away, so that the last check can't be met or failed by the one already shown.
  windows.DestroyPanel(PanelName::GameTipWindow);
  windows.GetNewChapterTip();
  EXPECT_FALSE(windows.PanelIsShow(PanelName::GameTipWindow));
}

TEST_F(Dialogs, ANewLanguageRestartsTheMenus) {
  // Removed first, so that finding it on show at the end proves that the menus were started again.
  windows.DestroyPanel(PanelName::StartPanel);
  windows.ShowPanelNew(PanelName::CommonBgPanel);
  ConfirmChinese();
  EXPECT_EQ(GameManager::Instance().Language(), "ChineseSimplified");
  EXPECT_FALSE(windows.GetPanelObj(PanelName::CommonBgPanel));
  EXPECT_FALSE(windows.GetPanelObj(PanelName::ConfirmWindow));
  EXPECT_TRUE(windows.PanelIsShow(PanelName::StartPanel));
}

TEST_F(Dialogs, ANewLanguageLeavesAPausedMissionAlone) {
  windows.DestroyPanel(PanelName::StartPanel);
  GameController::Instance().missionCtrl = &Objects().Create("Mission").Add<IdleMission>();
  windows.ShowPanelNew(PanelName::CommonBgPanel);
  SetPace(0);
  ConfirmChinese();
  EXPECT_EQ(GameManager::Instance().Language(), "ChineseSimplified");
  EXPECT_FALSE(windows.GetPanelObj(PanelName::ConfirmWindow));
  SetPace(1);
  // A restart that was merely held back by the pause would show itself in this second.
  Advance(1);
  EXPECT_TRUE(windows.PanelIsShow(PanelName::CommonBgPanel));
  EXPECT_FALSE(windows.GetPanelObj(PanelName::StartPanel));
}

TEST_F(Dialogs, TheBlockerGivesUpTenSecondsAfterAnyShowAlsoInAPausedMission) {
  SetPace(0);
  windows.ShowPanelNew(PanelName::BuyBgWindow);
  Advance(1);
  windows.HidePanelNew(PanelName::BuyBgWindow);
  Advance(7);
  windows.ShowPanelNew(PanelName::BuyBgWindow);
  // Time since the first show is 1 + 7 + 1.9 = 9.9 seconds, then 10.1. The second show, at 8,
  // doesn't start the ten seconds anew.
  Advance(1.9);
  EXPECT_NE(Ui().ObjectAt({5, 5}), nullptr);
  Advance(0.2);
  EXPECT_EQ(Ui().ObjectAt({5, 5}), nullptr);
}

TEST_F(Dialogs, TheLoadingBarIsFullOnlyWhenAllIsLoaded) {
  windows.ShowPanelNew(PanelName::LoadingPanel);
  const ui::Image& bar = Child<ui::Image>(PanelName::LoadingPanel, "image_up");
  // The Ref becomes empty when the effect is destroyed, so it can be checked after the panel is
  // gone. The bar is a plain reference and must not be read by then.
  const Ref<SceneObject> effect = Child<ui::Graph>(PanelName::LoadingPanel, "ggraph_effect").Held();
  EXPECT_TRUE(effect);
  LoadingPanel::Instance->SetLoadBar(50);
  // A report of 96 leaves the bar at the 50 it had; it is filled by SetBarComplete, whose callback
  // follows a moment later.
  LoadingPanel::Instance->SetLoadBar(96);
  EXPECT_EQ(bar.FillAmount(), 0.5f);
  LoadingPanel::Instance->SetBarComplete([&] { windows.DestroyPanel(PanelName::LoadingPanel); });
  EXPECT_EQ(bar.FillAmount(), 1);
  Advance(0.15);
  EXPECT_FALSE(LoadingPanel::Instance);
  EXPECT_FALSE(effect);
}

TEST_F(Dialogs, NumbersAreCompact) {
  // Up to six digits are written out. Beyond that the number is rounded to a unit that leaves at
  // most five digits: 12345678 becomes 12,346K, but 123456789 becomes 123M. The last case is too
  // long for a 64-bit integer.
  const std::pair<const char*, const char*> cases[] = {
      {"999", "999"},           {"1000", "1,000"},     {"999999", "999,999"},
      {"1000000", "1,000K"},    {"1234567", "1,235K"}, {"9999999", "10,000K"},
      {"12345678", "12,346K"},  {"123456789", "123M"}, {"999999999", "1,000M"},
      {"1234567890", "1,235M"}, {"-123", "-123"},      {"12345678901234567890123456789", "12,346Sb"}};
  for (const auto& [digits, compact] : cases) EXPECT_EQ(FairyUIBase::NumConversion(digits), compact);
}

TEST_F(Dialogs, AMissingTranslationFallsBackToEnglishAndAMissingTextToItsId) {
  GameManager::Instance().SetLanguage("Afrikaans");
  EXPECT_EQ(windows.GetLanguageStr("trial_tip"), "Opens after mission {0}");
  EXPECT_EQ(windows.GetLanguageStr(""), "");
  EXPECT_EQ(windows.GetLanguageStr("no_such_text"), "no_such_text");
  // One error, for the unknown id: neither the English fallback nor the empty id reports any.
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("翻译 id 未找到：no_such_text"));
}

TEST_F(Dialogs, RevealsGoByCharactersAndEndWithTheirFields) {
  ui::Text& one = Field();
  one.SetMarkup(true);
  const std::vector<Ref<ui::Text>> many = {&Field("目标"), &Field("abcdef"), &Field("gone soon")};
  windows.SetTextMessyTest(one, "[color=danger]狙击[/color]");
  windows.SetFightDescMessy(many);
  Frames();
  // Markup tags don't count as characters and a Chinese character counts as one, although it takes
  // several bytes in UTF-8.
  EXPECT_THAT(one.GetText(), MatchesRegex("狙[#@%&^!$]{3}"));
  EXPECT_THAT(many[0]->GetText(), MatchesRegex("目[#@%&^!$]"));
  // A field may go away in the middle of its reveal, and the others have to carry on.
  many[2]->Dispose();
  ASSERT_TRUE(AdvanceUntil([&] { return many[0]->GetText() == "目标"; }));
  // All fields advance together, so when the one with two characters is done, this one shows its
  // first two.
  EXPECT_THAT(many[1]->GetText(), MatchesRegex("ab[#@%&^!$]"));
  Advance(1);
  EXPECT_EQ(one.GetText(), "[color=danger]狙击[/color]");
  EXPECT_EQ(many[1]->GetText(), "abcdef");
}

TEST_F(Dialogs, OnlyEnglishHasATitleFace) {
  ui::Text& field = Field();
  // Both rounds share one field, so English has to change the face that German left behind.
  for (const auto& [language, face] :
       {std::pair("German", ui::Typeface::Text), std::pair("English", ui::Typeface::Title)}) {
    GameManager::Instance().SetLanguage(language);
    windows.ChangeTextRichFont(field, FontType::Font2);
    windows.ChangeTextFont(field, FontType::Font1);
    EXPECT_EQ(field.Look().face, face) << language;
  }
}

TEST_F(Dialogs, AnEffectOfTheTableTakesThePlaceOfTheLast) {
  ui::Graph& graph = ui::Make<ui::Graph>();
  Ui().Root().AddChild(graph);
  windows.CreateUIEffectByEffectId("101", graph);
  const Ref<SceneObject> first = graph.Held();
  ASSERT_TRUE(first);
  windows.CreateUIEffectByEffectId("102", graph);
  // Putting a new effect in the graph has to destroy the old one, not just detach it.
  EXPECT_FALSE(first);
  EXPECT_TRUE(graph.Held());
  windows.CreateUIEffectByEffectId("no effect", graph);
  EXPECT_THAT(TakeErrors(), testing::ElementsAre("ui特效Id:no effect不存在"));
}

TEST_F(Dialogs, TheTypewriterAndFloatingMessagesRunWhilePaused) {
  SetPace(0);
  ui::Text& typed = Field();
  ui::Panel& layer = windows.Layer(GComNodeType::FrontNet);
  windows.ShowDotext("任务失败", 1, typed);
  windows.UPController(layer, "vision_no");
  ui::Label& message = layer.ChildAt<ui::Label>(0);
  EXPECT_EQ(message.Title(), "vision_no");
  EXPECT_FLOAT_EQ(message.Position().y, 288);
  Advance(0.4);
  // Four characters in 1 second are one per quarter, so at 0.4 the second is already there.
  EXPECT_EQ(typed.GetText(), "任务");
  EXPECT_LT(message.Position().y, 288);
  Advance(2.5);
  EXPECT_EQ(typed.GetText(), "任务失败");
  // The message has removed itself from the layer by now, so the reference to it must not be used
  // any more.
  EXPECT_EQ(layer.ChildCount(), 0);
}

}  // namespace
