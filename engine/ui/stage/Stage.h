#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/base/Service.h"
#include "engine/ui/objects/Panel.h"

namespace ui {

class Markers;
class PackageRegistry;
class Style;
class TouchRouter;

// All windows of the running game: their root, their packages, the fingers on them. It needs no screen.
class Stage : public Service<Stage> {
 public:
  static constexpr int kTouchSlots = 5;
  using Translator = std::function<std::string(const std::string& id)>;

  Stage();
  ~Stage();

  Panel& Root() const { return *root; }
  PackageRegistry& Packages() const { return *packages; }
  Markers& WorldMarkers() const { return *markers; }
  const Style& GetStyle();

  // The root is at least 1280 x 720 units, and gains on the screen's longer side.
  Vec2 Size() const { return screenPixels / pixelsPerUnit; }
  Vec2 ScreenPixels() const { return screenPixels; }
  float PixelsPerUnit() const { return pixelsPerUnit; }
  void SetScreenSize(int width, int height);  // the engine passes on that of `Rendering()` in each frame
  // Screen points are pixels from the top left here.
  Vec2 ScreenToRoot(Vec2 pixel) const;
  Vec2 RootToScreen(Vec2 point) const;
  // The same for touches and projected points, whose y runs upwards.
  Vec2 TouchToRoot(Vec2 pixel) const { return ScreenToRoot({pixel.x, screenPixels.y - pixel.y}); }
  Vec2 RootToTouch(Vec2 point) const;

  // What a finger would touch at that point of the root; null: the scene.
  Object* ObjectAt(Vec2 point);
  // The id that the input gives the touch in that slot, still in the frame in which it ends; -1 for an empty slot.
  int GetTouchIDByIndex(int slot) const;
  // Whether the touch in that slot began on no object, and so belongs to the scene. False for an empty slot.
  bool IsTargetStage(int slot) const;
  // The same by the touch's id.
  bool IsSceneTouch(int touchId) const;

  // Turns the "@id" of files into texts. Without one they show their id.
  void SetTranslator(Translator newTranslator) { translator = std::move(newTranslator); }
  std::string Translate(const std::string& id) const { return translator ? translator(id) : id; }
  void Retranslate();  // after a change of language

  // The engine's calls, in the order of a frame.
  void HandleInput();
  void Advance();
  void LateUpdate();
  bool NeedsPaint() const { return needsPaint; }
  void Paint(Painter& painter);
  void FreeDisposed();

  // For its objects.
  Object& Adopt(std::unique_ptr<Object> object);
  void NoteDisposal() { anyDisposed = true; }
  void Repaint() { needsPaint = true; }
  void KeepAdvancing(Object& object) { animated.emplace_back(&object); }
  Object& StandIn(const Object& owner, std::string_view name, const std::type_info& type,
                  std::unique_ptr<Object> (*make)());
  Controller& MissingController(const Object& owner, std::string_view name);
  Transition& MissingTransition(const Object& owner, std::string_view name);

 private:
  std::shared_ptr<const Style> style;
  std::unique_ptr<PackageRegistry> packages;
  std::unique_ptr<TouchRouter> touches;
  std::unique_ptr<Markers> markers;
  Translator translator;

  std::vector<std::unique_ptr<Object>> objects;
  std::map<std::pair<std::string, std::type_index>, std::unique_ptr<Object>> standIns;  // by path and class
  Controller missingController;
  Transition missingTransition;
  Panel* root = nullptr;
  std::vector<Ref<Object>> animated;
  std::vector<Ref<Object>> advancing;  // kept for its memory

  Vec2 screenPixels;
  float pixelsPerUnit = 1;
  bool needsPaint = true;
  bool anyDisposed = false;
};

}  // namespace ui

inline ui::Stage& Ui() { return ui::Stage::Current(); }
