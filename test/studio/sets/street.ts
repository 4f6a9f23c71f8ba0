// Talking to somebody in the street, from the player's eyes: the greeting, the tasting, the sale.
//   npm run shot -- street --who=tourist,punk --smoked=0.8 --far=1.6 --day=0.2
import { Color, DirectionalLight, HemisphereLight, Vector3 } from 'three';
import { jarColor } from '../../../src/core/harvest';
import { book } from '../../../src/core/ledger';
import { G, newState, setG } from '../../../src/core/state';
import { createBuilding } from '../../../src/district/building';
import { loadModels } from '../../../src/district/characters';
import { OFF } from '../../../src/district/frame';
import { createKit } from '../../../src/district/kit';
import { createPeople } from '../../../src/district/people';
import { createSite, type DistrictContext } from '../../../src/district/site';
import { createStreets } from '../../../src/district/streets';
import type { PedRecord } from '../../../src/district/types';
import { jarOf } from '../../../src/games/roll.fixture';
import { createStreet } from '../../../src/games/street';
import { createStage } from '../../../src/room/stage';
import { preloadTex } from '../../../src/room/tex';
import { createFX } from '../../../src/shell/fx';
import { installAutoStyle } from '../../../src/shell/style';
import type { Studio } from '../studio';

/** On the pavement before the shop, looking along it. */
const EYE = new Vector3(4, 1.82, 9.6);

export default async function street({ args, width, height, save }: Studio) {
  document.head.append(Object.assign(document.createElement('base'), { href: '/' }));
  await preloadTex();
  installAutoStyle();
  const { renderer, scene, camera, hemi, roomLight } = createStage(document.createElement('canvas'));
  renderer.setPixelRatio(1);
  renderer.setSize(width, height, false);
  hemi.intensity = roomLight.intensity = 0;
  const ctx = { scene, camera, carry: { movables: new Map() }, state: () => ({ level: 1 }) };
  const site = createSite(ctx as unknown as DistrictContext);
  const kit = createKit(site);
  createBuilding(site, kit);
  createStreets(site, kit);
  daylight(Number(args.day ?? 1));
  await loadModels(site);
  const who = (args.who ?? 'tourist').split(',');
  site.MODELS.splice(0, site.MODELS.length, ...site.MODELS.filter(({ root }) => who.includes(root.name)));
  const people = createPeople(site);
  people.populate(site.MODELS.length);

  setG(newState(false, 'kariera'));
  G.inv.jars = [jarOf(1)];
  G.hot = [1];
  const dealing = createStreet({
    G: () => G,
    D: { world: site.world, peds: site.peds, bubble: people.bubble, goShop: people.goShop },
    camera,
    toast() {},
    esc: String,
    book,
    jarColor,
    fps: { lock() {}, unlock() {}, touch: false },
    stuff: { markDirty() {}, deliver: () => 1, carry: { movables: new Map() } },
    onChange() {},
    save() {},
    random: () => 0.3,
  });

  const fx = createFX(renderer, scene, camera);
  fx.setSize(width, height);
  camera.fov = Number(args.fov ?? 70);
  camera.aspect = width / height;
  camera.updateProjectionMatrix();
  const far = Number(args.far ?? 1.7);
  site.camL.copy(EYE);
  camera.position.copy(EYE).add(OFF);
  camera.lookAt(new Vector3(EYE.x - far, 1.5, EYE.z).add(OFF));
  camera.updateMatrixWorld();

  let t = 0;
  const smoked = Number(args.smoked ?? 2.5);
  for (const p of site.peds) {
    // A talk with somebody so far away is over.
    for (const q of site.peds) q.o.position.set(0, 0, 99);
    p.o.position.set(EYE.x - far, 0.12, EYE.z);
    Object.assign(p, { phase: 'walk', wait: 1 });
    await moment(p, 'hello', 1);
    await moment(p, 'smoke', smoked);
    await moment(p, 'tasted', 6.5 - smoked, false);
  }

  /** Presses E, and looks so many seconds later. */
  async function moment(p: PedRecord, name: string, seconds: number, press = true) {
    if (press) dealing.nearest()?.act?.();
    for (let s = 0; s < seconds; s += 1 / 30) {
      t += 1 / 30;
      people.updatePeds(1 / 30, t);
      dealing.tick(1 / 30);
    }
    fx.mood(0.4, 0);
    renderer.info.reset();
    fx.render(0);
    await save(`street-${site.MODELS[site.peds.indexOf(p)].root.name}-${name}`, renderer.domElement);
  }

  function daylight(day: number) {
    site.tod.dayF = day;
    const mix = (a: string, b: string) => new Color(b).lerp(new Color(a), day);
    scene.background = mix('#9fc3dd', '#1c2236');
    const sky = new HemisphereLight(mix('#ffe6c8', '#33406a'), mix('#56667c', '#161c2a'), 0.25 + 0.6 * day);
    const sun = new DirectionalLight(mix('#fff1d6', '#8aa0ff'), 0.15 + 3.05 * day);
    sun.position.set(18, 22, 27);
    sun.target.position.set(0, 0, 9);
    site.world.add(sky, sun, sun.target);
  }
}
