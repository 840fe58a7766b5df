#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "game/sdk/ReplyCallback.h"

// The platform's small services. Nothing here throws or blocks.
namespace USDKUtils {

namespace UListeners {
// Raised on every arrival of the remote parameters.
inline Event<> OnGotPackageListData;
}  // namespace UListeners

namespace UServerData {
// A value of the last parameter list as text; the default when the list lacks it, or before any list has come.
std::string GetServerParamS(std::string_view key, std::string_view defaultValue);
}  // namespace UServerData

namespace UCommon {
// Whether the platform's service can be reached.
bool IsHaveInternet();
}  // namespace UCommon

namespace UUser {
inline constexpr int kLongestName = 16;

// Never empty, and the same for the life of the installation. Keep it out of the log.
std::string UID();
// The name, "*" and the country's id; `GameUtil::ToNickName` cuts it.
std::string NickName();
// Keeps the name, trimmed, if it has 1 to 16 characters and none of them is "*", "[", "]" or a control character.
bool SaveNickName(std::string_view name);
}  // namespace UUser

namespace UMail {
// The reply: {"status":1,"data":[{"id","title","content","type","value":{"data":[rewards],"createTime":seconds}}]}
void getMailList(ReplyCallback callback);
// The callback runs whether or not the deletion worked.
void delMailList(const std::vector<std::string>& ids, ReplyCallback callback);
}  // namespace UMail

}  // namespace USDKUtils
