/*
 * Shows the table of the running match, and after a death also the way back into it; item->die
 * chooses between the two. DoShowAnimation takes the item and forgets what was on show. OnFrame
 * then refreshes the table and, for a dead player, the countdown, the name of the watched one and
 * whether a return is still possible. DoHideAnimation gives the item up, so OnFrame and the
 * buttons that use it test for null first.
 */
#include "game/modes/pvp/results/PvpTabWindow.h"

#include "engine/base/Clock.h"
#include "engine/ui/Ui.h"
#include "game/modes/pvp/results/PvpLableItem.h"
#include "game/progression/ItemManager.h"
#include "game/ui/pieces/PriceButton.h"

namespace {

constexpr float kRevivalSeconds = 8;

}  // namespace

void PvpTabWindow::OnInit() {
  GetChild("btn_re").SetClick(this, &PvpTabWindow::BuyRevival);
  GetChild("btn_table").SetClick([this] {
    PlaySound(UISound::Click);
    ui::Object& table = GetChild("box");
    table.SetVisible(!table.Visible());
  });
  GetChild("btn_watch").SetClick([this] {
    PlaySound(UISound::Click);
    if (item && item->watchNext) item->watchNext();
  });
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Click);
    GetTransition("hide").Play([this] { HideCurPanel(); });
  });
}

void PvpTabWindow::DoShowAnimation() {
  item = Argument<PvpTabWindowItem>();
  // An empty item stands in for a missing argument, so the lines below can read it without a test.
  if (!item) item = std::make_shared<PvpTabWindowItem>();
  FairyUIBase::DoShowAnimation();
  reTime = kRevivalSeconds;
  // Means that nothing is shown yet: FollowMatch below fills the table even at 0 kills, and the
  // first second is written too.
  killsShown = secondShown = -1;
  ShowWatched("");
  GetChild("bg").SetVisible(!item->die);
  GetChild("box").SetVisible(!item->die);
  GetChild("btn_close").SetVisible(!item->die);
  GetChild("com_revival").SetVisible(item->die);
  auto& killer = GetChild<ui::Text>("text_killer");
  killer.SetVisible(item->die && !item->killer.empty());
  killer.SetText(item->killer);
  PriceButton::Show(GetChild("btn_re"), ItemType::Diamond, reLiveDim);
  GetChild<ui::Text>("text_re").SetText("");
  FollowMatch();
  GetTransition(item->playshow ? "show" : "idel").Play();
}

void PvpTabWindow::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  // The member is emptied before hideAction runs, so a call that leads back here finds no item and
  // cannot run it twice.
  const auto ended = std::exchange(item, nullptr);
  if (ended && ended->hideAction) ended->hideAction();
}

void PvpTabWindow::OnFrame() {
  if (!item) return;
  FollowMatch();
  if (!item->die) return;
  reTime -= Time().Delta();
  // The match has ended, or is about to: nobody comes back, and the table stays until the result.
  const bool comesBack = !item->canRelive || item->canRelive();
  GetChild("com_revival").SetVisible(comesBack);
  // An empty name hides the watch button.
  if (!comesBack) return ShowWatched("");

  if (item->watched) ShowWatched(item->watched());
  if (reTime <= 0) return HideCurPanel();
  // Starting from 8, the first frame already reads 07 once a little time has passed, and the last
  // second reads 00. Text is written only when the whole second changes.
  if (const int second = static_cast<int>(reTime); std::exchange(secondShown, second) != second) {
    GetChild<ui::Text>("text_re").SetText(Format("{0}{1:D2}", TranslateText("pvp_lastime"), second));
  }
}

void PvpTabWindow::ShowWatched(const std::string& name) {
  ui::Button& button = GetChild<ui::Button>("btn_watch");
  button.SetVisible(!name.empty());
  if (std::exchange(watchedShown, name) != name) button.SetTitle(Format(TranslateText("pvp_watching"), name));
}

void PvpTabWindow::FollowMatch() {
  if (!item->standings) return;
  const int kills = item->standings->Kills(PvpCamp::Allied) + item->standings->Kills(PvpCamp::Enemy);
  // The sum of kills tells whether to refill the table: going from 3 to 2 to 4 to 2 turns 5 into
  // 6. Other changes in the records show with the next kill.
  if (std::exchange(killsShown, kills) != kills) PvpLableItem::ShowStandings(GetChild("com_info"), *item->standings);
}

// The table opens a little after the death, and so outlasts the wait: by then there is nothing to buy.
void PvpTabWindow::BuyRevival() {
  // A share of its own keeps the item alive even if DoHideAnimation clears the member during the
  // purchase.
  const std::shared_ptr<PvpTabWindowItem> offer = item;
  if (!offer || !offer->canRelive || !offer->canRelive()) return HideCurPanel();
  // If the cost cannot be met, a tip appears and the panel stays, so the countdown goes on.
  if (!ItemManager::Instance().Cost(ItemType::Diamond, reLiveDim, offer->relive, {}, CostType::pvp复活)) {
    return ShowTip(TranslateText("popup_diamond_title"));
  }
  HideCurPanel();
}
