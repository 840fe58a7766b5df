#pragma once

// Why something was spent. The number goes into the use log.
enum class CostType {
  None = 0,
  代币兑换 = 1,       // token exchange
  进pvp = 2,          // entering PVP
  主线 = 3,           // main mission
  购买体力 = 4,       // buying stamina
  每日任务 = 5,       // daily task
  买枪 = 6,           // buying a gun
  买配件 = 7,         // buying a gun part
  pvp复活 = 8,        // PVP revive
  GPS = 9,            // GPS gadget
  商店购买 = 10,      // shop purchase
  升级装备 = 11,      // suit piece upgrade
  买车 = 12,          // buying a car
  升级家园技能 = 13,  // home-base skill upgrade
};
