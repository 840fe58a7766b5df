// The body that falls: the shared skeleton with flesh, weight and joints.
// Metres, z up, it looks along -y, +x is its left.
export const rad = d => d * Math.PI / 180;
const A = rad(42);
const along = s => [Math.sin(A) * s, 0, -Math.cos(A)];  // an arm at rest; s: 1 left, -1 right
const palm = s => [-Math.cos(A) * s, 0, -Math.sin(A)];
export const cross = (a, b) => [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]];
export const add = (a, b, k = 1) => a.map((x, i) => x + b[i] * k);
export const dot = (a, b) => a.reduce((s, x, i) => s + x * b[i], 0);
export const norm = a => {
  const n = Math.hypot(...a);
  return a.map(x => x / n);
};
// Quaternions: w x y z
export const mul = (a, b) =>
    [a[0] * b[0] - a[1] * b[1] - a[2] * b[2] - a[3] * b[3], a[0] * b[1] + a[1] * b[0] + a[2] * b[3] - a[3] * b[2],
     a[0] * b[2] - a[1] * b[3] + a[2] * b[0] + a[3] * b[1], a[0] * b[3] + a[1] * b[2] - a[2] * b[1] + a[3] * b[0]];
export const inv = q => [q[0], -q[1], -q[2], -q[3]];
export const about = (axis, deg) => {
  const h = rad(deg) / 2;
  return [Math.cos(h), ...norm(axis).map(x => x * Math.sin(h))];
};
export const turned = (q, v) => mul(mul(q, [0, ...v]), inv(q)).slice(1);
const fromTo = (a, b) => {
  a = norm(a);
  b = norm(b);
  const c = cross(a, b);
  const q = [1 + dot(a, b), ...c];
  const n = Math.hypot(...q);
  return q.map(x => x / n);
};

// An arm's turn when it hangs: degrees forwards, away from the body.
export const arm = (s, forwards, out) => mul(about([1, 0, 0], -forwards), about([0, 1, 0], (42 - out) * s));

const joint = (name, axis, low, high, damping) => ({name, axis, low, high, damping});
// From here an arm reaches as far in all directions.
const armAhead = s => fromTo(along(s), norm([.55 * s, -.75, -.35]));

function side(s) {
  const n = s > 0 ? 'left_' : 'right_';
  const shoulder = [.172 * s, .015, 1.402];
  const elbow = add(shoulder, along(s), .285), wrist = add(elbow, along(s), .255);
  const hip = [.095 * s, .005, .93], knee = [.1 * s, -.005, .505], ankle = [.105 * s, .015, .09],
        ball = [.11 * s, -.11, .03];
  return [
    {
      name: n + 'upper_arm',
      parent: 'chest',
      at: shoulder,
      mass: 2.2,
      ball: true,
      reference: armAhead(s),
      reach: 105,
      damping: .8,
      shapes: [{from: add(shoulder, along(s), .02), to: add(elbow, along(s), -.01), r: .05}]
    },
    {
      name: n + 'lower_arm',
      parent: n + 'upper_arm',
      at: elbow,
      mass: 1.3,
      joints: [joint('elbow', cross(along(s), [0, -1, 0]), 2, 140, .3), joint('forearm', along(s), -70, 70, .2)],
      shapes: [{from: elbow, to: wrist, r: .04}]
    },
    {
      name: n + 'hand',
      parent: n + 'lower_arm',
      at: wrist,
      mass: .5,
      joints: [joint('wrist', cross(along(s), palm(s)), -60, 65, .03)],
      shapes: [{from: add(wrist, along(s), .03), to: add(wrist, along(s), .14), r: .026}]
    },
    {
      name: n + 'upper_leg',
      parent: 'hips',
      at: hip,
      mass: 8.5,
      joints: [
        joint('hip', [-1, 0, 0], -26, 118, 1.2), joint('spread', [0, -s, 0], -12, 48, 1.5),
        joint('turnout', [0, 0, s], -25, 42, 1)
      ],
      shapes: [{from: add(hip, [0, 0, -.06]), to: knee, r: .07}]
    },
    {
      name: n + 'lower_leg',
      parent: n + 'upper_leg',
      at: knee,
      mass: 3.6,
      joints: [joint('knee', [1, 0, 0], 1, 140, .6)],
      shapes: [{from: knee, to: ankle, r: .052}]
    },
    {
      name: n + 'foot',
      parent: n + 'lower_leg',
      at: ankle,
      mass: 1.1,
      joints: [joint('ankle', [1, 0, 0], -28, 48, .3), joint('sole', [0, 1, 0], -14, 14, .3)],
      shapes: [
        {from: [ankle[0] - .015 * s, .06, .035], to: [ankle[0] - .02 * s, -.11, .03], r: .03},
        {from: [ankle[0] + .02 * s, .055, .035], to: [ankle[0] + .03 * s, -.1, .03], r: .03}
      ]
    },
    {
      name: n + 'toes',
      parent: n + 'foot',
      at: ball,
      mass: .2,
      joints: [joint('toes', [1, 0, 0], -55, 20, .2)],
      shapes: [
        {from: add(ball, [-.02 * s, -.01, 0]), to: add(ball, [-.015 * s, -.075, 0]), r: .03},
        {from: add(ball, [.02 * s, -.01, 0]), to: add(ball, [.02 * s, -.065, 0]), r: .028}
      ]
    },
  ];
}

const bends = (x, y, z, damping) =>
    [joint('bend', [1, 0, 0], x[0], x[1], damping), joint('lean', [0, 1, 0], -y, y, damping),
     joint('turn', [0, 0, 1], -z, z, damping)];

export const BODY = [
  {
    name: 'hips',
    parent: null,
    at: [0, .01, .96],
    mass: 12,
    shapes: [{from: [-.075, 0, .95], to: [.075, 0, .95], r: .118}, {from: [-.07, .06, .9], to: [.07, .06, .9], r: .085}]
  },
  {
    name: 'spine',
    parent: 'hips',
    at: [0, .01, 1.08],
    mass: 10,
    joints: bends([-22, 44], 24, 26, 2.5),
    shapes: [{from: [-.06, 0, 1.13], to: [.06, 0, 1.13], r: .115}]
  },
  {
    name: 'chest',
    parent: 'spine',
    at: [0, .012, 1.25],
    mass: 17,
    joints: bends([-18, 34], 20, 26, 2.5),
    shapes: [
      {from: [-.075, 0, 1.3], to: [.075, 0, 1.3], r: .125}, {from: [-.11, .015, 1.41], to: [.11, .015, 1.41], r: .08}
    ]
  },
  {
    name: 'neck',
    parent: 'chest',
    at: [0, .015, 1.48],
    mass: 1,
    joints: bends([-28, 28], 15, 30, .25),
    shapes: [{from: [0, .012, 1.5], to: [0, .005, 1.54], r: .055}]
  },
  {
    name: 'head',
    parent: 'neck',
    at: [0, 0, 1.55],
    mass: 4.6,
    joints: bends([-22, 24], 13, 36, .25),
    shapes: [{from: [0, .03, 1.67], to: [0, -.02, 1.69], r: .092}, {from: [0, -.03, 1.6], to: [0, -.05, 1.62], r: .055}]
  },
  ...side(1),
  ...side(-1),
];
const AT = Object.fromEntries(BODY.map(b => [b.name, b.at]));
const text = v => v.map(x => x.toFixed(5)).join(' ');

const tag = (name, attributes, ...children) => {
  const told = Object.entries(attributes).map(([key, value]) => ` ${key}="${value}"`);
  return `<${name}${told.join('')}>${children.join('')}</${name}>`;
};

function jointsOf(bone) {
  if (!bone.parent) return [tag('freejoint', {})];
  const limited = true, armature = .01;
  if (bone.ball) {
    const {name, reach, damping} = bone;
    return [tag('joint', {name, type: 'ball', range: `0 ${reach}`, limited, damping, armature})];
  }
  return bone.joints.map(({name, axis, low, high, damping}) => {
    const range = `${low} ${high}`;
    return tag('joint', {name: `${bone.name}_${name}`, axis: text(norm(axis)), range, limited, damping, armature});
  });
}

function element(bone) {
  const own = point => text(add(point, bone.at, -1));
  const grip = /foot|toes/.test(bone.name) ? .9 : .5;
  const shapes = bone.shapes.map(({from, to, r}) => {
    const mass = bone.mass / bone.shapes.length;
    return tag(
        'geom', {type: 'capsule', fromto: `${own(from)} ${own(to)}`, size: r, mass, friction: `${grip} .01 .005`});
  });
  const place = bone.parent ? add(bone.at, AT[bone.parent], -1) : bone.at;
  const children = BODY.filter(b => b.parent == bone.name).map(element);
  const turn = text(bone.reference ?? [1, 0, 0, 0]);
  return tag('body', {name: bone.name, pos: text(place), quat: turn}, ...jointsOf(bone), ...shapes, ...children);
}

export function model(step) {
  // Whoever hits it bounces a little; one part of him on another doesn't.
  const ground = {name: 'ground', type: 'plane', size: '20 20 .1', friction: '.3 .01 .005', solref: '.012 .05'};
  return tag(
      'mujoco', {}, tag('compiler', {angle: 'degree'}),
      tag('option', {timestep: step, integrator: 'implicitfast', cone: 'elliptic', impratio: 5}),
      tag('default', {}, tag('geom', {solref: '.012 .8', solimp: '.9 .98 .004', condim: 4}),
          tag('joint', {solreflimit: '.02 1'})),
      tag('worldbody', {}, tag('geom', ground), element(BODY[0])),
      tag('contact', {}, ...pairs().map(([body1, body2]) => tag('exclude', {body1, body2}))));
}

// What is close together at rest can't touch.
function pairs() {
  const out = [['hips', 'chest'], ['chest', 'head']];
  for (const s of ['left_', 'right_'])
    out.push(['spine', s + 'upper_leg'], ['neck', s + 'upper_arm'], [s + 'lower_leg', s + 'toes']);
  return out;
}
