// node write.mjs "body back 55" ...   prints these falls: for each frame the place of the hips, and each bone's turn
// against its parent, x y z w.
import {about, mul, turned} from './body.mjs';
import {program} from './programs.mjs';
import {simulate} from './simulate.mjs';

const round = x => +x.toFixed(5);

const clamp = x => Math.max(0, Math.min(1, x));

// Thrown back as far as it goes, his head would be hidden behind his chest, as if he had lost it: so it stays behind the
// trunk that falls backwards, and looks over it. On the ground it lies as it fell. `leans`: how far his chest looks up.
function shown(bone, turn, chest, leans) {
  if (!/neck|head/.test(bone)) return turn;
  const most = 14 - 32 * clamp((leans - .15) / .4), spared = clamp((chest - .26) / .3);
  const back = -2 * Math.atan2(turn[1], turn[0]) * 180 / Math.PI;
  return back > most ? mul(about([1, 0, 0], (back - most) * spared), turn) : turn;
}

const looksUp = ({hips, spine, chest}) => turned(mul(mul(hips, spine), chest), [0, -1, 0])[2];

function told({turns, places}) {
  const leans = looksUp(turns), height = places.chest[2];
  const shownTurns = Object.entries(turns).map(([bone, turn]) => {
    const [w, ...xyz] = shown(bone, turn, height, leans);
    return [bone, [...xyz, w].map(round)];
  });
  return {hips: places.hips.map(round), turns: Object.fromEntries(shownTurns)};
}

console.log(JSON.stringify(process.argv.slice(2).map(what => {
  const [kind, way, seed] = what.split(' ');
  return simulate(program(kind, way, +seed)).map(told);
})));
