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
// whole trunk after it, about its axis; holds: seconds until his legs give way; thrust: newton seconds by which his
// hips go forwards then, so that he comes down on his knees; tips: the same of his trunk, as it follows; knees, hips,
// bows: the degrees by which these and his back bend meanwhile; rolls: newton seconds by which his shoulders turn him
// on his back, if he falls to a side.
const KINDS = {
  // Like a puppet whose strings are cut.
  drops: {
    bone: 'head',
    height: [.04, .14],
    aside: .05,
    impulse: [9, 17],
    push: [30, 60],
    holds: [.04, .12],
    knees: [45, 95],
    hips: [0, 20],
    front: {push: [5, 20], thrust: [20, 45], tips: [15, 40], hips: [-15, 0]}
  },
  // Down on his knees, and over.
  kneels: {
    bone: 'chest',
    height: [0, .16],
    aside: .1,
    impulse: [15, 35],
    holds: [.08, .18],
    thrust: [10, 35],
    tips: [30, 60],
    knees: [60, 105],
    hips: [0, 20],
    front: {thrust: [20, 45], hips: [-15, 0]},
    back: {thrust: null, push: [30, 60], knees: [50, 90]}  // his own heels would be in his way
  },
  // Doubled up over his belly.
  folds: {
    bone: 'spine',
    height: [-.05, .05],
    aside: .06,
    impulse: [30, 55],
    holds: [.16, .3],
    push: [25, 50],
    knees: [40, 90],
    hips: [10, 40],
    bows: [14, 34],
    rolls: [6, 20],
    front: {thrust: [25, 50], push: null, tips: [20, 45], hips: [0, 25]}
  },
  groin: {
    bone: 'hips',
    height: [-.05, 0],
    aside: .04,
    impulse: [4, 14],
    holds: [.2, .36],
    push: [35, 55],
    knees: [50, 100],
    hips: [10, 40],
    bows: [14, 32],
    rolls: [6, 20]
  },
  // A step to keep his balance, in vain.
  staggers: {
    bone: 'chest',
    height: [0, .14],
    aside: .12,
    impulse: [45, 75],
    holds: [.34, .5],
    steps: [.16, .24],
    front: {impulse: [35, 65]}
  },
  // Struck in a shoulder.
  spins: {
    bone: 'chest',
    height: [.05, .15],
    aside: .05,
    impulse: [15, 45],
    lift: [0, 8],
    holds: [.14, .3],
    spin: [35, 65]
  },
  // Off his feet.
  thrown: {bone: 'chest', height: [-.02, .14], aside: .1, impulse: [120, 170], lift: [20, 55], holds: [.04, .1]},
  above: {
    bone: 'chest',
    height: [.1, .2],
    aside: .08,
    impulse: [15, 50],
    lift: [-90, -50],
    push: [10, 70],
    holds: [.04, .12]
  },
};

const LEFT = {
  s: 1,
  side: 'left_'
};
const RIGHT = {
  s: -1,
  side: 'right_'
};

export function program(kind, way, seed) {
  const of = {...KINDS[kind], ...KINDS[kind][way]}, drives = WAYS[way], any = dice(seed);
  const holds = any(...of.holds), whole = any(250, 500), stretches = any(...{back: [6, 22]}[way] ?? [12, 40]);
  const topples = holds + any(...of.thrust ? [.26, .38] : [.05, .2]), lies = topples + any(.35, .55);
  const carries = of.thrust ? any(20, 60) : any(2, 16);
  // Bent knees first; they stretch as he comes down, or he would lie there like a heap.
  const bends = (now, most, end) => [[0, now], [holds, now], [holds + .14, most], [lies - .3, most], [lies, end]];
  const flung = s => {
    const [first, then] = [arm(s, any(-20, 60), any(8, 45)), arm(s, any(-15, 45), any(10, 70))];
    return t => t < .55 ? first : then;
  };
  // On his face, bent hips would hold him up.
  const ends = {front: [0, 8], back: [0, 16]}[way] ?? [0, 35];
  const twist = any(-14, 14), bows = any(...of.bows ?? [-4, 16]), hips = of.hips ?? [-8, 25];
  const elbow = now => [[0, now], [.15, any(15, 70)], [.8, any(15, 60)]];
  // An ankle that gives way lets the knee go forwards; one that held would seat him on the air behind his heels.
  const loose = [[0, whole], [holds * .7, whole / 2], [holds, any(.5, 6)], [lies, 1], [1.8, 1]];
  const ankle = [[0, -4], [holds, -8], [holds + .1, -28], [lies - .2, -15], [lies + .1, 25]];
  const fall = {
    seconds: 1.8,
    tone: {
      legs: [
        [0, whole], [holds, whole / 2], [holds + .1, carries], [topples, carries], [lies - .25, 6],
        [lies - .1, stretches], [lies + .4, stretches / 2], [1.5, 2], [1.8, 1]
      ],
      left_foot_ankle: loose,
      right_foot_ankle: loose,
      left_toes_toes: loose,
      right_toes_toes: loose,
      trunk: [[0, 250], [holds, 150], [topples, any(40, 110)], [topples + .2, any(10, 40)], [1.2, 10], [1.8, 6]],
      neck: [[0, 12], [.15, any(1, 5)], [1.2, 1.5]],
      arms: [[0, 1], [.06, any(3, 10)], [.5, any(1, 5)], [1, any(.5, 3)], [1.6, .4]],
    },
    goal: {
      left_lower_leg_knee: bends(7, any(...of.knees ?? [50, 110]), any(5, 60)),
      right_lower_leg_knee: bends(9, any(...of.knees ?? [50, 110]), any(5, 60)),
      left_upper_leg_hip: bends(3, any(...hips), any(...ends)),
      right_upper_leg_hip: bends(5, any(...hips), any(...ends)),
      left_upper_leg_spread: bends(3, any(2, 16), any(4, 20)),
      right_upper_leg_spread: bends(4, any(2, 16), any(4, 20)),
      left_upper_leg_turnout: bends(8, 10, any(10, 35)),
      right_upper_leg_turnout: bends(12, 10, any(10, 35)),
      left_foot_ankle: ankle,
      right_foot_ankle: ankle,
      spine_bend: [[0, 2], [.25, bows], [topples, bows], [topples + .3, 2]],
      spine_turn: [[0, 0], [.2, twist], [1, twist / 2]],
      chest_bend: [[0, 3], [.25, bows * .7], [topples, bows * .7], [topples + .3, 0]],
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
  if (of.thrust) {
    const forwards = any(...of.thrust), trunk = [any(-6, 6), -forwards * any(0, .5), 0];
    fall.blows.push(
        {
          bone: 'hips', point: [0, 0, 0], impulse: [0, -forwards, 0], at: holds * .4, for: .16
        },
        {
          bone: 'chest', point: [0, 0, .1], impulse: trunk, at: holds * .4, for: .16
        },
        {
          bone: 'chest', point: [0, 0, .1],
              impulse: add(drives.map(x => x * any(...of.tips)), [any(-8, 8), any(-8, 8), 0]), at: topples - .08,
              for: .14
        });
  }
  if (of.push) {
    fall.blows.push({
      bone: 'chest', point: [0, 0, .1], impulse: drives.map(x => x * any(...of.push)), at: .02, for: .12
    });
  }
  const spin = (strength, at, seconds) => {
    for (const s of [1, -1]) {
      fall.blows.push({
        bone: 'chest', point: [.18 * s, 0, .1], impulse: [0, strength * s, 0], at, for: seconds
      });
    }
  };
  if (of.spin) spin(any(...of.spin) * (any(0, 1) < .5 ? 1 : -1), 0, .08);
  if (of.rolls) spin(-drives[0] * any(...of.rolls), holds, .2);
  if (of.steps) step(fall, any, way, any(...of.steps), holds);
  const wounded = any(0, 1) < .5 ? LEFT : RIGHT;
  if (kind == 'folds' || of.bone == 'chest' && any(0, 1) < .5) {
    clutch(fall, any, wounded, arm(wounded.s, any(20, 40), any(-10, 8)), 105);
  }
  if (kind == 'groin')
    for (const hand of [LEFT, RIGHT]) clutch(fall, any, hand, arm(hand.s, any(18, 26), -18), 38);
  return fall;
}

// One foot leaves the ground and goes where he is driven; the other leg carries him for so long.
function step(fall, any, way, seconds, holds) {
  const {side, s} = way == 'left' ? LEFT : way == 'right' ? RIGHT : any(0, 1) < .5 ? LEFT : RIGHT;
  const ahead = {front: any(25, 45), back: any(-18, -8)}[way] ?? any(0, 12);
  const aside = s == WAYS[way][0] ? any(22, 38) : 4;
  const then = (joint, points) => {
    const rest = fall.goal[side + joint].filter(([t]) => t > holds);
    fall.goal[side + joint] = [...points, ...rest];
  };
  then('upper_leg_hip', [[0, 4], [seconds / 2, ahead + 12], [seconds, ahead], [holds, ahead]]);
  then('upper_leg_spread', [[0, 4], [seconds, aside], [holds, aside]]);
  then('lower_leg_knee', [[0, 8], [seconds / 2, any(35, 60)], [seconds + .04, any(5, 20)], [holds, 20]]);
}

// A hand goes to the wound, until he is past feeling it.
function clutch(fall, any, {s, side}, wound, bent) {
  const aside = arm(s, any(-5, 20), any(10, 45));
  fall.goal[side + 'upper_arm'] = t => t < .6 ? wound : aside;
  fall.goal[side + 'lower_arm_elbow'] = [[0, 16], [.14, any(bent - 10, bent + 20)], [.5, bent], [.85, any(40, 90)]];
  fall.tone[side + 'upper_arm'] = [[0, 2], [.05, 22], [.5, 14], [.8, 2], [1.6, .4]];
  fall.tone[side + 'lower_arm_elbow'] = [[0, 2], [.05, 14], [.5, 9], [.8, 1], [1.6, .3]];
}
