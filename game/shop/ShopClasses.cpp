/*
 * Enters the shop's panels, windows and box classes in the class registry that the caller passes
 * in. Each class goes in by its type alone, as a template argument, which is why the headers of
 * all of them are included here. The calls are independent of one another and keep no state in
 * this code.
 */
#include "game/shop/ShopClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/shop/ShopPanel.h"
#include "game/shop/boxes/BoxProbabilityPanel.h"
#include "game/shop/boxes/CommonBoxPanel.h"
#include "game/shop/boxes/SupplyBoxOpenPanel.h"
#include "game/shop/boxes/SupplyBoxPriManager.h"
#include "game/shop/offers/AdsSugarWindow.h"
#include "game/shop/offers/CombinGiftPackWindow.h"
#include "game/shop/offers/DayDiamondWindow.h"
#include "game/shop/offers/DayMoneyWindow.h"
#include "game/shop/offers/ExclusiveWindow.h"
#include "game/shop/offers/LibaoExWindow.h"
#include "game/shop/offers/LibaoNewWindow.h"
#include "game/shop/offers/LibaoWindow.h"
#include "game/shop/offers/RPGWindow.h"
#include "game/shop/offers/TicketWindow.h"
#include "game/shop/offers/TokenWindow.h"
#include "game/shop/offers/TolvaneWindow.h"
#include "game/shop/offers/WeaponWindow.h"
#include "game/shop/popups/BuyTipPanel.h"
#include "game/shop/popups/GetRewardPanel.h"
#include "game/shop/popups/GetRewardWindow.h"
#include "game/shop/popups/LackGpsWindow.h"
#include "game/shop/popups/LackItemWindow.h"

// A new class needs both its include above and a line here. The includes are grouped by folder,
// while these lines run alphabetically across all the folders, which makes a missing entry easy to
// spot.
void RegisterShopClasses(ClassRegistry& classes) {
  classes.Add<AdsSugarWindow>();
  classes.Add<BoxProbabilityPanel>();
  classes.Add<BuyTipPanel>();
  classes.Add<CombinGiftPackWindow>();
  classes.Add<CommonBoxPanel>();
  classes.Add<DayDiamondWindow>();
  classes.Add<DayMoneyWindow>();
  classes.Add<ExclusiveWindow>();
  classes.Add<GetRewardPanel>();
  classes.Add<GetRewardWindow>();
  classes.Add<LackGpsWindow>();
  classes.Add<LackItemWindow>();
  classes.Add<LibaoExWindow>();
  classes.Add<LibaoNewWindow>();
  classes.Add<LibaoWindow>();
  classes.Add<RPGWindow>();
  classes.Add<ShopPanel>();
  classes.Add<SupplyBoxOpenPanel>();
  classes.Add<SupplyBoxPriManager>();
  classes.Add<TicketWindow>();
  classes.Add<TokenWindow>();
  classes.Add<TolvaneWindow>();
  classes.Add<WeaponWindow>();
}
