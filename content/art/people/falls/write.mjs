// node write.mjs "body back 55" ...   prints these falls: for each frame the place of the hips, and each bone's turn
// against its parent, x y z w.
import {program} from './programs.mjs';
import {simulate} from './simulate.mjs';

const round = x => +x.toFixed(5);
console.log(JSON.stringify(process.argv.slice(2).map(what => {
  const [kind, way, seed] = what.split(' ');
  return simulate(program(kind, way, +seed)).map(({turns, places}) => ({
                                                   hips: places.hips.map(round),
                                                   turns: Object.fromEntries(Object.entries(turns).map(
                                                       ([bone, q]) => [bone, [...q.slice(1), q[0]].map(round)])),
                                                 }));
})));
