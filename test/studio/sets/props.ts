// The grow room's equipment where it stands, in the room's own light.
//   --view=desk,shelf,rack   from where; see VIEWS
//   --state=gear             a new game with every gadget; new: without; full: also with plants and full shelves
//   --hour=14
import { emptyRoom, fullRoom, growRoom, type Look } from '../growroom';
import type { Studio } from '../studio';

const EYES = 1.62;
const stand = (x: number, z: number, at: Look['at'], eyes = EYES): Look => ({
  from: [x, eyes, z],
  at,
  walking: true,
});

/** Bending down to a thing. */
const near = (from: Look['from'], at: Look['at']): Look => ({ from, at, walking: true });

const VIEWS: Record<string, Look> = {
  overview: { from: [0.5, 6.2, 8.2], at: [0, 0.6, -0.6] },
  door: stand(1.4, 3.4, [-1.2, 1.1, -3]),
  desk: stand(-1.7, 1.9, [-2.6, 0.7, 3.4]),
  laptop: stand(-2.5, 2.7, [-2.6, 0.8, 3.5], 1.4),
  shelf: stand(-2.6, 1.9, [-4.8, 1, 2.2]),
  tools: near([-4.25, 1.85, 1.75], [-4.7, 1.66, 1.7]),
  rack: stand(2.9, 1.3, [4.6, 1, 1.6]),
  trim: near([4.1, 1.15, 0.85], [4.5, 0.74, 0.85]),
  tent1: stand(-3.6, -1, [-3.6, 1, -3.2]),
  tent3: stand(1.2, -1, [1.2, 1, -3.2]),
  inside: stand(0.9, -2.6, [1, 1.4, -3.7]),
  gap: stand(0, -1.6, [0, 0.4, -4]),
  fan: stand(2.2, 0.2, [3.5, 0.7, 1]),
  wall: stand(2.6, -0.6, [5, 1.7, -1]),
  corner: stand(-2.2, 0.9, [-3.4, 0.9, 0]),
  lamp: near([-2.8, 0.95, 3.15], [-3, 1.1, 3.65]),
  ext: near([-1.3, 1.1, 3], [-1.45, 0.2, 3.9]),
  exit: stand(-0.6, 1.8, [0.4, 0.9, 4]),
};

const EVERYTHING = { tent: true, carbon: true, dehum: true, drip: true, doser: true, scrog: true };

export default async function props({ args, width, height, save }: Studio) {
  const { W, show, draw } = await growRoom(width, height);
  const { state = 'gear', hour = '14' } = args;
  const G = (state === 'full' ? fullRoom : emptyRoom)(Number(hour));
  if (state !== 'new') for (const zone of G.zones) zone.gad = { ...EVERYTHING };
  await show(G);
  for (const name of (args.view ?? 'desk,shelf,rack').split(',')) {
    const calls = draw(VIEWS[name]);
    await save(`props-${name}`, W.renderer.domElement);
    console.warn(`${name}: ${calls} draw calls`);
  }
}
