// What keeps him on his feet for a moment after the blow. It bears his weight and holds him upright, and sets his feet
// where he is driven, each in its turn. Then it leaves him, and he falls.
import {add, cross, inv, rad, turned} from './body.mjs';

const THIGH = .425, SHIN = .415;
const WEIGHT = 79 * 9.81;
const HIP = {
  left_: [.095, -.005, -.03],
  right_: [-.095, -.005, -.03]
};
const DEGREES = 180 / Math.PI;
const clamp = (x, low, high) => Math.max(low, Math.min(high, x));

// The joints' degrees that bring an ankle from its hip to `way`, as the hips see it, with a level sole.
function reach(side, way, up) {
  const s = side == 'left_' ? 1 : -1;
  const far = clamp(Math.hypot(...way), .3, THIGH + SHIN - .003);
  const knee = Math.acos(clamp((far * far - THIGH * THIGH - SHIN * SHIN) / (2 * THIGH * SHIN), -1, 1));
  const behind = SHIN * Math.sin(knee), below = -THIGH - SHIN * Math.cos(knee);
  const spread = Math.asin(clamp(s * way[0] / -below, -.3, .75));
  const hip = Math.atan2(below * Math.cos(spread), behind) - Math.atan2(way[2], way[1]);
  const ahead = Math.atan2(Math.sin(hip), Math.cos(hip));
  const tilt = Math.atan2(up[1], up[2]);
  return {
    [side + 'upper_leg_hip']: ahead * DEGREES,
    [side + 'upper_leg_spread']: spread * DEGREES,
    [side + 'lower_leg_knee']: knee * DEGREES,
    [side + 'foot_ankle']: (ahead - knee - tilt) * DEGREES,
  };
}

// lasts: seconds, until it is gone; height: of the hips, as a share of that at which he stands, by the second; lean:
// the way in which his trunk hangs over, one for 45 degrees; steps: which foot leaves the ground when, and how far
// beside the place to which his hips are driven it comes down.
export class Balance {
  constructor({lasts, fades, lean, steps}, hips, ankles) {
    Object.assign(this, {lasts, fades, lean, steps, stands: hips[2], feet: ankles, ground: ankles.left_[2]});
  }

  share(t) {
    return clamp((this.lasts - t) / this.fades, 0, 1);
  }

  // Newtons that hold the hips, under the chest.
  bear(t, {place, speed}, chest) {
    const dips = this.steps.length ? .08 : .03;
    const lift = WEIGHT * .9 + 5000 * (this.stands - dips * clamp(t / .2, 0, 1) - place[2]) - 700 * speed[2];
    const brakes = t > (this.steps.at(-1)?.until ?? 9) - .05 ? 260 : 50;  // once his last foot stands
    const follow = [0, 1].map(i => 1500 * (chest[i] - place[i] - .25 * this.lean[i]) - brakes * speed[i]);
    return [...follow, clamp(lift, 0, 2 * WEIGHT)].map(x => x * this.share(t));
  }

  // Newton metres that hold a part of the trunk upright.
  right(t, {turn, spin}) {
    const up = turned(turn, [0, 0, 1]), wanted = add([0, 0, 1], this.lean, clamp(t / .25, 0, 1));
    const torque = add(cross(up, wanted).map(x => 300 * x), [spin[0] * 25, spin[1] * 25, spin[2]], -1);
    return torque.map(x => x * this.share(t));
  }

  // The goals of the legs' joints.
  legs(t, {place, turn, speed}, ankles) {
    const goals = {}, up = turned(inv(turn), [0, 0, 1]);
    for (const side of ['left_', 'right_']) {
      const joint = add(place, turned(turn, HIP[side]));
      const step = this.steps.find(s => s.side == side && t >= s.from && t < s.until);
      let foot = this.feet[side];
      if (step) {
        const done = clamp((t - step.from) / (step.until - step.from) * 1.2, 0, 1),
              ahead = add(joint, speed, step.until - t + step.lead);
        const aside = turned(turn, step.aside);
        const share = done * done * (3 - 2 * done);
        foot = add(foot.map(x => x * (1 - share)), add(ahead, aside), share);
        foot[2] = this.ground + step.lift * Math.sin(Math.PI * done);
        this.swung = {...this.swung, [side]: true};
      } else if (this.swung?.[side]) {
        this.swung[side] = false;
        this.feet[side] = foot = [ankles[side][0], ankles[side][1], this.ground];
      }
      Object.assign(goals, reach(side, turned(inv(turn), add(foot, joint, -1)), up));
    }
    return goals;
  }
}
