/*
 * Builds a panel's transition out of its element. ReadTransition settles the name and the flags,
 * then ReadSteps walks the children, giving each a copy of the frame it inherits, which Aim
 * narrows to a target before the reader for its tag fills in the rest. The readers take what they
 * understand out of a copy of the element, so what remains at the end can be reported as unknown.
 * Bad input is reported at its source and reading goes on.
 */
#include "engine/ui/format/TransitionReader.h"

#include <algorithm>

#include "engine/ui/format/Attributes.h"
#include "engine/ui/format/Builder.h"
#include "engine/ui/format/Values.h"
#include "engine/ui/stage/Stage.h"
#include "engine/ui/style/Style.h"

namespace ui {
namespace {

using Attribute = Blueprint::Attribute;
using Step = Transition::Step;

void ReportValue(const Attribute& attribute) {
  attribute.source.Report("{0} can't be \"{1}\"", attribute.name, attribute.value);
}

// Moves an attribute, if the element has it, into a field.
template <class T>
void Take(Blueprint& element, std::string_view name, T& field,
          std::optional<T> (*read)(std::string_view) = TryParse<T>) {
  // Taken out even if its value turns out bad, so ReportLeftOvers doesn't complain about it a
  // second time. The field then keeps the default it came with.
  const std::optional<Attribute> attribute = element.Take(name);
  if (!attribute) return;
  const std::optional<T> value = read(attribute->value);
  if (!value) return ReportValue(*attribute);
  field = *value;
}

// Has to run after the readers, as it takes everything still in the element for a mistake.
void ReportLeftOvers(const Blueprint& element) {
  for (const Attribute& attribute : element.attributes) {
    attribute.source.Report("a <{0}> has no attribute {1}", element.tag, attribute.name);
  }
}

// "3" gives 3 and "endless" gives kEndless; "0" or a negative count gives none, which Take
// reports.
std::optional<int> ReadTimes(std::string_view text) {
  if (text == "endless") return Transition::kEndless;
  return ParseInt(text) > 0 ? TryParse<int>(text) : std::nullopt;
}

// Zero is allowed and gives an instant step, but time can't run backwards.
std::optional<float> ReadSeconds(std::string_view text) {
  const std::optional<float> seconds = TryParse<float>(text);
  return seconds && *seconds >= 0 ? seconds : std::nullopt;
}

// Narrows the step's target down by a path from there, which may end in "*".
bool Aim(Step& step, Blueprint& element) {
  const std::optional<Attribute> target = element.Take("target");
  if (!target) return true;
  std::string_view path = target->value;
  const bool eachChild = path == "*" || path.ends_with("/*");
  if (eachChild) path.remove_suffix(std::min<size_t>(2, path.size()));
  // Below a frame that already stands for each child there is no single panel to search from, so
  // any further target there is reported as not found.
  const Panel* from = step.eachChild ? nullptr : step.target.As<Panel>();
  Object* found = !from ? nullptr : path.empty() ? step.target.Get() : from->Find(path);
  if (!found || (eachChild && !dynamic_cast<Panel*>(found))) {
    target->source.Report("there is no target \"{0}\"", target->value);
    return false;
  }
  // Changed only once the path has proved good. Without a target attribute the step keeps both
  // values of its frame.
  step.target = found;
  step.eachChild = eachChild;
  return true;
}

void ReadTween(Step& step, Blueprint& element) {
  if (const std::optional<Attribute> name = element.Take("motion")) {
    const Motion* motion = Ui().GetStyle().FindMotion(name->value);
    if (!motion) return ReportValue(*name);
    step.seconds = motion->seconds;
    step.ease = ReadEase(motion->ease).value_or(kDefaultEase);
  } else if (!element.Find("seconds")) {
    element.source.Report("a <tween> needs a motion or seconds");
  }
  // Read after the motion, so that seconds or ease written on the element win over those of the
  // motion.
  Take(element, "seconds", step.seconds, ReadSeconds);
  Take(element, "ease", step.ease, ReadEase);
  // By now only the properties to move are left. Emptying the list keeps ReportLeftOvers from
  // reporting them again.
  for (const Attribute& attribute : std::exchange(element.attributes, {})) {
    const std::optional<Property> property = ReadEnum<Property>(attribute.name);
    const std::optional<std::vector<float>> values = ReadNumbers(attribute.value);
    // With eachChild the target is the parent of those that will move, so its own properties prove
    // nothing and the check is skipped.
    if (!property || !(step.eachChild || HasProperty(*step.target, *property))) {
      attribute.source.Report("{0} is nothing that can move here", attribute.name);
    } else if (!values) {
      ReportValue(attribute);
    } else {
      step.tracks.push_back({*property, *values});
    }
  }
}

// The children of "*" are not known yet: what a step does to them is looked up when it plays.
void ReadSet(Step& step, Blueprint& element) {
  std::vector<Attribute> attributes = std::exchange(element.attributes, {});
  if (!step.eachChild) {
    std::erase_if(attributes, [&](const Attribute& attribute) { return !ReadAttribute(*step.target, attribute); });
  }
  // Holds its own copy of the attributes, because the action outlives the element it was read
  // from.
  step.action = [attributes](Object& object) {
    for (const Attribute& attribute : attributes) {
      if (const Setter set = ReadAttribute(object, attribute)) set(object);
    }
  };
}

void ReadTurn(Step& step, Blueprint& element) {
  std::string name;
  std::string page;
  Take(element, "controller", name);
  Take(element, "page", page);
  const Controller* known = step.eachChild ? nullptr : ControllerFor(*step.target, name);
  // On a failure the step gets no action, yet ReadSteps still adds it with its label and time.
  if (!step.eachChild && (!known || known->FindPage(page) < 0)) {
    return element.source.Report("there is no controller \"{0}\" with a page \"{1}\"", name, page);
  }
  // Keeps names instead of pointers and numbers, since each child may have a different controller,
  // or none, in which case it is passed over.
  step.action = [name, page](Object& object) {
    if (Controller* controller = ControllerFor(object, name)) controller->SetPage(controller->FindPage(page));
  };
}

void ReadPlay(Step& step, Blueprint& element) {
  std::string name;
  Take(element, "transition", name);
  const Panel* target = step.target.As<Panel>();
  if (!step.eachChild && !(target && target->FindTransition(name))) {
    return element.source.Report("the target has no transition \"{0}\" (yet)", name);
  }
  step.action = [name](Object& object) { object.As<Panel>().GetTransition(name).Play(); };
}

// `frame` has the target and the time that the steps count from.
void ReadSteps(Transition& transition, const std::vector<Blueprint>& elements, const Step& frame) {
  // A copy, because the readers empty it while the caller's elements are const.
  for (Blueprint element : elements) {
    Step step = frame;
    float at = 0;
    Take(element, "at", at);
    Take(element, "stagger", step.stagger);
    // Times add up through nested elements: a tween at 0.2 inside a use at 0.5 starts at 0.7.
    step.at += at;
    // Skips the whole element, and for a use its children too, as they would count from a target
    // that isn't there.
    if (!Aim(step, element)) continue;
    if (element.tag == "use") {
      // A use adds no step of its own; it only hands its target, time and stagger down as the
      // frame of its children.
      ReadSteps(transition, element.children, step);
      ReportLeftOvers(element);
      continue;
    }
    if (!element.children.empty()) element.source.Report("a <{0}> has no children", element.tag);
    Take(element, "label", step.label);
    if (element.tag == "tween") {
      ReadTween(step, element);
    } else if (element.tag == "set") {
      ReadSet(step, element);
    } else if (element.tag == "turn") {
      ReadTurn(step, element);
    } else if (element.tag == "play") {
      ReadPlay(step, element);
    } else if (element.tag != "mark") {
      element.source.Report("there is no step <{0}>", element.tag);
      continue;
    }
    ReportLeftOvers(element);
    transition.AddStep(std::move(step));
  }
}

}  // namespace

void ReadTransition(Panel& owner, const Blueprint& element) {
  // The children are left out of the copy, as only the attributes get taken from it.
  Blueprint head{element.tag, element.source, element.attributes, {}};
  std::string name;
  Take(head, "name", name);
  if (name.empty() || owner.OwnTransition(name)) return element.source.Report("a transition needs a name of its own");

  Transition& transition = owner.AddTransition(name);
  bool gameTime = false;
  // Set from the name first, so that a closes attribute read below can overrule it.
  transition.closes = name == "hide" || name == "close";
  Take(head, "times", transition.times, ReadTimes);
  Take(head, "auto", transition.playsWhenShown);
  Take(head, "closes", transition.closes);
  Take(head, "gameTime", gameTime);
  transition.clock = gameTime ? TimeBase::Game : TimeBase::Real;
  ReportLeftOvers(head);

  Step frame;
  frame.target = &owner;
  ReadSteps(transition, element.children, frame);
}

}  // namespace ui
