/*
 * Prints what the full grow room costs to draw from above, in triangles and draw calls, with and
 * without the shadow pass. It then takes the plants out of the state and prints the same again, so
 * that subtracting gives the plants' share.
 */
import { fullRoom, growRoom, OVERVIEW } from '../growroom';
import { U } from '../../../src/room/plantkit';
import { view } from '../../../src/shell/view';
import { G } from '../../../src/core/state';
import type { Studio } from '../studio';

export default async function overview(studio: Studio) {
  const { width, height } = studio;
  const room = await growRoom(width, height);
  // A fixed time keeps anything that moves with it in the same pose on every run.
  U.uTime.value = 1;
  await room.show(fullRoom(), studio.args.sel ? Number(studio.args.sel) : null);
  const { renderer, scene } = room.W;
  const plants = room.W.spots.map((s, i) => i);
  const info = () => `${renderer.info.render.triangles} triangles ${renderer.info.render.calls} calls`;
  renderer.shadowMap.needsUpdate = true;
  room.draw(OVERVIEW, false);
  console.warn('overview first', info());
  // Same settings as before: a difference between the two printouts comes from the first draw
  // itself.
  renderer.shadowMap.needsUpdate = true;
  room.draw(OVERVIEW, false);
  console.warn('overview with shadows', info());
  // Skips the shadow pass only while the shadow map's autoUpdate is off; with it on, three.js
  // would redraw the shadows anyway.
  renderer.shadowMap.needsUpdate = false;
  room.draw(OVERVIEW, false);
  console.warn('overview without', info());
  // Saved before the plants are taken out, while the canvas still holds the full room.
  await studio.save(studio.args.name ?? 'overview', renderer.domElement);
  void plants; void view; void scene;
  for (const s of G.spots) s.plant = null;
  renderer.shadowMap.needsUpdate = true;
  room.draw(OVERVIEW, false);
  console.warn('room alone with shadows', info());
  renderer.shadowMap.needsUpdate = false;
  room.draw(OVERVIEW, false);
  console.warn('room alone without', info());
}
