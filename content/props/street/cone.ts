import type { Vec2 } from '../../kit/vector';
import type { Model } from '../model';
import { lathe } from '../shape/lathe';
import { move, turn } from '../shape/mesh';
import { rectangle, rounded } from '../shape/outline';
import { plate } from '../shape/plate';
import { streetPalette } from './palette';

const SEGMENTS = 20;
const HEIGHT = 0.75;
const FOOT = 0.035;

/** The cone from the foot up: where each colour ends. */
const BANDS = [
  { material: 'Orange', top: 0.24 },
  { material: 'White', top: 0.36 },
  { material: 'Orange', top: 0.46 },
  { material: 'White', top: 0.58 },
  { material: 'Orange', top: HEIGHT },
];
const radius = (y: number) => 0.145 - (0.115 * (y - FOOT)) / (HEIGHT - FOOT);

export function cone(): Model {
  const foot = turn(plate('Rubber', rounded(rectangle(-0.2, -0.2, 0.2, 0.2), 0.04), FOOT, 0.008), 'x', -90);
  const skirt = lathe(
    'Orange',
    [
      [0.172, FOOT],
      [0.168, FOOT + 0.012],
      [radius(FOOT + 0.025), FOOT + 0.025],
    ],
    SEGMENTS,
  );
  const bands = BANDS.flatMap(({ material, top }, i) => {
    const bottom = BANDS[i - 1]?.top ?? FOOT + 0.025;
    const proud = material === 'White' ? 0.0025 : 0;
    return lathe(
      material,
      [bottom, top].map((y): Vec2 => [radius(y) + proud, y]),
      SEGMENTS,
    );
  });
  const rim = lathe(
    'Orange',
    [
      [0.03, HEIGHT],
      [0.024, HEIGHT + 0.004],
      [0.019, HEIGHT],
      [0.03, HEIGHT - 0.2],
    ],
    SEGMENTS,
  );
  return { palette: streetPalette, mesh: [...move(foot, 0, FOOT / 2, 0), ...skirt, ...bands, ...rim] };
}
