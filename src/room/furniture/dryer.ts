// The round dehydrator. Its display, its lamp and the groups on its trays belong to whoever runs it.
import {
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  RingGeometry,
  SphereGeometry,
} from 'three';
import { place } from '../models/kit';
import { drum, lathe, ring } from '../models/shapes';
import { board, plate } from './shapes';
import { GLASS_ORDER, paint, placeThin, plastic, shared } from './workshop';

/**
 * The lid has a fixed height, so more trays would run into it: the fifth ends at 0.08 + 0.16 +
 * 0.038 = 0.278, and the lid starts at 0.28.
 */
const TRAYS = 5;

/**
 * Stacks base, trays and lid from y = 0 upwards. The base with its grey disc ends at 0.079, just
 * under the first tray at 0.08.
 */
export function mushdry(g: Group) {
  const white = paint('#ece9e2');
  const grey = paint('#8d8f90', 0.6);
  place(
    g,
    lathe(
      [
        [0, 0.004],
        [0.15, 0],
        [0.166, 0.002],
        [0.172, 0.012],
        [0.171, 0.055],
        [0.17, 0.068],
        [0.164, 0.075],
        [0, 0.075],
      ],
      36,
      0.002,
    ),
    white,
  );
  place(g, drum(0.13, 0.13, 0.004, 0.001, 32), grey, 0, 0.077, 0);
  place(g, plate(0.13, 0.05, 0.02, 0.006, 0.003), grey, 0, 0.04, 0.163);
  for (const x of [0.035, 0.052]) {
    place(g, drum(0.006, 0.007, 0.008, 0.001, 14), white, x, 0.032, 0.176, Math.PI / 2);
  }

  // Display and lamp get new materials on each call instead of shared ones, so a change to one
  // dryer's leaves the others alone. The display floats half a millimetre before the panel's front
  // at 0.173.
  const display = new Mesh(new PlaneGeometry(0.06, 0.026), new MeshBasicMaterial({ color: '#0c120c' }));
  display.name = 'disp';
  display.position.set(-0.02, 0.042, 0.1735);
  const led = new Mesh(new SphereGeometry(0.004, 8, 6), new MeshBasicMaterial({ color: '#3a2a26' }));
  led.name = 'led';
  led.position.set(0.035, 0.05, 0.1735);
  g.add(display, led);

  trays(g);

  const lid = plastic('#c9c3b6', 0.3);
  placeThin(g, drum(0.168, 0.17, 0.018, 0.004, 36), lid, 0, 0.289, 0).renderOrder = GLASS_ORDER;
  placeThin(g, drum(0.04, 0.045, 0.016, 0.003, 28), white, 0, 0.306, 0);
  for (let k = 0; k < 4; k++) {
    placeThin(g, board(0.04, 0.003, 0.006, 0.0005), grey, 0, 0.314, -0.021 + 0.014 * k);
  }
}

/**
 * Each tray is an outer and an inner wall with a grid between them. For the top one, i = 4, the
 * floor is at 0.24, the grid at 0.242, the contents at 0.243 and the rim at 0.278.
 */
function trays(g: Group) {
  const amber = shared('dryer|tray', () => {
    const m = plastic('#e9c98a', 0.22);
    // The walls are open cylinders without thickness; with one side drawn, the far half would
    // vanish.
    m.side = DoubleSide;
    return m;
  });
  const mesh = shared(
    'dryer|grid',
    () =>
      new MeshStandardMaterial({
        color: '#e9c98a',
        transparent: true,
        opacity: 0.16,
        depthWrite: false,
        wireframe: true,
      }),
  );
  const rim = shared(
    'dryer|rim',
    () => new MeshStandardMaterial({ color: '#d9c08a', transparent: true, opacity: 0.6, roughness: 0.4 }),
  );
  for (let i = 0; i < TRAYS; i++) {
    const y = 0.08 + 0.04 * i;
    for (const radius of [0.168, 0.028]) {
      const wall = new CylinderGeometry(radius, radius, 0.038, radius > 0.1 ? 36 : 12, 1, true);
      placeThin(g, wall, amber, 0, y + 0.019, 0).renderOrder = GLASS_ORDER;
    }
    // The ring is built upright in the xy plane; the quarter turn lays it flat, 2 mm clear of both
    // walls.
    placeThin(g, new RingGeometry(0.03, 0.166, 36, 8), mesh, 0, y + 0.002, 0, -Math.PI / 2);
    placeThin(g, ring(0.168, 0.0022, 36, 4), rim, 0, y + 0.038, 0);
    const contents = new Group();
    // Numbered from the bottom, tray0 to tray4. The group sits 1 mm above the grid, so goods hung
    // in it can count their height from 0.
    contents.name = `tray${i}`;
    contents.position.y = y + 0.003;
    g.add(contents);
  }
}
