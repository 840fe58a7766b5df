/*
 * Goes through the skins and components that the registry lists, checks their text ids, builds
 * each for the sake of the reports that building logs, and disposes of the result. The address
 * table is read first, so that its faulty lines are reported too.
 */
#include "engine/ui/format/Check.h"

#include "engine/ui/Ui.h"
#include "engine/ui/format/Blueprint.h"
#include "engine/ui/format/Builder.h"

namespace ui {
namespace {

void CheckTextIds(const Blueprint& element, const std::function<bool(const std::string&)>& isTextId) {
  for (const auto& [name, value, source] : element.attributes) {
    const bool isId = (name == "text" || name == "title") && value.starts_with('@');
    if (isId && !isTextId(value.substr(1))) source.Report("there is no text \"{0}\"", value.substr(1));
  }
  for (const Blueprint& child : element.children) CheckTextIds(child, isTextId);
}

void BuildRows(Panel& panel) {
  auto* list = dynamic_cast<List*>(&panel);
  // One row is enough to bring out the mistakes of the pattern. It is made before the children are
  // walked, so that a list inside it can be reached as well.
  if (list && list->HasRowPattern()) list->SetCount(1);
  for (Object* child : panel.Children()) {
    if (auto* inner = dynamic_cast<Panel*>(child)) BuildRows(*inner);
  }
}

void CheckAndDispose(Panel& built) {
  BuildRows(built);
  built.Dispose();
}

}  // namespace

void CheckWindows(const std::function<bool(const std::string&)>& isTextId) {
  PackageRegistry& packages = Ui().Packages();
  packages.Addresses();
  for (const std::string& name : packages.AllSkins()) {
    const std::shared_ptr<const Blueprint> skin = packages.FindSkin(name, {});
    CheckTextIds(*skin, isTextId);
    // A transition is checked where it is used: only there are its targets known.
    if (!skin->IsObject()) continue;
    // Build accepts nothing but a panel as its root, so the skin goes in as the child of a made-up
    // one.
    const Blueprint holder{"panel", skin->source, {}, {*skin}};
    CheckAndDispose(Build(std::make_shared<Blueprint>(holder)));
  }
  for (const std::string& component : packages.AllComponents()) {
    const std::shared_ptr<const Blueprint> blueprint = packages.FindSkin(component, {});
    if (!blueprint) continue;
    CheckTextIds(*blueprint, isTextId);
    CheckAndDispose(packages.Create("ui://" + component));
  }
}

}  // namespace ui
