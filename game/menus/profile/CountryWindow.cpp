/*
 * Lists the countries as flag cards and stores the one that is tapped. OnInit sorts them once,
 * each showing fills the list and scrolls to the player's own, and Choose saves, announces the
 * change and closes. The opener's close action runs whether or not a country was chosen.
 */
#include "game/menus/profile/CountryWindow.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/core/GameManager.h"
#include "game/core/GameUtil.h"
#include "game/core/notifications/ChangeNameOrCountry.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/CountryEntity.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/CountryWindowItem.h"

namespace {

bool IsPlayersCountry(const CountryEntity* country) {
  return GameUtil::ToInt(country->id) == GameManager::Instance().CountryId();
}

}  // namespace

void CountryWindow::OnInit() {
  // Only pointers are kept, so the config's list must stay in place while the window lives.
  for (const CountryEntity& country : ConfigManager::Instance().lstCountryEntity) countries.push_back(&country);
  // Stable, so countries with an equal index keep the config's order.
  std::ranges::stable_sort(countries, {}, &CountryEntity::index);
  GetChild<ui::List>("box/list_country").SetRenderer(this, &CountryWindow::RenderCountry);
  GetChild("box/btn_close").SetClick([this] { Dismiss(); });
}

void CountryWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  if (const auto item = Argument<CountryWindowItem>()) closeAction = item->closeAction;
  ui::List& list = GetChild<ui::List>("box/list_country");
  list.SetCount(std::ssize(countries));
  const auto own = std::ranges::find_if(countries, IsPlayersCountry);
  // The position in the sorted list is also the row number. Without a match the list isn't
  // scrolled.
  if (own != countries.end()) list.RevealRow(static_cast<int>(own - countries.begin()));
}

void CountryWindow::DoHideAnimation() {
  FairyUIBase::DoHideAnimation();
  RunCloseAction();
}

void CountryWindow::RenderCountry(int index, ui::Panel& row) {
  const CountryEntity& country = *countries[index];
  ui::Button& card = row.As<ui::Button>();
  card.SetIcon(FairyUIManager::GetFlagPhotoPath(PhotoPath::Flag, country.photoF));
  card.SetTitleId(country.name);
  card.SetSelected(IsPlayersCountry(&country));
  card.SetClick([this, &country] { Choose(country); });
}

void CountryWindow::Choose(const CountryEntity& country) {
  GameManager::Instance().SetCountryId(GameUtil::ToInt(country.id));
  EngineNotifications::RaiseChangeNameOrCountry();
  // The count is the same; setting it again has the rows rendered anew, with the new choice
  // selected.
  GetChild<ui::List>("box/list_country").SetCount(std::ssize(countries));
  Dismiss(UISound::Click);
}

void CountryWindow::RunCloseAction() {
  // Emptied before the call, so that hiding and then destroying the window runs it only once.
  if (const std::function<void()> action = std::exchange(closeAction, {})) action();
}
