/*
 * Wraps the caller's callback so that the new list is stored before listeners or the caller can
 * read it.
 */
#include "game/sdk/UPelduro.h"

#include "game/sdk/SDKLinkUI.h"
#include "game/sdk/USDKUtils.h"

void UPelduro::getPackageListData(ReplyCallback callback) {
  Platform().RequestParameters(SDKLinkUI::Instance().Open([callback = std::move(callback)](const std::string& reply) {
    // A reply that is no JSON replaces the former list too.
    SDKLinkUI::Instance().parameters = Json::Parse(reply).value_or(Json())["param"];
    USDKUtils::UListeners::OnGotPackageListData.RaiseGuarded("A listener to the remote parameters");
    if (callback) callback(reply);
  }));
}
