#pragma once

#include "engine/scene/Component.h"

class Renderer;

// A part of a weapon's model that can be upgraded, and glows when it has been.
class GunPart : public Component {
 public:
  Ref<Renderer> m_Renderer;  // when unset, the first on its object or below

  void OnCreate() override;
  // Ignored while it still glows.
  void PlayHighlightEffect();

 private:
  bool isHighlighting = false;

  DESCRIBE(GunPart, (Component), m_Renderer)
};

// These two only tell which part a model is.
class GunAmmo : public GunPart {
  DESCRIBE(GunAmmo, (GunPart))
};

class GunBody : public GunPart {
  DESCRIBE(GunBody, (GunPart))
};
