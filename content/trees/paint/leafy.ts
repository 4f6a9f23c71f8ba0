import { lerp } from '../../kit/vector';
import type { Picture } from './sheet';
import { grown, type Spray } from './spray';
import { hsl, line, tag } from './svg';

/** Sprays that make up the picture for far away: x, y, degrees and size. */
const CLUMP = [
  [0.5, 0, -38, 0.62],
  [0.5, 0, 38, 0.62],
  [0.5, 0.1, 0, 0.6],
  [0.42, 0.3, -24, 0.58],
  [0.58, 0.3, 24, 0.58],
  [0.5, 0.42, 4, 0.56],
];
const FIRST_TO_FALL = 0.6;

/** A twig full of leaves. */
export function leafy(spray: Spray): Picture {
  const { outline, ribs } = spray.leaf;
  const { hue, saturation, light } = spray.colour;
  const { stems, leaves } = grown(spray);
  const half = [...outline.filter(([x]) => x >= 0), [0, 0] as const];
  const tone = (front: number) => hsl(hue + front * 6 - 3, saturation, lerp(...light, front));

  const leaf = tag('path', { d: `${line(outline)}Z` });
  const fold = tag('path', { d: `${line(half)}Z`, fill: '#fff', 'fill-opacity': 0.09 });
  const lines = ribs.map((rib) => tag('path', { d: line(rib) })).join('');
  const veins = tag(
    'g',
    { fill: 'none', stroke: '#e8f0b0', 'stroke-opacity': 0.28, 'stroke-width': 0.02 },
    lines,
  );

  const twig = (cover: boolean, leafId: string) => [
    ...stems.map(({ path, width }) =>
      tag('path', { d: line(path), fill: 'none', stroke: cover ? '#fff' : '#6b5a3c', 'stroke-width': width }),
    ),
    ...leaves.map(({ at, turn, size, front, stay }) => {
      const fill = cover ? hsl(0, 0, lerp(FIRST_TO_FALL, 1, stay)) : tone(front);
      return tag('use', {
        href: `#${leafId}`,
        fill,
        transform: `translate(${at}) rotate(${-turn}) scale(${size})`,
      });
    }),
  ];
  return {
    ground: tone(0.35),
    paint(cover, far) {
      const id = `leaf${hue}${far}`;
      const shape = tag('defs', {}, tag('g', { id }, leaf, ...(cover ? [] : far ? [fold] : [fold, veins])));
      const content = twig(cover, id);
      if (!far) return shape + content.join('');
      const clump = CLUMP.map(([x, y, turn, size]) =>
        tag(
          'g',
          { transform: `translate(${x} ${y}) rotate(${-turn}) scale(${size}) translate(-0.5 0)` },
          ...content,
        ),
      );
      return shape + clump.join('');
    },
  };
}
