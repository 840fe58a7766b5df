// The part of MainController that tells the windows what the mission is, what it pays, and writes its result down.

#include <algorithm>
#include <ranges>

#include "engine/render/Image.h"
#include "game/combat/HitType.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/data/rows/LevelEntity.h"
#include "game/data/rows/MissionEntity.h"
#include "game/mission/ExtraTaskJudgeCtrl.h"
#include "game/mission/ExtraTaskMgr.h"
#include "game/mission/MainController.h"
#include "game/mission/MissionJudgeController.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/UavBase.h"
#include "game/progression/ItemManager.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/campaign/MissionId.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/campaign/PhotoMgr.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/FairyUIBase.h"

namespace {

constexpr int kPaidExtraTasks = 2;  // as many as the windows show
constexpr int kExperience = 1;
constexpr int kBossExperience = 2;

// All of it, or the small share that a mission pays when it is passed once more.
int CutIfRepeated(int coins, const MissionEntity& row) {
  constexpr int kPerCent = 100;
  const MissionType type = MissionsManager::GetMissType(&row);
  // Only photo and main missions can count as repeated; other types pay in full every time.
  const bool repeated = type == MissionType::Photo
                            ? PhotoMgr::Instance().CheckPass(row.id)
                            : type == MissionType::Main && MissionsManager::Instance().CheckMissionPass(row.id);
  // rewardReduce is a percentage: at 20, a repeated mission worth 500 coins pays 500 * 20 / 100 =
  // 100. Working in double keeps the fraction until ToInt.
  return repeated ? ToInt(static_cast<double>(coins) * QZSDKManager::Instance().rewardReduce / kPerCent) : coins;
}

// The first win of a mission on a day brings a box, which this gives back a way to show. Any win does the autumn
// event's task.
std::function<void()> RecordPhotoPass(const std::string& missionId) {
  PhotoMgr& photos = PhotoMgr::Instance();
  FestivalManager& festival = FestivalManager::Instance();
  festival.SetTaskComplete();
  // Both this and CheckPass below must be read before the pass is registered, or the win would see
  // itself as an earlier one and bring no box. Without a box the returned function is empty.
  const bool isFirstOfAll = photos.PassTimes() == 0;
  std::function<void()> showBox;
  if (isFirstOfAll || !photos.CheckPass(missionId)) showBox = festival.GetPhotoFirstReward(isFirstOfAll);
  photos.RegisterPass(missionId);
  photos.RegisterPassTimes();
  return showBox;
}

}  // namespace

MissionCaption MainController::Caption() const {
  if (!levelEntity) return {};
  MissionCaption caption{.name = FairyUIBase::TranslateText(levelEntity->id + "_name"),
                         .description = FairyUIBase::TranslateText(levelEntity->id + "_desc"),
                         .goal = FairyUIBase::TranslateText(levelEntity->id + "_title")};

  // Characters 3 and 4 of the scene name: "CJ_02_Dusk" gives "02" and so the key "city_02". A name
  // shorter than three characters would make substr throw.
  caption.place = FairyUIBase::TranslateText("city_" + levelEntity->scene.substr(3, 2));  // "CJ_02_Dusk"
  const MissionId id = MissionId::Parse(GetMissionID());
  // Chapter 3, level 7 reads "3-7". Bosses and other mission types keep the number unset.
  if (id.type == MissionType::Main && !id.IsBoss()) caption.stageNumber = Format("{0}-{1}", id.chapter, id.level);

  for (size_t i = 0; i < ExtraInfos.size(); ++i) {
    // TaskPassList runs parallel to ExtraInfos, so index i must mean the same task in both. Before
    // the judge exists, each task shows as 进行中.
    const ExtraTaskState state = extraTaskJudgeCtrl ? extraTaskJudgeCtrl->TaskPassList[i] : ExtraTaskState::进行中;
    caption.extraTasks.push_back({ExtraTaskMgr::GetDataTrans(ExtraInfos[i]), state});
  }
  if (CurMissionState() == MissionState::Pass) caption.record = TellDeed();
  return caption;
}

// How the last target fell: "Head shot, 107 ft, 9.6 s"; or how good his pictures are beside his best. Empty if there is
// neither.
std::string MainController::TellDeed() const {
  if (photoJudgeCtrl && missionType == MissionType::Photo) {
    const int score = photoJudgeCtrl->AverageScore();
    const int best = PhotoMgr::BestScore(GetMissionID());
    // A score equal to the best takes the second text, as a higher one does.
    return score < best ? Format("{0}  ·  {1} {2}", score, FairyUIBase::TranslateText("range_best"), best)
                        : Format("{0}  ·  {1}", score, FairyUIBase::TranslateText("range_new_best"));
  }
  const auto isTarget = [this](const Ref<NpcController>& dead) { return dead && CheckKillTarget(dead.Get()); };
  // Searched from the back, so the target who died last is found, even if bystanders fell after
  // him.
  const auto last = std::ranges::find_if(DieNpcList.rbegin(), DieNpcList.rend(), isTarget);
  if (last == DieNpcList.rend() || !PlayerCtrl()) return {};
  const NpcController& target = **last;
  const std::string seconds = Format("{0:f1}", secondsPlayed);
  // An environmental death tells only the time, with neither hit nor distance.
  if (IsEnvironmental(target.CurHitType())) return Format(FairyUIBase::TranslateText("victory_accident"), seconds);

  const bool isHeadShot = target.CurHitType() == HitType::Bullet && target.CurHitPos == HitPos::Head;
  // Measured when the text is made, between where the body and the player are then, not at the
  // moment of the shot.
  const float metres = Distance(target.Object().Position(), PlayerCtrl()->Object().Position());
  return Format(FairyUIBase::TranslateText("victory_shot"),
                FairyUIBase::TranslateText(isHeadShot ? "HeadShoot_key" : "kill_key"), ToInt(metres * DistanceScale),
                seconds);
}

int MainController::MissionReward(const MissionEntity& row) {
  if (MissionsManager::GetMissType(&row) == MissionType::Photo) return CutIfRepeated(PhotoMgr::GetReward(), row);
  const std::vector<std::string> code = GameUtil::ToListString(row.rewards);
  // The amount is the second entry of the list; with fewer than two entries the mission lists 0.
  // An entry of 500 with a coefficient of 1.5 gives 750, which is then cut if the mission is
  // repeated.
  const int listed = code.size() > 1 ? GameUtil::ToInt(code[1]) : 0;
  return CutIfRepeated(ToInt(listed * QZSDKManager::Instance().rewardCoefficient), row);
}

bool MainController::HasLostDrone() const {
  const PlayerController* const player = PlayerCtrl();
  const bool isPlayerDead = JudgeCtrl && JudgeCtrl->CurFailType == MissionFailType::玩家死亡;
  // Asks for the drone's mode at the time of the call, so the answer holds only while the drone is
  // still in Gatling.
  return isPlayerDead && player && player->m_Uav && player->m_Uav->Mode() == UavMode::Gatling;
}

std::string MainController::ReasonOfLoss() const {
  if (photoJudgeCtrl) {
    // The player's death goes before whatever the photo judge says. Of the judge's reasons only
    // 子弹耗尽 has its own text; the others share one.
    if (PlayerCtrl() && !PlayerCtrl()->IsAlive()) return "popup_lose_desc04";
    const bool hasNoFilm = photoJudgeCtrl->CurFailType == PhotoFailType::子弹耗尽;
    return hasNoFilm ? "popup_cameralose_desc01" : "popup_cameralose_desc02";
  }
  if (!JudgeCtrl) return {};
  // A reason that the judge gives itself replaces the general text for the fail type.
  if (const std::string own = JudgeCtrl->FailReason(); !own.empty()) return own;
  switch (JudgeCtrl->CurFailType) {
    case MissionFailType::子弹耗尽: return "fail_no_bullets";
    case MissionFailType::关卡超时: return "popup_lose_desc06";
    case MissionFailType::目标非意外死亡: return "popup_lose_desc05";
    case MissionFailType::目标死亡: return "popup_lose_desc03";
    case MissionFailType::目标抵达终点: return "popup_lose_desc02";
    case MissionFailType::非目标死亡:
    case MissionFailType::玩家击杀: return "popup_lose_desc01";
    case MissionFailType::玩家死亡: return HasLostDrone() ? "popup_lose_drone" : "popup_lose_desc04";
    default: return {};
  }
}

// After the last picture, in which somebody may still fall who counts for them.
void MainController::PayExtraTasks() {
  if (!extraTaskJudgeCtrl) return;
  // The tasks must be closed first, because Earnings counts them by their final state.
  extraTaskJudgeCtrl->EndExtraTask();
  const int paid = payout.Total();
  MissionEarnings earned = Earnings();
  earned.reward = payout.mission;  // from now on the mission pays less
  payout.extraTasks = Payout::Of(earned).extraTasks;
  // Only the difference is added, as the rest was counted in the total before: if that goes from
  // 500 to 700, 200 coins are paid. A second call with unchanged states adds nothing.
  ItemManager::Instance().AddItem(payout.currency, payout.Total() - paid);
}

MissionEarnings MainController::Earnings() const {
  if (!missionEntity) return {};
  if (missionType == MissionType::Photo) {
    const int score = photoJudgeCtrl ? photoJudgeCtrl->AverageScore() : 0;
    // The bonus for the score shrinks by the same share as the reward when the mission is
    // repeated.
    return {.reward = MissionReward(*missionEntity),
            .photoScore = CutIfRepeated(score * ConstsHelper::PHOTO_SCORE_AWARD_RATIO, *missionEntity)};
  }
  const MissionCaption caption = Caption();
  // With three tasks won, only the first two count. Without a level row the caption has no tasks,
  // so none are paid.
  const auto paidTasks = caption.extraTasks | std::views::take(kPaidExtraTasks);
  const bool isBoss = missionType == MissionType::Main && MissionsManager::IsBoss(missionEntity->id);
  return {.reward = MissionReward(*missionEntity),
          .extraTasksWon = static_cast<int>(
              std::ranges::count(paidTasks, ExtraTaskState::任务胜利, &MissionCaption::ExtraTask::state)),
          .experience = isBoss ? kBossExperience : kExperience};
}

void MainController::RecordPass() {
  if (!missionEntity) return;
  if (missionType == MissionType::Photo) {
    // From here on CheckPass knows this win and MissionReward is cut, so the earnings have to be
    // read before the pass is recorded.
    payout.showBoxes = RecordPhotoPass(missionEntity->id);
    if (photoJudgeCtrl && !photoJudgeCtrl->prints.empty()) {
      // The first print is the keepsake, but the score stored with it is the average over the
      // pictures.
      PhotoMgr::KeepPrint(missionEntity->id, photoJudgeCtrl->AverageScore(),
                          KeepsakeOf(photoJudgeCtrl->prints.front()));
    }
    return;
  }
  MissionsManager::Instance().RegisterMainPass(missionEntity->id);
  // Whatever is neither a photo nor a main mission counts towards 刷钱关.
  TaskMgr::Instance().RegisterTask(missionType == MissionType::Main ? TaskType::主线 : TaskType::刷钱关, 1);
}

void MainController::RecordLoss() {
  // The 主线 task counts main missions played, so a loss adds 1 just as a win does. Losses of other
  // types leave no trace here.
  if (missionType == MissionType::Main) TaskMgr::Instance().RegisterTask(TaskType::主线, 1);
}
