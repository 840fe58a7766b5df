#pragma once

namespace ui {

class Panel;
struct Blueprint;

// Gives a panel, whose children are built, the transition that a <transition> element describes.
void ReadTransition(Panel& owner, const Blueprint& element);

}  // namespace ui
