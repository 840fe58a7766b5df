#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

class Camera;
class CameraBase;
class KillFlight;
class KillVictim;
class Light;
class Renderer;
class NpcController;
class PostEffect_BSC;
class PostEffect_Bokeh;
class PostEffect_RadialBlur;
struct KillFilm;

// How the kill camera's picture is composed: in the background the blurred world, before it the victim with what is
// his, as sharp as he is lit, and over all the bullet.
class KillPicture {
 public:
  // Prepares it, so that no shader is compiled during the flight.
  explicit KillPicture(CameraBase& camera);

  // The victim has a layer of his own by now. What hides him is put aside.
  void Begin(const KillFilm& film, const KillVictim& victim, const KillFlight& flight);
  void FilmFlight();
  // `back` goes from 0 to 1 until all is as usual, and then `settled` as the background clears. He who has a last
  // shot is focused by that.
  void Film(float progress, float back, float settled, bool hasLastShot);
  // After that, in a picture of what comes of the shot: it is far from the victim, on whom the lens is focused.
  void Sharpen();
  // The victim is back among the things of the world, which may hide him.
  void End();

 private:
  struct Belonging {
    Ref<SceneObject> thing;
    int usualLayer = 0;
  };

  // Of who is struck for what comes of it.
  void TakeBodyOf(const NpcController& somebody);
  void FindBlinds();
  void ChooseCompany();
  void ChooseBelongings();
  void TakeAway(const SceneObject& thing);
  void ClearTheWay() const;
  bool IsBehindParapet() const;
  bool HidesCloseUp(const SceneObject& thing) const;
  void PutAsideBelongings();
  void ShowBlinds(bool shown) const;
  void RaiseBlinds() const;
  void SetCloseUp(bool on);
  void StreakAlongFlight();
  void FocusOnVictim(float back);
  struct Depths {
    float nearest;  // metres
    float farthest;
  };
  // Of all that is to be sharp about him, whose middle is so far away.
  Depths DepthsOfVictim(float middle) const;
  void RippleAir();

  CameraBase& base;
  Camera& camera;
  Ref<Camera> cameraFocus;   // draws him sharply into the blurred world, and his shadow
  Ref<Camera> cameraAssist;  // draws the bullet, and in the close-up him too, over all
  Ref<Light> keyLight;       // and lifts them out of the dark
  Ref<PostEffect_RadialBlur> radialBlur;
  Ref<PostEffect_BSC> bsc;
  Ref<PostEffect_Bokeh> lens;

  const KillFilm* film = nullptr;
  const KillVictim* victim = nullptr;
  const KillFlight* flight = nullptr;
  bool isCloseUp = false;                   // he is drawn over the blurred world
  bool isBehindParapet = false;             // which hides his legs there, too
  std::vector<Belonging> belongings;        // and these with him
  std::vector<Ref<Renderer>> blinds;        // but not these, which would hide him
  std::vector<Ref<NpcController>> company;  // he, and who stands right beside him
};
