// What happens to one that falls, by the kind of blow, the way in which that drives it, and a number that lots the
// rest.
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

// bone, height, aside: what the bullet strikes, and where; impulse, lift: newton seconds along the way and upwards;
// push: the same of his trunk after it; drive: of all of him, so that his steps follow; spin: about his axis; steps:
// how many he takes at least, and fewer than; holds: seconds until his legs give way, if he takes none; lags: by how
// much one does so later; thrust: newton seconds by which his hips go forwards then, so that he comes down on his
// knees; tips: the same of his trunk, as it follows; knees, hips, bows: the degrees by which these and his back bend
// meanwhile; carries: newton metres for each radian with which knees and hips do so; stoops: how far he bows over
// before, one for 45 degrees; twists: newton seconds by which he turns as he goes down; flies: the blow takes him off
// his feet at once; sways: nothing but his stiff legs keeps him up.
export const KINDS = {
  // Like a puppet whose strings are cut.
  drops: {
    bone: 'head',
    height: [.04, .14],
    aside: .05,
    impulse: [10, 20],
    push: [10, 40],
    holds: [.08, .16],
    lags: [.02, .14],
    knees: [50, 110],
    hips: [10, 60],
    bows: [5, 30],
    twists: [5, 22],
    front: {thrust: [15, 40], tips: [15, 40], hips: [-10, 10]},
    back: {push: [30, 65], hips: [-10, 30], bows: [0, 20], lags: [.06, .3], twists: [15, 45]}
  },
  // His head goes first and draws him over, one knee after the other.
  topples: {
    bone: 'head',
    height: [.02, .12],
    aside: .06,
    impulse: [12, 26],
    push: [12, 36],
    holds: [.02, .08],
    lags: [.04, .16],
    knees: [45, 110],
    hips: [-10, 35],
    bows: [-10, 20],
    twists: [10, 40],
    sways: true
  },
  // Down on his knees, and over.
  kneels: {
    bone: 'chest',
    height: [0, .16],
    aside: .1,
    impulse: [20, 40],
    holds: [.16, .3],
    lags: [0, .1],
    thrust: [15, 40],
    tips: [25, 60],
    knees: [70, 110],
    hips: [-5, 15],
    twists: [0, 14],
  },
  // Knocked off his feet by a blow in the belly, over which he doubles up.
  buckles: {
    bone: 'hips',
    height: [.02, .12],
    aside: .08,
    impulse: [90, 150],
    lift: [15, 55],
    holds: [.05, .16],
    lags: [.02, .1],
    knees: [30, 100],
    hips: [10, 60],
    bows: [22, 40],
    twists: [5, 30],
    flies: true
  },
  // Doubled up over his belly.
  folds: {
    bone: 'spine',
    height: [-.05, .05],
    aside: .06,
    impulse: [35, 60],
    steps: [0, 2],
    holds: [.3, .6],
    lags: [.02, .12],
    knees: [50, 110],
    hips: [20, 60],
    bows: [22, 40],
    stoops: [.4, 1.1],
    twists: [4, 20],
    front: {thrust: [15, 40], tips: [20, 45], hips: [0, 25]}
  },
  // It lifts him, with both hands there already.
  groin: {
    bone: 'hips',
    height: [-.05, 0],
    aside: .04,
    impulse: [70, 130],
    lift: [30, 80],
    holds: [.06, .2],
    lags: [.02, .1],
    knees: [40, 100],
    hips: [10, 50],
    bows: [20, 38],
    twists: [4, 20],
    flies: true
  },
  // Steps to keep his balance, in vain.
  staggers: {
    bone: 'chest',
    height: [0, .14],
    aside: .12,
    impulse: [20, 45],
    drive: [60, 130],
    steps: [1, 3],
    lags: [.02, .14],
    twists: [6, 30],
    back: {tips: [20, 55]}
  },
  // Struck in a shoulder, he whirls round.
  spins: {
    bone: 'chest',
    height: [.05, .15],
    aside: .05,
    impulse: [25, 60],
    steps: [1, 3],
    lags: [.02, .12],
    spin: [14, 42],
    twists: [0, 14],
  },
  // Knocked over backwards: his heels stay on the ground until he sits on it.
  thrown: {
    bone: 'chest',
    height: [-.05, .12],
    aside: .1,
    impulse: [70, 120],
    holds: [.05, .14],
    lags: [.02, .16],
    knees: [40, 110],
    carries: [10, 40],
    hips: [0, 50],
    twists: [4, 26]
  },
  // By a heavy rifle: it drives him back and down, and his heels drag after him.
  hurled: {
    bone: 'chest',
    height: [-.05, .14],
    aside: .12,
    impulse: [110, 190],
    lift: [-25, 10],
    holds: [.03, .1],
    lags: [.02, .16],
    knees: [40, 110],
    carries: [10, 40],
    hips: [0, 60],
    twists: [4, 30],
    flies: true
  },
  // The same in the head, which draws him after it.
  jerked: {
    bone: 'head',
    height: [.02, .12],
    aside: .06,
    impulse: [18, 34],
    push: [35, 75],
    holds: [.01, .05],
    lags: [.02, .16],
    knees: [60, 110],
    carries: [8, 30],
    hips: [0, 50],
    twists: [6, 40],
    flies: true
  },
  // The same in the belly: he doubles up, and his hips go first.
  punched: {
    bone: 'spine',
    height: [-.12, 0],
    aside: .08,
    impulse: [120, 190],
    lift: [-10, 15],
    holds: [.03, .1],
    lags: [.02, .14],
    knees: [30, 90],
    carries: [10, 40],
    hips: [20, 70],
    bows: [15, 38],
    twists: [4, 30],
    flies: true
  },
  // The same in a shoulder: it turns him on his heel.
  whirls: {
    bone: 'chest',
    height: [.05, .15],
    aside: .08,
    impulse: [70, 130],
    lift: [-20, 5],
    spin: [18, 50],
    holds: [.06, .16],
    lags: [.02, .16],
    knees: [35, 110],
    carries: [10, 40],
    hips: [0, 50],
    twists: [0, 10],
    flies: true
  },
  // Driven back so fast that his feet can't follow.
  driven: {
    bone: 'chest',
    height: [0, .14],
    aside: .12,
    impulse: [50, 90],
    drive: [110, 190],
    steps: [1, 3],
    lags: [.02, .14],
    twists: [6, 30],
    flies: true
  },
  above: {
    bone: 'chest',
    height: [.1, .2],
    aside: .08,
    impulse: [15, 50],
    lift: [-90, -50],
    push: [10, 70],
    holds: [.04, .12],
    lags: [0, .1]
  },
};

const SIDES = [{s: 1, side: 'left_'}, {s: -1, side: 'right_'}];

export function program(kind, way, seed) {
  const of = {...KINDS[kind], ...KINDS[kind][way]}, drives = WAYS[way], any = dice(seed);
  const either = () => any(0, 1) < .5 ? 1 : -1;
  const whole = any(300, 500), steps = footsteps(Math.floor(any(...of.steps ?? [0, 0])), drives, any);
  const holds = steps.length ? steps.at(-1).until + any(.04, .14) : any(...of.holds ?? [.1, .2]);
  const lags = any(...of.lags), later = any(0, 1) < .5 ? 'left_' : 'right_', wild = any(0, 1) < .5 ? 'left_' : 'right_';
  const topples = holds + any(...of.thrust ? [.2, .34] : [.05, .2]), lies = holds + lags + any(.42, .6);
  const twist = any(-14, 14), bows = any(...of.bows ?? [-4, 18]), hips = of.hips ?? [-5, 35];
  const unfolds = of.stoops ? 40 : 8;  // doubled up, he would end as a heap
  const fall = {
    seconds: 1.8,
    balance: {
      lasts: of.sways ? .04 : holds + .05,
      fades: .09,
      lean:
          add(drives.map(x => x * any(-.05, .3)),
              [any(-.08, .08), any(-.08, .08) - (of.stoops ? any(...of.stoops) : 0), 0]),
      steps
    },
    tone: {
      trunk: [
        [0, 300], [holds, of.flies ? 60 : 120], [topples, any(10, 40)], [topples + .2, any(4, 14)], [1.3, unfolds],
        [1.8, 5]
      ],
      neck: [[0, 8], [.06, any(.5, 2.5)], [1.2, 1]],
      arms: [[0, 1], [.06, any(3, 10)], [.25, any(1, 4)], [holds + .2, any(.3, 1.2)], [lies, .2]],
    },
    goal: {
      spine_bend: [[0, 2], [.2, bows], [topples, bows], [topples + .3, 2]],
      spine_turn: [[0, 0], [.2, twist], [1, twist / 2]],
      chest_bend: [[0, 3], [.2, bows * .7], [topples, bows * .7], [topples + .3, 0]],
      chest_turn: [[0, 0], [.2, twist], [1, twist / 2]],
      neck_turn: [[0, 0], [.6, any(-20, 20)]],
      head_turn: [[0, 0], [.6, any(-30, 30)]],
    },
    blows: [{
      bone: of.bone, point: [any(-of.aside, of.aside), 0, any(...of.height)], at: 0, for: .05,
          impulse: add(drives.map(x => x * any(...of.impulse)), [any(-8, 8), any(-8, 8), any(...of.lift ?? [0, 0])])
    }],
  };
  // On his face, bent hips would hold him up.
  const ends = {front: [0, 8], back: [0, 18]}[way] ?? (of.stoops ? [0, 12] : [0, 35]);
  const carries = any(...of.carries ?? (of.thrust ? [15, 60] : [1, 14])), stretches = of.flies ? any(2, 8) : any(6, 24);
  for (const {s, side} of SIDES) {
    const gives = holds + (side == later ? lags : 0);
    fall.tone[side + 'leg'] = [
      [0, whole], [gives, whole * .7], [gives + .06, carries], [Math.max(topples, gives + .1), carries],
      [lies - .15, 6], [lies, stretches], [lies + .35, stretches / 2], [1.6, 2], [1.8, 1]
    ];
    // An ankle that gives way lets the knee go forwards; one that held would seat him on the air behind his heels.
    const [slack, lying] = way == 'front' ? [5, 46] : [1, 25];  // on his face, his feet lie stretched
    fall.tone[side + 'foot_ankle'] = fall.tone[side + 'toes_toes'] =
        [[0, whole], [gives, whole / 3], [gives + .04, any(.5, 6)], [lies, slack], [1.8, slack]];
    // Bent knees first; they stretch as he comes down, or he would lie there like a heap.
    const bends =
        (now, most, end) => [[0, now], [gives, now], [gives + .12, most], [lies - .15, most], [lies + .1, end]];
    fall.goal[side + 'lower_leg_knee'] = bends(12, any(...of.knees ?? [50, 110]), any(5, 55));
    fall.goal[side + 'upper_leg_hip'] = bends(5, any(...hips), any(...ends));
    fall.goal[side + 'upper_leg_spread'] = bends(4, any(2, 18), any(4, 22));
    fall.goal[side + 'upper_leg_turnout'] = bends(10, any(0, 30), any(10, 35));
    fall.goal[side + 'foot_ankle'] = [[0, -4], [gives, -8], [gives + .1, -28], [lies - .2, -15], [lies + .1, lying]];
    // One arm starts with the blow, the other less, and then they hang on him.
    const startles = side == wild ? arm(s, any(-20, 75), any(20, 65)) : arm(s, any(-15, 25), any(2, 16));
    const [startled, limp] = [startles, arm(s, any(-20, 20), any(8, 35))], until = any(.18, .4);
    fall.goal[side + 'upper_arm'] = t => t < until ? startled : limp;
    // Limp flesh keeps an elbow bent, and straight arms in the air look like rods.
    const bent = any(35, 95);
    fall.tone[side + 'lower_arm_elbow'] = [[0, 1], [.08, 8], [lies - .1, 8], [lies + .15, .4], [1.8, .2]];
    fall.goal[side + 'lower_arm_elbow'] = [[0, 17], [.15, bent], [lies, bent], [lies + .2, any(10, 50)]];
  }
  const push = (bone, impulse, at, seconds) => fall.blows.push({
    bone, point: [0, 0, bone == 'chest' ? .1 : 0], impulse, at, for: seconds
  });
  if (of.thrust) {
    const forwards = any(...of.thrust);
    push('hips', [0, -forwards, 0], holds * .6, .16);
    push('chest', [any(-6, 6), -forwards * any(0, .5), 0], holds * .6, .16);
  }
  if (of.tips) {
    const tips = add(drives.map(x => x * any(...of.tips)), [any(-8, 8), any(-8, 8), 0]);
    push('chest', tips, of.thrust ? topples - .08 : holds, .14);
  }
  if (of.drive) {
    const newtons = any(...of.drive);
    push('hips', drives.map(x => x * newtons / 2), .02, .2);
    push('chest', drives.map(x => x * newtons / 2), 0, .16);
  }
  if (of.push) {
    push('chest', drives.map(x => x * any(...of.push)), .02, .12);
  }
  const turn = (strength, at, seconds) => {
    for (const {s} of SIDES) {
      const point = [.18 * s, 0, .1], impulse = [0, strength * s, 0];
      fall.blows.push({
        bone: 'chest', point, impulse, at, for: seconds
      });
    }
  };
  if (of.spin) turn(any(...of.spin) * either(), 0, .08);
  // Who falls aside comes to lie on his back.
  if (of.twists) turn(any(...of.twists) * (drives[0] ? -drives[0] : either()), holds, .2);
  const wounded = SIDES[any(0, 1) < .5 ? 0 : 1];
  if (kind == 'folds' || of.bone == 'chest' && any(0, 1) < .4) {
    clutch(fall, any, wounded, arm(wounded.s, any(20, 40), any(-10, 8)), 105, lies);
  }
  if (kind == 'groin')
    for (const hand of SIDES) clutch(fall, any, hand, arm(hand.s, any(18, 26), -18), 38, lies);
  return fall;
}

// The feet take turns. The first is that on the side to which he is driven.
function footsteps(count, drives, any) {
  let {side} = drives[0] ? SIDES[drives[0] > 0 ? 0 : 1] : SIDES[any(0, 1) < .5 ? 0 : 1], from = any(.05, .12);
  return Array.from({length: count}, () => {
    const until = from + any(.17, .25), out = (side == 'left_' ? 1 : -1) * any(-.04, .1);
    const step =
        {side, from, until, lead: any(.1, .3), lift: any(.06, .14), aside: add([out, 0, 0], drives, any(.08, .28))};
    side = side == 'left_' ? 'right_' : 'left_';
    from = until + any(0, .05);
    return step;
  });
}

// A hand goes to the wound, until he is past feeling it.
function clutch(fall, any, {s, side}, wound, bent, lies) {
  const aside = arm(s, any(-5, 20), any(10, 45)), until = lies - .15;
  fall.goal[side + 'upper_arm'] = t => t < until ? wound : aside;
  fall.goal[side + 'lower_arm_elbow'] =
      [[0, 16], [.14, any(bent - 10, bent + 20)], [until, bent], [lies + .2, any(30, 80)]];
  fall.tone[side + 'upper_arm'] = [[0, 2], [.05, 22], [until - .1, 14], [lies, .6], [1.6, .2]];
  fall.tone[side + 'lower_arm_elbow'] = [[0, 2], [.05, 14], [until - .1, 9], [lies, .5], [1.6, .2]];
}
