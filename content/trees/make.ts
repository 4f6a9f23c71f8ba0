// The city's trees, all in one file: public/models/trees.json with its numbers and pictures.
import { publishModel } from '../kit/gltf';
import { add, scale, type Vec3 } from '../kit/vector';
import { catalogue } from './catalogue';
import { documentOf, type Entry } from './file';
import { foliage, leafPlace } from './paint/foliage';
import { barkPlace, twigPlace, wood } from './paint/wood';
import { type Card, tree } from './tree';

/** All trees share one file, so names make no difference. */
export default async function makeTrees(_names: string[] = []) {
  const designs = Object.values(catalogue);
  const count = designs.length;
  const twigs = { near: twigPlace(count, false), far: twigPlace(count, true) };
  const entries = Object.entries(catalogue).map(([name, design], i): Entry => {
    const levels = tree(design, { bark: barkPlace(i, count), twigs });
    const radius = reachOf(levels.near.cards);
    const triangles = Object.values(levels).map(
      (level) => level.wood.triangles.length + level.cards.length * 2,
    );
    console.log(`${name}: ${triangles.join(' and ')} triangles, its crown ${radius.toFixed(1)} m around`);
    return { name, levels, radius, near: leafPlace(i, false), far: leafPlace(i, true) };
  });
  const [barks, leaves] = await Promise.all([
    wood(designs.map((design) => design.bark)),
    foliage(designs.map((design) => design.foliage.spray)),
  ]);
  const bytes = await publishModel('trees', documentOf(entries, { wood: barks, leaves }));
  console.log(
    `${Math.round(bytes / 1000)} kB, of which pictures ${Math.round((barks.length + leaves.length) / 1000)}`,
  );
}

/** The radius within which nearly all leaves end; a few twigs may reach out. */
function reachOf(cards: readonly Card[]): number {
  const out = ([x, , z]: Vec3) => Math.hypot(x, z);
  const ends = cards.map(({ at, along }) => out(add(at, scale(along, 0.8)))).sort((a, b) => a - b);
  return Number(ends[Math.floor(ends.length * 0.96)].toFixed(2));
}
