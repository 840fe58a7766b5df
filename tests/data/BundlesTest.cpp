/*
 * Follows asset bundles from the manifest through download, loading and unloading, with small
 * bundles written on the spot. A test lists bundles, turns the manager on, asks for one and lets
 * frames pass, since a request that has to load first returns false and the result shows in the
 * bundle's status. Loaded means usable now, Cached that the file is there but not loaded. The
 * messages of the download service are fed in by hand or come from packs put into a local folder.
 */
#include <gmock/gmock.h>

#include "engine/scene/SceneLoader.h"
#include "engine/scene/Template.h"
#include "engine/storage/JsonRecord.h"
#include "game/core/GameController.h"
#include "game/core/notifications/BundleInited.h"
#include "game/data/AppBundleUtilsListener.h"
#include "game/data/BundlesManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/StartPanel.h"
#include "tests/sdk/StandIn.h"

namespace {

using Status = BundleState::Status;

// The bundle "x" holds the template "x_thing" and the scene "x_scene".
std::string BundleFile(const std::string& name) {
  const BundleContent content{name,
                              {{name + "_thing", "Test/" + name}},
                              {{"templates/Test/" + name + ".xml", "<object name='" + name + "'/>"},
                               {"scenes/" + name + "_scene.xml", "<scene/>"}}};
  return content.Write();
}

class Bundles : public testing::Test {
 protected:
  static BundlesManager& Manager() { return BundlesManager::Instance(); }
  // Dereferences the lookup, so the name must be listed and the manifest already read.
  static BundleState& State(const std::string& name) { return *Manager().GetAssetBundleState(name + "_thing"); }
  static bool Request(const std::string& name) { return Manager().Request(State(name).bundle); }
  static AppBundleUtilsListener& Receiver() { return *Objects().FindAll<AppBundleUtilsListener>().at(0); }

  // Lists a bundle without providing a file, which makes it one that has to be downloaded. The
  // size is only what the manifest claims; it need not match the file and serves the progress
  // sums.
  BundleInfo& List(const std::string& name, std::int64_t size = 1000) {
    BundleInfo& bundle = manifest.Bundles.emplace_back();
    bundle.Name = name;
    bundle.Size = size;
    bundle.Assets = {name + "_thing"};
    return bundle;
  }
  // Puts the file next to the manifest and marks the bundle as included, so it needs no download.
  // PutPack instead supplies the file that a download will find.
  BundleInfo& Include(const std::string& name) {
    Files().Put("Bundles/" + name, BundleFile(name));
    BundleInfo& bundle = List(name);
    bundle.Included = true;
    return bundle;
  }
  static void PutPack(const std::string& name) { Files().Put(LocalPacks::kFolder + name, BundleFile(name)); }

  // The next use of the manager makes a new one, which reads the manifest.
  void TurnOn() {
    Files().Put("Bundles/Manifest", ToJson(manifest));
    GameController::Instance().applyAB = true;
    Destroy(Manager());
  }
  void TurnOnAndWait() {
    TurnOn();
    ASSERT_TRUE(game.AdvanceUntil([] { return Manager().HasBundles(); }));
  }

  GameTest game;
  BundleManifest manifest;
};

TEST_F(Bundles, WhileOffEverythingIsReadyAfterHalfASecond) {
  const Tracked startScreen;
  int inited = 0;
  EngineNotifications::BundleInited.Add(&startScreen, [&] { ++inited; });
  // 0.4 seconds is short of the half second and 0.6 is past it. Without bundles the checks answer
  // ready, so that nothing waits for a download, yet LoadAsset still yields nothing.
  game.Advance(0.4);
  EXPECT_EQ(inited, 0);
  game.Advance(0.2);
  EXPECT_EQ(inited, 1);
  EXPECT_FALSE(Manager().HasBundles());
  EXPECT_TRUE(Manager().CheckMissionReady("Main_01_01") && Manager().CheckPreDownloadReady());
  EXPECT_FALSE(Manager().LoadAsset<Template>("a_thing"));
}

TEST_F(Bundles, OnlyTheLatestThreeStayLoadedAndWhatWasTakenSurvives) {
  Include("kept").Preload = true;
  for (const char* name : {"a", "b", "c", "d"}) Include(name);
  TurnOnAndWait();

  // Asking for an asset that is not loaded gives null at once. Together with the request after it,
  // the log must show a single load.
  EXPECT_FALSE(Manager().LoadAsset<Template>("a_thing"));
  EXPECT_FALSE(Request("a"));
  game.Frames(5);
  EXPECT_EQ(game.log.Count("==========Loaded:a"), 1);
  const std::shared_ptr<Template> taken = Manager().LoadAsset<Template>("a_thing");
  ASSERT_TRUE(taken);
  EXPECT_TRUE(Scenes().Exists("a_scene"));

  // At the top of each round \"a\" must still be loaded. When the turn comes to \"d\", \"a\",
  // \"b\" and \"c\" are the three in memory; \"kept\" is a preload and takes no place among them.
  // Loading \"d\" then pushes out \"a\", the oldest.
  for (const char* name : {"kept", "b", "c", "d"}) {
    EXPECT_EQ(State("a").curStatus, Status::Loaded);
    Request(name);
    game.Frames(5);
  }
  EXPECT_EQ(State("a").curStatus, Status::Cached);
  EXPECT_FALSE(Scenes().Exists("a_scene"));
  // The template taken earlier can still be cloned, and a use count of 1 shows that the manager
  // has let go of its own share.
  EXPECT_EQ(Clone(taken->Root()).name.substr(0, 1), "a");
  EXPECT_EQ(taken.use_count(), 1);

  // BundleUnload has no effect until unloadBundlesEnterlevel is set, and even then a preload stays
  // loaded.
  Manager().BundleUnload(&State("b"));
  EXPECT_TRUE(Request("b"));
  Manager().unloadBundlesEnterlevel = true;
  Manager().BundleUnload(&State("b"));
  Manager().BundleUnload(&State("kept"));
  EXPECT_EQ(State("b").curStatus, Status::Cached);
  EXPECT_TRUE(Request("kept"));
}

TEST_F(Bundles, AFailedLoadAnswersEveryoneAndCanBeTriedAgain) {
  Include("a");
  // A file cut to 40 characters makes the load fail. Both listeners hear of it though the log has
  // one failure, while the unlisted name is refused at once and its listener hears nothing.
  Files().Put("Bundles/a", BundleFile("a").substr(0, 40));
  TurnOnAndWait();

  std::vector<Status> heard;
  const auto listen = [&](BundleState& state) { heard.push_back(state.curStatus); };
  Manager().LoadBundleAsset("a_thing", listen);
  Manager().LoadBundleAsset("a_thing", listen);
  EXPECT_FALSE(Manager().LoadBundleAsset("unlisted", listen));
  game.Frames(8);
  EXPECT_EQ(heard, std::vector(2, Status::LoadFail));

  Files().Put("Bundles/a", BundleFile("a"));
  Request("a");
  game.Frames(5);
  Manager().LoadBundleAsset("a_thing", listen);
  EXPECT_EQ(heard.back(), Status::Loaded) << "inside the call";
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("'unlisted'"), testing::HasSubstr("fail: a")));
}

TEST_F(Bundles, AGroupIsDownloadedWithProgressAndThenLoaded) {
  const std::vector<std::string> names = MissionsManager::GetPvpBundlesName();
  ASSERT_GE(names.size(), 4u);
  // Four cases in one group: a pack to download, an included bundle, an included preload, and a
  // bundle of size 0 with no file anywhere. The test indexes the first four names, hence the check
  // above.
  List(names[0], 2000);
  Include(names[1]);
  Include(names[2]).Preload = true;
  List(names[3], 0);
  PutPack(names[0]);
  SetParameterFile(game, R"({"standIn":{"heldPacks":{")" + names[0] + R"(":4}}})");
  TurnOn();
  EXPECT_FALSE(Manager().CheckPvpReady() || Manager().RequestPvp());
  // The new manager has not read its manifest yet, so both sums are 0. That has to read as 100 and
  // not end in a division by zero.
  EXPECT_EQ(Manager().GetPvpDownloadState().FProgress(), 100) << "0 of 0";
  game.Frames(3);

  EXPECT_FALSE(Manager().RequestPvp());
  EXPECT_EQ(State(names[3]).curStatus, Status::Downloading) << "all are asked for";
  game.Advance(1.5);
  const BundleDownloadState download = Manager().GetPvpDownloadState();
  // 1500 of 3000 gives 50 percent. The listed sizes add up to 4000, so one of the two included
  // bundles of 1000 stays out of the total.
  EXPECT_EQ(download.availableSize, 1500);
  EXPECT_EQ(download.totalSize, 3000);
  EXPECT_EQ(download.FProgress(), 50);
  EXPECT_EQ(State(names[3]).curStatus, Status::Unknown) << "it has no file";

  game.Advance(3);
  EXPECT_EQ(State(names[0]).curStatus, Status::Loaded);
  // One missing bundle keeps the whole group from being ready. Once its pack exists, a new request
  // fetches it and the group can load.
  EXPECT_FALSE(Manager().CheckPvpReady());
  PutPack(names[3]);
  Manager().RequestPvp();
  game.Frames(8);
  EXPECT_TRUE(Manager().CheckPvpReady() && Manager().RequestPvp());

  // Code 4 means completed. Coming again for a loaded bundle, it must not set the status back to
  // Cached.
  Receiver().OnMessage(R"({"packName":")" + names[0] + R"(","code":4})");
  EXPECT_EQ(State(names[0]).curStatus, Status::Loaded) << "a repeated message";
}

TEST_F(Bundles, APreDownloadIsFetchedButNotLoaded) {
  List("ahead").PreDownload = true;
  TurnOnAndWait();
  EXPECT_FALSE(Manager().CheckPreDownloadReady());

  PutPack("ahead");
  Manager().RequestAllPreDownload();
  game.Frames(8);
  EXPECT_TRUE(Manager().CheckPreDownloadReady());
  // Even a direct request leaves this bundle at Cached, for a pre-download is only brought onto
  // the device.
  EXPECT_FALSE(Request("ahead"));
  game.Frames(8);
  EXPECT_EQ(State("ahead").curStatus, Status::Cached);
}

TEST_F(Bundles, TheStartScreenWaitsForThePreDownloadsAndLoadsThePreloads) {
  List("ahead").PreDownload = true;
  Include("kept").Preload = true;
  TurnOn();
  FairyUIManager& windows = FairyUIManager::Instance();
  const Ref<FairyUIBase> start = windows.ShowPanelNew(PanelName::StartPanel);
  const ui::Object& retry = start->GetChild("btn_retry");
  // The retry button must stay hidden at 55 seconds and be there at 65, as no pack has arrived.
  // Once the pack is there, a click lets the panel close, which empties the reference.
  game.Advance(55);
  EXPECT_FALSE(retry.IsShown());
  game.Advance(10);
  ASSERT_TRUE(retry.IsShown());

  PutPack("ahead");
  start->GetChild("btn_retry").Click();
  EXPECT_TRUE(game.AdvanceUntil([&] { return !start; }));
  EXPECT_EQ(State("kept").curStatus, Status::Loaded);
}

TEST_F(Bundles, ABrokenManifestIsReportedAndHoldsNobodyUp) {
  TurnOn();
  // Has to follow TurnOn, which writes a good manifest itself; the new manager reads the file only
  // when it is next used. One wrong type spoils the whole manifest, so the valid entry \"a\" is
  // dropped as well.
  Files().Put("Bundles/Manifest", R"({"Bundles":[{"Name":"a"},{"Size":"big"}]})");
  EXPECT_TRUE(game.AdvanceUntil([] { return Manager().CheckPreDownloadReady(); }));
  EXPECT_TRUE(Manager().bundlesStatesDic.empty());
  EXPECT_THAT(game.TakeErrors(), testing::ElementsAre(testing::HasSubstr("manifest cannot be read")));
}

TEST_F(Bundles, PackMessagesReachTheirListeners) {
  // While downloading, the text is a fraction: 0.375 becomes 37, cut and not rounded, and
  // unreadable text becomes 0. Waiting passes its number on as it is, and completion gives -1
  // whatever the text. A code may be a number or a string, but without a code or a pack name
  // nobody is called. The pack's own listener comes before the global one.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"packName":"p","code":2,"msg":"0.375"})", "p DOWNLOADING 37;all DOWNLOADING 37;"},
      {R"({"packName":"p","code":"7","msg":3})", "p WAITING_FOR_WIFI 3;all WAITING_FOR_WIFI 3;"},
      {R"({"packName":"other","code":4,"msg":"0.5"})", "all COMPLETED -1;"},
      {R"({"packName":"other","code":2,"msg":"lots"})", "all DOWNLOADING 0;"},
      {R"({"packName":"p"})", ""},
      {R"({"packName":"","code":4})", ""},
      {"[4]", ""},
      {"", ""},
  };
  std::string heard;
  const auto listener = [&](const char* who) {
    return [&heard, who](AppBundleDownloadStatus status, int value) {
      heard += Format("{0} {1} {2};", who, status, value);
    };
  };
  AppBundleUtils::downloadAssets("p", listener("p"));
  AppBundleUtils::addGlobalListener(listener("all"));
  for (const auto& [message, expected] : cases) {
    heard.clear();
    Receiver().OnMessage(message);
    EXPECT_EQ(heard, expected) << message;
  }
}

TEST_F(Bundles, AFileOpensAtAnOffsetAndReplacesNoInstalledFile) {
  BundleContent content{"inner", {}, {{"new.txt", "from the bundle"}, {"installed.txt", "from the bundle"}}};
  Files().Put("installed.txt", "installed");
  Files().Put("archive", "head" + content.Write() + "tail");
  // The bundle starts right after the four bytes of \"head\". An offset of 3, one past the end, a
  // negative one and an empty path must each finish with no bundle instead of hanging.
  const auto good = AssetBundle::OpenAsync("archive", 4);
  const auto failing = {AssetBundle::OpenAsync("archive", 3), AssetBundle::OpenAsync("archive", 9999),
                        AssetBundle::OpenAsync("archive", -1), AssetBundle::OpenAsync("", 0)};
  game.Frames(3);

  for (const auto& request : failing) EXPECT_TRUE(request->IsDone() && !request->bundle);
  EXPECT_EQ(Files().Read("new.txt"), "from the bundle");
  EXPECT_EQ(Files().Read("installed.txt"), "installed");
  // The bundle's files can be read only as long as the bundle is held; the installed file of the
  // same name was never hidden.
  good->bundle.reset();
  EXPECT_FALSE(Files().Exists("new.txt"));
  EXPECT_TRUE(Files().Exists("installed.txt"));
}

TEST_F(Bundles, ClearingTakesTheOldestAndAMarkOutlastsTheRun) {
  for (const char* name : {"a", "b"}) Include(name);
  TurnOnAndWait();
  // Nothing is loaded yet, so this call only has to do no harm. The next one finds \"a\" and \"b\"
  // loaded in that order and unloads \"a\" alone.
  Manager().ClearBundle();
  for (const char* name : {"a", "b"}) ASSERT_TRUE(game.AdvanceUntil([&] { return Request(name); }));
  Manager().ClearBundle();
  EXPECT_EQ(std::pair(State("a").curStatus, State("b").curStatus), std::pair(Status::Cached, Status::Loaded));

  BundlesManager::RegisterBundleCachedEditor(manifest.Bundles[0]);
  game.Restart();
  EXPECT_TRUE(BundlesManager::CheckBundleCachedEditor(manifest.Bundles[0]));
  EXPECT_FALSE(BundlesManager::CheckBundleCachedEditor(manifest.Bundles[1]));
}

}  // namespace
