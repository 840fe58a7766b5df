/*
 * Paints a card's face and turns the card over by rotating face and back together. No flag tells
 * which side is up: the visibility of the face is the state, which TurnInTween writes and IsFaceUp
 * reads.
 */
#include "game/results/cards/CardView.h"

#include "engine/tween/Tweener.h"
#include "engine/ui/Ui.h"

bool CardView::IsFaceUp() const { return button->Child("lable_info").Visible(); }

void CardView::Paint(const CardEntity& card, const Face& face) const {
  ui::Label& front = button->Child<ui::Label>("lable_info");
  front.GetController("quality").SetPage(static_cast<int>(card.quality));
  const bool isGun = dynamic_cast<const WeaponTrial*>(&card) != nullptr;
  const bool isSign = dynamic_cast<const FightAddition*>(&card) != nullptr;
  ui::Controller& picture = front.GetController("picture");
  picture.SetPage(picture.FindPage(isGun ? "gun" : isSign ? "sign" : "goods"));
  front.SetIcon(face.frame);
  front.SetTitle(face.description);
  front.Child<ui::Loader>("gloader_item").SetUrl(face.picture);
  front.Child<ui::Text>("text_num").SetText(face.value);
}

Tween CardView::TurnOver(float seconds) {
  // The direction is fixed before the turn starts. Asked at each step, IsFaceUp would change its
  // answer halfway and send the card back.
  const auto step = [this, toFace = !IsFaceUp()](float degrees) { TurnInTween(degrees, toFace); };
  turn = Tweens().Value(*button, 0.0f, kHalfTurn, seconds, step);
  return turn.SetEase(Ease::OutQuad).SetClock(TimeBase::Real);
}

void CardView::TurnInTween(float degrees, bool toFace) const {
  ui::Object& front = button->Child("lable_info");
  ui::Object& back = button->Child("glable_bg");
  ui::Object& coming = toFace ? front : back;
  ui::Object& going = toFace ? back : front;
  going.SetRotationY(degrees);
  // The coming side runs from -180 to 0 while the going one runs from 0 to 180. At 60 degrees the
  // old side still shows, at 60; at 120 the new one shows, at -60. They change places just past
  // 90, edge on.
  coming.SetRotationY(degrees - kHalfTurn);
  going.SetVisible(degrees <= kHalfTurn / 2);
  coming.SetVisible(degrees > kHalfTurn / 2);
}
