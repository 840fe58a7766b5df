/*
 * Drives the campaign map: the chapters, the winding route of levels and the card of the chosen
 * mission. `chapter` and `chosen` hold the selection. Open sets both, ChooseLevel only the
 * mission, and ShowChoice redraws everything from them. While the mission's files are missing,
 * OnFrame keeps the download bar moving. Once MissionStart is running, the buttons and rows no
 * longer change the selection or leave the screen.
 */
#include "game/menus/MapPanel.h"

#include <array>
#include <cmath>

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/ConstsHelper.h"
#include "game/data/BundlesManager.h"
#include "game/data/ConfigManager.h"
#include "game/menus/CampaignRoute.h"
#include "game/menus/MissionCard.h"
#include "game/menus/MissionStart.h"
#include "game/menus/WeaponCheck.h"
#include "game/menus/ZhuangTaiLanWindow.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

// How far below the middle of the route each stop lies; the pattern repeats.
constexpr std::array<float, 9> kWindings = {110, 30, 90, -20, -110, -40, 60, -30, -120};
// The stops that stay in sight before the chosen one when a chapter opens.
constexpr int kStopsBehind = 3;

// Index 9 wraps round to the first value, so asking for the stop after the last one is valid too.
float WindingOf(int index) { return kWindings[index % kWindings.size()]; }

void Play(UISound sound) { AudioManager::Instance().PlaySound(sound); }

bool CanBePlayed(LevelStatus status) { return status == LevelStatus::Passed || status == LevelStatus::Next; }

// From this row's stop to the next row's.
void LayLeg(ui::Object& leg, int index, float rowWidth) {
  const float drop = WindingOf(index + 1) - WindingOf(index);
  // Between the first two stops the drop is 30 - 110 = -80. With rows 60 wide, the leg is 100
  // long, sits at (30, 70), midway between the stops, and is turned by about -53 degrees.
  leg.SetWidth(std::hypot(rowWidth, drop));
  leg.SetOffset({rowWidth / 2, WindingOf(index) + drop / 2});
  leg.SetRotation(Degrees(std::atan2(drop, rowWidth)));
}

}  // namespace

void MapPanel::OnInit() {
  GetChild("btn_back").SetClick(this, &MapPanel::GoHome);
  GetChild("btn_more").SetClick(this, &MapPanel::OpenMore);
  GetChild("com_level/btn_start").SetClick(this, &MapPanel::Start);
  GetChild<ui::List>("list_chapter").SetRenderer(this, &MapPanel::RenderChapter);
  GetChild<ui::List>("list_level").SetRenderer(this, &MapPanel::RenderLevel);
}

void MapPanel::DoShowAnimation() {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.uiType = SelectType::Main;
  const MissionEntity* mission = windows.curmissionEntity;
  // The mission handed over may be missing or not playable yet; then the suggestion for the
  // highest passed chapter takes its place.
  if (!mission || !CanBePlayed(CampaignRoute::StatusOf(*mission))) {
    mission = CampaignRoute::SuggestedMission(MissionsManager::Instance().GetPassMaxChapter());
  }
  // Done before the base class shows the panel, so the selection is already in place. With no
  // mission at all, the earlier selection stays.
  if (mission) Open(*mission);

  FairyUIBase::DoShowAnimation();
  PreviewMgr::HandlePreviewsPause(true);
  if (ZhuangTaiLanWindow::instance) ZhuangTaiLanWindow::instance->SetPvETurn(true);
  GetTransition("show").Play();
  FairyUIManager::GetNewChapterTip();
  if (windows.PassIndex != 0) ShowPanel(PanelName::ChoosePanel);
}

void MapPanel::OnLanguageChange() {
  // Before the first Open there is no mission, and ShowChoice dereferences `chosen`.
  if (chosen) ShowChoice();
}

void MapPanel::OnFrame() {
  if (isDownloading) ShowDownload();
}

void MapPanel::RenderChapter(int index, ui::Panel& row) {
  const MissionSprite& look = MissionsManager::Instance().missionSpriteList[index];
  // Chapters are known by the number in their entry, not by their place in the list.
  const int number = look.currChapterid;
  row.Child<ui::Text>("text_number").SetText(Format(TranslateText("map_chapter"), number));
  row.Child<ui::Text>("text_name").SetTextId(look.lang_key);
  row.Child<ui::Text>("text_passed")
      .SetText(Format("{0}/{1}", CampaignRoute::CountPassed(number), ConstsHelper::MaxLevelCount));
  row.GetController("locked").SetPage(CampaignRoute::IsChapterOpen(number) ? 0 : 1);
  row.As<ui::Button>().SetSelected(number == chapter);
  row.SetClick([this, number] { ChooseChapter(number); });
}

void MapPanel::RenderLevel(int index, ui::Panel& row) {
  const int level = index + 1;
  // Null for a level that has no mission yet. Its stop is still drawn, as coming later, and a
  // click on it does nothing.
  const MissionEntity* const mission = ConfigManager::Instance().GetMissionEntity(chapter, level);
  row.GetController("status").SetPage(
      static_cast<int>(mission ? CampaignRoute::StatusOf(*mission) : LevelStatus::ComingLater));

  ui::Button& stop = row.Child<ui::Button>("btn_level");
  stop.SetTitle(ToText(level));
  stop.SetOffset({0, WindingOf(index)});
  // Missions are compared by address, here and in ChooseLevel, so both sides must point to the
  // same entity of the configuration.
  stop.SetSelected(mission == chosen);
  stop.SetClick([this, mission] {
    if (mission) ChooseLevel(*mission);
  });

  // The line runs on to the farthest mission that is open, also through those that are still to come.
  const MissionEntity* const farthest = CampaignRoute::SuggestedMission(chapter);
  // A leg leads from its own stop to the next. With level 5 the farthest, the legs of levels 1 to
  // 4 are walked and that of level 5 is not.
  row.GetController("walked").SetPage(farthest && level < MissionId::Parse(farthest->id).level ? 1 : 0);
  ui::Object& leg = row.Child("leg");
  // The last stop has nowhere to lead, so its leg is hidden.
  leg.SetVisible(level < ConstsHelper::MaxLevelCount);
  LayLeg(leg, index, row.Size().x);
}

void MapPanel::ChooseChapter(int number) {
  if (number == chapter || MissionStart::IsRunning()) return;
  const MissionEntity* const mission = CampaignRoute::SuggestedMission(number);
  // An open chapter without a mission to suggest is refused like a closed one, as Open needs a
  // mission.
  if (!mission || !CampaignRoute::IsChapterOpen(number)) {
    Play(UISound::LockSound);
    ShowTip(TranslateText("chapter_miss"));
    return;
  }
  Play(UISound::TurnChapter);
  Open(*mission);
  GetTransition("turn_chapter").Play();
}

// Unlike Open, this leaves the chapter, the backdrop and the scroll position alone, since the
// player has just tapped a stop of the chapter in view.
void MapPanel::ChooseLevel(const MissionEntity& mission) {
  if (&mission == chosen || MissionStart::IsRunning()) return;
  const LevelStatus status = CampaignRoute::StatusOf(mission);
  if (!CanBePlayed(status)) {
    Play(UISound::LockSound);
    ShowTip(TranslateText(status == LevelStatus::Locked ? "map_locked" : "chapter_miss"));
    return;
  }
  Play(UISound::TurnLevel);
  chosen = &mission;
  ShowChoice();
}

void MapPanel::Open(const MissionEntity& mission) {
  const MissionId id = MissionId::Parse(mission.id);
  chosen = &mission;
  chapter = id.chapter;
  GetChild<ui::Loader>("loader_city").SetUrl(Format("backdrops/map_{0}", chapter));
  ShowChoice();
  // Level 10 scrolls to row 6, which is level 7, leaving three stops before it. Levels 1 to 4
  // would give 0 or less and start at the first row.
  GetChild<ui::List>("list_level").ScrollToRow(std::max(id.level - 1 - kStopsBehind, 0));
}

// Needs `chosen` to be set. The counts hardly change from call to call; setting them again has the
// rows redrawn with the new selection.
void MapPanel::ShowChoice() {
  GetChild<ui::List>("list_chapter").SetCount(std::ssize(MissionsManager::Instance().missionSpriteList));
  GetChild<ui::List>("list_level").SetCount(ConstsHelper::MaxLevelCount);
  GetChild("label_more").SetVisible(CampaignRoute::AwaitsMissions(chapter));
  MissionCard::Present(*chosen, GetChild("com_level"));
  ShowDownload();
}

void MapPanel::ShowDownload() {
  BundlesManager& bundles = BundlesManager::Instance();
  // This flag is what OnFrame looks at: the call that finds the mission ready hides the bar and
  // ends the polling.
  isDownloading = !bundles.CheckMissionReady(chosen->id);
  ui::ProgressBar& download = GetChild<ui::ProgressBar>("com_level/com_download/bar_download");
  GetChild("com_level/com_download").SetVisible(isDownloading);
  if (isDownloading) download.SetValue(static_cast<float>(bundles.GetMissionDownloadState(chosen->id).FProgress()));
}

void MapPanel::Start() {
  if (!chosen || MissionStart::IsRunning()) return;
  if (!CanBePlayed(CampaignRoute::StatusOf(*chosen))) return Play(UISound::LockSound);

  // Joins chapter and level into one text, such as 2_7 for the seventh level of chapter 2.
  MissionsManager::Instance().chooseChapterAndLevel = Format("{0}_{1}", chapter, MissionId::Parse(chosen->id).level);
  BundlesManager& bundles = BundlesManager::Instance();
  // A missing download is only requested here; the player has to press start again when it has
  // arrived.
  if (!bundles.CheckMissionReady(chosen->id)) {
    bundles.RequestMission(chosen->id);
    ShowTip(TranslateText("download_re"));
    return;
  }
  // The weapon check stands before the payment, so a mission that is held up costs nothing yet.
  if (WeaponCheck::HoldsUp(*chosen)) return;
  MissionStart::PayAndLoad(*chosen, &GetChild("com_level/btn_start"));
}

void MapPanel::OpenMore() {
  if (MissionStart::IsRunning()) return;
  Play(UISound::Click);
  ShowPanel(PanelName::ChoosePanel);
}

void MapPanel::GoHome() {
  if (MissionStart::IsRunning()) return;
  Play(UISound::Cancel);
  HideCurPanel();
  ShowPanel(PanelName::HomePanel);
}
