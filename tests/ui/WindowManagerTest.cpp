/*
 * Drives the game's window manager through its public calls and checks which windows exist, which
 * are shown, what record they received and in what order their hooks ran. The fixture registers
 * the three window classes defined here, with a bare XML file for each, before a test shows them;
 * other tests open the game's own windows. HidePanelNew keeps a window's object for the next show,
 * whereas DestroyPanel removes it, and many checks turn on that difference.
 */
#include "engine/scene/ClassRegistry.h"
#include "engine/storage/FileStore.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/notifications/OnLanageChange.h"
#include "game/ui/panels/ActivityLoadingPanel.h"
#include "game/ui/panels/ActivityPanel.h"
#include "game/ui/panels/BuyBgWindow.h"
#include "game/ui/panels/CommonBgPanel.h"
#include "game/ui/panels/ConfirmWindow.h"
#include "game/ui/panels/DBFailedWindow.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/LockGiftWindow.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/NewChoosePanel.h"
#include "game/ui/panels/PVPDefeatPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/panels/PausePanel.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/panels/VisionLowWindow.h"
#include "game/ui/records/ActionItem.h"
#include "game/ui/records/GetGunPanelItem.h"
#include "game/ui/records/GetRewardWindowItem.h"
#include "game/ui/records/LackItemBase.h"
#include "game/ui/records/TipWindowItem.h"
#include "game/ui/records/WuqiKuWindowItem.h"
#include "tests/ui/GameWindows.h"

// The game never opens these three, so tests may give them classes. Their layers: Front2, FrontInGame, FrontInGameTip.
class NewChoosePanel : public FairyUIBase {
 public:
  // Shared, so that a test holding a copy can still read the destroy entry after the window is
  // gone.
  std::shared_ptr<std::vector<std::string>> calls = std::make_shared<std::vector<std::string>>();

  // Logs init only if the record is set and the main UI already hangs in a parent, so the order
  // check also proves what is ready by then. The first show must therefore pass a record.
  void OnInit() override { calls->push_back(actionItemBase && mainUI->Parent() ? "init" : "init too early"); }
  void OnAddEvent() override { calls->push_back("events"); }
  void OnLanguageChange() override { calls->push_back("texts"); }
  void OnDestroy() override { calls->push_back("destroy"); }
  void DoShowAnimation() override {
    calls->push_back("show");
    FairyUIBase::DoShowAnimation();
  }
  void DoHideAnimation() override {
    calls->push_back("hide");
    FairyUIBase::DoHideAnimation();
  }
};

// Passes over the base's show step, and closes through a transition that its file lacks.
class PausePanel : public FairyUIBase {
 public:
  int texts = 0;

  void OnInit() override {
    GetChild("button").SetClick([this] {
      // The file has no close transition, so the callback runs at once and asks for the window's
      // end from inside its own click. The line after it uses the window again, so the object has
      // to outlive the click.
      GetTransition("close").Play([this] { DestoryCurPanel(); });
      GetChild<ui::Button>("button").SetTitle("still here");
    });
  }
  void DoShowAnimation() override {}
  void OnLanguageChange() override { ++texts; }
};

class PVPDefeatPanel : public FairyUIBase {};

namespace {

using testing::ElementsAre;

class WindowManager : public GameWindows {
 protected:
  WindowManager() {
    Classes().Add<NewChoosePanel, PausePanel, PVPDefeatPanel>();
    for (const char* file : {"Common/NewChoosePanel", "Fight/PausePanel", "Fight/PVPDefeatPanel"}) {
      Files().Put(Format("windows/{0}.xml", file), R"(<window><button name="button" title="Go"/></window>)");
    }
  }
};

TEST_F(WindowManager, HooksRunInTheirOrderAndAWindowIsReused) {
  const auto first = std::make_shared<TipWindowItem>();
  const Ref<FairyUIBase> window = windows.ShowPanelNew(PanelName::NewChoosePanel, first);
  const auto calls = window.As<NewChoosePanel>()->calls;
  EXPECT_THAT(std::exchange(*calls, {}), ElementsAre("init", "events", "show", "texts"));
  EXPECT_EQ(window->Argument<TipWindowItem>(), first);
  EXPECT_EQ(windows.curPage, PanelName::NewChoosePanel);

  windows.ShowPanelNew(PanelName::CommonBgPanel);
  // The same object comes back without a second init, and as no record is passed the old one is
  // dropped. It must also be the last child of its layer again.
  EXPECT_EQ(windows.ShowPanelNew(PanelName::NewChoosePanel), window);
  EXPECT_FALSE(window->actionItemBase);
  EXPECT_EQ(windows.Layer(GComNodeType::Front2).Children().back(), window->mainUI.Get());

  windows.ShowPanelNew(PanelName::NewChoosePanel, first);
  windows.HidePanelNew(PanelName::NewChoosePanel, [&] { calls->push_back("action"); });
  // Hiding drops the record and stops the window but keeps the object, so the first language
  // change still reaches it. The second comes after DestroyPanel and must add nothing: the list
  // ends with one texts and then destroy.
  EXPECT_FALSE(window->actionItemBase);
  EXPECT_FALSE(window->IsRunning());
  EXPECT_FALSE(windows.PanelIsShow(PanelName::NewChoosePanel));
  EngineNotifications::RaiseOnLanageChange();
  windows.DestroyPanel(PanelName::NewChoosePanel);
  EngineNotifications::RaiseOnLanageChange();
  EXPECT_THAT(*calls, ElementsAre("show", "texts", "show", "texts", "action", "hide", "texts", "destroy"));
  EXPECT_FALSE(window);

  // The list still holds eight entries, so finding it empty shows that the action runs even when
  // there is no window to hide.
  windows.HidePanelNew(PanelName::NewChoosePanel, [&] { calls->clear(); });
  EXPECT_TRUE(calls->empty());
  EXPECT_EQ(log.Count("关闭页面不存在:NewChoosePanel"), 1);
}

TEST_F(WindowManager, ShowingAWindowWithoutAClassIsAnErrorAndChangesNothing) {
  const PanelName::Id page = windows.curPage;
  for (const auto& [panel, package, layer] : PanelTable()) {
    // Panels that have a class would open normally, so only the rest of the table is tried.
    if (Classes().Find(NameOf(panel))) continue;
    EXPECT_FALSE(windows.ShowPanelNew(panel));
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::HasSubstr(ToText(panel))));
  }
  EXPECT_EQ(windows.curPage, page);
}

TEST_F(WindowManager, WheneverAWindowComesUpItKeepsTouchesOffInRealTime) {
  SetPace(0);
  const PanelName::Id panel = PanelName::PVPDefeatPanel;
  windows.ShowPanelNew(panel);
  int clicks = 0;
  Child(panel, "button").SetClick([&] { ++clicks; });
  // Touches are let in somewhere between 0.4 and 0.5 seconds, measured in real time because the
  // pace is 0.
  Advance(0.4);
  Tap(panel, "button");
  EXPECT_EQ(clicks, 0);
  Advance(0.1);
  Tap(panel, "button");
  // Showing a window that is up doesn't start the wait anew, so the next tap is the second to
  // count. After a hide and a show the wait does start again, and that tap is lost.
  windows.ShowPanelNew(panel);  // it is up already
  Tap(panel, "button");
  EXPECT_EQ(clicks, 2);

  windows.HidePanelNew(panel);
  windows.ShowPanelNew(panel);
  Tap(panel, "button");
  EXPECT_EQ(clicks, 2);
  Advance(0.5);
  Tap(panel, "button");
  EXPECT_EQ(clicks, 3);
}

TEST_F(WindowManager, AWindowClosesInItsOwnClickEvenWithoutItsTransition) {
  const Ref<FairyUIBase> window = windows.ShowPanelNew(PanelName::PausePanel);
  // NewChoosePanel hands its show step on to the base and gets its texts on each show; this class
  // passes the step over and gets them just once in two shows.
  windows.ShowPanelNew(PanelName::PausePanel);
  EXPECT_EQ(window.As<PausePanel>()->texts, 1);
  Tap(PanelName::PausePanel, "button");
  EXPECT_FALSE(window);
  EXPECT_EQ(log.Count("failed"), 0);
  EXPECT_THAT(TakeErrors(), testing::Contains(testing::HasSubstr("close")));
}

TEST_F(WindowManager, AWindowThatIsShownWhileItClosesStays) {
  windows.ShowPanelNew(PanelName::VisionLowWindow);
  Advance(0.3);
  Tap(PanelName::VisionLowWindow, "btn_no");
  // This show falls into the close that the tap began. Advance then gives the close time to
  // finish, so a late hide or a leftover fade would turn up in the two checks.
  windows.ShowPanelNew(PanelName::VisionLowWindow);
  Advance(1);
  ASSERT_TRUE(windows.PanelIsShow(PanelName::VisionLowWindow));
  EXPECT_EQ(windows.GetPanelObj(PanelName::VisionLowWindow)->Alpha(), 1);
}

TEST_F(WindowManager, APackageGoesWithItsLastOpenWindow) {
  windows.ShowPanelNew(PanelName::PausePanel);
  windows.ShowPanelNew(PanelName::PVPDefeatPanel);
  // A hidden window still holds its package, so Fight stays when the other window is destroyed and
  // goes only with the last object.
  windows.HidePanelNew(PanelName::PVPDefeatPanel);
  windows.DestroyPanel(PanelName::PausePanel);
  EXPECT_TRUE(windows.CheckUIpackageLoad(UIPackageName::Fight));
  windows.DestroyPanel(PanelName::PVPDefeatPanel);
  EXPECT_FALSE(windows.CheckUIpackageLoad(UIPackageName::Fight));

  // Common is the exception and stays loaded when its window is destroyed.
  windows.ShowPanelNew(PanelName::CommonBgPanel);
  windows.DestroyPanel(PanelName::CommonBgPanel);
  EXPECT_TRUE(windows.CheckUIpackageLoad(UIPackageName::Common));
}

TEST_F(WindowManager, BulkHidesTakeOneSideOnly) {
  const std::vector<PanelName::Id> all = {PanelName::PausePanel, PanelName::BuyBgWindow, PanelName::CommonBgPanel,
                                          PanelName::ConfirmWindow, PanelName::ActivityLoadingPanel};
  // Lists the windows that still have an object, shown or not, in the order of all. ConfirmWindow
  // is hidden later on and still counts.
  const auto open = [&] {
    std::vector<PanelName::Id> left = all;
    std::erase_if(left, [&](PanelName::Id panel) { return !windows.GetPanelObj(panel); });
    return left;
  };
  for (const PanelName::Id panel : all) windows.ShowPanelNew(panel);

  SetPace(0);
  bool over = false;
  // Of the five, this takes CommonBgPanel alone. The callback waits in game time: a full second at
  // pace 0 doesn't bring it, but 0.15 seconds at pace 1 do.
  windows.HideAllPanel([&] { over = true; });
  Advance(1);
  EXPECT_THAT(open(), ElementsAre(PanelName::PausePanel, PanelName::BuyBgWindow, PanelName::ConfirmWindow,
                                  PanelName::ActivityLoadingPanel));
  EXPECT_FALSE(over);
  SetPace(1);
  Advance(0.15);
  EXPECT_TRUE(over);

  windows.ShowPanelNew(PanelName::CommonBgPanel);
  windows.HideAllGameOut(PanelName::ConfirmWindow, /*hide=*/true);
  EXPECT_FALSE(windows.GetPanelObj(PanelName::CommonBgPanel) || windows.PanelIsShow(PanelName::ConfirmWindow));

  // PausePanel and BuyBgWindow go here, and ConfirmWindow with the other side below.
  // ActivityLoadingPanel outlasts all the bulk hides of this test.
  windows.HideAllGameIn();
  EXPECT_THAT(open(), ElementsAre(PanelName::ConfirmWindow, PanelName::ActivityLoadingPanel));
  windows.HideAllGameOutPanel();
  EXPECT_THAT(open(), ElementsAre(PanelName::ActivityLoadingPanel));
}

TEST_F(WindowManager, ShortcutsHandTheirWindowsWhatTheyNeed) {
  int calls = 0;
  const auto rewards = std::make_shared<GetRewardWindowItem>();
  rewards->closeAction = [&] { ++calls; };
  rewards->listGetRewardItems.emplace_back().getRewardType = GetRewardType::Weapon;
  rewards->listGetRewardItems.back().id = "105";
  windows.ShowGetRewardWindow(rewards);
  const auto gun = windows.LastRecord<GetGunPanelItem>(PanelName::GetGunPanel);
  ASSERT_TRUE(gun);
  EXPECT_EQ(gun->gunID, "105");
  EXPECT_FALSE(gun->needChange);
  // Closing the gun panel runs the closeAction of the rewards, the first of the two calls counted
  // below; the second comes from yesCallback.
  gun->closeAction();
  EXPECT_FALSE(windows.GetPanelObj(PanelName::GetRewardPanel));

  windows.ShowPowerWindow(std::make_shared<ActionItem>(rewards->closeAction));
  EXPECT_EQ(windows.LastRecord<LackItemBase>(PanelName::LackItemWindow)->type, ItemType::Power);
  windows.LastRecord<LackItemBase>(PanelName::LackItemWindow)->yesCallback();
  EXPECT_EQ(calls, 2);
  windows.ShowBuyDiamondWindow(nullptr);
  EXPECT_EQ(windows.LastRecord<LackItemBase>(PanelName::LackItemWindow)->type, ItemType::Diamond);
  windows.HideBuyDiamondWindow();
  EXPECT_FALSE(windows.GetPanelObj(PanelName::LackItemWindow));

  windows.ShowWuQiKuPanel("205");
  // The shop opens while the gun panel is the current page, so StopPanel then names the gun panel
  // and curPage the shop.
  windows.ShowShopPanelByIndex(0);
  EXPECT_EQ(windows.LastRecord<WuqiKuWindowItem>(PanelName::GunPanel)->type, WeaponType::Special);
  EXPECT_EQ(windows.wepontype, WeaponType::Special);
  EXPECT_EQ(windows.StopPanel, PanelName::GunPanel);
  EXPECT_EQ(windows.curPage, PanelName::ShopPanel);
}

TEST_F(WindowManager, TheWaysBackLeadToWhereOneCameFrom) {
  struct Case {
    // Most ways in say where the page was entered from, but the ways back take no argument. The
    // manager has to remember the destination between the two.
    std::function<void()> go, back;
    PanelName::Id returnsTo;
  };
  const auto leaveArsenal = [&] { windows.HideAresPanel(); };
  const auto leaveArmour = [&] { windows.HideEquimentPanel(); };
  const auto leaveModes = [&] { windows.HideActivityPanel(); };
  const auto leavePass = [&] { windows.HidePassPanel(); };
  const auto leaveMedals = [&] { windows.HidePvpShopPanel(); };
  const auto leaveBoards = [&] { windows.HideNewRankPanel(); };
  const Case cases[] = {
      {[&] { windows.ShowAresPanel(AresPanelTiaozhuan::Home); }, leaveArsenal, PanelName::HomePanel},
      {[&] { windows.ShowAresPanel(AresPanelTiaozhuan::Activity); }, leaveArsenal, PanelName::ActivityPanel},
      {[&] { windows.ShowAresPanel(AresPanelTiaozhuan::Equipment); }, leaveArsenal, PanelName::EquipmentPanel},
      {[&] { windows.ShowEquimentPanel(ToEquimentPanel::PVP); }, leaveArmour, PanelName::PVPPanel},
      {[&] { windows.ShowEquimentPanel(ToEquimentPanel::Activity); }, leaveArmour, PanelName::ActivityPanel},
      {[&] { windows.ShowEquimentPanel(ToEquimentPanel::Choose); }, leaveArmour, PanelName::MapPanel},
      {[&] { windows.ShowEquimentPanel(ToEquimentPanel::None); }, leaveArmour, PanelName::HomePanel},
      {[&] { windows.ShowActivityPanel(/*fromHome=*/true); }, leaveModes, PanelName::HomePanel},
      {[&] { windows.ShowActivityPanel(/*fromHome=*/false); }, leaveModes, PanelName::MapPanel},
      {[&] { windows.ShowPassPanel(/*fromHome=*/true); }, leavePass, PanelName::HomePanel},
      {[&] { windows.ShowPassPanel(/*fromHome=*/false); }, leavePass, PanelName::MapPanel},
      {[&] { windows.ShowPvpShopPanel(/*fromPvp=*/true); }, leaveMedals, PanelName::PVPPanel},
      {[&] { windows.ShowPvpShopPanel(/*fromPvp=*/false); }, leaveMedals, PanelName::ActivityPanel},
      {[&] { windows.SetMode(RankMode::PVP_Multi); }, leaveBoards, PanelName::PVPPanel},
      {[&] { windows.SetMode(RankMode::AGENT_Normal); }, leaveBoards, PanelName::ActivityPanel},
      {[&] { windows.ShowTypePanel(PanelName::HomePanel); }, [&] { windows.HideTypePanel(); }, PanelName::HomePanel},
  };
  for (const Case& way : cases) {
    way.go();
    // The way in may have left the destination standing. Once it is destroyed, only the way back
    // can have shown it.
    windows.DestroyPanel(way.returnsTo);
    way.back();
    EXPECT_TRUE(windows.PanelIsShow(way.returnsTo)) << &way - cases << ": " << NameOf(way.returnsTo);
    windows.HideAllGameOutPanel();
  }
}

TEST_F(WindowManager, TheIosEditionOffersItsUnlockAfterARoundOfASpecialMode) {
  GameController::Instance().curVersion = VersionType::IOS;
  GameManager::Instance().SaveIosAniUnlock();
  const auto isOffered = [&] {
    windows.ShowIosGiftWindow();
    return windows.PanelIsShow(PanelName::LockGiftWindow);
  };
  EXPECT_FALSE(isOffered());
  windows.ShowPanelNew(PanelName::DBFailedWindow);
  EXPECT_TRUE(isOffered());
  // Removed so that a leftover window can't pass for a new offer. The next call must bring none,
  // as DBFailedWindow hasn't been shown again since the last one.
  windows.DestroyPanel(PanelName::LockGiftWindow);
  EXPECT_FALSE(isOffered());
}

}  // namespace
