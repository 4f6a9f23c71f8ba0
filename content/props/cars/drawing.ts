import type { Vec2 } from '../../kit/vector';
import { arc, rectangle, shrink } from '../shape/outline';
import type { Step } from '../shape/relief';
import type { Panel, Place } from './panel';

const WELL: Step = [0.03, -0.24, 'Gap'];

const wheelHole = (z: number, radius: number, segments: number): Vec2[] => [
  ...arc(z, radius * 0.85, radius, segments, 0, 180),
  [z - radius, 0],
  [z + radius, 0],
];

/** A wheel arch with a flared lip in the paint; the wheel stands in the hole. */
export function arch(z: number, radius: number): Panel[] {
  const outline = wheelHole(z, radius, 10);
  return [
    { on: 'sides', outline, moulding: [[0.014, 0.012, 'Paint'], WELL], fill: null },
    { on: 'sides', outline, into: ['Trim'], moulding: [WELL], fill: null },
  ];
}

/** A wheel arch behind a broad black guard. */
export const guardedArch = (z: number, radius: number): Panel => ({
  on: 'sides',
  outline: wheelHole(z, radius + 0.06, 8),
  into: ['Paint', 'Trim'],
  moulding: [
    [0.008, 0.018, 'Trim'],
    [0.06, 0.018, 'Trim'],
    [0.07, -0.24, 'Gap'],
  ],
  fill: null,
});

/** Opens the body under the cabin; the corners in front stay clear of the windscreen's. */
export const hole = (half: number, front: number, rear: number): Panel => ({
  on: 'top',
  outline: [
    [-half, rear],
    [half, rear],
    [half, front - 0.5],
    [half * 0.7, front],
    [-half * 0.7, front],
    [-half, front - 0.5],
  ],
  fill: null,
});

/** The dark frame that the side windows sit in. */
export const frame = (outline: Vec2[]): Panel => ({
  on: 'sides',
  outline,
  moulding: [[0.007, -0.007, 'Trim']],
  fill: 'Trim',
});

export const pane = (outline: Vec2[]): Panel => ({ on: 'sides', outline, into: ['Trim'], fill: 'Windows' });

export const screen = (on: Place, outline: Vec2[]): Panel => ({
  on,
  outline,
  moulding: [[0.018, -0.01, 'Trim']],
  fill: 'Windows',
});

export const gap = (on: Place, outline: Vec2[]): Panel => ({
  on,
  outline,
  moulding: [[0.007, -0.002, 'Gap']],
});

/** The line between two doors that lie in one gap. */
export const split = (z: number, bottom: number, top: number): Panel => ({
  on: 'sides',
  outline: rectangle(z - 0.005, bottom, z + 0.005, top),
  fill: 'Gap',
});

/** A lens in a narrow dark housing; the part beyond `turn` is the indicator. */
export function lamp(on: 'front corners' | 'rear corners', outline: Vec2[], turn: number): Panel[] {
  const lens = on === 'front corners' ? 'LampFront' : 'LampRear';
  return [
    { on, outline, moulding: [[0.006, -0.008, 'Gap']], fill: 'Lens' },
    { on, outline: shrink(outline, 0.02), into: ['Lens'], fill: lens },
    { on, outline: rectangle(turn, 0, 1.5, 2), into: [lens], fill: 'LampTurn' },
  ];
}

/** A sunken grille or air intake. */
export const opening = (on: Place, outline: Vec2[]): Panel => ({
  on,
  outline,
  moulding: [[0.018, -0.03, 'Trim']],
  fill: 'Gap',
});

const raised = (on: Place, into: string, fill: string, outline: Vec2[]): Panel => ({
  on,
  outline,
  into: [into],
  moulding: [[0.004, 0.008, fill]],
  fill,
});

/** A number plate, on the paint or in an opening ("Gap"). */
export const plate = (on: 'front' | 'rear', y: number, into = 'Paint') =>
  raised(on, into, 'Plate', rectangle(-0.26, y, 0.26, y + 0.11));

/** A bright bar across the grille. */
export const bar = (half: number, y: number) =>
  raised('front', 'Gap', 'Chrome', rectangle(-half, y, half, y + 0.025));
