/*
 * Fills one lobby card with the player's score and tier, and keeps it in step with the mode's
 * board. Init shows the score at hand first, then asks for the board if that is needed. The "link"
 * controller moves from linking to rank info or to unlinked, where a button lets the player ask
 * again.
 */
#include "game/modes/pvp/lobby/PvpModeListItem.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/DebugUtil.h"
#include "game/modes/pvp/results/PVPupPanelItem.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/modes/RankMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/PVPupPanel.h"
#include "game/ui/pieces/PlayerLook.h"

namespace {

// The pages of "link".
enum CardLink { kRankInfo, kLinking, kUnlinked };

}  // namespace

PvpModeListItem& PvpModeListItem::Of(ui::Panel& card) {
  PvpModeListItem& item = card.Host().FindOrAdd<PvpModeListItem>();
  // Must be set before Init, which reaches the card's controls through it.
  item.card = &card;
  return item;
}

void PvpModeListItem::Init(PvpMode cardMode) {
  mode = cardMode;
  card->GetController("mode").SetPage(static_cast<int>(mode));
  card->Child<ui::Text>("text_title").SetTextId(Format("pvp_mode{0}", static_cast<int>(mode)));
  card->Child("btn_info").SetClick([this] { ShowPvpRankInfo(); });
  card->Child("btn_unlink").SetClick([this] {
    AudioManager::Instance().PlaySound(UISound::Click);
    RequestRank();
  });
  ShowScore();
  if (!requestComplete || RankMgr::IsPeriodOver(RankMgr::GetRankMode(mode))) RequestRank();
}

void PvpModeListItem::RequestRank() {
  card->GetController("link").SetPage(kLinking);
  // The reply may come when the card is gone, so the callback holds a Ref. The board is still
  // accepted then; just the drawing is skipped.
  RankMgr::GetRanks(RankMgr::GetRankMode(mode), [item = Ref(this)](const CommonRankData& board, RankMode read) {
    const bool isRead = RankMgr::Accept(read, board);
    if (!isRead) DebugUtil::LogWarning("PvpModeListItem init fail______{0}", RankMgr::GetPvpMode(read));
    if (!item) return;
    item->requestComplete = isRead;
    item->card->GetController("link").SetPage(isRead ? kRankInfo : kUnlinked);
    item->ShowScore();
    // Raised last, when the card already shows the new score, and not after a failed read.
    if (isRead) item->boardRead();
  });
}

void PvpModeListItem::ShowScore() const {
  const int level = PvpMgr::GetLevel(mode);
  card->Child<ui::Text>("text_rank").SetText(FairyUIBase::NumConversion(PvpMgr::GetScore(mode)));
  card->Child<ui::Text>("text_name").SetText(PlayerLook::TierName(level));
  card->Child<ui::Label>("Gloader_Rank").SetIcon(PlayerLook::TierIcon(level));
}

void PvpModeListItem::ShowPvpRankInfo() const {
  AudioManager::Instance().PlaySound(UISound::Click);
  const auto standing = std::make_shared<PVPupPanelItem>();
  standing->mode = mode;
  // Old and new score are equal, so the panel gets a change of 0.
  standing->oldScore = standing->newScore = PvpMgr::GetScore(mode);
  FairyUIManager::Instance().ShowPanelNew(PanelName::PVPupPanel, standing);
}
