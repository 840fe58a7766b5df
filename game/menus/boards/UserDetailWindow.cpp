/*
 * Fills a window with one player's record and brings on his figure once its models are there.
 * DoShowAnimation puts the weapon and armour ids into `curWeapon` and `curEquips`, which the
 * tiles, the download checks and the figure then read. AwaitFigure works as a loop: each finished
 * download calls it again, until nothing is lacking and ShowFigure runs. The texts are read from
 * the window's argument each time, so a change of language can rewrite them without touching the
 * figure.
 */
#include "game/menus/boards/UserDetailWindow.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/core/GameManager.h"
#include "game/data/BundlesManager.h"
#include "game/menus/boards/UseDescWindowItem.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/armour/PieceModel.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/pieces/PlayerLook.h"

namespace {

constexpr const char* kWeaponForUnknown = "201";
constexpr const char* kNoPiece = "0";
constexpr int kPiecesInFile = 6;

}  // namespace

void UserDetailWindow::OnInit() {
  FigureView::Of(GetChild<ui::Image>("com_figure/img_figure")).TakeGestures(GetChild("com_figure"));
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Cancel);
    GetTransition("close").Play([this] { HideCurPanel(); });
  });
}

void UserDetailWindow::DoShowAnimation() {
  const auto item = Argument<UseDescWindowItem>();
  if (!item) return;
  const Player& player = item->player;
  // Both ids are settled before ShowPieces and AwaitFigure, which read the fields and not the
  // argument. A weapon id that WeaponManager doesn't know is replaced here, so the download and
  // the figure get the same substitute.
  curWeapon = WeaponManager::CheckWeaponExsist(player.realWeapon) ? player.realWeapon : kWeaponForUnknown;
  curEquips = EquipmentManager::GetEquipFix(player.equips);

  GetController("state").SetPage(item->mode == RankMode::AGENT_Normal ? 0 : 1);
  GetChild<ui::Loader>("gloader_flag").SetUrl(PlayerLook::Flag(player.country));
  GetChild<ui::Loader>("gloader_rankicon").SetUrl(PlayerLook::TierIcon(player.level));
  OnLanguageChange();
  ShowPieces();
  GetTransition("show").Play();
  AwaitFigure();
}

void UserDetailWindow::OnLanguageChange() {
  const auto item = Argument<UseDescWindowItem>();
  if (!item) return;
  const Player& player = item->player;
  const auto write = [this](std::string_view child, std::string_view textId, const auto& value) {
    GetChild<ui::Text>(child).SetText(Format(TranslateText(textId), value));
  };
  write("text_user", "rankdesc_user", player.nickname);
  write("text_id", "rankdesc_account", player.uid);
  write("text_beststage", "event_levelnum", player.agentMaxRound);
  write("text_maxmum", "rankdesc_maxmum", player.pvpRepeatWin);
  write("text_winround", "rankdesc_winround", player.pvpWinPeriod);
  // The percent sign is added first, and the finished piece, such as "55%", goes into the
  // translated sentence as its value.
  write("text_winrate", "rankdesc_winrate", Format("{0}%", player.GetRateOfWin()));
  GetChild<ui::Text>("com_power/text_num").SetText(NumConversion(player.fightPower));
  GetChild<ui::Text>("text_bestscore").SetText(NumConversion(player.agentMaxScore));
  GetChild<ui::Text>("text_ranknum").SetText(NumConversion(player.score));
  GetChild<ui::Text>("text_rankname").SetText(PlayerLook::TierName(player.level));
}

void UserDetailWindow::ShowPieces() {
  std::vector<std::string> pieces = Split(curEquips, '*');
  // Makes the list exactly as long as the row of tiles, whatever the text held: "5*7" becomes 5, 7
  // and four times "0", and an eighth or seventh id would be cut off. The loop below can then
  // index it freely.
  pieces.resize(kPiecesInFile, kNoPiece);
  for (int slot = 0; slot < kPiecesInFile; ++slot) {
    const std::string& id = pieces[slot];
    ui::Panel& tile = GetChild<ui::List>("list_suit").Row(slot);
    tile.Child<ui::Loader>("gloader_icon").SetUrl(EquipmentManager::GetUrl(id));
    tile.Child<ui::Loader>("gloader_di")
        .SetUrl(EquipmentManager::GetEquimentQualityIcon(id, !EquipmentManager::CheckEquipExsist(id)));
  }
}

bool UserDetailWindow::ArePiecesReady() const {
  return std::ranges::all_of(Split(curEquips, '*'), [](const std::string& id) {
    // An empty slot and a modifier count as ready, so neither can hold up the figure.
    return id == kNoPiece || EquipmentManager::IsModifier(id) || BundlesManager::Instance().CheckEquipReady(id);
  });
}

// First the armour, then the weapon.
void UserDetailWindow::AwaitFigure() {
  // Hidden on each pass, so an earlier player's figure isn't seen while this one's models are
  // awaited.
  GetChild<ui::Image>("com_figure/img_figure").SetVisible(false);
  DownloadPage& page = DownloadPage::Of(GetChild("com_figure/com_download"));
  // Either test is enough: the pieces he wears are there, or the armour as a whole is. When the
  // armour wait ends this method runs again, finds the test met and goes on to the weapon.
  if (!ArePiecesReady() && !BundlesManager::Instance().CheckAllEquipReady()) {
    Await(Download::OfArmour(), StartDownloadEquip);
  } else if (!BundlesManager::Instance().CheckWeaponReady(curWeapon)) {
    Await(Download::OfWeapon(curWeapon), StartDownloadWeapon);
  } else {
    page.Await(Download::OfWeapon(curWeapon), [this] { ShowFigure(); });  // ends the wait for an earlier player's
  }
}

void UserDetailWindow::Await(Download needed, bool& wasAsked) {
  // Keeps the plain request before it is wrapped. The wrapper lets it through once for each flag:
  // the first run finds false, sets true and asks; later runs find true and do nothing. `wasAsked`
  // is a member held by reference, so the wrapper is good only as long as the window lives.
  const std::function<void()> ask = needed.request;
  needed.request = [ask, &wasAsked] {
    if (!std::exchange(wasAsked, true)) ask();
  };
  ui::Panel& page = GetChild("com_figure/com_download");
  DownloadPage::Of(page).Await(std::move(needed), [this] { AwaitFigure(); });
  // The button takes the unwrapped request, so a tap asks again even when the flag is already set.
  page.Child("btn_redownload").SetClick([ask] {
    PlaySound(UISound::Click);
    ask();
  });
}

void UserDetailWindow::ShowFigure() {
  ui::Image& image = GetChild<ui::Image>("com_figure/img_figure");
  image.SetVisible(true);
  const EquipmentList suit = EquipmentManager::GetSuitPieces(curEquips);
  const auto item = Argument<UseDescWindowItem>();
  // The player's own row is told by its uid. For him no head is passed; for anyone else the head
  // is looked up from the hat in the suit.
  const bool isSelf = item && item->player.uid == GameManager::Instance().UID();
  const SceneObject* const strangersHead = isSelf ? nullptr : PieceModel::Of(PieceModel::HatOf(suit));
  EqimentPlayerCtrl& figure = FigureView::Of(image).Show(suit, strangersHead);
  // The weapon and the idle state are set on the figure that Show returns, so they have to come
  // after it.
  figure.InitWeapon(curWeapon);
  figure.ChangeState(EqimentPlayerCtrl::State::IDLE);
}
