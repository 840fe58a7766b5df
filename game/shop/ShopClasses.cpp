#include "game/shop/ShopClasses.h"

#include "engine/scene/ClassRegistry.h"

void RegisterShopClasses([[maybe_unused]] ClassRegistry& classes) {}
