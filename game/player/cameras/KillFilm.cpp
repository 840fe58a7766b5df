/*
 * Picks the film for a kill by scoring each template's film on range, victim, recent use and
 * X-ray, then letting the mission number choose among those that tie for the highest score.
 */
#include "game/player/cameras/KillFilm.h"

#include <algorithm>
#include <vector>

#include "engine/animation/Animator.h"
#include "game/npc/NpcController.h"
#include "game/npc/Slump.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/cameras/Vantage.h"

namespace {

bool IsStar(StarOfFilm kind, const NpcController* person, Vec3 shot) {
  constexpr float kRuns = 1.6f;  // metres a second
  constexpr float kBackTurned = 0.5f;
  // A thing neither runs, sits nor looks, so only films for anyone suit it.
  if (!person) return kind == StarOfFilm::Anyone;
  switch (kind) {
    case StarOfFilm::Anyone: return true;
    case StarOfFilm::Runner: return person->CurMoveSpeed() > kRuns && IsUpright(*person->animator);
    case StarOfFilm::Sitter: return IsDown(*person->animator);
    // Positive when he looks the way the shot flies, so away from the shooter.
    case StarOfFilm::Unaware: return Dot(Vantage::GazeOf(*person), Normalize(Flat(shot))) > kBackTurned;
  }
  return false;
}

}  // namespace

const KillFilm* KillFilm::For(const NpcController* victim, Vec3 shot, std::span<const Ref<SceneObject>> templates,
                              std::span<const std::string> recent, int mission) {
  std::vector<const KillFilm*> films;
  const float metres = Length(shot);
  // It must suit the shot; that it wasn't shown lately comes next, and then that it was made for such a victim.
  const auto worth = [&](const KillFilm& film) {
    const bool suits = metres >= film.nearest && metres < film.farthest && IsStar(film.star, victim, shot);
    // An order not found in `recent` gets its size, the highest age; the last one shown gets 0.
    const auto age = std::ranges::find(recent, film.order) - recent.begin();
    const bool lacksXRay = IsXRayDue(mission) && !film.xRay;
    // With three recent orders, a suitable unshown Runner film scores 100 + 6 + 1 = 107, and 104
    // if it lacks a due X-ray.
    return (suits ? 100 : 0) + 2 * static_cast<int>(age) + (suits && film.star != StarOfFilm::Anyone ? 1 : 0) -
           (lacksXRay ? 3 : 0);
  };
  int most = 0;
  for (const Ref<SceneObject>& one : templates) {
    const KillFilm* const film = one ? one->Find<CameraKill>() : nullptr;
    if (!film || worth(*film) < most) continue;
    // A better film drops the earlier ties; an equal one joins them.
    if (worth(*film) > most) films.clear();
    most = worth(*film);
    films.push_back(film);
  }
  return films.empty() ? nullptr : films[mission % films.size()];
}
