/*
 * Turns reward codes into grants and lists them in a popup. Codes are parsed, then `Grant` swaps
 * what is owned for its worth in currency and passes each reward to `AddRewardByRewardType`, which
 * adds an item itself or asks the owner registered for that kind. Only rewards that were accepted
 * reach `ShowRewards` and `Present`. Owners therefore have to register before the first reward of
 * their kind arrives, or it is logged and refused.
 */
#include "engine/base/Log.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/GetRewardWindowItem.h"

namespace {

// With nothing to list no window opens, so the close action runs here; otherwise a caller that
// continues in it would wait forever.
void Present(const std::shared_ptr<GetRewardWindowItem>& popup) {
  if (!popup->listGetRewardItems.empty()) return FairyUIManager::Instance().ShowGetRewardWindow(popup);
  if (popup->closeAction) popup->closeAction();
}

}  // namespace

// A later registration for the same kind replaces the earlier one.
void ItemManager::RegisterRewardKind(GetRewardType kind, IRewardKind* owner) { rewardKinds[kind] = owner; }

void ItemManager::AddAllReward(std::string_view codes, Popup popup, Callback onClose) {
  std::vector<GetRewardItem> granted = Grant(RewardCode::ParseList(codes));
  if (popup == Popup::Yes) ShowRewards(std::move(granted), {}, std::move(onClose));
}

void ItemManager::AddAllReward(ItemType type, int count, Popup popup, Callback onClose) {
  AddAllReward(RewardCode::Write(RewardCode::OfItem(type, count)), popup, std::move(onClose));
}

void ItemManager::AddReward(std::string_view codes, Popup popup, Callback onClose) {
  // The rewards are granted within this call already. Dropping `reveal` loses only the popup and,
  // with it, `onClose`.
  const Callback reveal = AddHiddenReward(codes, std::move(onClose));
  if (popup == Popup::Yes) reveal();
}

ItemManager::Callback ItemManager::AddHiddenReward(std::string_view codes, Callback onClose) {
  // The conversion has to be looked up before `Grant` runs below: afterwards a piece that was new
  // would count as owned and be explained as converted. Without a comma, `find` gives `npos` and
  // `substr` takes the whole text.
  const std::optional<GetRewardItem> first = RewardCode::Parse(codes.substr(0, codes.find(',')));
  std::string explanation;
  if (const std::optional<RewardConversion> conversion = first ? ConversionOf(*first) : std::nullopt) {
    explanation = Format(FairyUIManager::Instance().GetLanguageStr("battlepass_switch"), conversion->thingName,
                         conversion->amount, ZhuanhuaName(NameOf(conversion->currency)));
  }
  // The capture is evaluated when the lambda is made, so the grant happens now and not when the
  // popup is revealed. Calling the result twice would show the popup twice but grant once.
  return [granted = Grant(RewardCode::ParseList(codes)), explanation, onClose = std::move(onClose)] {
    ShowRewards(granted, explanation, onClose);
  };
}

std::string ItemManager::WithoutOwned(std::string_view codes) const {
  std::vector<std::string> left;
  for (const GetRewardItem& reward : RewardCode::ParseList(codes)) {
    // Nothing is granted in this loop, so a piece that is not owned stays as often as it is
    // listed. Kinds without a registered owner have no conversion and stay too.
    if (!ConversionOf(reward)) left.push_back(RewardCode::Write(reward));
  }
  return Join(left, ",");
}

void ItemManager::AddCollectReward(const std::vector<std::string>& rewards) { ShowRewards(GrantCollected(rewards)); }

std::vector<GetRewardItem> ItemManager::GrantCollected(const std::vector<std::string>& rewards) {
  std::vector<GetRewardItem> all;
  for (const std::string& codes : rewards) {
    const std::vector<GetRewardItem> entry = RewardCode::ParseList(codes);
    all.insert(all.end(), entry.begin(), entry.end());
  }
  // Merging needs the entries of all lists together: 5 coins in one and 10 in another become a
  // single grant and a single line of 15.
  return Grant(RewardCode::Merge(all));
}

bool ItemManager::AddRewardByRewardType(const GetRewardItem& reward) {
  switch (reward.getRewardType) {
    case GetRewardType::Item:
      // An id that names no kind leaves the switch and is logged as not grantable. `AddItem` is
      // called without its own popup, since the callers here show one for the whole list.
      if (const std::optional<ItemType> type = EnumFromName<ItemType>(reward.id)) {
        AddItem(*type, reward.getCount);
        return true;
      }
      break;
    case GetRewardType::Plug:
      Log::Error("施工中");  // "under construction"
      return true;
    case GetRewardType::LiBao:
    case GetRewardType::Level:
    case GetRewardType::Other: return true;  // these are only shown
    default:
      // A kind without an owner and an owner that refuses both end in the error below.
      if (IRewardKind* const owner = OwnerOf(reward.getRewardType); owner && owner->Grant(reward)) return true;
  }
  Log::Error("The reward {0} cannot be granted", RewardCode::Write(reward));
  return false;
}

void ItemManager::ShowRewardWindow(std::string_view codes, Callback onClose) {
  const auto popup = std::make_shared<GetRewardWindowItem>();
  popup->listGetRewardItems = RewardCode::ParseList(codes);
  popup->closeAction = std::move(onClose);
  Present(popup);
}

GetRewardItem ItemManager::AnalysisCode(std::string_view code) {
  const std::vector<GetRewardItem> rewards = RewardCode::ParseList(code);
  return rewards.empty() ? GetRewardItem() : rewards.front();
}

std::vector<GetRewardItem> ItemManager::GetCodeRewardList(std::string_view codes) {
  return RewardCode::ParseList(codes);
}

void ItemManager::ShowRewards(std::vector<GetRewardItem> rewards, const std::string& explanation, Callback onClose) {
  const auto popup = std::make_shared<GetRewardWindowItem>();
  popup->listGetRewardItems = std::move(rewards);
  popup->descString = explanation;
  popup->closeAction = std::move(onClose);
  popup->isBrief = explanation.empty();  // he has just claimed, bought or won what it lists
  Present(popup);
}

IRewardKind* ItemManager::OwnerOf(GetRewardType kind) const {
  const auto found = rewardKinds.find(kind);
  return found == rewardKinds.end() ? nullptr : found->second.Get();
}

// Only asks, changing nothing, so it can be used before a grant and by `WithoutOwned`.
std::optional<RewardConversion> ItemManager::ConversionOf(const GetRewardItem& reward) const {
  IRewardKind* const owner = OwnerOf(reward.getRewardType);
  return owner ? owner->ConversionIfOwned(reward.id) : std::nullopt;
}

// Gives what the player really got.
std::vector<GetRewardItem> ItemManager::Grant(const std::vector<GetRewardItem>& rewards) {
  std::vector<GetRewardItem> granted;
  for (const GetRewardItem& asked : rewards) {
    // Asked anew for each reward, after the earlier ones were granted, so that a second copy of a
    // piece in the same list can already be converted. Looking all of them up beforehand would
    // miss that.
    const std::optional<RewardConversion> conversion = ConversionOf(asked);
    const GetRewardItem reward = conversion ? RewardCode::OfItem(conversion->currency, conversion->amount) : asked;
    // The claim counts as taken, so one reward that fails must not cost the others.
    Guarded("Granting a reward", [&] {
      // Records the converted reward rather than the one asked for, so the popup lists the
      // currency the player received.
      if (AddRewardByRewardType(reward)) granted.push_back(reward);
    });
  }
  return granted;
}
