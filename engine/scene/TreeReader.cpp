/*
 * Turns XML files into trees of objects with their components. TreeBuilder walks the elements,
 * copies in the templates that they name and notes each component beside its element;
 * ReadAllFields then fills these in, with FollowPath and PointAt resolving references. A manager's
 * file skips the building and fills one component that exists already. Mistakes inside a file are
 * reported and passed over, so only a missing file or a wrong first element gives no tree.
 */
#include "engine/scene/TreeReader.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/scene/ClassRegistry.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/storage/RecordReader.h"

namespace {

// "/Npc/Boss" from the file's root, "head" or "../Boss" from the component's own object, "@Npc/Man" another template,
// "@Npc/Man#head" an object inside one, "**/hand_r" the first of that name anywhere below the own object.
SceneObject* FollowPath(std::string_view path, SceneObject& own, SceneObject& root) {
  if (path.starts_with('@')) {
    const std::size_t mark = path.find('#');
    // In "@Npc/Man#head" the mark is at 8, so 7 characters are taken from 1: "Npc/Man". Without a
    // mark the count is huge, and substr stops at the end of the path.
    const std::shared_ptr<Template> other = Resources().TryLoadToPointAt<Template>(path.substr(1, mark - 1));
    if (!other) return nullptr;
    return mark == std::string_view::npos ? &other->Root() : other->Root().Child(path.substr(mark + 1));
  }
  if (path == "/") return &root;
  if (path.starts_with('/')) return root.Child(path.substr(1));
  if (path.starts_with("**/")) return own.Descendant(path.substr(3));
  if (const std::size_t gap = path.find("/**/"); gap != std::string_view::npos) {
    const SceneObject* const above = own.Child(path.substr(0, gap));
    return above ? above->Descendant(path.substr(gap + 4)) : nullptr;
  }
  return own.Child(path);
}

// At the object itself, or at its first component of the class wanted.
bool PointAt(SceneObject& target, const ReferenceType& type, void* reference) {
  // The object is tried before its components, so a reference that accepts the object never gets
  // one of them.
  if (type.Point(reference, &target)) return true;
  for (Component& component : target.Components()) {
    if (type.Point(reference, &component)) return true;
  }
  return false;
}

const RecordType* FindRecordClass(std::string_view name) {
  const ClassRegistry::Entry* const entry = Classes().Find(name);
  return entry ? entry->type : nullptr;
}

void ReadFields(const XmlElement& element, const RecordType& type, Component& component, SceneObject& root) {
  const auto link = [&](std::string_view path, const ReferenceType& referenceType, void* reference) {
    SceneObject* const target = FollowPath(path, component.Object(), root);
    return target && PointAt(*target, referenceType, reference);
  };
  // The reader takes an untyped address, so it must be that of the complete object. With several
  // base classes, the Component part may lie elsewhere in it.
  RecordReader(link, FindRecordClass).Read(element, type, dynamic_cast<void*>(&component));
}

bool SetLayer(SceneObject& object, std::string_view name) {
  const int layer = Objects().LayerNamed(name);
  // Reaches all that a template has brought in. Objects added afterwards take the layer from their
  // parent in AddChild, so the layer has to be set before child elements are built.
  if (layer >= 0) object.Walk(Inactive::Include, [layer](SceneObject& below) { below.layer = layer; });
  return layer >= 0;
}

template <class Value>
bool SetFromText(SceneObject& object, void (SceneObject::*set)(Value), std::string_view text) {
  const std::optional<Value> value = TryParse<Value>(text);
  // Text that can't be parsed leaves the property as it was, and the false result makes the caller
  // report it.
  if (value) (object.*set)(*value);
  return value.has_value();
}

bool SetProperty(SceneObject& object, std::string_view name, std::string_view text) {
  if (name == "tag") return FromText(text, object.tag);
  if (name == "layer") return SetLayer(object, text);
  if (name == "active") return SetFromText(object, &SceneObject::SetActive, text);
  if (name == "position") return SetFromText(object, &SceneObject::SetLocalPosition, text);
  if (name == "angles") return SetFromText(object, &SceneObject::SetLocalAngles, text);
  if (name == "scale") return SetFromText(object, &SceneObject::SetLocalScale, text);
  return false;
}

// Builds all objects and blank components first and reads their fields afterwards, so that a reference may name what
// stands further down in the file.
class TreeBuilder {
 public:
  void BuildObject(const XmlElement& element, SceneObject& object) {
    if (const std::optional<std::string_view> path = element.Attribute("template")) {
      if (const std::shared_ptr<Template> original = Resources().TryLoad<Template>(*path)) {
        // The copy comes first, so that the name, attributes and children of this element override
        // what the template holds.
        CopyTreeInto(original->Root(), object);
      } else {
        element.Report("there is no template '{0}'", *path);
      }
    }
    if (const std::optional<std::string_view> name = element.Attribute("name")) object.name = *name;
    Change(element, object);
  }

  void BuildScene(const XmlElement& element, SceneObject& scene) {
    if (!element.Attributes().empty()) element.Report("<scene> takes no attributes");
    for (const XmlElement& child : element.Children()) {
      if (child.Name() == "object") {
        BuildObject(child, scene.AddChild({}));
      } else {
        child.Report("<scene> holds <object>, not <{0}>", child.Name());
      }
    }
  }

  void ReadAllFields(SceneObject& root) const {
    for (const auto& [element, type, component, isNew] : components) {
      // The class's general data goes in first, so that the element's own fields win. A component
      // that came with a template is left out, as this would overwrite the values that the
      // template gave it.
      if (isNew) ReadManagerData(*component);
      ReadFields(element, *type, *component, root);
    }
  }

 private:
  struct Unread {
    XmlElement element;
    const RecordType* type;
    Component* component;
    bool isNew;
  };

  void Change(const XmlElement& element, SceneObject& object) {
    ReportStrayText(element);
    for (const auto& [name, text] : element.Attributes()) {
      // The name of an object is set already, and that of a <node> only says which one is meant. A
      // template on a <node> isn't skipped: SetProperty refuses it, and it is reported.
      if (name == "name" || (name == "template" && element.Name() == "object")) continue;
      if (!SetProperty(object, name, text)) element.Report("an object can't have {0}=\"{1}\"", name, text);
    }
    // Taken before any child element is built, so that a component added by one element isn't
    // mistaken for an inherited one by the next.
    std::vector<Component*> inherited = object.FindAll<Component>();
    for (const XmlElement& child : element.Children()) {
      if (child.Name() == "object") {
        BuildObject(child, object.AddChild({}));
      } else if (child.Name() == "node") {
        ChangeNode(child, object);
      } else {
        BuildComponent(child, object, inherited);
      }
    }
  }

  void ChangeNode(const XmlElement& element, SceneObject& object) {
    const std::string_view name = element.Attribute("name").value_or("");
    // A name with a slash is a path from this object; a plain one may be at any depth, and the
    // first found is changed.
    if (SceneObject* const node = Contains(name, "/") ? object.Child(name) : object.Descendant(name)) {
      Change(element, *node);
    } else {
      element.Report("'{0}' has no node '{1}'", object.name, name);
    }
  }

  // An element changes the next component of its class that came with the template, or else adds one.
  void BuildComponent(const XmlElement& element, SceneObject& object, std::vector<Component*>& inherited) {
    const ClassRegistry::Entry* const entry = Classes().Find(element.Name());
    if (!entry || !entry->addTo) {
      element.Report("{0} is no registered component", element.Name());
      return;
    }
    // The class must match exactly; a derived one doesn't count.
    const auto same = std::ranges::find_if(inherited, [&](Component* one) { return typeid(*one) == entry->type->id; });
    const bool isNew = same == inherited.end();
    components.push_back({element, entry->type, isNew ? &entry->addTo(object) : *same, isNew});
    // Each inherited component is used once. If the template has one Lamp and the element lists
    // two, the first changes it and the second adds another.
    if (!isNew) inherited.erase(same);
  }

  std::vector<Unread> components;
};

std::unique_ptr<XmlFile> OpenWithRoot(std::string_view folder, std::string_view path, std::string_view rootName) {
  std::unique_ptr<XmlFile> file = XmlFile::Open(Format("{0}/{1}.xml", folder, path));
  // A missing file gives null without a report here, so that callers can treat it as optional or
  // try something else.
  if (!file || file->Root().Name() == rootName) return file;
  file->Root().Report("this file must begin with <{0}>", rootName);
  return nullptr;
}

}  // namespace

std::unique_ptr<SceneObject> ReadTemplateFile(std::string_view path) {
  const std::unique_ptr<XmlFile> file = OpenWithRoot("templates", path, "object");
  if (!file) return nullptr;
  auto root = std::make_unique<SceneObject>();
  TreeBuilder builder;
  builder.BuildObject(file->Root(), *root);
  // "Npc/Man" becomes "Man". This also replaces a name that was copied from another template.
  if (!file->Root().Attribute("name")) root->name = SplitViews(path, '/').back();
  builder.ReadAllFields(*root);
  return root;
}

std::unique_ptr<SceneObject> ReadSceneFile(std::string_view name) {
  const std::unique_ptr<XmlFile> file = OpenWithRoot("scenes", name, "scene");
  if (!file) return nullptr;
  auto scene = std::make_unique<SceneObject>(std::string(name));
  TreeBuilder builder;
  builder.BuildScene(file->Root(), *scene);
  builder.ReadAllFields(*scene);
  return scene;
}

void ReadManagerData(Component& manager) {
  const ClassRegistry::Entry* const entry = Classes().Find(typeid(manager));
  if (!entry) return;
  if (const std::unique_ptr<XmlFile> file = OpenWithRoot("managers", entry->type->name, entry->type->name)) {
    // The manager's own object serves as the root too, so a path that begins with "/" starts
    // there.
    ReadFields(file->Root(), *entry->type, manager, manager.Object());
  }
}
