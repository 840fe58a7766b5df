/*
 * Resolves the shorthands of a blueprint: it merges elements with their tag's defaults and their
 * skin, and copies shared steps into transitions. The Expander works from the leaves up, gathers
 * defaults and skin in a fresh element and has Overlay lay the written attributes and children on
 * top, later values winning. The registry calls ApplySkins for each skin it hands out, so the two
 * recurse into each other.
 */
#include "engine/ui/format/Skins.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "engine/ui/format/Elements.h"
#include "engine/ui/format/PackageRegistry.h"

namespace ui {
namespace {

// The element that has a slot among its children.
Blueprint* SlotHolder(Blueprint& element) {
  for (Blueprint& child : element.children) {
    if (child.tag == "slot") return &element;
    if (Blueprint* holder = SlotHolder(child)) return holder;
  }
  return nullptr;
}

// Each step of a path such as "header/title" is sought among the direct children first and then
// deeper, so levels in between may be left out. A direct child that matches settles it at that
// level: the rest is sought inside it alone.
Blueprint* FindPart(Blueprint& element, std::string_view path) {
  const size_t slash = path.find('/');
  for (Blueprint& child : element.children) {
    if (!child.IsObject() || child.ValueOf("name") != path.substr(0, slash)) continue;
    return slash == std::string_view::npos ? &child : FindPart(child, path.substr(slash + 1));
  }
  for (Blueprint& child : element.children) {
    if (Blueprint* part = FindPart(child, path)) return part;
  }
  return nullptr;
}

// Whether the base's slot stays for a later user of the skin to fill, or goes once the children
// are in place.
enum class Slot { Keep, Close };

void Overlay(Blueprint& base, Blueprint own, Slot slot);

void OverlayPart(Blueprint& base, Blueprint part) {
  // Taken out because the name is a path here, and Overlay would write it over the part's real
  // name.
  const std::optional<Blueprint::Attribute> name = part.Take("name");
  Blueprint* changed = name ? FindPart(base, name->value) : nullptr;
  if (!changed) return part.source.Report("the skin has no part \"{0}\"", name ? name->value : "");
  Overlay(*changed, std::move(part), Slot::Keep);
}

// Lays an element's own attributes and children over the copy of its skin.
void Overlay(Blueprint& base, Blueprint own, Slot slot) {
  // Children that bring a slot of their own replace the old one; otherwise both would remain.
  if (SlotHolder(own)) slot = Slot::Close;
  for (const Blueprint::Attribute& attribute : own.attributes) base.Set(attribute);
  std::vector<Blueprint> objects;
  for (Blueprint& child : own.children) {
    if (child.tag == "part") {
      OverlayPart(base, std::move(child));
    } else if (child.IsObject() || child.tag == "slot") {
      objects.push_back(std::move(child));
    } else {
      // A controller "mode" of the element takes the place of the skin's "mode". A `when` is added
      // to the others, since VaryByPages gathers several for one attribute.
      const auto isReplaced = [&](const Blueprint& old) {
        return old.tag == child.tag && child.tag != "when" && old.ValueOf("name") == child.ValueOf("name");
      };
      std::erase_if(base.children, isReplaced);
      base.children.push_back(std::move(child));
    }
  }
  // Looked up after the loop, because changes to the children can move elements and leave an
  // earlier pointer dangling.
  Blueprint* holder = SlotHolder(base);
  std::vector<Blueprint>& siblings = (holder ? *holder : base).children;
  auto place = std::ranges::find(siblings, "slot", &Blueprint::tag);
  // Erasing gives the position after the slot, so the objects land where it was. A kept slot has
  // them inserted before it; without a slot, `place` is the end and they are appended.
  if (holder && slot == Slot::Close) place = siblings.erase(place);
  siblings.insert(place, std::make_move_iterator(objects.begin()), std::make_move_iterator(objects.end()));
}

class Expander {
 public:
  Expander(PackageRegistry& packages, std::string_view package) : packages(packages), package(package) {}

  // Only a root may serve as a skin itself, so only it keeps its slot, and it never takes the default skin.
  void Expand(Blueprint& element, bool isRoot) const {
    if (element.tag == "transition") return ExpandTransition(element);
    for (Blueprint& child : element.children) Expand(child, false);
    const Element* kind = FindElement(element.tag);
    if (!kind) return;

    Blueprint merged{element.tag, element.source, {}, {}};
    for (const auto& [name, value] : kind->implied) merged.Set({std::string(name), std::string(value), element.source});
    // A root button that is itself the skin "button" would otherwise ask for itself.
    if (const auto skin = SkinOf(element, kind->hasDefaultSkin && !isRoot)) {
      for (const Blueprint::Attribute& attribute : skin->attributes) merged.Set(attribute);
      // The skin's name is the key that it is found by, not a name for the objects that wear it.
      merged.Take("name");
      merged.children = skin->children;
    }
    Overlay(merged, std::move(element), isRoot ? Slot::Keep : Slot::Close);
    element = std::move(merged);
  }

 private:
  // "none" declines the default skin as well, and an element with object children gets no default.
  std::shared_ptr<const Blueprint> SkinOf(Blueprint& element, bool takesDefault) const {
    const std::optional<Blueprint::Attribute> named = element.Take("skin");
    if (named) return named->value == "none" ? nullptr : Shared(*named, "skin");
    const bool isBare = std::ranges::none_of(element.children, &Blueprint::IsObject);
    return takesDefault && isBare ? packages.FindSkin(element.tag, {}) : nullptr;
  }

  std::shared_ptr<const Blueprint> Shared(const Blueprint::Attribute& name, std::string_view kind) const {
    const std::shared_ptr<const Blueprint> found = packages.FindSkin(name.value, package);
    // A transition can't serve as a skin, nor an element as a transition.
    if (found && (found->tag == "transition") == (kind == "transition")) return found;
    name.source.Report("there is no {0} \"{1}\"", kind, name.value);
    return nullptr;
  }

  // A `use` becomes a holder of the shared steps.
  void ExpandTransition(Blueprint& transition) const {
    if (const std::optional<Blueprint::Attribute> shared = transition.Take("use")) {
      // A transition with use="fade" and target="icon" gets a first step `use` that carries both
      // values, so the loop below handles either spelling.
      Blueprint use{"use", transition.source, {{"transition", shared->value, shared->source}}, {}};
      if (const std::optional<Blueprint::Attribute> target = transition.Take("target")) use.Set(*target);
      transition.children.insert(transition.children.begin(), std::move(use));
    }
    for (Blueprint& step : transition.children) {
      if (step.tag != "use") continue;
      const Blueprint::Attribute name = step.Take("transition").value_or(Blueprint::Attribute{{}, {}, step.source});
      if (const auto shared = Shared(name, "transition")) step.children = shared->children;
    }
  }

  PackageRegistry& packages;
  std::string_view package;
};

}  // namespace

Blueprint ApplySkins(Blueprint root, PackageRegistry& packages, std::string_view package) {
  Expander(packages, package).Expand(root, true);
  return root;
}

}  // namespace ui
