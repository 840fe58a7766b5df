/*
 * Shows the Christmas event with two dressed figures on a turning stage, and leads on to the candy
 * shop, the boxes and the missions. OnInit() wires the buttons and waits for the downloads, after
 * which ShowFigures() builds the stage and dresses the figures. From then on OnFrame() turns the
 * stage. The ways out hide the home panel before they open the shop or the boxes.
 */
#include "game/activities/festivals/ChrisCharacterWindow.h"

#include "engine/base/Clock.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/ui/Ui.h"
#include "game/activities/festivals/FestivalPieces.h"
#include "game/arsenal/armour/EqimentPlayerCtrl.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CommonBoxPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/SugarShopPanel.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/ModelView.h"
#include "game/ui/records/WayIn.h"

namespace {

constexpr char kSnowmanPiece[] = "12";
constexpr char kFatherChristmasPiece[] = "13";
constexpr char kWinterLauncher[] = "208";
constexpr float kTurnsPerSecond = 60;  // of `RotateValue` each

// A figure in the suit of that piece. Null if there is none to dress.
EqimentPlayerCtrl* StandFigure(const std::string& piece, SceneObject* place, Vec3 scale, Vec3 angles) {
  EquipmentManager& armour = EquipmentManager::Instance();
  SceneObject* const model = armour.CreateSuitPlay(armour.GetSuitList(piece));
  // Callers must expect null, as a suit may yield no model.
  if (!model) return nullptr;
  GameObjectUtil::SetParent(*model, place, Vec3::Zero, scale, angles);
  GameObjectUtil::SetLayer(*model, Layer_UI);
  EqimentPlayerCtrl* const figure = model->Find<EqimentPlayerCtrl>();
  figure->Init(EquipmentManager::GetSeriesType(piece));
  // Init() comes first, so the figure knows its suit's series before it takes up the idle state.
  figure->ChangeState(EqimentPlayerCtrl::State::IDLE2);
  return figure;
}

}  // namespace

void ChrisCharacterWindow::OnInit() {
  GetChild("btn_close").SetClick([this] { Dismiss(); });
  GetChild("btn_sugarshop").SetClick(this, &ChrisCharacterWindow::OpenCandyShop);
  GetChild("btn_lottery").SetClick(this, &ChrisCharacterWindow::OpenBoxes);
  GetChild("btn_event").SetClick([this] { FestivalPieces::LeaveForMissions(*this, FairyUIManager::kTowerPage); });

  DownloadPage& page = DownloadPage::Of(GetChild("com_download"));
  // The waits are nested, so the armour is awaited only after the launcher. The figures need both:
  // suits to be dressed in, and the launcher for one to hold.
  page.Await(Download::OfWeapon(kWinterLauncher),
             [this, &page] { page.Await(Download::OfArmour(), [this] { ShowFigures(); }); });
}

void ChrisCharacterWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void ChrisCharacterWindow::OnLanguageChange() {
  FestivalPieces::ShowTimeLeft(GetChild<ui::Text>("text_endtime"), FestivalManager::GetChristmasEndTime());
  const int boxes = EquipmentManager::Instance().boxes.NowBoxNum();
  ui::Label& remain = GetChild<ui::Label>("btn_lottery/remain");
  // With no boxes the badge is hidden rather than showing 0.
  remain.SetVisible(boxes != 0);
  remain.SetTitle(ToText(boxes));
}

void ChrisCharacterWindow::OnFrame() {
  // There is no turntable until the downloads are in and the stage is made, but frames pass before
  // that.
  if (!turntable) return;
  // Scaled by the frame's length, so the speed doesn't depend on the frame rate. A RotateValue of
  // 0.5 turns 30 degrees a second, or 0.6 in a frame of 0.02 seconds.
  const float degrees = FestivalManager::Instance().RotateValue * kTurnsPerSecond * Time().RealDelta();
  turntable->Turn(Quat::AngleAxis(degrees, Vec3::Up));
}

void ChrisCharacterWindow::ShowFigures() {
  SceneObject* const stage = CloneTemplate("Prefabs/WinterCamera", &Object());
  if (!stage) return;
  // Both figures stand on children of the turntable, so turning it carries them along.
  turntable = stage->Child("Turntable");
  // The stage's camera supplies the picture for the image in the window, which is how the models
  // appear among flat controls.
  ModelView::Of(GetChild<ui::Image>("Ggraph_mode")).Film(*stage->FindBelow<Camera>());

  const FestivalManager& festival = FestivalManager::Instance();
  StandFigure(kSnowmanPiece, turntable->Child("Snowman"), festival.snowmanScale, festival.SnowmanEulerAngles);
  EqimentPlayerCtrl* const fatherChristmas = StandFigure(kFatherChristmasPiece, turntable->Child("FatherChristmas"),
                                                         festival.fatherChristmasScale, festival.fatherChristmasAngles);
  // Only this figure holds the launcher; the snowman's pointer isn't needed again.
  if (fatherChristmas) fatherChristmas->EquipWeapon(kWinterLauncher);
}

void ChrisCharacterWindow::OpenCandyShop() {
  PlaySound(UISound::Click);
  // SugarShopPanel::GoBack() reads this route later. Left unset, an older route could send the
  // player back to the boxes or the weapons.
  FairyUIManager::Instance().tiaoZhuanType = TiaoZhuanType::HomeToSugar;
  HidePanel(PanelName::HomePanel);
  ShowPanel(PanelName::SugarShopPanel);
  DestoryCurPanel();
}

void ChrisCharacterWindow::OpenBoxes() {
  PlaySound(UISound::Click);
  // Unlike the way to the candy shop, this one waits for the closing transition before it swaps
  // the panels. The window is destroyed last, once the boxes have been opened with HomePanel as
  // their way in.
  GetTransition("close").Play([this] {
    HidePanel(PanelName::HomePanel);
    FairyUIManager::Instance().ShowPanelNew(PanelName::CommonBoxPanel, std::make_shared<WayIn>(PanelName::HomePanel));
    DestoryCurPanel();
  });
}
