#include "game/ui/GameTipWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/data/rows/GameTipEntity.h"
#include "game/ui/records/GameTipWindowItem.h"

void GameTipWindow::Present(const GameTipEntity* tip, ui::Panel& panel) {
  const GameTipEntity none;
  const GameTipEntity& row = tip ? *tip : none;
  panel.Child<ui::Loader>("GLoader_Icon").SetUrl(row.icon);
  panel.Child<ui::Text>("Text_Title").SetTextId(row.title);
  panel.Child<ui::Text>("Text_Info").SetTextId(row.info);
}

void GameTipWindow::OnInit() {
  Instance = this;
  GetChild("bg").SetClick(this, &GameTipWindow::Close);
  GetChild("label_gametip/btn_continue").SetClick(this, &GameTipWindow::Close);
}

void GameTipWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<GameTipWindowItem>();
  closeAction = item ? item->closeAction : nullptr;
  Present(item ? item->tipEntity : nullptr, GetChild("label_gametip"));
}

void GameTipWindow::Close() {
  // The action may show the next tip, with an action of its own.
  const std::function<void()> action = std::exchange(closeAction, nullptr);
  HideCurPanel();
  if (action) action();
  AudioManager::Instance().PlaySound(UISound::Click);
}
