#pragma once

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/TSingleton.h"
#include "game/core/LoadRequest.h"

class CameraPreview;
class District;
class PlayerNv;

// The stage behind the menus: the firm's loft, with the lead whom the player plays in front and the others at their
// places in the room.
class PreviewMgr : public TSingleton<PreviewMgr> {
 public:
  inline static Event<bool> PausePreviews;
  inline static Event<const std::string&> PlayerRoleSelected;

  Ref<CameraPreview> curPreviewCamera;

  void OnCreate() override;

  // Loads the stage in place of the present scene, unless it stands, and starts the menus' music.
  LoadRequest LoadPreviewsAsync();
  // The four steps of that load, to be awaited in their order: scene, weather, camera and people.
  std::vector<Routine> LoadSteps();
  // A mission has taken the stage's place.
  void HandlePreviewsClose();
  // While a window covers the stage, it stands still and is not drawn.
  static void HandlePreviewsPause(bool paused) { PausePreviews(paused); }

  // That lead walks to the front, and the one who stood there walks back.
  void SelectPlayerRole(const std::string& roleId);
  // The lead who is in front or on his way there; null without a stage.
  PlayerNv* GetCurPlayerNv() const;
  // Puts all at their places at once, with the player's own lead in front.
  void ResetRoleState();
  // For a player who has yet to begin: only that lead is there, with the firm behind him, and waits to be called
  // forward.
  void Introduce(const std::string& roleId);
  // The head of the first lead; null without a stage.
  SceneObject* GetGuidTransform() const;

 private:
  Routine LoadPreviews();
  Routine LoadPreviewSceneAsync();
  Routine LoadPreviewLevelAsync();
  Routine LoadPreviewCameraAsync();
  Routine LoadPreviewPlayerAsync();
  void PlaceAll(const std::string& frontRoleId);
  void OnLeadChoice(bool open);
  // Tells those who aren't in front where to wait: in one row while the player chooses, else between the home screen's
  // cards.
  void AssignPlaces();
  void OnRoleUnlock();

  Ref<District> stage;
  Ref<SceneObject> weather;
  Ref<SceneObject> workbench;          // before the lead on the home screen; who chooses a lead sees them whole
  Ref<SceneObject> firm;               // receives a new player
  std::vector<Ref<PlayerNv>> players;  // in the table's order
  bool isChoosing = false;
};
