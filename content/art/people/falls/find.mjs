// node find.mjs KIND WAY FROM COUNT   tries so many numbers, and writes the best eight that differ to
// found/KIND_WAY_FROM.json, which draw.py draws.
import {mkdirSync, writeFileSync} from 'fs';

import {add, BODY, dot, mul, turned} from './body.mjs';
import {program, WAYS} from './programs.mjs';
import {simulate} from './simulate.mjs';

const RATE = 30, DEGREES = 180 / Math.PI;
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

// What is wrong with a fall; 0 is best.
function faults(frames, way) {
  const last = frames.at(-1), p = last.places;
  const lying = add(p.head, p.hips, -1), long = Math.hypot(lying[0], lying[1]);
  const right = turned(inWorld(last, 'hips'), [-1, 0, 0]), front = turned(inWorld(last, 'chest'), [0, -1, 0])[2];
  const apart = dot(add(p.right_foot, p.left_foot, -1), right);
  const down = frames.findIndex(f => f.places.chest[2] < .3 && f.places.hips[2] < .25) / RATE;
  const landed = bone => 1 + frames.findLastIndex(f => f.places[bone][2] > p[bone][2] + .06) / RATE;
  // Nobody sits down on the air: with his knees higher than his hips, and his back upright.
  const low = frames.find(f => f.places.hips[2] < .42)?.places ?? p;
  const knees = Math.min(low.left_lower_leg[2], low.right_lower_leg[2]);
  const back = dot(add(low.hips, add(low.left_foot, low.right_foot), -.5), [0, 1, 0]);
  const sat = frames.findIndex(f => f.places.hips[2] < .2);
  const inTheAir = s => frames.filter((f, i) => sat >= 0 && i > sat && f.places[s + 'foot'][2] > .2).length / RATE;
  const sides = f => ['left_', 'right_'].reduce((sum, s) => sum + f(s), 0);
  return {
    astray: over(DEGREES * Math.acos(Math.min(1, dot(lying, way) / long)), 35, .12),
    squats: low.head[2] - low.hips[2] > .35 ? over(knees, .3, 15) + over(back, .2, 20) : 0,
    lingering: sides(s => over(inTheAir(s), .1, 15)),
    folded: over(.56, long, 30) + over(p.chest[2], .2, 25) + over(p.hips[2], .17, 30),
    raised:
        sides(s => ['lower_leg', 'foot', 'lower_arm', 'hand'].reduce((sum, b) => sum + over(p[s + b][2], .16, 12), 0)),
    restless: over(last.unrest, .4, 2) + over(frames[Math.round(1.3 * RATE)].unrest, 3, .4),
    airborne: frames.reduce(
        (sum, f) => {
          const feet = clearance(f, b => /foot|toes/.test(b));
          return sum + (feet > .025 && clearance(f, b => TRUNK.includes(b)) > .03 ? .5 + 10 * feet : 0);
        },
        0),
    slow: down < 0 ? 9 : over(down, 1.25, 12) + over(.55, down, 12),
    legs: over(.1, apart, 12) + over(apart, .62, 8) + sides(s => over(angle(last.turns[s + 'lower_leg']), 95, .07)),
    arms: sides(s => {
      const hand = add(p[s + 'hand'], p.chest, -1);
      return over(.22, Math.abs(dot(hand, right)), front < 0 ? 10 : 3) + over(dot(hand, lying) / long, .45, 8);
    }),
    hovering: RESTING.reduce((sum, part) => sum + over(clearance(last, b => part.test(b)), .01, 100), 0),
    neck: over(angle(mul(last.turns.neck, last.turns.head)), 50, .1),
    propped: over(landed('chest') - landed('hips'), .45, 12),
    faceDown: over(-turned(inWorld(last, 'head'), [0, -1, 0])[2], .5, 6),
    far: over(Math.hypot(p.hips[0], p.hips[1]), .8, 8),
  };
}

const SEEN =
    ['head', 'hips', 'left_hand', 'right_hand', 'left_lower_leg', 'right_lower_leg', 'left_foot', 'right_foot'];
const difference = (a, b) => [.4, .6, .8, 1.8].reduce((sum, t) => sum + SEEN.reduce((sum, bone) => {
  const place = x => x.frames[Math.round(t * RATE)].places[bone];
  return sum + Math.hypot(...add(place(a), place(b), -1));
}, 0), 0) / (4 * SEEN.length);

const [kind, way, from, count] = process.argv.slice(2).map((x, i) => i < 2 ? x : +x);
let found = [];
for (let seed = from; seed < from + count; ++seed) {
  const frames = simulate(program(kind, way, seed));
  const wrong = faults(frames, WAYS[way]), sum = Object.values(wrong).reduce((a, b) => a + b, 0);
  if (!Number.isFinite(sum)) continue;
  found = [...found, {seed, frames, wrong, sum}].sort((a, b) => a.sum - b.sum).slice(0, 60);
}
const chosen = [];
for (const fall of found)
  if (chosen.length < 8 && chosen.every(c => difference(c, fall) > .15)) chosen.push(fall);
mkdirSync('found', {recursive: true});
writeFileSync(
    `found/${kind}_${way}_${from}.json`,
    JSON.stringify(chosen.map(c => ({name: `${kind} ${way} ${c.seed}: ${c.sum.toFixed(1)}`, frames: c.frames}))));
for (const c of chosen)
  console.log(
      kind, way, c.seed, c.sum.toFixed(1),
      Object.entries(c.wrong).filter(([, x]) => x > .5).map(([n, x]) => `${n} ${x.toFixed(1)}`).join(', '));
