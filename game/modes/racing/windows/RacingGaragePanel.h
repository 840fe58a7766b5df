#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/core/EntryFee.h"
#include "game/ui/FairyUIBase.h"

struct RacingCarEntity;
struct RacingEntity;

// The garage: cars to look at, buy, upgrade and choose, and the start of every race.
class RacingGaragePanel : public FairyUIBase {
 public:
  void OnInit() override;
  void DoShowAnimation() override;
  void OnLanguageChange() override;

 private:
  // Binds a button that does nothing once a race is being loaded.
  void Bind(std::string_view button, std::function<void()> action);

  void Browse(const RacingCarEntity* next);
  void PresentCar();
  void NameDriven();
  void RenderStat(int index, ui::Panel& bar);
  void Buy();
  void Select();
  void CelebrateDeal();

  void RenderTrack(int index, ui::Panel& card);
  void Say(std::string_view textId) const;
  void ChooseTrack(const RacingEntity& chosen);
  // With the car on show, if it is owned.
  void StartRace(const std::string& trackId, EntryFee fee);

  const RacingCarEntity* car = nullptr;  // the one on show
  std::vector<const RacingEntity*> tracks;
  const RacingEntity* track = nullptr;  // the one that "btn_start" starts
};
