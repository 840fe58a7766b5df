/*
 * Puts plain functions in front of the platform service and the stored parameter list. Requests
 * pass through `SDKLinkUI`, which keeps the callback until the answer comes. Names are checked
 * before they reach the platform, and mail replies are cut to size before the caller sees them.
 */
#include "game/sdk/USDKUtils.h"

#include "game/core/GameManager.h"
#include "game/sdk/SDKLinkUI.h"

namespace USDKUtils {
namespace {

constexpr size_t kMostMails = 100;
constexpr size_t kMostRewardsOfAMail = 20;

bool IsControl(char32_t character) { return character < U' ' || (character >= U'\x7F' && character <= U'\x9F'); }

bool IsValidName(std::string_view name) {
  // Text that isn't valid UTF-8 differs from its repaired form and is refused here, so the loop
  // below decodes valid characters.
  if (name.empty() || CountCharacters(name) > UUser::kLongestName || ToValidUtf8(name) != name) return false;
  // "*" parts the name from the country, and brackets are markup in windows.
  if (name.find_first_of("*[]") != std::string_view::npos) return false;
  while (!name.empty()) {
    if (IsControl(TakeCharacter(name))) return false;
  }
  return true;
}

Json::List FirstOf(const Json& list, size_t most) {
  const Json::List& items = list.AsList();
  // Copies at most the given number of items; a shorter list is copied whole.
  return {items.begin(), items.begin() + std::min(items.size(), most)};
}

std::string WithinLimits(const std::string& mailReply) {
  Json reply = Json::Parse(mailReply).value_or(Json());
  // A reply without a list of mails, such as a failure, goes on unchanged.
  if (!reply["data"].IsList()) return mailReply;
  Json::List mails = FirstOf(reply["data"], kMostMails);
  for (Json& mail : mails) {
    // Works on a copy that is set back below. A mail with 25 rewards keeps its first 20, and one
    // without a reward list stays as it is.
    Json value = mail["value"];
    if (!value["data"].IsList()) continue;
    value.Set("data", FirstOf(value["data"], kMostRewardsOfAMail));
    mail.Set("value", std::move(value));
  }
  reply.Set("data", std::move(mails));
  return reply.Write();
}

}  // namespace

std::string UServerData::GetServerParamS(std::string_view key, std::string_view defaultValue) {
  const Json& value = SDKLinkUI::Instance().parameters[key];
  // Text is returned bare, because `Write` would put it in JSON quotes.
  if (value.IsText()) return value.AsText();
  if (value.IsDouble()) return ToText(value.AsDouble());
  return value.IsNull() ? std::string(defaultValue) : value.Write();
}

bool UCommon::IsHaveInternet() { return Platform().IsOnline(); }

std::string UUser::UID() { return Platform().UserId(); }

std::string UUser::NickName() { return Format("{0}*{1}", Platform().UserName(), GameManager::Instance().CountryId()); }

bool UUser::SaveNickName(std::string_view name) {
  // Trimmed before the check, so a name of nothing but spaces counts as empty and is refused.
  name = Trim(name);
  if (!IsValidName(name)) return false;
  Platform().SetUserName(name);
  return true;
}

void UMail::getMailList(ReplyCallback callback) {
  Platform().RequestMails(SDKLinkUI::Instance().Open([callback = std::move(callback)](const std::string& reply) {
    if (callback) callback(WithinLimits(reply));
  }));
}

void UMail::delMailList(const std::vector<std::string>& ids, ReplyCallback callback) {
  // "|" separates the ids, so an id that holds one would be split in two.
  Platform().DeleteMails(SDKLinkUI::Instance().Open(std::move(callback)), Join(ids, "|"));
}

}  // namespace USDKUtils
