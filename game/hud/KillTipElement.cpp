/*
 * Turns the way someone died into the icon address and text id of a feed entry. A bullet is told
 * apart by where it hit. The other ways that have an entry ignore the hit position and bring a
 * picture without a text.
 */
#include "game/hud/KillTipElement.h"

namespace {

// Head and hips have a picture besides the text. The limbs have a text alone, and whatever isn't
// listed counts as the torso.
KillTipElement OfBullet(HitPos hitPos) {
  switch (hitPos) {
    case HitPos::Head: return {"ui://itrw55czlfm01si4pei", "HeadShoot_key"};
    case HitPos::Hips: return {"ui://itrw55czu43n1si4odu", "kill_key"};
    case HitPos::LeftArm: return {"", "kill_keylarm"};
    case HitPos::RightArm: return {"", "kill_keyrarm"};
    case HitPos::LeftLeg: return {"", "kill_keylleg"};
    case HitPos::RightLeg: return {"", "kill_keyrleg"};
    default: return {"", "kill_keytorso"};
  }
}

}  // namespace

std::optional<KillTipElement> KillTipElement::Of(HitType hitType, HitPos hitPos) {
  switch (hitType) {
    case HitType::Bullet: return OfBullet(hitPos);
    case HitType::Collide: return KillTipElement{"ui://itrw55czlfm01si4peg", ""};
    case HitType::Electric: return KillTipElement{"ui://itrw55czlfm01si4pem", ""};
    case HitType::Bomb: return KillTipElement{"ui://itrw55czlfm01si4ped", ""};
    case HitType::Drop: return KillTipElement{"ui://itrw55czlfm01si4peh", ""};
    // A rocket shares the picture of `BulletSpread`.
    case HitType::RPG:
    case HitType::BulletSpread: return KillTipElement{"ui://itrw55czlfm01si4pel", ""};
    case HitType::Gas: return KillTipElement{"ui://itrw55czlfm01si4pek", ""};
    default: return std::nullopt;
  }
}
