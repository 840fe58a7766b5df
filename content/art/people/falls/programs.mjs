// What a body does as it falls, by the kind of blow, the way in which that drives it, and a number that lots the rest.
import {add, arm} from './body.mjs';

export const WAYS = {
  front: [0, -1, 0],
  back: [0, 1, 0],
  left: [1, 0, 0],
  right: [-1, 0, 0]
};

function dice(seed) {
  let state = seed * 7919 + 17;
  return (low, high) => {
    state = (state + 0x6D2B79F5) | 0;
    let t = Math.imul(state ^ (state >>> 15), 1 | state);
    t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
    return low + (high - low) * (((t ^ (t >>> 14)) >>> 0) / 4294967296);
  };
}

// height, aside: where it strikes that bone; impulse, lift, push, spin: newton seconds along the way, upwards, of the
// whole trunk after it, about its axis; holds: seconds until his legs give way.
const KINDS = {
  head: {
    bone: 'head',
    height: [.04, .14],
    aside: .05,
    impulse: [4, 14],
    push: [25, 65],
    holds: [.02, .1],
    front: {push: [60, 105], holds: [.08, .2]}
  },  // or he would roll up on his knees
  body: {bone: 'chest', height: [-.02, .18], aside: .13, impulse: [40, 95], lift: [-12, 6], holds: [.08, .26]},
  belly: {
    bone: 'spine',
    height: [-.05, .05],
    aside: .08,
    impulse: [20, 55],
    lift: [-10, 0],
    holds: [.12, .32],
    front: {push: [45, 85]}
  },
  groin: {bone: 'hips', height: [-.05, 0], aside: .05, impulse: [15, 30], push: [35, 75], holds: [.2, .4]},
  thrown: {bone: 'chest', height: [-.02, .14], aside: .1, impulse: [120, 170], lift: [20, 55], holds: [.04, .1]},
  spun: {bone: 'chest', height: [0, .15], aside: .1, impulse: [30, 60], lift: [0, 10], holds: [.1, .2], spin: [45, 70]},
  above: {
    bone: 'chest',
    height: [.1, .2],
    aside: .08,
    impulse: [25, 50],
    lift: [-90, -50],
    push: [60, 100],
    holds: [.06, .14]
  },
};

export function program(kind, way, seed) {
  const of = {...KINDS[kind], ...KINDS[kind][way]}, drives = WAYS[way], any = dice(seed);
  const holds = any(...of.holds), whole = any(250, 500), left = any(2, 14), lies = any(.75, 1), stretches = any(4, 18);
  // Bent knees first; they stretch once he lies.
  const bends = (now, most, end) => [[0, now], [holds + .12, most], [lies - .1, most], [lies + .25, end]];
  const flung = s => {
    const [first, then] = [arm(s, any(-30, 80), any(8, 60)), arm(s, any(-15, 45), any(10, 70))];
    return t => t < .55 ? first : then;
  };
  const crouch = way == 'front' ? [0, 18] : [5, 60];  // with bent hips he would roll up instead of falling on his face
  const twist = any(-14, 14);
  const elbow = now => [[0, now], [.15, any(15, 70)], [.8, any(15, 60)]];
  const fall = {
    seconds: 1.8,
    tone: {
      legs: [
        [0, whole], [holds, whole / 2], [holds + .1, left], [lies, left], [lies + .2, stretches], [1.5, stretches / 2],
        [1.8, 2]
      ],
      trunk: [[0, 250], [holds, 120], [holds + .2, any(15, 60)], [1, 12], [1.8, 6]],
      neck: [[0, 12], [.15, any(1, 5)], [1.2, 1.5]],
      arms: [[0, 1], [.06, any(3, 10)], [.5, any(1, 5)], [1, any(.5, 3)], [1.6, .4]],
    },
    goal: {
      left_lower_leg_knee: bends(7, any(25, 95), any(5, 45)),
      right_lower_leg_knee: bends(9, any(25, 95), any(5, 45)),
      left_upper_leg_hip: bends(3, any(...crouch), any(0, 30)),
      right_upper_leg_hip: bends(5, any(...crouch), any(0, 30)),
      left_upper_leg_spread: bends(3, any(4, 20), any(4, 20)),
      right_upper_leg_spread: bends(4, any(4, 20), any(4, 20)),
      left_upper_leg_turnout: bends(8, 14, any(10, 35)),
      right_upper_leg_turnout: bends(12, 14, any(10, 35)),
      left_foot_ankle: [[0, -4], [.6, 25]],
      right_foot_ankle: [[0, -4], [.6, 25]],
      spine_bend: [[0, 2], [.25, any(-4, 22)], [.9, 2]],
      spine_turn: [[0, 0], [.2, twist], [1, twist / 2]],
      chest_bend: [[0, 3], [.25, any(-6, 18)], [.9, 0]],
      chest_turn: [[0, 0], [.2, twist], [1, twist / 2]],
      neck_turn: [[0, 0], [.6, any(-20, 20)]],
      head_turn: [[0, 0], [.6, any(-30, 30)]],
      left_upper_arm: flung(1),
      left_lower_arm_elbow: elbow(16),
      right_upper_arm: flung(-1),
      right_lower_arm_elbow: elbow(18),
    },
    blows: [{
      bone: of.bone, point: [any(-of.aside, of.aside), 0, any(...of.height)], at: 0, for: .05,
          impulse: add(drives.map(x => x * any(...of.impulse)), [any(-8, 8), any(-8, 8), any(...of.lift ?? [0, 0])])
    }],
  };
  if (of.push) {
    fall.blows.push({
      bone: 'chest', point: [0, 0, .1], impulse: drives.map(x => x * any(...of.push)), at: .02, for: .12
    });
  }
  if (of.spin) {
    const strength = any(...of.spin);
    for (const s of [1, -1]) {
      fall.blows.push({
        bone: 'chest', point: [.18 * s, 0, .1], impulse: [0, strength * s, 0], at: 0, for: .08
      });
    }
  }
  const wounded = any(0, 1) < .5 ? LEFT : RIGHT;
  if (kind == 'belly' || kind == 'body' && any(0, 1) < .45) {
    clutch(fall, any, wounded, arm(wounded.s, any(20, 40), any(-10, 8)), 105);
  }
  if (kind == 'groin')
    for (const hand of [LEFT, RIGHT]) clutch(fall, any, hand, arm(hand.s, any(18, 26), -18), 38);
  return fall;
}

const LEFT = {
  s: 1,
  side: 'left_'
},
      RIGHT = {
        s: -1,
        side: 'right_'
      };

// A hand goes to the wound, until he is past feeling it.
function clutch(fall, any, {s, side}, wound, bent) {
  const aside = arm(s, any(-5, 20), any(10, 45));
  fall.goal[side + 'upper_arm'] = t => t < .6 ? wound : aside;
  fall.goal[side + 'lower_arm_elbow'] = [[0, 16], [.14, any(bent - 10, bent + 20)], [.5, bent], [.85, any(40, 90)]];
  fall.tone[side + 'upper_arm'] = [[0, 2], [.05, 22], [.5, 14], [.8, 2], [1.6, .4]];
  fall.tone[side + 'lower_arm_elbow'] = [[0, 2], [.05, 14], [.5, 9], [.8, 1], [1.6, .3]];
}
