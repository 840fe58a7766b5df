#pragma once

#include <memory>
#include <string_view>

namespace ui {

class Controller;
class Object;
class Panel;
struct Blueprint;

// Makes the objects that a blueprint describes, on no parent yet, and reports its mistakes: what is wrong is left out.
// The controllers of `outer` and of all around it serve it too. The root of a component takes `name`.
Panel& Build(const std::shared_ptr<const Blueprint>& blueprint, Panel* outer = nullptr, std::string_view name = {});

// The nearest controller of that name that serves an object: its own, or one of a panel around it.
Controller* ControllerFor(Object& object, std::string_view name);

}  // namespace ui
