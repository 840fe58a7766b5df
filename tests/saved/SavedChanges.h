#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/TypeOf.h"

// The table of all ways to change a saved record. Any file of this folder adds the rows of an owner:
//
//   const ChangesOf<ShopManager> kShopChanges{
//       {"SetAdsUnlock", [](auto& shop) { shop.SetAdsUnlock(true); }},
//       {"NewDay", [](auto&) { BeginNewDay(); }, /*given=*/[](auto& shop) { shop.SaveDiamondCount(); }},
//   };
//
// Each row is a test, on a game that has just had its first run: the change must alter the owner's record, and after a
// restart the record must be as it was. A row makes one change, since a later save would cover for one that is
// missing; what must come before it is `given`. Run an owner's rows with --gtest_filter='*SavedRecord*ShopData*'.
struct SavedChange {
  std::string_view record;
  std::string name;
  std::function<void()> change;
  std::function<void()> given;
};

std::vector<SavedChange>& SavedChanges();

// Moves the device's and the game's clock on, and announces that.
void BeginNewDay(int daysLater = 1);

template <class Owner>
class ChangesOf {
 public:
  struct Row {
    const char* name;  // letters and digits
    void (*change)(Owner&);
    void (*given)(Owner&) = [](Owner&) {};
  };

  ChangesOf(std::initializer_list<Row> rows) {
    using Record = decltype(std::declval<Owner>().Save());
    for (const Row& row : rows) {
      SavedChanges().push_back({TypeOf<Record>().name, row.name, [row] { row.change(Owner::Instance()); },
                                [row] { row.given(Owner::Instance()); }});
    }
  }
};
