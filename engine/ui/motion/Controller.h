#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"

namespace ui {

class Panel;
class PageRule;

// The pages of a panel: which one is selected decides what its elements show and where they stand.
class Controller : public Tracked {
 public:
  static constexpr int kMaxPages = 64;

  Controller();  // an absent one
  Controller(const Panel& owner, std::string name, std::vector<std::string> pages);
  ~Controller() override;

  Event<> changed;  // after the elements have followed

  explicit operator bool() const { return owner != nullptr; }
  const std::string& Name() const { return name; }
  int PageCount() const { return static_cast<int>(pages.size()); }
  int Page() const { return page; }
  // The elements follow at once. A page that doesn't exist is logged and ignored.
  void SetPage(int newPage);
  int FindPage(std::string_view nameOrNumber) const;  // -1 if there is none

  void AddRule(std::shared_ptr<PageRule> rule);
  void EndWithOwner();

 private:
  const Panel* owner = nullptr;
  std::string name;
  std::vector<std::string> pages;
  std::vector<std::shared_ptr<PageRule>> rules;
  int page = 0;
};

}  // namespace ui
