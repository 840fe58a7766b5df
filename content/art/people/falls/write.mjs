// node write.mjs "body back 55" ...   prints these falls: for each frame the place of the hips, and each bone's turn
// against its parent, x y z w.
import {about, mul} from './body.mjs';
import {program} from './programs.mjs';
import {simulate} from './simulate.mjs';

const round = x => +x.toFixed(5);

// Thrown back as far as it goes, his head would be hidden behind his chest, as if he had lost it. On the ground it lies
// as it fell.
function shown(bone, turn, chest) {
  const most = 14, spared = .8 * Math.max(0, Math.min(1, (chest - .3) / .3));
  const back = -2 * Math.atan2(turn[1], turn[0]) * 180 / Math.PI;
  return /neck|head/.test(bone) && back > most ? mul(about([1, 0, 0], (back - most) * spared), turn) : turn;
}

console.log(JSON.stringify(process.argv.slice(2).map(what => {
  const [kind, way, seed] = what.split(' ');
  return simulate(program(kind, way, +seed)).map(({turns, places}) => ({
                                                   hips: places.hips.map(round),
                                                   turns: Object.fromEntries(Object.entries(turns).map(([bone, q]) => {
                                                     const [w, ...xyz] = shown(bone, q, places.chest[2]);
                                                     return [bone, [...xyz, w].map(round)];
                                                   })),
                                                 }));
})));
