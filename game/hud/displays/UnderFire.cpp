/*
 * Puts health bars, wound effect and hit marks on its own scene object, and registers the marks
 * with CombatMarks between Show and Hide.
 */
#include "game/hud/displays/UnderFire.h"

#include "engine/ui/Ui.h"
#include "game/hud/HitScreenEffect.h"
#include "game/hud/displays/CombatMarks.h"
#include "game/hud/displays/PlayerBars.h"

void UnderFire::Init(ui::Panel& window) {
  bars = &Object().Add<PlayerBars>();
  bars->Init(window.Child("com_bars"));
  wounds = &Object().Add<HitScreenEffect>();
  wounds->Init(window.Child("wounds"), window.GetTransition("trans_injured"));
  marks = &Object().Add<CombatMarks>();
  marks->Init(window.Child("markers"), window.Child("markers"));
}

void UnderFire::Show() {
  CombatMarks::SetOpen(marks);
  bars->Show();
  wounds->Show();
}

void UnderFire::Hide() {
  // Old marks go before the registration does, so none are left over for the next show.
  marks->Clear();
  CombatMarks::SetOpen(nullptr);
}
