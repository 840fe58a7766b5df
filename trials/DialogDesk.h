#pragma once

#include "engine/scene/Component.h"
#include "game/ui/PanelName.h"

namespace ui {
class Panel;
}

// A board of buttons that opens each of the shared dialogs as the game would, and counts their answers.
class DialogDesk : public Component {
 public:
  void OnStart() override;
  void OnDestroy() override;

 private:
  void NoteAnswer();
  void AskForLanguage(int index);
  Routine Load(PanelName::Id screen);

  Ref<ui::Panel> board;
  int answers = 0;
};
