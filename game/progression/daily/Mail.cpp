/*
 * Turns the platform's JSON reply into letters, and the reward texts in them into items that can
 * be granted. `ParseList` checks the status of the reply and has `ReadMail` fill one `Mail` for
 * each entry. Rewards stay raw text in `rewardList` until `Rewards` passes them through
 * `ParseReward`, so a bad reward text doesn't cost the player the letter.
 */
#include "game/progression/daily/Mail.h"

#include "engine/base/DateTime.h"
#include "engine/base/Text.h"
#include "engine/storage/Json.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MailRewardEntity.h"

namespace {

constexpr int kMailStatusDone = 1;

Mail ReadMail(const Json& entry) {
  Mail mail;
  mail.id = entry["id"].AsText();
  mail.title = entry["title"].AsText();
  mail.content = entry["content"].AsText();
  mail.type = ParseInt(entry["type"].AsText());

  // "value" is an object, or a text that holds one; the two forms tell their time differently.
  Json value = entry["value"];
  if (value.IsMap()) {
    const Json& sent = value["createTime"];
    // The seconds may come as a number or as digits in a text. If neither can be read, `time`
    // stays empty.
    const std::optional<int64_t> seconds = sent.IsNumber() ? sent.AsInt64() : TryParse<int64_t>(sent.AsText());
    if (seconds) mail.time = DateTime::FromUnixSeconds(*seconds).ToLocalTime().ToString();
  } else {
    // The parsed text replaces `value`, so the loop below reads "data" in the same way for both
    // forms. A text that can't be parsed becomes an empty `Json`.
    value = Json::Parse(value.AsText()).value_or(Json());
    mail.time = entry["start_time"].AsText();
  }
  for (const Json& reward : value["data"].AsList()) mail.rewardList.push_back(reward.AsText());
  return mail;
}

}  // namespace

std::optional<std::vector<Mail>> Mail::ParseList(std::string_view reply) {
  const Json answer = Json::Parse(reply).value_or(Json());
  // This check also catches an unreadable reply, which was replaced by an empty `Json`. The caller
  // can thus tell a failure from a mailbox with no letters, which gives an empty list.
  if (answer["status"].AsInt() != kMailStatusDone) return std::nullopt;
  std::vector<Mail> mails;
  for (const Json& entry : answer["data"].AsList()) mails.push_back(ReadMail(entry));
  return mails;
}

std::optional<GetRewardItem> Mail::ParseReward(std::string_view text) {
  const std::vector<std::string_view> parts = SplitViews(text, '_');
  // "x_12_5" means row 12 and a count of 5; the first part is not looked at. A further underscore
  // makes four parts, and the text is refused.
  if (parts.size() != 3) return std::nullopt;
  const MailRewardEntity* const row = ConfigManager::Instance().GetMailRewardEntityById(parts[1]);
  const int count = ParseInt(parts[2]);
  if (!row || count <= 0) return std::nullopt;

  const std::optional<GetRewardType> kind = EnumFromName<GetRewardType>(row->Name);
  if (kind == GetRewardType::Item) return GetRewardItem{*kind, row->itemId, count};
  // Weapons and equipment are granted singly, whatever the text says: "x_12_5" gives one if row 12
  // is a weapon, but five if it is an item. Other kinds, and names that are no `GetRewardType`,
  // give none.
  if (kind == GetRewardType::Weapon || kind == GetRewardType::Equipment) return GetRewardItem{*kind, row->itemId, 1};
  return std::nullopt;
}

std::vector<GetRewardItem> Mail::Rewards() const {
  std::vector<GetRewardItem> rewards;
  for (const std::string& text : rewardList) {
    if (const std::optional<GetRewardItem> reward = ParseReward(text)) rewards.push_back(*reward);
  }
  return rewards;
}
