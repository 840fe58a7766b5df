#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/Scheduler.h"
#include "game/ui/FontType.h"

namespace ui {
class Graph;
class Object;
class Panel;
class Text;
}  // namespace ui

// The folders of pictures that windows load by path.
NAMED_ENUM(PhotoPath, NpcPhoto, Flag, PanelBG, GunImage, NewShopImage);

// The part of FairyUIManager that all windows use to present things: texts, their reveals, pictures' paths, positions.
class WindowTexts {
 public:
  // In the player's language, or in English while it is not translated; "&" becomes a line break. An id that the table
  // lacks is reported and shown as it is.
  static std::string GetLanguageStr(std::string_view id);
  // The text that the markup shows.
  static std::string GetTextValue(std::string_view markup);
  // A message that rises over the panel and fades, in real time. It may hold markup.
  static void UPController(ui::Panel& panel, std::string_view text);
  // ChangeTextFont acts only while the game is in English.
  static void ChangeTextFont(ui::Text& field, FontType font);
  static void ChangeTextRichFont(ui::Text& field, FontType font);

  // ---- Reveals, character by character. Each ends with its field.

  // Behind a few random characters, in game time. Stop ends the one that was started last.
  void SetTextMessyTest(ui::Text& field, const std::string& text);
  void StopTextMessyTest() { TextMessyCoroutine.Stop(); }
  // The same for the texts that several fields hold, side by side.
  void SetFightDescMessy(std::span<const Ref<ui::Text>> fields);
  void StopFightDescMessy() { FightShowCoroutine.Stop(); }
  static std::string GetAddMessy(int count);
  // Like a typewriter, in real time; a field that reads markup gets the text at once.
  static void ShowDotext(const std::string& text, float seconds, ui::Text& field);

  // ---- Paths of pictures

  static std::string GetPanelBGPhotoPath(PhotoPath folder, std::string_view name);
  static std::string GetFlagPhotoPath(PhotoPath folder, std::string_view name) {
    return GetPanelBGPhotoPath(folder, name);
  }
  static std::string GetWeaponURl(std::string_view name) { return GetPanelBGPhotoPath(PhotoPath::GunImage, name); }
  // A package url stays as it is.
  static std::string GetNewShopImageUrl(std::string_view name);

  // ---- Effects and positions

  // Puts the effect of that row into the graph, in place of the one that it holds.
  static void CreateUIEffectByEffectId(std::string_view id, ui::Graph& graph);
  // The scale at which an effect that is made for 1280 x 720 fills the component.
  static Vec2 GetEffectSize(ui::Object& component);
  // Where the object's origin, or a point of the root, lies from the panel's position.
  static Vec2 GetOBJUIpos(ui::Object& object, ui::Object& panel);
  static Vec2 GetUIpos(Vec2 rootPosition, ui::Object& panel);

  // ---- The tip that a new chapter is open: Set notes that it is due, Get shows it if so.

  static void SetNewChapterTip();
  static void GetNewChapterTip();

 private:
  RoutineHandle TextMessyCoroutine;
  RoutineHandle FightShowCoroutine;
};
