// The skin of the hand, its nails, and the end of the forearm.
import { normalAt } from './field';
import { layHandNet } from './hand-net';
import { hand } from './hand-shape';
import { merge, triangulate } from './mesh';
import { makeNail } from './nails';
import { digits } from './skeleton';
import { add, unit } from './vec';
import { skinInfluences } from './weights';

export function makeSkin() {
  const { net, places, leans } = layHandNet();
  const normals = net.points.map((p, i) => unit(add(normalAt(hand, p), leans.get(i) ?? [0, 0, 0])));
  const skin = triangulate(net, normals, skinInfluences(net, places));
  return merge([skin, ...digits.map((_, digit) => makeNail(digit))]);
}
