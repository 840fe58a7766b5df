/*
 * Acts as a player who wanders through the menus and missions of a running game. The constructor
 * supplies him with progress and goods; Visit goes home and opens a haunt from there, Enter brings
 * a mission to the point of play, and TapAnything touches something in reach. The choices are
 * drawn from whims, so that the same seed repeats them. Holdings and Records give what he owns and
 * what would be saved, in maps that can be compared before and after.
 */
#include "tests/support/Visitor.h"

#include <cstdio>
#include <cstdlib>

#include "engine/input/InputState.h"
#include "engine/render/RenderWorld.h"
#include "engine/storage/Json.h"
#include "engine/ui/objects/Object.h"
#include "engine/ui/stage/Probe.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/CardUsed.h"
#include "game/flow/RecordList.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/ActivityRandomWindow.h"
#include "game/ui/panels/ActivityWeaponWindow.h"
#include "game/ui/panels/BlackPanel.h"
#include "game/ui/panels/ChooseLeadPanel.h"
#include "game/ui/panels/EntrustPanel.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/HalloweenSignWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/JackPotWindow.h"
#include "game/ui/panels/PvpShopPanel.h"
#include "game/ui/panels/RacingGaragePanel.h"
#include "game/ui/panels/RankPanel.h"
#include "game/ui/panels/SkillPanel.h"
#include "game/ui/panels/SpinWindow.h"
#include "game/ui/panels/SugarShopPanel.h"
#include "trials/Progress.h"

namespace {

constexpr const char* kSeedVariable = "STRESS_SEED";

bool HasArrived() { return !LoadingSceneManager::IsLoading(); }

// Judged by the path alone: TapAnything makes such spots less likely, but doesn't rule them out.
bool LeadsAway(std::string_view path) {
  return path.starts_with("Zhuang") || path.ends_with("back") || path.ends_with("close") || path.ends_with("home");
}

void PressAtHome(std::string_view button) {
  // Where the button isn't shown, nothing is pressed and he stays at home.
  if (ui::Object* const object = ui::FindShown(Format("HomePanel/{0}", button))) object->Click();
}

// The window is a template argument because Haunt::open is a plain function pointer, which can't
// carry a captured id.
template <const PanelName::Id& kWindow>
void ShowOverHome() {
  FairyUIManager::Instance().ShowPanelNew(kWindow);
}

// Counts, levels and what is unlocked, by their paths in a record.
void GatherHoldings(const Json& value, const std::string& path, std::map<std::string, int>& holdings) {
  for (size_t i = 0; i < value.AsList().size(); ++i) {
    // An id keeps the path the same when a list changes its order: an entry with the id 101 in a
    // list at "WeaponDatas" has its level at "WeaponDatas/101/level" wherever it stands.
    const std::string& id = value[i]["id"].AsText();
    GatherHoldings(value[i], Format("{0}/{1}", path, id.empty() ? Format("{0}", i) : id), holdings);
  }
  for (const auto& [name, member] : value.AsMap()) {
    const bool isChoice = path == "GameItemData";  // its levels say which aids he takes along
    if (name == "count" || name == "level" || (name.ends_with("Level") && !isChoice) || name.ends_with("nlock")) {
      // Zeros are left out, so an absent path means none.
      if (const int amount = member.AsInt(member.AsBool())) holdings[Format("{0}/{1}", path, name)] = amount;
    }
    GatherHoldings(member, Format("{0}/{1}", path, name), holdings);
  }
}

}  // namespace

bool Visitor::IsLongRun() { return std::getenv(kSeedVariable) != nullptr; }

std::span<const Visitor::Haunt> Visitor::Haunts() {
  static constexpr Haunt kHaunts[] = {
      {"home", [] {}},
      {"map", [] { PressAtHome("btn_play"); }},
      {"arsenal", [] { PressAtHome("brn_arsenal"); }},
      {"shop", [] { PressAtHome("btn_shop"); }},
      {"events", [] { PressAtHome("btn_activity"); }},
      {"duels", [] { PressAtHome("btn_pvp"); }},
      {"sign-in", [] { PressAtHome("btn_sign"); }},
      {"boxes", [] { PressAtHome("btn_boxes"); }},
      {"pass", [] { PressAtHome("btn_pass"); }},
      {"mail", [] { PressAtHome("btn_mail"); }},
      {"leads", ShowOverHome<PanelName::ChooseLeadPanel>},
      {"armour", ShowOverHome<PanelName::EquipmentPanel>},
      {"market", ShowOverHome<PanelName::BlackPanel>},
      {"errands", ShowOverHome<PanelName::EntrustPanel>},
      {"skills", ShowOverHome<PanelName::SkillPanel>},
      {"garage", ShowOverHome<PanelName::RacingGaragePanel>},
      {"jackpot", ShowOverHome<PanelName::JackPotWindow>},
      {"wheel", ShowOverHome<PanelName::SpinWindow>},
      {"candy", ShowOverHome<PanelName::SugarShopPanel>},
      {"festival", ShowOverHome<PanelName::HalloweenSignWindow>},
      {"tokens", ShowOverHome<PanelName::PvpShopPanel>},
      {"boards", ShowOverHome<PanelName::RankPanel>},
  };
  return kHaunts;
}

std::map<std::string, int> Visitor::Holdings() {
  std::map<std::string, int> holdings;
  for (const ItemType item : EnumValues<ItemType>()) {
    if (item == ItemType::None || item == ItemType::Power || item == ItemType::Ticket) continue;
    holdings[ToText(item)] = ItemManager::Instance().GetItem(item);
  }
  const std::map<std::string, std::string> records = Records();
  for (const char* name :
       {"WeaponDatas", "EquipMentDatas", "GameItemData", "PlayerRoleData", "HomeData", "RacingCarDatas"}) {
    // The lookup throws if no owner has a record of that name.
    GatherHoldings(Json::Parse(records.at(name)).value(), name, holdings);
  }
  return holdings;
}

std::map<std::string, std::string> Visitor::Records() {
  std::map<std::string, std::string> records;
  for (const ISaveAble* owner : RecordOwners()) records.emplace(owner->RecordName(), owner->SaveJson());
  return records;
}

Visitor::Visitor() : whims(IsLongRun() ? ParseInt(std::getenv(kSeedVariable)) : 1) {
  Rendering().SetScreenSize(1280, 720);
  PrepareProgress("Main_03_20");
  ItemManager::Instance().AddAllReward(
      "Item_Coin_300000,Item_Diamond_9000,Item_Token_20000,Item_Candy_900,HomeItem_BlackCoin_9000,HomeItem_Chip_900",
      Popup::No);
  Frames(5);
}

std::string Visitor::Announce(std::string trial) const {
  if (IsLongRun()) std::fprintf(stderr, "trial: %s\n", trial.c_str());
  return trial;
}

void Visitor::RestartOn(const PreferenceValues& stored, const Preparation& prepare) {
  log.Clear();
  Restart([&] {
    // Walks a copy, since deleting keys would disturb a walk through the preferences themselves.
    for (const auto& [key, value] : PreferenceValues(Prefs().All())) Prefs().DeleteKey(key);
    for (const auto& [key, value] : stored) Prefs().Set(key, value);
    Prefs().CommitAll();
    Rendering().SetScreenSize(1280, 720);
    // The game's own luck is seeded from whims too, so it repeats with his choices.
    Random().Seed(whims.Bits());
    if (prepare) prepare();
  });
}

bool Visitor::GoHome() {
  Frames();
  // A load already under way is waited out before the next is asked for.
  AdvanceUntil(HasArrived);
  LoadingSceneManager::Instance().LoadUI(PanelName::HomePanel);
  return AdvanceUntil(HasArrived) && ui::FindShown("HomePanel");
}

void Visitor::Visit(const Haunt& haunt) {
  if (!GoHome()) throw std::runtime_error("the home screen doesn't come");
  Wait(0.6);
  haunt.open();
  Wait(1);
}

bool Visitor::Enter(MissionType mode, const std::string& rowId) {
  Frames();
  AdvanceUntil(HasArrived);
  if (!GameMode::Of(mode).Choose(rowId)) return false;
  LoadingSceneManager::Instance().LoadScene();
  AdvanceUntil(HasArrived);
  // Gives up after 60 steps of a second, and sooner if the mission is gone. A step takes at most
  // one of the ways forward, and the next second lets the game answer.
  for (int second = 0; second < 60 && MissionCtrl::Current() && !MissionCtrl::IsSniping(); ++second) {
    Advance(1);
    if (ui::Object* const begin = ui::FindShown("PreparePanel/btn_execute")) {
      begin->Click();
    } else if (mode == MissionType::Agent && MissionCtrl::CurrentState() == MissionState::Briefing) {
      // Past the cards and the weapon on trial.
      FairyUIManager::Instance().DestroyPanel(PanelName::ActivityRandomWindow);
      FairyUIManager::Instance().DestroyPanel(PanelName::ActivityWeaponWindow);
      EngineNotifications::RaiseCardUsed();
      Frames();
      MissionCtrl::Current()->SetCurMissionState(MissionState::Sniping);
    } else if (MissionCtrl::CurrentState() == MissionState::Briefing && second > 10) {
      // A briefing has eleven steps to end by itself; from the twelfth on he taps to hurry it
      // along.
      TapAnything();
    }
  }
  return MissionCtrl::IsSniping();
}

void Visitor::Wait(double seconds) {
  // 0.6 seconds are 36 frames. Unlike Advance, this calls afterFrame after each, so a test's
  // checks run here.
  for (int left = RoundToInt(seconds / kFrameSeconds); left > 0; --left) {
    Frames();
    if (afterFrame) afterFrame();
  }
}

std::string Visitor::TapAnything() {
  const std::vector<ui::TouchSpot> spots = ui::TouchSpots();
  if (spots.empty()) return {};
  // A spot that leads away counts as if tapped a hundred times more, so it wins only against one
  // that is more worn still.
  const auto wear = [this](const ui::TouchSpot& spot) { return taps[spot.path] + (LeadsAway(spot.path) ? 100 : 0); };
  const ui::TouchSpot* picked = &AnyOf(spots);
  // Of three draws, which may repeat, the least worn wins: with 5, 102 and 0 it is the last. Worn
  // spots still get their turn when no fresher one is drawn.
  for (int i = 0; i < 2; ++i) {
    const ui::TouchSpot& other = AnyOf(spots);
    if (wear(other) < wear(*picked)) picked = &other;
  }
  ++taps[picked->path];
  // The finger rests for two frames and a third follows its lifting, so the game has frames to
  // take in the whole tap. The path comes from the list of spots, so it holds even if the tap
  // removes the object.
  Input().FingerDown(1, picked->spot);
  Wait(2 * kFrameSeconds);
  Input().FingerUp(1, picked->spot);
  Wait(kFrameSeconds);
  return picked->path;
}
