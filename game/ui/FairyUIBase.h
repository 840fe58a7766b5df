#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/Component.h"
#include "engine/ui/objects/Panel.h"
#include "game/core/UISound.h"
#include "game/ui/PanelName.h"
#include "game/ui/records/ActionItemBase.h"

// The behaviour of a window. A class is named like its member of PanelName::Id and its file in content/windows, and
// stands in its room's list of classes; FairyUIManager does the rest. Its hooks, in their order:
//
//   OnInit, OnAddEvent   once, when the window is made
//   DoShowAnimation      at every show, also of a window that is visible already
//   OnLanguageChange     at every show and at every change of language, also while hidden
//   DoHideAnimation      at every hide, but not when it is destroyed
//   OnDestroy            once; its subscriptions end by themselves
//
// While it is hidden its scene object is inactive: no frame hooks, and its routines have ended.
class FairyUIBase : public Component {
 public:
  Ref<ui::Panel> mainUI;
  std::shared_ptr<ActionItemBase> actionItemBase;  // of the present show; none after a hide

  void OnCreate() final;
  virtual void OnInit() {}
  virtual void OnAddEvent() {}
  // Sets the texts and, if the window was not up, keeps touches off for half a second. Most overrides call it first.
  virtual void DoShowAnimation();
  // Makes the window invisible. An override calls it at once, or at the end of its own transition.
  virtual void DoHideAnimation();
  virtual void OnLanguageChange() {}

  // What is missing is logged, tests false and does nothing.
  template <class T = ui::Panel>
  T& GetChild(std::string_view path) const {
    return mainUI->Child<T>(path);
  }
  ui::Controller& GetController(std::string_view name) const { return mainUI->GetController(name); }
  ui::Transition& GetTransition(std::string_view name) const { return mainUI->GetTransition(name); }
  void ShowTranstion(std::string_view name, TimeBase clock) const;

  // The record of the present show; none if there is none of that class.
  template <class Record>
  std::shared_ptr<Record> Argument() const {
    return std::dynamic_pointer_cast<Record>(actionItemBase);
  }

  static std::string TranslateText(std::string_view id);
  // Digits in their compact form: "999", "12,345", "1,235K", "123M".
  static std::string NumConversion(std::string_view digits);
  static std::string NumConversion(int number) { return NumConversion(std::to_string(number)); }
  static void PlaySound(UISound sound);
  // A floating message over this window; the text is shown as it is.
  void ShowTip(std::string_view text) const;

  static void ShowPanel(PanelName::Id other, std::shared_ptr<ActionItemBase> record = nullptr);
  static void HidePanel(PanelName::Id other);
  void HideCurPanel() const { HidePanel(panel); }
  void DestoryCurPanel() const;
  // The end of a dialog: the sound, its transition "close", and then it is destroyed.
  void Dismiss(UISound sound = UISound::Cancel) const;

 private:
  friend class FairyUIManager;

  // The show step, and the texts of a first show that has passed over the base's.
  void RunShow();

  PanelName::Id panel{};
  Ref<ui::Object> blocker;
  bool isOpen = false;
  bool hasTexts = false;
};
