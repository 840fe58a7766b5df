/*
 * Runs a chapter's boss screen in one of two ways, set by `item->pass`. Without it the player can
 * choose a boss and start his mission; with it Celebrate plays the victory, and leaving carries on
 * through `item->yesAction`. DoShowAnimation fills `item`, `chosen` and `bosses`, on which the
 * other methods rely. A choice only moves `chosen` and redraws through OnLanguageChange, which
 * thus serves as the general redraw.
 */
#include "game/menus/map/BOSSPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/BossPanelShowAction.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WantedManEntity.h"
#include "game/menus/HomePopups.h"
#include "game/menus/MissionStart.h"
#include "game/menus/map/MissionCard.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "game/ui/records/BossPanelItemBase.h"

namespace {

constexpr float kBossBarSeconds = 0.6f;

}  // namespace

void BOSSPanel::OnInit() {
  GetChild("btn_back").SetClick(this, &BOSSPanel::Leave);
  GetChild("btn_continue").SetClick(this, &BOSSPanel::Leave);
  GetChild("com_level/btn_start").SetClick(this, &BOSSPanel::Start);
  GetChild<ui::List>("list_boss").SetRenderer(this, &BOSSPanel::RenderBoss);
}

void BOSSPanel::DoShowAnimation() {
  item = Argument<BossPanelItemBase>();
  // Leaves before `chosen` is set; OnLanguageChange and OnFrame test that pointer, so they do
  // nothing on a panel opened without a boss.
  if (!item || !item->bossEntity) return DestoryCurPanel();
  // Set before the base class shows the panel, so that whatever draws from then on finds the boss
  // and the list in place.
  chosen = item->bossEntity;
  bosses = MissionsManager::GetBossEntity(item->bossChapter);
  GetController("pass").SetPage(item->pass);
  GetChild<ui::Loader>("loader_city").SetUrl(Format("backdrops/map_{0}", item->bossChapter));
  FairyUIBase::DoShowAnimation();

  // The bars are in this layer too, and a start needs the stamina in view.
  if (FairyUIManager::Instance().PanelIsShow(PanelName::ZhuangTaiLanWindow)) ShowPanel(PanelName::ZhuangTaiLanWindow);
  GetTransition("show").Play();
  // A victory leaves here, because Celebrate moves the bar and asks for the rating at its own
  // time.
  if (item->pass) return Celebrate();
  ShowProgress();
  HomePopups::AskForRating();
}

void BOSSPanel::OnLanguageChange() {
  if (!chosen) return;
  GetChild<ui::Text>("text_chapter").SetText(Format(TranslateText("map_chapter"), item->bossChapter));
  GetChild<ui::List>("list_boss").SetCount(std::ssize(bosses));
  ShowFile();
  MissionCard::Present(*chosen, GetChild("com_level"));
}

void BOSSPanel::OnFrame() {
  if (chosen) MissionCard::Follow(*chosen, GetChild("com_level"));
}

void BOSSPanel::RenderBoss(int index, ui::Panel& row) {
  const MissionEntity& boss = *bosses[index];
  row.GetController("status").SetPage(static_cast<int>(CampaignRoute::StatusOf(boss)));
  ui::Button& poster = row.As<ui::Button>();
  poster.SetIcon(boss.bossicon);
  if (const WantedManEntity* const man = MissionsManager::BossOf(boss)) poster.SetTitleId(man->name);
  // Bosses are compared by address, so `item->bossEntity` has to be the very object that the list
  // points to; a copy would never be marked as selected.
  poster.SetSelected(&boss == chosen);
  // `boss` refers to the entity and not to a slot of `bosses`, so the handler doesn't depend on
  // the vector.
  poster.SetClick([this, &boss] { Choose(boss); });
}

void BOSSPanel::Choose(const MissionEntity& boss) {
  // Refuses is asked last, so it isn't reached for the boss already chosen or while a mission is
  // starting.
  if (&boss == chosen || MissionStart::IsRunning() || MissionCard::Refuses(boss, *this)) return;
  PlaySound(UISound::TurnLevel);
  chosen = &boss;
  OnLanguageChange();
  GetTransition("turn").Play();
}

void BOSSPanel::ShowFile() {
  ui::Panel& file = GetChild("com_file");
  file.Child<ui::Loader>("icon").SetUrl(chosen->bossicon);
  const bool isSettled = MissionsManager::Instance().CheckMissionPass(chosen->id);
  // Stamp and wanted sign exclude each other: a passed mission shows the first, an open one the
  // second.
  file.Child("stamp").SetVisible(isSettled);
  file.Child("wanted").SetVisible(!isSettled);
  const WantedManEntity* const man = MissionsManager::BossOf(*chosen);
  if (!man) return;
  file.Child<ui::Text>("text_name").SetTextId(man->name);
  file.Child<ui::Text>("text_age").SetText(TranslateText("chapter_age") + ToText(man->age));
  file.Child<ui::Text>("text_job").SetText(TranslateText("chapter_job") + TranslateText(man->occupation));
  file.Child<ui::Text>("text_desc").SetTextId(man->desc);
}

void BOSSPanel::ShowProgress() {
  GetChild<ui::ProgressBar>("bar_progress")
      .TweenValue(MissionsManager::Instance().GetCurChapterBossPassValue(item->bossChapter), kBossBarSeconds);
}

void BOSSPanel::Celebrate() {
  MissionsManager& missions = MissionsManager::Instance();
  missions.SetMissionShow(chosen->id);
  // The beaten boss is already counted in the chapter's value, so his share is taken off to let
  // the bar grow in view. With five bosses a share is 0.2: if the value is 0.4, the bar is set to
  // 0.2 and ShowProgress later moves it to 0.4.
  const float ownShare = 1 / static_cast<float>(bosses.size());
  GetChild<ui::ProgressBar>("bar_progress").SetValue(missions.GetCurChapterBossPassValue(item->bossChapter) - ownShare);

  // The story ends with the last boss of the last chapter. Chapters count from 1 here, since the
  // number is compared with the size of the list.
  const bool endsStory = chosen == bosses.back() && item->bossChapter == std::ssize(missions.missionSpriteList);
  GetChild<ui::Text>("com_pass/title").SetTextId(endsStory ? "boss_last_title" : "boss_pass_title");
  GetChild<ui::Text>("com_pass/text_info").SetTextId(endsStory ? "boss_last_info" : "boss_pass_info");

  ui::Transition& victory = GetTransition("pass");
  // Hooked before Play, so the stamp's moment can't be missed; the bar moves together with the
  // sound.
  victory.SetHook("stamped", [this] {
    PlaySound(UISound::Boss);
    ShowProgress();
  });
  victory.Play([] { HomePopups::AskForRating(); });
}

void BOSSPanel::Start() {
  if (item->pass || !item->yesAction) return;
  // Written before `yesAction` runs, so the action finds the choice in place. Chapter 3 with level
  // 12 gives "3_12".
  MissionsManager::Instance().chooseChapterAndLevel =
      Format("{0}_{1}", item->bossChapter, MissionId::Parse(chosen->id).level);
  item->yesAction();
}

void BOSSPanel::Leave() {
  // Once a start is under way, leaving is refused.
  if (MissionStart::IsRunning()) return;
  PlaySound(UISound::Cancel);
  GetTransition("close").Play([this] {
    // After a victory the action takes the place of closing: the panel isn't destroyed here and
    // the show action isn't raised.
    if (item->pass && item->yesAction) return item->yesAction();
    DestoryCurPanel();
    EngineNotifications::RaiseBossPanelShowAction(false);
  });
}
