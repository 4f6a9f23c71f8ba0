// The shelters at the two tram stops: glass on a slim steel frame, with a bench and a sign.
import { BoxGeometry, Group } from 'three';
import { type Finish, Solid } from '../../room/solid';
import { fitted } from '../fitfont';
import { CURB } from '../frame';
import { type Kit, still } from '../kit';
import { TSTOPS } from '../layout';
import type { Site } from '../site';
import type { TramStop } from '../types';

const FRAME: Finish = { color: '#2d3236', metalness: 0.5, roughness: 0.5 };

/** Back pane, middle of the side panes, bench and sign, by the side of the street. */
const SIDES = [
  { back: 8.45, middle: 8.95, bench: 8.7, sign: 8.5, facing: 0 },
  { back: 19.55, middle: 19.05, bench: 19.3, sign: 19.5, facing: Math.PI },
];
const GLASS = { height: 2.3, half: 1.6 };

export function createTramStops(site: Site, kit: Kit) {
  const group = new Group();
  const frames = new Solid();
  const { box, label } = kit.at(group);
  const glass = kit.mat({
    color: '#bfe0e6',
    roughness: 0.1,
    metalness: 0.1,
    transparent: true,
    opacity: 0.3,
    depthWrite: false,
  });

  function shelter({ x, side, sign }: TramStop) {
    const at = SIDES[side];
    box(3.2, GLASS.height, 0.05, x, CURB, at.back, glass, { shadow: false });
    for (const end of [-1, 1]) {
      box(0.05, GLASS.height, 1.1, x + end * GLASS.half, CURB, at.middle, glass, { shadow: false });
    }
    frame(x, at.back, at.middle);
    group.add(kit.mk(seat(), kit.MAT.wood, x, 0.59, at.bench));
    for (const end of [-0.7, 0.7]) frames.box(0.05, 0.43, 0.32, FRAME, x + end, CURB + 0.215, at.bench);
    label(sign, 2.2, 0.55, x, 2.1, at.sign, at.facing, {
      bg: '#e2b72b',
      fg: '#1b1b1b',
      font: fitted(sign, 34),
    });
  }

  /** The roof, and what carries it and holds the panes. */
  function frame(x: number, back: number, middle: number) {
    const front = 2 * middle - back + Math.sign(back - middle) * -0.05;
    frames.box(3.4, 0.08, 1.4, FRAME, x, 2.49, middle);
    for (const end of [-1, 1]) {
      const px = x + end * GLASS.half;
      for (const z of [back, front]) frames.box(0.07, 2.35, 0.07, FRAME, px, CURB + 1.165, z);
      frames.box(0.05, 0.05, 1.05, FRAME, px, CURB + 0.06, middle);
    }
    frames.box(3.2, 0.05, 0.06, FRAME, x, CURB + 0.06, back);
    for (const end of [-0.53, 0.53]) frames.box(0.03, GLASS.height, 0.06, FRAME, x + end, CURB + 1.15, back);
  }

  TSTOPS.forEach(shelter);
  group.add(frames.mesh());
  site.world.add(still(group));
}

const seat = () => new BoxGeometry(1.8, 0.08, 0.4);
