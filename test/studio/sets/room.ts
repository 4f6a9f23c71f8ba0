// The grow room in its own light.
//   --state=empty,full     a new game; every place planted, shelves, rack and walls full
//   --view=overview,door   from where; see VIEWS
//   --hour=14              lamps are lit from 6 o'clock on, 18 hours a day (12 in tent 3 of the full room)
//   --select=5             the selected pot place, under the lamp with the shadows
//   --count=1              also says who draws how often
import type { Object3D } from 'three';
import { emptyRoom, fullRoom, growRoom, type Look, OVERVIEW } from '../growroom';
import type { Studio } from '../studio';

const EYES = 1.62;
const stand = (x: number, z: number, at: Look['at'], eyes = EYES): Look => ({
  from: [x, eyes, z],
  at,
  walking: true,
});

const VIEWS: Record<string, Look> = {
  overview: OVERVIEW,
  door: stand(1.4, 3.4, [-1.2, 1.1, -3]),
  place1: stand(-3.6, -0.9, [-3.6, 0.9, -3.2]),
  place2: stand(-1.2, -0.9, [-1.2, 0.9, -3.2]),
  place3: stand(1.2, -0.9, [1.2, 0.9, -3.2]),
  near: stand(-1.9, -1.9, [-1.3, 0.5, -3]),
  shelf: stand(-2.6, 1.9, [-4.8, 0.9, 2.2]),
  rack: stand(2.6, 1.9, [4.6, 1.2, 2.1]),
  desk: stand(-1.6, 1.4, [-2.6, 0.7, 3.5]),
  exit: stand(-0.5, -1.5, [1.4, 1.2, 4]),
  yard: stand(0.5, 0.5, [2.6, 1.2, -4]),
  handle: stand(1.9, -2.6, [2.45, 1.1, -4]),
};

export default async function room({ args, width, height, save }: Studio) {
  const { W, show, draw } = await growRoom(width, height);
  const selected = args.select ? Number(args.select) : null;
  for (const state of (args.state ?? 'empty,full').split(',')) {
    await show((state === 'full' ? fullRoom : emptyRoom)(Number(args.hour ?? 14)), selected);
    for (const name of (args.view ?? 'overview,door').split(',')) {
      const drawn = args.count ? listen(W) : null;
      const calls = draw(VIEWS[name]);
      await save(`room-${state}-${name}`, W.renderer.domElement);
      if (drawn) console.warn(`${state} ${name}: ${calls} draw calls, ${drawn()}`);
    }
  }
}

/** Counts the draw calls of every thing that stands in the room. */
function listen({ renderer, scene }: { renderer: import('three').WebGLRenderer; scene: Object3D }) {
  const counts = new Map<string, number>();
  const draw = renderer.renderBufferDirect;
  renderer.renderBufferDirect = (...call) => {
    let thing: Object3D = call[4];
    while (thing.parent && thing.parent !== scene) thing = thing.parent;
    const at = thing.position.toArray().map((v) => v.toFixed(1));
    const owner = thing.parent ? `${thing.type} at ${at.join(' ')}` : 'finishing';
    counts.set(owner, (counts.get(owner) ?? 0) + 1);
    draw(...call);
  };
  return () => {
    renderer.renderBufferDirect = draw;
    return [...counts].map(([owner, n]) => `${owner}: ${n}`).join('; ');
  };
}
