/*
 * Lists the cards that are not used up and the rewards of the run while the clock is held.
 * DoShowAnimation takes the hold in the window's name, then Refresh fills both lists and marks an
 * empty one. This happens when the window is shown; nothing here updates the lists later.
 */
#include "game/modes/agent/windows/BagWindow.h"

#include "engine/base/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/progression/CardMgr.h"
#include "game/progression/modes/AgentMgr.h"
#include "game/results/SceneVeil.h"
#include "game/results/run/TileList.h"

namespace {

std::vector<const FightAddition*> CardsInTheBag() {
  // These pointers own nothing, so the result is for use at once, as in Refresh, and not for
  // keeping.
  std::vector<const FightAddition*> cards;
  for (const auto& card : AgentMgr::Instance().SortAgentCardList()) {
    const auto* const addition = dynamic_cast<const FightAddition*>(card.get());
    // The cast gives null for a card of another kind and for an empty pointer, so both are left
    // out.
    if (addition && !addition->IsUsedUp()) cards.push_back(addition);
  }
  return cards;
}

void FillCardTile(ui::Panel& tile, const FightAddition& card) {
  // The quality's number is the page number, so the controller's pages must stand in the order of
  // CardQuality.
  tile.GetController("quality").SetPage(static_cast<int>(card.quality));
  tile.Child<ui::Loader>("gloader_di").SetUrl(CardMgr::GetUrl(card.quality));
  tile.Child<ui::Loader>("icon").SetUrl(card.url);
  tile.Child<ui::Text>("title").SetText(CardMgr::BagCardValueGet(card));
  tile.Child<ui::Text>("text_desc").SetText(CardMgr::BagwindowCardDesc(card));
}

}  // namespace

void BagWindow::OnInit() {
  Object().Add<SceneVeil>();
  GetChild("btn_close").SetClick([this] { Dismiss(); });
  for (const char* tab : {"btn_buff", "btn_reward"}) {
    GetChild(tab).SetClick([] { PlaySound(UISound::Set); });
  }
}

void BagWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  Time().Hold(*this);
  Refresh();
  GetTransition("show").Play();
}

void BagWindow::Refresh() const {
  const std::vector<const FightAddition*> cards = CardsInTheBag();
  TileList::Show(GetChild<ui::List>("list_buff"), static_cast<int>(cards.size()),
                 [&cards](int index, ui::Panel& tile) { FillCardTile(tile, *cards[index]); });
  GetController("noCards").SetPage(cards.empty());

  const AgentMgr::Rewards rewards = AgentMgr::SortRewardList(AgentMgr::Instance().AgentRewardList);
  TileList::ShowRewards(GetChild<ui::List>("list_reward"), rewards);
  GetController("noRewards").SetPage(rewards.empty());
}
