// Lets the body fall: weight, blows and what is left in its muscles do the rest.
import loadMujoco from '@mujoco/mujoco';

import {Balance} from './balance.mjs';
import {about, add, arm, BODY, cross, inv, model, mul, rad, turned} from './body.mjs';

const RATE = 30;    // frames a second
const STEP = .002;  // seconds
const MOST = 200;   // newton metres of any joint

const mj = await loadMujoco();
const m = mj.MjModel.from_xml_string(model(STEP));
const d = new mj.MjData(m);
// Each look at them costs as much as a step.
const {qpos, qvel, qfrc_applied, xfrc_applied, cvel, xipos, xpos, xquat, geom_xpos, geom_xmat} = d;
const sizes = m.geom_size, shapes = m.ngeom;
const [BODY_KIND, JOINT_KIND] = [1, 3];
const bodyOf = Object.fromEntries(BODY.map(b => [b.name, mj.mj_name2id(m, BODY_KIND, b.name)]));

const GROUPS = {
  left_leg: /left_.*(leg|foot|toes)/,
  right_leg: /right_.*(leg|foot|toes)/,
  arms: /arm|hand/,
  neck: /neck|head/,
  trunk: /spine|chest/
};
const joints = BODY.flatMap(b => (b.ball ? [b.name] : (b.joints ?? []).map(j => `${b.name}_${j.name}`)).map(name => {
  const id = mj.mj_name2id(m, JOINT_KIND, name);
  const group = Object.keys(GROUPS).find(g => GROUPS[g].test(b.name));
  return {name, group, pos: m.jnt_qposadr[id], dof: m.jnt_dofadr[id], reference: b.reference};
}));

const STANDING = {
  left_upper_leg_hip: 3,
  left_upper_leg_spread: 3,
  left_upper_leg_turnout: 8,
  left_lower_leg_knee: 7,
  left_foot_ankle: -4,
  right_upper_leg_hip: 5,
  right_upper_leg_spread: 4,
  right_upper_leg_turnout: 12,
  right_lower_leg_knee: 9,
  right_foot_ankle: -4,
  left_upper_arm: arm(1, 2, 7),
  left_lower_arm_elbow: 16,
  left_lower_arm_forearm: 20,
  left_hand_wrist: 11,
  right_upper_arm: arm(-1, 4, 8),
  right_lower_arm_elbow: 18,
  right_lower_arm_forearm: -20,
  right_hand_wrist: 11,
  spine_bend: 2,
  chest_bend: 3,
  neck_bend: 2,
};

const vector = (all, i) => [all[3 * i], all[3 * i + 1], all[3 * i + 2]];
const quaternion = (all, at) => [all[at], all[at + 1], all[at + 2], all[at + 3]];

// Straight lines between [second, value].
export function at(points, t) {
  const next = points.findIndex(p => t <= p[0]);
  if (next < 0) return points.at(-1)[1];
  if (next == 0) return points[0][1];
  const [[a, x], [b, y]] = [points[next - 1], points[next]];
  return x + (y - x) * (t - a) / (b - a);
}

function stand() {
  mj.mj_resetData(m, d);
  for (const j of joints) {
    const value = STANDING[j.name] ?? 0;
    if (j.reference)
      mul(inv(j.reference), value).forEach((x, i) => qpos[j.pos + i] = x);
    else
      qpos[j.pos] = rad(value);
  }
  [0, .01, 1, ...about([1, 0, 0], 1)].forEach((x, i) => qpos[i] = x);
  mj.mj_forward(m, d);
  const lowest = Math.min(...capsules().map(c => Math.min(c[2], c[5]) - c[6]));
  qpos[2] -= lowest;
  mj.mj_forward(m, d);
}

// tone: newton metres for each radian that a joint, or one of its group, is away from its goal. As long as he keeps his
// balance, that moves the legs.
function pull({tone, goal}, t, legs, balanced) {
  for (const j of joints) {
    const strength = at(tone[j.name] ?? tone[j.group], t);
    const wanted = goal[j.name];
    if (j.reference) {
      const now = mul(j.reference, quaternion(qpos, j.pos));
      const left = mul(inv(now), wanted ? wanted(t) : STANDING[j.name]);
      for (let a = 0; a < 3; ++a) qfrc_applied[j.dof + a] = 2 * left[a + 1] * Math.sign(left[0]) * strength;
    } else {
      const left = rad(wanted ? at(wanted, t) : STANDING[j.name] ?? 0) - qpos[j.pos];
      const steps = j.name in legs ? balanced : 0;
      const steered = steps && 1500 * (rad(legs[j.name]) - qpos[j.pos]) - (/foot/.test(j.name) ? 1 : 25) * qvel[j.dof];
      qfrc_applied[j.dof] = Math.max(-MOST, Math.min(MOST, strength * left)) * (1 - steps) +
          Math.max(-3 * MOST, Math.min(3 * MOST, steered)) * steps;
    }
  }
}

// blow: an impulse in newton seconds at a point of a bone, told as it lies at rest, from `at` on for so many seconds.
function strike(blow) {
  const b = bodyOf[blow.bone];
  const force = blow.impulse.map(x => x / blow.for);
  const point = add(vector(xpos, b), turned(quaternion(xquat, 4 * b), blow.point));
  [...force, ...cross(add(point, vector(xipos, b), -1), force)].forEach((x, i) => xfrc_applied[6 * b + i] += x);
}

const capsules = () => Array.from({length: shapes - 1}, (_, i) => {
  const g = i + 1, half = sizes[3 * g + 1], centre = vector(geom_xpos, g),
        way = [2, 5, 8].map(a => geom_xmat[9 * g + a]);
  return [...add(centre, way, -half), ...add(centre, way, half), sizes[3 * g]];
});

function frame() {
  const turns = {}, places = {};
  for (const {name, parent} of BODY) {
    const turn = quaternion(xquat, 4 * bodyOf[name]);
    turns[name] = parent ? mul(inv(quaternion(xquat, 4 * bodyOf[parent])), turn) : turn;
    places[name] = vector(xpos, bodyOf[name]);
  }
  return {turns, places, capsules: capsules(), unrest: Math.hypot(...qvel)};
}

const ankles = () => ({left_: vector(xpos, bodyOf.left_foot), right_: vector(xpos, bodyOf.right_foot)});

// d.cvel turns about the whole body's middle, so only its first half is the bone's own.
function motion(bone) {
  const b = bodyOf[bone];
  return {place: vector(xpos, b), turn: quaternion(xquat, 4 * b), speed: vector(qvel, 0), spin: vector(cvel, 2 * b)};
}

function keepBalance(balance, t) {
  const hips = motion('hips'), chest = motion('chest');
  const push =
      (bone, force, torque) => [...force, ...torque].forEach((x, i) => xfrc_applied[6 * bodyOf[bone] + i] += x);
  push('hips', balance.bear(t, hips, chest.place), balance.right(t, hips));
  push('chest', [0, 0, 0], balance.right(t, chest));
  return balance.legs(t, hips, ankles());
}

export function simulate(fall) {
  stand();
  const frames = [], balance = new Balance(fall.balance, vector(xpos, bodyOf.hips), ankles());
  for (let step = 0; frames.length <= fall.seconds * RATE; ++step) {
    const t = step * STEP;
    if (t * RATE >= frames.length - 1e-6) frames.push(frame());
    xfrc_applied.fill(0);
    pull(fall, t, keepBalance(balance, t), balance.share(t));
    for (const blow of fall.blows)
      if (t >= blow.at && t < blow.at + blow.for) strike(blow);
    mj.mj_step(m, d);
  }
  return frames;
}
