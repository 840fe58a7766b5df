/*
 * Turns a blueprint into live objects in two steps: an object is created bare, attached to its
 * parent, and then filled, so that the search for a controller can climb through the parents.
 * Filling keeps a fixed order: controllers, children or a row pattern, plain attributes, those
 * that depend on them, rules for pages, transitions, and last the panel's own hook. A mistake is
 * reported at its element and the faulty piece skipped, so the rest of the window is still built.
 */
#include "engine/ui/format/Builder.h"

#include <algorithm>
#include <bit>

#include "engine/base/OrderedMap.h"
#include "engine/ui/Ui.h"
#include "engine/ui/format/Attributes.h"
#include "engine/ui/format/Elements.h"
#include "engine/ui/format/TransitionReader.h"

namespace ui {
namespace {

using Attribute = Blueprint::Attribute;

// These are no properties of the object, or must wait until all others are set.
bool IsBuildersOwn(std::string_view name) {
  // Create has used name and class by the time attributes are applied; Fill picks out the other
  // three afterwards.
  return name == "name" || name == "class" || name == "show" || name == "page" || name == "count";
}

void Apply(Object& object, const Attribute& attribute) {
  if (const Setter set = ReadAttribute(object, attribute)) set(object);
}

// A number makes that many pages named from zero, so "3" gives "0", "1" and "2"; other text is
// split into names. Zero or a negative number gives no pages, which AddController rejects.
std::vector<std::string> ReadPages(std::string_view text) {
  std::vector<std::string> pages;
  if (const std::optional<int> count = TryParse<int>(text)) {
    // Going one page past the limit lets AddController see that there are too many, while a huge
    // number still makes a short list.
    for (int page = 0; page < *count && page <= Controller::kMaxPages; ++page) pages.push_back(ToText(page));
  } else {
    for (const std::string_view word : Words(text)) pages.emplace_back(word);
  }
  return pages;
}

void AddController(Panel& panel, const Blueprint& element) {
  for (const Attribute& attribute : element.attributes) {
    if (attribute.name == "name" || attribute.name == "pages" || attribute.name == "page") continue;
    attribute.source.Report("a controller has no attribute {0}", attribute.name);
  }
  const std::string name(element.ValueOf("name"));
  std::vector<std::string> pages = ReadPages(element.ValueOf("pages"));
  if (name.empty() || pages.empty() || std::ssize(pages) > Controller::kMaxPages) {
    return element.source.Report("a controller needs a name and 1 to {0} pages", Controller::kMaxPages);
  }
  // Only this panel's own controllers are compared: one further out may share the name and is then
  // hidden by the nearer one.
  if (panel.OwnController(name)) return element.source.Report("there are two controllers \"{0}\"", name);
  Controller& controller = panel.AddController(name, std::move(pages));
  if (const Attribute* first = element.Find("page")) {
    const int page = controller.FindPage(first->value);
    page < 0 ? first->source.Report("there is no page \"{0}\"", first->value) : controller.SetPage(page);
  }
}

class Builder {
 public:
  Builder(std::shared_ptr<const Blueprint> file, Panel* outer) : file(std::move(file)), outer(outer) {}

  Object* Create(const Blueprint& element) const {
    const Element* kind = FindElement(element.tag);
    if (!kind) {
      element.source.Report("there is no element <{0}>", element.tag);
      return nullptr;
    }
    Object& object = Adopt(Instantiate(element, *kind));
    object.name = element.ValueOf("name");
    // The cast holds because the kinds that only arrange are made as a Panel, and Instantiate
    // takes a bound class only if the kind accepts it.
    if (kind->arrangesOnly) static_cast<Panel&>(object).arrangesOnly = true;
    return &object;
  }

  // Controllers come first, because children follow them; then children, because attributes and transitions name them.
  void Fill(Object& object, const Blueprint& element) const {
    auto* panel = dynamic_cast<Panel*>(&object);
    for (const Blueprint& child : element.children) {
      if (!panel && child.tag != "when") child.source.Report("a <{0}> has no children", element.tag);
      if (panel && child.tag == "controller") AddController(*panel, child);
    }
    auto* list = dynamic_cast<List*>(&object);
    if (list) {
      SetRowPattern(*list, element);
    } else if (panel) {
      AddChildren(*panel, element);
    }
    for (const Attribute& attribute : element.attributes) {
      if (!IsBuildersOwn(attribute.name)) Apply(object, attribute);
    }
    // The default axis follows the flow, which the attributes above may have changed, so it is
    // chosen after them.
    if (list && !element.Find("scroll")) {
      list->SetScrollAxis(list->GetArrangement().flow == Flow::Row ? Axis::X : Axis::Y);
    }
    if (const Attribute* count = element.Find("count")) Apply(object, *count);
    if (const Attribute* page = element.Find("page")) MakeTab(object, *page);
    if (const Attribute* show = element.Find("show")) ShowOnPages(object, *show);
    // Must follow the attributes, because Otherwise captures the look that a text has by now as
    // its value without a matching page.
    VaryByPages(object, element);
    if (!panel) return;
    for (const Blueprint& child : element.children) {
      if (child.tag == "transition") ReadTransition(*panel, child);
    }
    Guarded("building a component", [panel] { panel->OnBuilt(); });
  }

 private:
  // An unknown class, or one whose object doesn't fit the tag, costs only the special class: the
  // element is still built as its plain kind.
  static std::unique_ptr<Object> Instantiate(const Blueprint& element, const Element& kind) {
    const Attribute* className = element.Find("class");
    if (!className) return kind.make();
    const PackageRegistry::Factory make = Ui().Packages().FindClass(className->value);
    std::unique_ptr<Object> object = make ? make() : nullptr;
    if (object && kind.accepts(*object)) return object;
    className->source.Report("no class \"{0}\" is bound that is a <{1}>", className->value, kind.tag);
    return kind.make();
  }

  void AddChildren(Panel& panel, const Blueprint& element) const {
    for (const Blueprint& part : element.children) {
      Object* child = part.IsObject() ? Create(part) : nullptr;
      if (!child) continue;
      // Checked before AddChild, so that the child isn't counted as its own double. A second one
      // of that name is reported but still added.
      if (!child->name.empty() && std::ranges::count(panel.Children(), child->name, &Object::name) > 0) {
        part.source.Report("there are two children \"{0}\"", child->name);
      }
      panel.AddChild(*child);
      Fill(*child, part);
    }
  }

  // The first object child is the row; a second is reported and the first stays in force.
  void SetRowPattern(List& list, const Blueprint& element) const {
    bool hasPattern = false;
    for (const Blueprint& child : element.children) {
      if (!child.IsObject()) continue;
      if (std::exchange(hasPattern, true)) return child.source.Report("a list has only one child: its row");
      // The pointer leads into the tree that `file` owns, so both are handed over together instead
      // of a copy of the row.
      list.SetRowPattern({file, &child});
    }
  }

  // "mode:0,2" or "mode:!1".
  std::optional<PageTest> ReadTest(Object& object, std::string_view text, const Source& source) const {
    // Without a colon the whole text is the controller's name. Clamping to the size matters
    // because substr throws when it starts beyond the end.
    const size_t colon = std::min(text.find(':'), text.size());
    Controller* controller = ControllerFor(object, text.substr(0, colon));
    // What is being built has no parent yet, so its own chain can end before the controller that
    // it names.
    if (!controller && outer) controller = ControllerFor(*outer, text.substr(0, colon));
    if (!controller) {
      source.Report("there is no controller \"{0}\"", text.substr(0, colon));
      return std::nullopt;
    }
    std::string_view pages = text.substr(std::min(colon + 1, text.size()));
    const bool negated = pages.starts_with('!');
    if (negated) pages.remove_prefix(1);
    std::uint64_t bits = 0;
    for (const std::string_view name : SplitViews(pages, ',')) {
      const int page = controller->FindPage(name);
      if (page < 0) {
        source.Report("the controller \"{0}\" has no page \"{1}\"", controller->Name(), name);
        return std::nullopt;
      }
      // Bit n stands for the page at index n: with "0" and "2" at indexes 0 and 2, "mode:0,2"
      // gives 1 | 4 = 5.
      bits |= std::uint64_t{1} << page;
    }
    // Negation flips all 64 bits, so bits beyond the last page are set too.
    return PageTest{controller, negated ? ~bits : bits};
  }

  // Each word is one test. A single unreadable one voids the whole condition, so that no rule is
  // installed on half of it.
  std::optional<PageCondition> ReadCondition(Object& object, const Attribute& attribute) const {
    PageCondition condition;
    for (const std::string_view word : Words(attribute.value)) {
      const std::optional<PageTest> test = ReadTest(object, word, attribute.source);
      if (!test) return std::nullopt;
      condition.push_back(*test);
    }
    return condition;
  }

  void MakeTab(Object& object, const Attribute& page) const {
    auto* button = dynamic_cast<Button*>(&object);
    if (!button) return page.source.Report("only a button has a page; others are shown on theirs by show");
    const std::optional<PageTest> test = ReadTest(object, page.value, page.source);
    if (!test) return;
    // With page "2" at index 2, "mode:2" gives 4, and countr_zero(4) is 2 again. "mode:!0" sets 63
    // bits and is refused, even for a controller of two pages.
    if (!std::has_single_bit(test->pages)) return page.source.Report("a button turns to one page");
    button->SetPage(*test->controller, std::countr_zero(test->pages));
  }

  void ShowOnPages(Object& object, const Attribute& show) const {
    const std::optional<PageCondition> condition = ReadCondition(object, show);
    if (!condition) return;
    const auto switchTo = [](bool on) { return [on](Object& shown) { shown.SetSwitch(Switch::OnPage, on); }; };
    // The case without tests is the fallback and comes first, as in VaryByPages.
    PageRule::Install(object, {{{}, switchTo(false)}, {*condition, switchTo(true)}});
  }

  // Collects by attribute, so that several `when` changing the same one share a single rule. With
  // color="red" on the element and color="blue" in a `when` for mode:1, the rule for color holds
  // red without a test, then blue for mode:1.
  void VaryByPages(Object& object, const Blueprint& element) const {
    OrderedMap<std::string, std::vector<PageRule::Case>> rules;
    for (const Blueprint& when : element.children) {
      if (when.tag != "when") continue;
      const Attribute* page = when.Find("page");
      if (!page) when.source.Report("a <when> needs a page");
      const std::optional<PageCondition> condition = page ? ReadCondition(object, *page) : std::nullopt;
      for (const Attribute& attribute : when.attributes) {
        // Comparing addresses tells the condition's own attribute from those it governs. Without a
        // readable condition each setter is empty and the `when` has no effect.
        const Setter set = condition && &attribute != page ? ReadAttribute(object, attribute) : Setter();
        if (!set) continue;
        std::vector<PageRule::Case>& cases = rules[attribute.name];
        if (cases.empty()) cases.push_back({{}, Otherwise(object, element, attribute.name)});
        cases.push_back({*condition, set});
      }
    }
    for (auto& [name, cases] : rules) PageRule::Install(object, std::move(cases));
  }

  // What gives an attribute its value on the pages where no `when` holds.
  static Setter Otherwise(const Object& object, const Blueprint& element, const std::string& name) {
    // A type and the attributes that it brings along depend on each other: only the text knows what came of them.
    if (const auto* text = dynamic_cast<const Text*>(&object)) {
      // The lambda for the type copies the look, so the fallback stays what it was at building
      // time even after a page has changed the text.
      const TextLook& look = text->Look();
      if (name == "type") return [look](Object& same) { same.As<Text>().SetType(look); };
      if (name == "fontSize") return ReadAttribute(object, {name, ToText(look.size), element.source});
      if (name == "upper") return ReadAttribute(object, {name, ToText(look.upperCase), element.source});
    }
    const Attribute* written = element.Find(name);
    const Setter set = written ? ReadAttribute(object, *written) : Setter();
    return set ? set : ResetAttribute(object, name);
  }

  // Shared, because the row patterns given to lists can outlive the builder.
  std::shared_ptr<const Blueprint> file;
  Panel* outer;
};

}  // namespace

Panel& Build(const std::shared_ptr<const Blueprint>& blueprint, Panel* outer, std::string_view name) {
  const Builder builder(blueprint, outer);
  Object* root = builder.Create(*blueprint);
  if (auto* panel = dynamic_cast<Panel*>(root)) {
    // Replaces the name that Create took from the element, before OnBuilt can see it.
    if (!name.empty()) panel->name = name;
    builder.Fill(*panel, *blueprint);
    return *panel;
  }
  if (root) {
    blueprint->source.Report("a <{0}> can't be a component or a row: put it into a panel", blueprint->tag);
    root->Dispose();
  }
  return StandIn<Panel>(Ui().Root(), name.empty() ? blueprint->tag : name);
}

// A panel is its own first candidate; another object starts at its parent, and without one the
// result is null.
Controller* ControllerFor(Object& object, std::string_view name) {
  auto* own = dynamic_cast<Panel*>(&object);
  for (Panel* panel = own ? own : object.Parent(); panel; panel = panel->Parent()) {
    if (Controller* controller = panel->OwnController(name)) return controller;
  }
  return nullptr;
}

}  // namespace ui
