#include "game/modes/pvp/results/Duellists.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/modes/pvp/PvpRecords.h"
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"
#include "game/npc/Face.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"

namespace {

constexpr size_t kPlacesOnPodium = 3;
constexpr Vec3 kTowardsRival{0, 30, 0};  // from the way in which the stage turns every figure

constexpr Face::Look kResolved{.wide = 0.6f, .smile = 0.05f, .brows = -0.6f, .lids = 0.1f, .squint = 0.35f};
constexpr Face::Look kGrinning{.open = 0.2f, .wide = 0.95f, .smile = 0.85f, .brows = 0.15f, .squint = 0.5f};
constexpr Face::Look kBeaten{.wide = 0.2f, .smile = -0.7f, .brows = -0.2f, .lids = 0.3f, .worry = 0.5f};

EqimentPlayerCtrl& Dressed(FigureView& view, const PvpPlayerRecord& record) {
  if (!record.isSelf) {
    const std::string& name = record.player.nickname;
    EqimentPlayerCtrl& figure = view.Show(*PvpVirtualPlayerEquipCtrl::FigureOf(name));
    figure.PlayerAni->Object().SetLocalScale(Vec3::One * PvpMgr::Instance().DuellistOf(name).height);
    return figure;
  }
  const EquipmentList suit = EquipmentManager::Instance().GetCurEquipmentEntityList();
  return view.Show(suit, PvpVirtualPlayerEquipCtrl::OwnHead(suit).get());
}

EqimentPlayerCtrl& ShowOne(ui::Image& image, const PvpPlayerRecord& record, const Face::Look& look) {
  EqimentPlayerCtrl& figure = Dressed(FigureView::Of(image), record);
  PvpVirtualPlayerEquipCtrl::DyeFigure(figure.Object(), record.camp, record.player.nickname);
  figure.EquipWeapon(record.player.weapon);
  figure.Init(SeriesType::None);
  Face& face = figure.PlayerAni->Object().FindOrAdd<Face>();
  face.atEase = look;
  face.watched = &figure.Object();  // at his feet, beyond his eyes' reach: they rest straight ahead
  return figure;
}

}  // namespace

void Duellists::ShowPodium(ui::Panel& window, const std::vector<PvpPlayerRecord>& winners) {
  for (size_t place = 0; place < std::min(winners.size(), kPlacesOnPodium); ++place) {
    ShowOne(window.Child<ui::Image>(Format("img_{0}", place + 1)), winners[place], kGrinning)
        .ChangeState(place == 0 ? EqimentPlayerCtrl::State::AT_EASE : EqimentPlayerCtrl::State::IDLE2);
  }
}

void Duellists::Show(ui::Panel& window, const PvpStandings& standings, std::optional<PvpCamp> winner) {
  const bool isSolo = standings.allied.size() == 1 && standings.enemy.size() == 1;
  window.GetController("kind").SetPage(isSolo);
  if (!isSolo) return;
  const auto lookOf = [winner](PvpCamp camp) { return !winner ? kResolved : camp == *winner ? kGrinning : kBeaten; };
  ShowOne(window.Child<ui::Image>("img_own"), standings.allied.front(), lookOf(PvpCamp::Allied))
      .ChangeState(EqimentPlayerCtrl::State::IDLE2);
  EqimentPlayerCtrl& rival =
      ShowOne(window.Child<ui::Image>("img_other"), standings.enemy.front(), lookOf(PvpCamp::Enemy));
  rival.Object().SetLocalAngles(kTowardsRival);
  rival.ChangeState(EqimentPlayerCtrl::State::AT_EASE);
}

void Duellists::ShowMember(ui::Image& image, const PvpPlayerRecord& record) {
  EqimentPlayerCtrl& figure = ShowOne(image, record, kResolved);
  if (record.camp == PvpCamp::Enemy) figure.Object().SetLocalAngles(kTowardsRival);
  figure.ChangeState(record.isSelf ? EqimentPlayerCtrl::State::AT_EASE : EqimentPlayerCtrl::State::IDLE2);
}
