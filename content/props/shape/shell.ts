import { clamp, radians, type Vec3 } from '../../kit/vector';
import { along, type Curve, highest } from './curve';
import { grid, type Mesh, polygon } from './mesh';
import { smooth } from './smooth';

/** One level line of a shell: a rounded rectangle seen from above. */
export interface Ring {
  /** Height along z. */
  y: Curve;
  /** Half the width, along z too. */
  half: Curve;
  front: number;
  rear: number;
  /** 2 is an ellipse, 10 nearly a rectangle; front and rear may differ. */
  square: number | readonly [front: number, rear: number];
  /** Material of the band above this ring, where it is not the shell's own. */
  band?: string;
}

interface ShellOptions {
  columns: number;
  /** How far the middle of the top stands above its edge. */
  crown: number;
  /** How far in from the edge the rows of the top lie, 0 to 1. */
  steps?: readonly number[];
  crease?: number;
  /** Closes the bottom. */
  floor?: string;
}

/** A smooth closed body on a stack of rings, from the bottom up. */
export function shell(material: string, rings: readonly Ring[], options: ShellOptions): Mesh {
  const { columns, crown, steps = [0.12, 0.4, 1], crease = 40, floor } = options;
  const top = rings[rings.length - 1];
  const rim = outline(top, columns);
  const ridge = [top.rear + highest(top.half), top.front - highest(top.half)] as const;
  const lid = steps.map((step) =>
    rim.map(([x, , z]): Vec3 => {
      const towards = z + (clamp(z, Math.min(...ridge), Math.max(...ridge)) - z) * step;
      return [x * (1 - step), along(top.y, towards) + crown * (1 - (1 - step) ** 2), towards];
    }),
  );
  const rows = [...rings.map((ring) => outline(ring, columns)), ...lid];
  const bands = rows.slice(1).flatMap((row, i) => grid(rings[i]?.band ?? material, [rows[i], row], true));
  const bottom = floor ? [polygon(floor, rows[0].toReversed())] : [];
  return [...smooth(bands, crease), ...bottom];
}

function outline({ y, half, front, rear, square }: Ring, columns: number): Vec3[] {
  const middle = (front + rear) / 2;
  const reach = (front - rear) / 2;
  const [ahead, behind] = typeof square === 'number' ? [square, square] : square;
  return Array.from({ length: columns }, (_, i) => {
    const angle = radians((360 / columns) * i);
    const power = 2 / (Math.cos(angle) > 0 ? ahead : behind);
    const z = middle + reach * bent(Math.cos(angle), power);
    return [along(half, z) * bent(Math.sin(angle), power), along(y, z), z];
  });
}

const bent = (value: number, power: number) =>
  Math.abs(value) < 1e-9 ? 0 : Math.sign(value) * Math.abs(value) ** power;
