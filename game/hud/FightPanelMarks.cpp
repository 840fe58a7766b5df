// What the HUD tells the player: what a prop does, and the markers in the world.
#include "engine/ui/Ui.h"
#include "game/data/rows/PropEntity.h"
#include "game/hud/FightPanel.h"
#include "game/hud/TargetItem.h"
#include "game/hud/TargetUiShowItem.h"
#include "game/player/PlayerController.h"

namespace {

constexpr int kPropWithoutTip = -1;
constexpr float kPropTipSeconds = 0.1f;
constexpr Vec3 kMarkOffset{0, 0.3f, 0};

}  // namespace

// ---- Props

void FightPanel::AimProp(const PropEntity& prop) {
  // Leaves before anything is touched, so such a prop doesn't open the tip.
  if (prop.propType == kPropWithoutTip) return;
  ui::Panel& tip = label->Child("com_proptip");
  tip.GetController("PropType").SetPage(prop.propType);
  tip.Child<ui::Text>("text_propeffect").SetTextId(prop.desc);
  tip.Child<ui::Loader>("gloader_propicon").SetUrl(prop.icon);
  ui::Image& underline = tip.Child<ui::Image>("icon_cone");
  // Back to empty first: the tip is reused for each prop, and a line still full from the last one
  // would have nothing to draw.
  underline.SetFillAmount(0);
  ui::TweenFill(underline, 1, kPropTipSeconds);
  // Turned last, when the texts and the icon already belong to the new prop.
  label->GetController("coneState").SetPage(1);
}

void FightPanel::ExitProp() { label->GetController("coneState").SetPage(0); }

// ---- Markers

ui::Panel& FightPanel::AddMarker(std::string_view component) {
  ui::Panel& marker = Ui().Packages().Create("Fight", component);
  // The same node that `OnInit` gives the base class for its hurt bars, so both kinds share one
  // layer.
  label->Child("markers").AddChild(marker);
  return marker;
}

Ref<TargetItem> FightPanel::FightTargetItem(SceneObject& enemy) {
  ui::Panel& marker = AddMarker("Com_TargetTip");
  // The component sits on the marker's own host, not on the HUD's object, so each marker has an
  // item to itself.
  TargetItem& item = marker.Host().Add<TargetItem>();
  item.InitTarget(enemy, kMarkOffset, marker, TargetItem::Kind::Mark);
  return &item;
}

Ref<TargetItem> FightPanel::FightTargetGuidShow(SceneObject& enemy) {
  ui::Panel& arrow = AddMarker("Com_YellowArrowAni");
  TargetItem& item = arrow.Host().Add<TargetItem>();
  // Without an offset, whereas a GPS mark stands 0.3 above the object's position.
  item.InitTarget(enemy, {}, arrow, TargetItem::Kind::Guide);
  return &item;
}

Ref<TargetUiShowItem> FightPanel::SetTargetUiShow(SceneObject& enemy) {
  ui::Panel& tip = AddMarker("Com_TargetPositionTip");
  TargetUiShowItem& item = tip.Host().Add<TargetUiShowItem>();
  item.Init(enemy, tip, *eyepiece);
  return &item;
}
