// Lays one net over the whole hand, down to where the sleeve hides the forearm.
import { growDigit, type Places, rootPoint } from './digit-net';
import { hand } from './hand-shape';
import { Net, settle, TEXTURE } from './net';
import { foldPalm } from './palm-creases';
import { armRing, digitRoots, layPalm, unrollPalm } from './palm-net';

const FOREARM_RINGS = [-10, -19, -28, -38, -48];
const FOREARM_AROUND = 18;

export function layHandNet() {
  const net = new Net();
  const places: Places = new Map();
  const { rows, faces, webs } = layPalm(net);

  const roots = digitRoots(rows, webs);
  for (const [step, point] of roots[0].entries()) net.points[point] = rootPoint(0, step);
  for (const [digit, root] of roots.entries()) growDigit(net, places, digit, root);

  let ring = rows[0];
  for (const y of FOREARM_RINGS) {
    const next = armRing(y, FOREARM_AROUND).map((p) => net.add(p));
    net.band(next, ring, (step, up) => [(step * 5) / TEXTURE, (y + up * 10) / TEXTURE]);
    ring = next;
  }

  // The first rings of the digits settle too: close to the webs they began inside the palm.
  const bases = [...places].filter(([, on]) => on.place < (on.digit ? 0.6 : 1.4));
  settle(net, hand, [...rows.flat(), ...webs, ...bases.map(([point]) => point)], 60);
  unrollPalm(net, rows, faces);
  return { net, places, leans: foldPalm(net, rows) };
}
