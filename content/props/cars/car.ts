import type { Vec3 } from '../../kit/vector';
import type { Model } from '../model';
import { box } from '../shape/box';
import { bothSides, type Mesh, move } from '../shape/mesh';
import { type Ring, shell } from '../shape/shell';
import { interior, type Room } from './interior';
import { mirror } from './mirror';
import { carPalette, type Paint } from './palette';
import { fitted, type Panel } from './panel';
import { wheel } from './wheel';

export interface Car {
  paint: Paint;
  body: readonly Ring[];
  /** How far bonnet and roof bulge in the middle. */
  bonnet: number;
  roof: number;
  panels: readonly Panel[];
  cabin: readonly Ring[];
  windows: readonly Panel[];
  room: Room;
  wheels: { radius: number; width: number; front: number; rear: number; track: number };
  mirrors: Vec3;
  handles: readonly Vec3[];
  extras?: Mesh;
}

export function car({
  paint,
  body,
  bonnet,
  panels,
  cabin,
  roof,
  windows,
  room,
  wheels,
  mirrors,
  handles,
  extras = [],
}: Car): Model {
  const ends = {
    nose: Math.max(...body.map((ring) => ring.front)),
    tail: Math.min(...body.map((ring) => ring.rear)),
  };
  const lower = fitted(
    shell('Paint', body, { columns: 32, crown: bonnet, crease: 75, floor: 'Gap' }),
    panels,
    ends,
  );
  const upper = fitted(
    shell('Paint', cabin, { columns: 24, crown: roof, steps: [0.2, 1], crease: 75 }),
    windows,
    ends,
  );
  const axle = box('Gap', wheels.track - 0.45, room.sill - 0.35, 0.75);
  const handle = box('Chrome', 0.03, 0.025, 0.15);
  const tyre = wheel(wheels.radius, wheels.width);
  return {
    palette: carPalette,
    mesh: sprayed(paint, [
      ...lower,
      ...upper,
      ...[wheels.front, wheels.rear].flatMap((z) => [
        ...move(axle, 0, 0.2, z),
        ...bothSides(move(tyre, wheels.track / 2, wheels.radius, z)),
      ]),
      ...interior(room),
      ...bothSides([...move(mirror(), ...mirrors), ...handles.flatMap((place) => move(handle, ...place))]),
      ...extras,
    ]),
  };
}

/** Everything in "Paint" gets the car's own. */
const sprayed = (paint: Paint, mesh: Mesh): Mesh =>
  mesh.map((face) => (face.material === 'Paint' ? { ...face, material: paint } : face));
