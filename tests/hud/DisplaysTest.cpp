/*
 * Runs one set of checks against two fighting HUDs, FightPanel and FightingPanel, and then the
 * lesson that belongs to the second alone. The panel under test is the test's parameter, and the
 * fixture's helpers hide where the two name their parts differently. Tests act through presses,
 * notifications or the interfaces GunHud::Open and CombatMarks::Open, and read the result from the
 * panel's children. Many effects are animated or timed, so time has to be advanced before they can
 * be read.
 */
#include "engine/ui/Ui.h"
#include "game/combat/Blow.h"
#include "game/core/notifications/Agentplayerbar.h"
#include "game/core/notifications/EnemyDrop.h"
#include "game/core/notifications/agentPlayerArmor.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/progression/ItemManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/FightingPanel.h"
#include "tests/hud/Hud.h"

namespace {

// Each test runs with either HUD open.
class HudDisplays : public Hud, public testing::WithParamInterface<PanelName::Id> {
 protected:
  void Open(MissionType type = MissionType::Main) {
    VariousTimesManager::Instance().SetMissionSuccessTimes("Main_01_01");
    // Play brings up FightPanel whatever the parameter is. For the classic HUD it has to be hidden
    // first, so that only one of the two answers to shots and notifications.
    Play(kMissionWithoutLesson, type);
    if (!IsClassic()) return;
    windows.HidePanelNew(PanelName::FightPanel);
    windows.ShowPanelNew(PanelName::FightingPanel);
    Advance(1);
  }
  static bool IsClassic() { return GetParam() == PanelName::FightingPanel; }
  template <class T = ui::Panel>
  T& Display(const std::string& path) const {
    // Both ways lead from the panel under test to a child. Most paths are shared by the two HUDs;
    // FireButton and Bars below cover names that differ.
    return IsClassic() ? Child<T>(GetParam(), path) : Part<T>(path);
  }
  ui::Panel& FireButton() const { return Display(IsClassic() ? "btn_shoot" : "btn_fire"); }
  ui::Panel& Bars() const { return Display(IsClassic() ? "Com_HurtNode" : "markers"); }
};

TEST_P(HudDisplays, ABossAndATeammateHaveLastingBarsFromTheShow) {
  AddTarget({0, 0, 50}).npcType = NpcType::Boss;
  NpcController& mate = AddTarget({2, 0, 50});
  mate.npcType = NpcType::Teammate;
  AddTarget({4, 0, 50});
  // Open isn't used here: the mission and its people must be in place before the panel is shown,
  // since the bars are to come from the show itself. The third person is neither boss nor teammate
  // and gets none, which leaves two.
  GameController::Instance().SetCurMissionEntity(ConfigManager::Instance().GetMissionEntity(kMissionWithoutLesson));
  Frames(2);
  mate.maxHp = 80;
  // 60 of 80 gives the share of 0.75 expected below, while the number beside it is the plain
  // health.
  mate.curHp = 60;
  windows.ShowPanelNew(GetParam());
  Advance(3);

  ASSERT_EQ(Bars().ChildCount(), 2);
  EXPECT_TRUE(Bars().ChildAt(0).Visible() && Bars().ChildAt(1).Visible());
  EXPECT_EQ(Bars().ChildAt<ui::ProgressBar>(1).Share(), 0.75f);
  EXPECT_EQ(Bars().ChildAt(1).Child<ui::Text>("text_number").GetText(), "60");
}

TEST_P(HudDisplays, TheOpenOneKeepsTheClipAndLosesItsControlsUntilTheNextShow) {
  Open();
  const int clip = Gun().CurClipSize();
  Press(FireButton());
  EXPECT_EQ(Gun().CurBulletNum, clip - 1);
  EXPECT_EQ(GunHud::Open->CurBullet(), clip - 1);

  // Hiding the controls lasts only until the panel is shown again. That show also fills the clip,
  // so the shot fired above is forgotten.
  GunHud::Open->HideOther(false);
  EXPECT_FALSE(FireButton().IsShown() || Display("btn_reload").IsShown() || Display("com_bars").IsShown());
  windows.ShowPanelNew(GetParam());
  EXPECT_TRUE(FireButton().IsShown());
  EXPECT_EQ(Gun().CurBulletNum, clip);
}

TEST_P(HudDisplays, InTheCampaignHisHealthIsABarWithoutNumbers) {
  Open();
  // At full health only the classic HUD has its bars up. The other one brings them out with the
  // first wound, so after the hit both must agree.
  EXPECT_EQ(Display("com_bars").IsShown(), IsClassic());
  player.OnHit({.damage = 25, .hitPos = HitPos::Body, .hitType = HitType::Npc});
  Advance(0.2);
  EXPECT_TRUE(Display("com_bars/bar_hp").IsShown());
  EXPECT_EQ(Display<ui::ProgressBar>("com_bars/bar_hp").Share(), 0.75f);
  EXPECT_FALSE(Display<ui::Text>("com_bars/bar_hp/title").IsShown());
  EXPECT_FALSE(Display("com_bars/bar_armor").IsShown() || Display("btn_bag").IsShown());
}

TEST_P(HudDisplays, AnAgentSeesNumbersShieldAndLootThatFliesIntoHisBag) {
  player.curShield = player.maxShield = 50;
  Open(MissionType::Agent);
  EXPECT_EQ(Display<ui::Text>("com_bars/bar_hp/title").GetText(), "100/100");
  EXPECT_FLOAT_EQ(Display("com_bars/bar_hp").Size().x, 200 * Ui().Size().x / 1280) << "the narrowest";
  player.curShield = 10;
  // The shield is a plain field, and the bar learns of a change through this notification. 10 of
  // 50 gives the share of 0.2.
  EngineNotifications::RaiseAgentPlayerArmor();
  EngineNotifications::RaiseAgentplayerRevive(0.5f);
  Advance(0.2);
  EXPECT_FLOAT_EQ(Display<ui::ProgressBar>("com_bars/bar_armor").Share(), 0.2f);
  EXPECT_EQ(Display<ui::Text>("com_bars/text_armor").GetText(), "10/50");
  EXPECT_TRUE(Display("com_bars/bar_invincible").IsShown());

  const int coins = ItemManager::Instance().GetItem(ItemType::Coin);
  EngineNotifications::RaiseEnemyDropAction("Item_Coin_20", {300, 400, 0});
  // The Ref turns empty when its object is destroyed, so it can tell at the end that the loot is
  // gone. A plain reference would dangle by then.
  const Ref<ui::Object> loot = &Child<ui::Object>(GetParam(), "loot");
  ui::Panel& bag = Display("btn_bag");
  // The bag swells at the moment the loot arrives, so this is when the two centres must meet,
  // within one unit. A second later the bag has its normal size again.
  ASSERT_TRUE(AdvanceUntil([&] { return bag.Scale().x > 1; }));
  EXPECT_LT(Length(loot->CenterIn(Ui().Root()) - bag.CenterIn(Ui().Root())), 1);
  Advance(1);
  EXPECT_FALSE(loot);
  EXPECT_EQ(bag.Scale().x, 1);
  EXPECT_EQ(ItemManager::Instance().GetItem(ItemType::Coin), coins + 20) << "paid once: by the mode, not by the HUD";
}

TEST_P(HudDisplays, AKillTipStandsAboveOrBelowTheCrossForAMoment) {
  Open();
  CombatMarks::Open->ShowKillTipItem("hitTrue_key", true, false);
  CombatMarks::Open->ShowKillTipItem("hitError_key", false, false);
  Advance(1);
  ui::Panel& tips = Display("Com_KillNode");
  // Heights are shares of the screen, counted from the top: 0.35 lies above the cross in the
  // middle and 0.6 below it. The second argument of ShowKillTipItem picks between them.
  EXPECT_NEAR(tips.ChildAt(0).CenterIn(tips).y, 0.35f * Ui().Size().y, 1);
  EXPECT_NEAR(tips.ChildAt(1).CenterIn(tips).y, 0.6f * Ui().Size().y, 1);
  Advance(1);
  EXPECT_EQ(tips.ChildCount(), 0);
}

INSTANTIATE_TEST_SUITE_P(Both, HudDisplays, testing::Values(PanelName::FightPanel, PanelName::FightingPanel));

using ClassicHud = Hud;

TEST_F(ClassicHud, TeachesANewPlayerOneControlAfterAnother) {
  Play();
  windows.HidePanelNew(PanelName::FightPanel);
  const Ref<FairyUIBase> hud = windows.ShowPanelNew(PanelName::FightingPanel);
  ui::Slider& slider = hud->GetChild<ui::Slider>("slider_gun");
  const auto says = [&] { return hud->GetChild<ui::Text>("com_texttip/text_tip").TextId(); };
  // Setting the value and raising Changed together stand for a drag by the player, which is what
  // moves the lesson on.
  const auto zoom = [&](float value) {
    slider.SetValue(value);
    slider.Raise(ui::Trigger::Changed);
  };

  Advance(6);
  EXPECT_EQ(says(), "Program_02");
  EXPECT_FALSE(slider.IsShown());
  Advance(3);
  zoom(20);
  EXPECT_EQ(says(), "Program_03");
  zoom(60);
  // The scope is up, but the fire button is still held back. It appears with the next text, so the
  // player meets one control at a time.
  Advance(1.5);
  EXPECT_TRUE(GunHud::Open->CheckTipCtrl());
  EXPECT_FALSE(hud->GetChild("btn_shoot").IsShown());
  Advance(1);
  EXPECT_EQ(says(), "Program_05");
  EXPECT_TRUE(hud->GetChild("btn_shoot").IsShown());
}

}  // namespace
