// node find.mjs KIND WAY FROM COUNT   tries so many numbers, and writes the best eight that differ to
// found/KIND_WAY_FROM.json, which draw.py draws.
import {mkdirSync, writeFileSync} from 'fs';

import {add} from './body.mjs';
import {faults, RATE} from './faults.mjs';
import {KINDS, program, WAYS} from './programs.mjs';
import {simulate} from './simulate.mjs';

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
  const wrong = faults(frames, WAYS[way], KINDS[kind].flies), sum = Object.values(wrong).reduce((a, b) => a + b, 0);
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
