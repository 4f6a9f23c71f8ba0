// The page with a game, and a room that is there but never drawn: for tests of start-up, frames, camera and pointer.
import { Group, Scene } from 'three';
import { openGamePage } from './page.fixture';
import { parts } from './parts';

/** Does nothing whatever is asked of it, and counts as 0. */
export const quiet: never = new Proxy(() => {}, {
  get: (_, key) => (key === Symbol.toPrimitive ? () => 0 : key === 'then' ? undefined : quiet),
}) as never;

/** What is given, and quiet for the rest. */
export const partly = <T extends object>(given: T): never =>
  new Proxy(given, { get: (own, key) => (key in own ? own[key as keyof T] : quiet) }) as never;

const COMPONENTS = 'phys tags fixtures plantViews mush cacti mushDry arcade vend trash combat hands'.split(
  ' ',
);

/** Once in a test file. */
export function openStage() {
  openGamePage();
  const { W, stuff, fps, wdeco } = parts;
  const domElement = document.getElementById('c');
  for (const name of COMPONENTS) Object.assign(parts, { [name]: quiet });
  parts.W = partly({
    ...W,
    dust: new Group(),
    scene: new Scene(),
    renderer: partly({ ...W.renderer, domElement, info: { reset() {}, render: { triangles: 0 } } }),
  });
  parts.stuff = partly({ ...stuff, held: null, objs: new Map() });
  parts.wdeco = partly({ ...wdeco, held: null });
  parts.fps = partly({
    ...fps,
    player: { pos: { x: 0, y: 0, z: 0, set: place }, yaw: 0 },
    locked: true,
    dragLook: false,
  });
}

function place(this: Record<'x' | 'y' | 'z', number>, x: number, y: number, z: number) {
  Object.assign(this, { x, y, z });
}
