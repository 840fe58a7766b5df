/*
 * Stages the figures of a duel, a podium, a team row or a lobby card. ShowOne dresses, dyes, arms
 * and lights a figure and sets its face; Act then gives it a clip and a turn that suit its side,
 * and Film, where it is called, frames it. All of these reach the lights and the camera through
 * StageOf, so they depend on the figure hanging two levels below its stage. Stances come from a
 * hash of the nickname or from the place in a row, never from chance, so a figure keeps its stance
 * when it is shown again.
 */
#include "game/modes/pvp/results/Duellists.h"

#include <cmath>
#include <functional>
#include <iterator>
#include <span>

#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/storage/ResourceCache.h"
#include "engine/ui/Ui.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/modes/pvp/PvpRecords.h"
#include "game/modes/pvp/match/PvpVirtualPlayerEquipCtrl.h"
#include "game/npc/Face.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/modes/PvpMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/pieces/ModelView.h"

namespace {

constexpr size_t kPlacesOnPodium = 3;

// What somebody is like before a fight, in a stance of `content/art/people/duels.glb`.
struct Bearing {
  std::string_view stance;
  Face::Look look;
};
// The first one's rifle would cross the face of who looks to the left.
constexpr Bearing kBearings[] = {
    {"across", {.wide = 0.25f, .smile = 0.2f, .brows = -0.45f, .squint = 0.45f, .skew = 0.5f}},
    {"low", {.wide = 0.2f, .smile = -0.35f, .brows = -1, .squint = 0.6f, .sneer = 0.3f}},
    {"level", {.smile = 0.5f, .brows = -0.15f, .lids = 0.1f, .squint = 0.6f, .skew = -0.4f}},
    {"steep", {.wide = -0.1f, .smile = 0.25f, .brows = 0.2f, .lids = 0.1f, .squint = 0.2f, .cock = 1}},
    {"upright", {.wide = 0.2f, .smile = 0.45f, .lids = 0.1f, .squint = 0.4f, .skew = 0.5f, .cock = 0.8f}}};

constexpr size_t kFirstOfRow = 2;  // from this one on, no rifle crosses a neighbour's face

constexpr Face::Look kPleased{.wide = 0.5f, .smile = 0.75f, .brows = 0.25f, .lids = 0.2f, .squint = 0.5f};
constexpr Face::Look kTakesIt{.wide = 0.1f, .smile = 0.15f, .lids = 0.1f, .worry = 0.5f, .squint = 0.2f, .skew = 0.6f};
constexpr std::string_view kVictors[] = {"victor_fist", "victor_salute", "victor_thumb"};
// The first in the middle, the others to his left and right in the picture: no rifle is before a neighbour's face.
constexpr std::string_view kOnPodium[][kPlacesOnPodium] = {{"victor_low", "victor_salute", "victor_fist"},
                                                           {"victor_low", "victor_salute", "victor_low"}};
constexpr std::string_view kBeaten[] = {"beaten_neck", "beaten_salute", "beaten_heart"};

// In metres above the ground, and how far those turn to each other who look each other in the eye.
struct Frame {
  float lowest;
  float highest;
};
constexpr Frame kPoster{0.78f, 2.02f};
constexpr Frame kBust{1.16f, 2.02f};
constexpr float kTowardsRival = 13;  // degrees, from the way in which the stage turns every figure
constexpr float kStageTurn = 15;

constexpr float kSecondsOfStance = 6;
// ShowBeforeFight divides this by the length of the stance, so a figure starts 2 / 6, or a third,
// of the way through its clip.
constexpr float kSecondsKnown = 2;  // of them, between two rounds

// The same name gives the same number for as long as the program runs; the standard does not
// promise it from one run to the next, so it must not be stored.
size_t LotOf(const PvpPlayerRecord& record) { return std::hash<std::string>()(record.player.nickname); }

EqimentPlayerCtrl& Dressed(FigureView& view, const PvpPlayerRecord& record) {
  if (!record.isSelf) {
    const std::string& name = record.player.nickname;
    // FigureOf must know this name, for its result is used without a test. The height scales only
    // the animated body, not the object above it that Act turns.
    EqimentPlayerCtrl& figure = view.Show(*PvpVirtualPlayerEquipCtrl::FigureOf(name));
    figure.PlayerAni->Object().SetLocalScale(Vec3::One * PvpMgr::Instance().DuellistOf(name).height);
    return figure;
  }
  const EquipmentList suit = EquipmentManager::Instance().GetCurEquipmentEntityList();
  // The head is a temporary that lives until Show returns, hence the call within the argument.
  return view.Show(suit, PvpVirtualPlayerEquipCtrl::OwnHead(suit).get());
}

// Figure, parent, stage: another level in between would make the searches for "Key", "Rim" and the
// camera start from the wrong object.
SceneObject& StageOf(const EqimentPlayerCtrl& figure) { return *figure.Object().Parent()->Parent(); }

// Each has his rival beside him: the player's side stands on the left.
void Act(EqimentPlayerCtrl& figure, PvpCamp camp, std::string_view clip, float from = 0) {
  const bool isOwn = camp == PvpCamp::Allied;
  Animator& body = *figure.PlayerAni;
  body.controller = AnimatorController::ForClips(Resources().Load<ClipSet>("art/people/duels.glb"));
  // The side is part of the clip's name, as in "meets_low_left", so each stance needs a clip for
  // both sides.
  body.Play(Format("{0}_{1}", clip, isOwn ? "left" : "right"), from);
  // The yaws are -13 and 43 degrees, each 28 away from the stage's own 15, so the two figures
  // mirror each other.
  figure.Object().SetLocalAngles({0, isOwn ? -kTowardsRival : 2 * kStageTurn + kTowardsRival, 0});
}

// A warm light from between the two shapes the face, and one in his side's colour draws his outline.
void Illuminate(const EqimentPlayerCtrl& figure, PvpCamp camp) {
  constexpr Color kRims[] = {{0.25f, 0.55f, 1, 1}, {1, 0.22f, 0.16f, 1}};
  const bool isOwn = camp == PvpCamp::Allied;
  // Flips both lights: for the player's side the key stands at x 2.4 and the rim at -1.5, for the
  // other side at -2.4 and 1.5. The key is on the camera's side of the figure, the rim behind it.
  const float inwards = isOwn ? 1.0f : -1.0f;
  SceneObject& key = *StageOf(figure).Child("Key");
  key.SetLocalPosition({2.4f * inwards, 2.3f, -2});
  key.Find<Light>()->intensity = 1;
  SceneObject& rim = *StageOf(figure).Child("Rim");
  rim.SetLocalPosition({-1.5f * inwards, 2.5f, 3.2f});
  rim.Find<Light>()->color = kRims[isOwn ? 0 : 1];
  rim.Find<Light>()->intensity = 4;
}

// Seen a little from below.
void Film(const EqimentPlayerCtrl& figure, Frame frame) {
  constexpr float kEye = 1.2f;
  constexpr float kMetres = 5;
  Camera& camera = *StageOf(figure).FindBelow<Camera>();
  const float middle = (frame.lowest + frame.highest) / 2;
  camera.Object().SetLocalPosition({0, kEye, -kMetres});
  camera.Object().SetLocalAngles({-Degrees(std::atan((middle - kEye) / kMetres)), 0, 0});
  // Half the height of the frame over the distance gives half the angle. For kPoster that is 0.62
  // over 5, so about 14 degrees in all, with the camera tilted up by about 2 towards the middle at
  // 1.4.
  camera.fieldOfView = 2 * Degrees(std::atan((frame.highest - frame.lowest) / 2 / kMetres));
}

EqimentPlayerCtrl& ShowOne(ui::Image& image, const PvpPlayerRecord& record, const Face::Look& look) {
  EqimentPlayerCtrl& figure = Dressed(FigureView::Of(image), record);
  PvpVirtualPlayerEquipCtrl::DyeFigure(figure.Object(), record.camp, record.player.nickname);
  figure.EquipWeapon(record.player.weapon);
  // A figure may already have a face from an earlier showing, and a second one must not be added.
  Face& face = figure.PlayerAni->Object().FindOrAdd<Face>();
  face.whose = record.player.nickname;
  face.atEase = look;
  face.watched = &StageOf(figure).FindBelow<Camera>()->Object();
  face.attention = 0.6f;
  Illuminate(figure, record.camp);
  return figure;
}

EqimentPlayerCtrl& ShowBeforeFight(ui::Image& image, const PvpPlayerRecord& record, size_t stance, float from) {
  // The other side skips the first bearing, whose rifle would cross a face turned to the left. The
  // stance is therefore an index into five bearings for the player's side but into four for his
  // rivals.
  const auto ways = std::span(kBearings).subspan(record.camp == PvpCamp::Allied ? 0 : 1);
  const Bearing& bearing = ways[stance % ways.size()];
  EqimentPlayerCtrl& figure = ShowOne(image, record, bearing.look);
  Act(figure, record.camp, Format("meets_{0}", bearing.stance), from / kSecondsOfStance);
  return figure;
}

void ShowAfterFight(ui::Image& image, const PvpPlayerRecord& record, bool hasWon) {
  EqimentPlayerCtrl& figure = ShowOne(image, record, hasWon ? kPleased : kTakesIt);
  const std::span<const std::string_view> ways = hasWon ? kVictors : kBeaten;
  // The lot keeps one person to one gesture, however often the result is shown.
  Act(figure, record.camp, ways[LotOf(record) % ways.size()]);
  Film(figure, kBust);
}

}  // namespace

void Duellists::ShowPodium(ui::Panel& window, const std::vector<PvpPlayerRecord>& winners) {
  // Fewer than three winners leave the other images untouched. The order of the list is the order
  // of the places.
  for (size_t place = 0; place < std::min(winners.size(), kPlacesOnPodium); ++place) {
    const PvpPlayerRecord& winner = winners[place];
    EqimentPlayerCtrl& figure = ShowOne(window.Child<ui::Image>(Format("img_{0}", place + 1)), winner, kPleased);
    Act(figure, winner.camp, kOnPodium[winner.camp == PvpCamp::Allied ? 0 : 1][place]);
  }
}

void Duellists::Show(ui::Panel& window, const PvpStandings& standings, std::optional<PvpCamp> winner) {
  const bool isSolo = standings.allied.size() == 1 && standings.enemy.size() == 1;
  // Set before the return, since a team match needs the page switched too.
  window.GetController("kind").SetPage(isSolo);
  if (!isSolo) return;
  // No kills yet means the first round, in which the stance plays from its start; later rounds
  // skip the part already seen.
  const bool isFirst = standings.Kills(PvpCamp::Allied) + standings.Kills(PvpCamp::Enemy) == 0;
  const auto show = [&](std::string_view name, const PvpPlayerRecord& record, size_t stance) {
    auto& image = window.Child<ui::Image>(name);
    if (winner) return ShowAfterFight(image, record, record.camp == *winner);
    Film(ShowBeforeFight(image, record, stance, isFirst ? 0 : kSecondsKnown), kPoster);
  };
  const PvpPlayerRecord& rival = standings.enemy.front();
  const size_t lot = LotOf(rival);
  const size_t others = std::size(kBearings) - 1;
  // The rival stands in bearing 1 + lot % 4. This is that index plus 1 to 4, and taken modulo 5 it
  // cannot come back to the same one. With a lot of 6 the rival gets 3, "steep", and the player (2
  // + 2 + 1) % 5 = 0, "across".
  show("img_own", standings.allied.front(), lot % others + 2 + lot / others % others);  // never his rival's
  show("img_other", rival, lot);
}

void Duellists::ShowMember(ui::Image& image, const PvpPlayerRecord& record, size_t place) {
  // Stances differ for up to five on the player's side and up to four on the other; after that
  // they repeat.
  ShowBeforeFight(image, record, kFirstOfRow + place, 0);
}

void Duellists::ShowFoes(ui::Panel& card, PvpMode mode) {
  constexpr int kOnCard[] = {2, 4};
  constexpr int kStride = 7;  // through the list of all
  const std::vector<Duellist>& known = PvpMgr::Instance().duellists;
  for (int place = 0; place < kOnCard[static_cast<int>(mode)]; ++place) {
    // The score shifts the choice, so other faces appear as it changes, and the mode's offset
    // keeps the cards on different entries: steps 0 and 1 for the first mode, 2 to 5 for the
    // second. The list must not be empty, as its size is the divisor.
    const Duellist& one =
        known[(PvpMgr::GetScore(mode) + (place + kOnCard[0] * static_cast<int>(mode)) * kStride) % known.size()];
    const bool isSelf = place == 0;
    const PvpPlayerRecord record{
        .player = {.nickname = isSelf ? "" : std::string(SplitViews(one.names, ',').front()),
                   .weapon = isSelf ? WeaponManager::Instance().curWeaponID : PvpMgr::kStandInWeapon},
        .camp = place % 2 == 0 ? PvpCamp::Allied : PvpCamp::Enemy,
        .isSelf = isSelf};
    auto& image = card.Child<ui::Image>(Format("img_{0}", place + 1));
    EqimentPlayerCtrl& figure = ShowBeforeFight(image, record, kFirstOfRow + place, kSecondsKnown);
    Film(figure, kPoster);
    // The still has to come last, once the figure is posed and the camera framed.
    ModelView::Of(image).FilmStill(*StageOf(figure).FindBelow<Camera>());
  }
}
