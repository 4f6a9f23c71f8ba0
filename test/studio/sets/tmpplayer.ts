/*
 * Photographs the complete room as the player sees it, with jars on the shelf, boxes on the floor
 * and a drink cooler by the wall. It builds the world and a fresh game state, applies that state
 * to shelves and lamps, adds the things, and then renders each wanted view through the effects of
 * `createFX`. World, camera and renderer are shared by all views, so the loop sets the camera anew
 * each time.
 */
import { Matrix4, Mesh, MeshStandardMaterial, PlaneGeometry, Vector3 } from 'three';
import { ROOM } from '../../../src/core/layout';
import { newState, setG } from '../../../src/core/state';
import { BOX_CATS, makeBox, setBoxLook } from '../../../src/player/boxes';
import { emptyJars, makeJar, setJarFill } from '../../../src/player/jar';
import { makeFurniture } from '../../../src/room/furniture';
import { createWorld } from '../../../src/room/world';
import { preloadTex } from '../../../src/room/tex';
import { createFX } from '../../../src/shell/fx';
import { applyLamps, updateLights } from '../../../src/shell/lights';
import { parts } from '../../../src/shell/parts';
import { installAutoStyle } from '../../../src/shell/style';
import { view } from '../../../src/shell/view';
import '../../../src/player/vending';
import type { Studio } from '../studio';

export default async function room({ args, width, height, save }: Studio) {
  // Makes relative addresses resolve from the root of the site, so it has to come before anything
  // is loaded.
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
  await preloadTex();
  installAutoStyle();
  const W = createWorld(document.createElement('canvas'));
  parts.W = W;
  W.renderer.setPixelRatio(1);
  W.renderer.setSize(width, height, false);
  W.camera.aspect = width / height;
  const ceiling = new Mesh(
    new PlaneGeometry(ROOM.w, ROOM.d),
    new MeshStandardMaterial({ color: '#8f887b', roughness: 0.95 }),
  );
  // Turned this way the plane faces down, and is seen from inside the room.
  ceiling.rotation.x = Math.PI / 2;
  ceiling.position.y = ROOM.h;
  W.scene.add(ceiling);
  const fx = createFX(W.renderer, W.scene, W.camera);
  fx.setSize(width, height);
  fx.mood(1, 0, true);
  const G = newState(false);
  // A whole day plus 14/24 is two in the afternoon.
  G.clk = G.day = Math.floor(G.day) + 14 / 24;
  setG(G);
  W.setGadgets(G.zones);
  W.updateShelves(G.inv);
  applyLamps();
  const cols = ['#7f9a4c', '#7f9a4c', '#6b5a86', '#b9b8a8'];
  // Twenty jars to a row: k = 21 is the second place of the row at z = 0.1.
  const slot = (k: number) => new Vector3(-W.SH.w / 2 + 0.08 + 0.115 * (k % 20), 1.131, Math.floor(k / 20) % 2 ? 0.1 : -0.09);
  W.shelf.updateMatrixWorld(true);
  const places: Matrix4[] = [];
  for (let k = 0; k < 34; k++) {
    const p = W.shelf.localToWorld(slot(k));
    // The first 26 places get filled jars, from 50 down to 12.5; the last eight are only collected
    // as matrices for `emptyJars`.
    if (k >= 26) { places.push(new Matrix4().makeTranslation(p)); continue; }
    const j = makeJar();
    setJarFill(j, 50 - k * 1.5, cols[k % 4]);
    j.position.copy(p);
    j.rotation.y = Math.PI / 2;
    W.scene.add(j);
  }
  const e = emptyJars(40); e.show(places); W.scene.add(e.group);
  Object.keys(BOX_CATS).slice(0, 8).forEach((c, i) => {
    const b = makeBox(c, c === 'lampa');
    if (i === 2) setBoxLook(b, 'open');
    // Two rows of four, except that the eighth box goes on top of the seventh, at x = -0.45.
    b.position.set(-1.45 + 0.5 * (i % 4), i === 7 ? 0.34 : 0, i === 7 ? 3.1 : 3.62 - 0.5 * Math.floor(i / 4));
    if (i === 7) b.position.x = -0.45;
    W.scene.add(b);
  });
  const c = makeFurniture('drinkcooler'); c.position.set(4.4, 0, 0.2); c.rotation.y = -Math.PI / 2; W.scene.add(c);
  // A fixed pause, not a signal: whatever takes longer to load is missing from the pictures.
  await new Promise((r) => setTimeout(r, 400));
  const V: Record<string, [[number, number, number], [number, number, number]]> = {
    shelf: [[-3.4, 1.62, 2.2], [-4.7, 1.15, 2.2]],
    boxes: [[-0.6, 1.62, 1.7], [-0.6, 0.2, 3.4]],
    cooler: [[3, 1.62, 0.5], [4.5, 1, 0.2]],
  };
  for (const where of (args.view ?? 'shelf,boxes,cooler').split(',')) {
    const [from, at] = V[where];
    view.walk = true;
    W.dust.visible = false;
    W.camera.fov = 70;
    W.camera.position.set(...from);
    W.camera.lookAt(...at);
    W.camera.updateProjectionMatrix();
    W.updateWalls(true);
    updateLights();
    // Without the automatic reset the count adds up over every pass of `fx.render`, and the reset
    // by hand starts it anew for each view.
    W.renderer.info.autoReset = false;
    W.renderer.info.reset();
    fx.render(0);
    console.warn(`${where}: ${W.renderer.info.render.calls} draw calls`);
    await save(`in-${where}`, W.renderer.domElement);
  }
}
