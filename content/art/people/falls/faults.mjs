import {add, BODY, dot, inv, mul, turned} from './body.mjs';

export const RATE = 30;
const DEGREES = 180 / Math.PI;
const over = (x, most, weight) => Math.max(0, x - most) * weight;
// Some part of each of them lies on the ground.
const RESTING = [/spine|chest/, /head/, /left_hand/, /right_hand/, /left_(foot|toes)/, /right_(foot|toes)/];
const TRUNK = ['hips', 'spine', 'chest', 'neck', 'head'];
const inWorld = (f, bone) => TRUNK.slice(0, TRUNK.indexOf(bone) + 1).reduce((q, b) => mul(q, f.turns[b]), [1, 0, 0, 0]);
const angle = q => 2 * DEGREES * Math.acos(Math.min(1, Math.abs(q[0])));

const owners = [];  // of the capsules, in the order of the skeleton's tree
(function walk(bone) {
  owners.push(...bone.shapes.map(() => bone.name));
  BODY.filter(b => b.parent == bone.name).forEach(walk);
})(BODY[0]);
const clearance = (f, which) =>
    Math.min(...f.capsules.filter((_, i) => which(owners[i])).map(c => Math.min(c[2], c[5]) - c[6]));

// Metres by which a limb of his left lies otherwise than that of his right.
function unlikeness({places, turns}) {
  const place = bone => turned(inv(turns.hips), add(places[bone], places.hips, -1));
  const limbs = ['lower_arm', 'hand', 'lower_leg', 'foot'];
  return limbs.reduce((sum, bone) => {
    const [x, y, z] = place('left_' + bone);
    return sum + Math.hypot(...add(place('right_' + bone), [-x, y, z], -1));
  }, 0) / limbs.length;
}

// What is wrong with a fall, by the fault's name; 0 is best. Who flies has his limbs in the air, and gets farther.
export function faults(frames, way, flies = false) {
  const last = frames.at(-1), p = last.places;
  const lying = add(p.head, p.hips, -1), long = Math.hypot(lying[0], lying[1]);
  const right = turned(inWorld(last, 'hips'), [-1, 0, 0]), front = turned(inWorld(last, 'chest'), [0, -1, 0])[2];
  const apart = dot(add(p.right_foot, p.left_foot, -1), right);
  const down = frames.findIndex(f => f.places.chest[2] < .3 && f.places.hips[2] < .25) / RATE;
  const landed = bone => 1 + frames.findLastIndex(f => f.places[bone][2] > p[bone][2] + .06) / RATE;
  // Nobody sits down on the air, with both knees before him and as high as his hips.
  const sitsOnAir = ({places: q}) => q.hips[2] > .25 && q.hips[2] < .7 &&
      ['left_', 'right_'].every(s => q[s + 'lower_leg'][2] > Math.max(q.hips[2] - .14, .24));
  const isAloft = s => ({places: q}) => q[s + 'hand'][2] > Math.max(q.head[2], q.chest[2]) + .12;
  const secondsOf = test => frames.filter(test).length / RATE;
  const reach = ({places: q}) => Math.hypot(...add(q.head, add(q.left_foot, q.right_foot).map(x => x / 2), -1));
  // From head to feet nearly as long as he stands, but leaning.
  const isBoard = f => f.places.chest[2] > .35 && f.places.head[2] < 1.35 && reach(f) > .93 * reach(frames[0]);
  const onTheWay = frames.filter(f => f.places.chest[2] > .3 && f.places.head[2] < 1.4);
  const variety = onTheWay.reduce((sum, f) => sum + unlikeness(f), 0) / onTheWay.length;
  // Both arms stand off or are raised, each as the other is.
  const hasWings = f => {
    const hand = side => turned(inv(inWorld(f, 'chest')), add(f.places[side + 'hand'], f.places.chest, -1));
    const [[x, y, z], right] = [hand('left_'), hand('right_')];
    const areAway = Math.min(x, -right[0]) > .36 || Math.min(z, right[2]) > -.05;
    return areAway && Math.hypot(...add(right, [-x, y, z], -1)) < .35;
  };
  // On one foot with his trunk level and the other leg in the air, as a dancer does.
  const stands = ({places: q}, s) => q[s + 'foot'][2] < .2 && q[s + 'lower_leg'][2] - q[s + 'foot'][2] > .31;
  const perches = f => {
    const {head, hips, left_foot, right_foot} = f.places;
    return head[2] - hips[2] < .42 && Math.max(left_foot[2], right_foot[2]) > .36 &&
        ['left_', 'right_'].some(s => stands(f, s));
  };
  // He was filmed from before him.
  const showsBack = f => f.places.chest[2] > .35 && turned(inWorld(f, 'chest'), [0, -1, 0])[1] > .2;
  // An arm that is as straight as a rod, and doesn't hang.
  const isRod = s => ({places: q}) => {
    const arm = add(q[s + 'hand'], q[s + 'upper_arm'], -1), length = Math.hypot(...arm);
    return q[s + 'hand'][2] > .3 && length > .5 && arm[2] > -.75 * length;
  };
  // With both hands before him, like a sleepwalker.
  const gropes = f => f.places.chest[2] > .35 && ['left_', 'right_'].every(s => {
    const hand = turned(inv(inWorld(f, 'chest')), add(f.places[s + 'hand'], f.places.chest, -1));
    return hand[1] < -.34 && hand[2] > -.3;
  });
  const sat = frames.findIndex(f => f.places.hips[2] < .2);
  const inTheAir = s => frames.filter((f, i) => sat >= 0 && i > sat && f.places[s + 'foot'][2] > .2).length / RATE;
  const sides = f => ['left_', 'right_'].reduce((sum, s) => sum + f(s), 0);
  const feet = add(p.left_foot, p.right_foot).map(x => x / 2);
  // His trunk hangs over level while his legs still stand.
  const bends = ({places: q}) => q.hips[2] > .5 && q.head[2] - q.hips[2] < .25;
  // Without a foot, a hand or his trunk on the ground, he seems to hang there.
  const floats = f => clearance(f, () => true) > .03;
  const isUpended = ({places: q}) => Math.max(q.left_foot[2], q.right_foot[2]) > Math.max(.38, q.hips[2] + .05);
  return {
    bent: over(secondsOf(bends), .04, 60),
    floating: over(secondsOf(floats), .04, 80),
    upended: over(secondsOf(isUpended), .03, 80),
    astray: over(DEGREES * Math.acos(Math.min(1, dot(lying, way) / long)), 35, .12),
    seated: over(secondsOf(sitsOnAir), flies ? .07 : .04, 60),
    rods: sides(s => over(secondsOf(isRod(s)), .07, 25)),
    groping: over(secondsOf(gropes), .07, 60),
    aloft: sides(s => over(secondsOf(isAloft(s)), .1, 15)),
    lingering: sides(s => over(inTheAir(s), .1, 20)),
    // So that the last picture can show him as he fell.
    curled: over(1.2, Math.hypot(...add(p.head, feet, -1).slice(0, 2)), 25),
    folded: over(.56, long, 30) + over(p.chest[2], .2, 25) + over(p.hips[2], .17, 30),
    raised:
        sides(s => ['lower_leg', 'foot', 'lower_arm', 'hand'].reduce((sum, b) => sum + over(p[s + b][2], .16, 12), 0)),
    // The blow is read from what it does at once.
    unmoved: over(.09, Math.hypot(...add(frames[4].places.head, frames[0].places.head, -1)), 60),
    // Weight brings him down, upright only for a moment.
    sits:
        over(frames.filter(({places: {hips, head}}) => hips[2] < .6 && head[2] - hips[2] > .42).length / RATE, .1, 60),
    // Nor does he kneel with his face on the ground.
    bows:
        over(frames.filter(({places: {hips, head}}) => head[2] < .3 && hips[2] - head[2] > .12).length / RATE, .12, 30),
    // Like a board, or as a doll that tips over.
    stiff: over(secondsOf(isBoard), .07, 60),
    averted: over(secondsOf(showsBack), .05, 40),
    perched: over(secondsOf(perches), .04, 80),
    winged: over(secondsOf(hasWings), .07, 40),
    alike: over(.14, unlikeness(last), 25) + over(.26, variety, 60),
    restless: over(last.unrest, .4, 2) + over(frames[Math.round(1.3 * RATE)].unrest, 3, .4),
    airborne: flies ?
        0 :
        frames.reduce(
            (sum, f) => {
              const feet = clearance(f, b => /foot|toes/.test(b));
              return sum + (feet > .025 && clearance(f, b => TRUNK.includes(b)) > .03 ? .5 + 10 * feet : 0);
            },
            0),
    slow: down < 0 ? 9 : over(down, 1.3, 12) + over(.55, down, 12),
    legs: over(.1, apart, 12) + over(apart, .62, 8) + sides(s => over(angle(last.turns[s + 'lower_leg']), 95, .07)),
    arms: sides(s => {
      const hand = add(p[s + 'hand'], p.chest, -1);
      return over(.22, Math.abs(dot(hand, right)), front < 0 ? 10 : 3) + over(dot(hand, lying) / long, .45, 8);
    }),
    hovering: RESTING.reduce((sum, part) => sum + over(clearance(last, b => part.test(b)), .01, 100), 0),
    neck: over(angle(mul(last.turns.neck, last.turns.head)), 50, .1),
    propped: over(landed('chest') - landed('hips'), .45, 12),
    onFace: way[1] < 0 ? 0 : over(-front, .2, 12),  // who falls forwards can't help it
    faceDown: over(-turned(inWorld(last, 'head'), [0, -1, 0])[2], .3, 8),
    far: over(Math.hypot(p.hips[0], p.hips[1]), flies ? 1.5 : 1.1, 8),
  };
}
