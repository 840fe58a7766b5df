#include "game/shop/ShopClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/shop/classic/GetRewardWindow.h"
#include "game/shop/popups/BuyTipPanel.h"
#include "game/shop/popups/GetRewardPanel.h"
#include "game/shop/popups/LackGpsWindow.h"
#include "game/shop/popups/LackItemWindow.h"

void RegisterShopClasses(ClassRegistry& classes) {
  classes.Add<BuyTipPanel>();
  classes.Add<GetRewardPanel>();
  classes.Add<GetRewardWindow>();
  classes.Add<LackGpsWindow>();
  classes.Add<LackItemWindow>();
}
