#pragma once

#include "game/sdk/ReplyCallback.h"

namespace UPelduro {

// Asks for the remote parameters. When they arrive they are kept for `USDKUtils::UServerData`, then
// `USDKUtils::UListeners::OnGotPackageListData` is raised, then the callback gets the reply's text.
void getPackageListData(ReplyCallback callback = {});

}  // namespace UPelduro
