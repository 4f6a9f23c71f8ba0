// Talking to somebody in the street, from the player's eyes: the greeting, the tasting, the sale.
//   npm run shot -- street --who=tourist,punk --smoked=0.8 --far=1.6 --day=0.2
import { Vector3 } from 'three';
import { jarColor } from '../../../src/core/harvest';
import { book } from '../../../src/core/ledger';
import { G, setG } from '../../../src/core/state';
import { newState } from '../../../src/core/state/newgame';
import { createBuilding } from '../../../src/district/building';
import { loadModels } from '../../../src/district/figures/characters';
import { OFF } from '../../../src/district/frame';
import { createKit } from '../../../src/district/kit';
import { createPeople } from '../../../src/district/people';
import { createSite, type DistrictContext } from '../../../src/district/site';
import { createStreets } from '../../../src/district/streets';
import type { PedRecord } from '../../../src/district/types';
import { jarOf } from '../../../src/games/roll.fixture';
import { createStreet } from '../../../src/games/street';
import { BEFORE_SHOP, light, shineOn, walkersStage } from '../outdoors';
import type { Studio } from '../studio';

/** On the pavement before the shop, looking along it. */
const EYE = new Vector3(4, 1.82, 9.6);

/**
 * Keeps the models asked for, puts one person per model on the street, and plays the same three
 * moments with each in turn: greeted, smoking, tasted. Time runs only inside moment, so the
 * pictures do not depend on how fast the machine is.
 */
export default async function street(studio: Studio) {
  const { args, save } = studio;
  const { renderer, scene, camera, fx } = await walkersStage(studio);
  const ctx = { scene, camera, carry: { movables: new Map() }, state: () => ({ level: 1 }) };
  const site = createSite(ctx as unknown as DistrictContext);
  const kit = createKit(site);
  createBuilding(site, kit);
  createStreets(site, kit);
  // Set before the light is made from it: 1 is full day, and --day=0.2 is close to night.
  site.tod.dayF = Number(args.day ?? 1);
  // From across the street, into the faces of those who pass the shop.
  shineOn(light(scene, site.tod.dayF), BEFORE_SHOP, new Vector3(18, 22, 18));
  // The filter below needs the models, so they must have arrived first.
  await loadModels(site);
  const who = (args.who ?? 'tourist').split(',');
  // Emptied and refilled in place, so whoever already holds this array sees the choice too. A name
  // that fits no model is simply left out.
  site.MODELS.splice(0, site.MODELS.length, ...site.MODELS.filter(({ root }) => who.includes(root.name)));
  const people = createPeople(site);
  people.populate(site.MODELS.length);

  // G is a live import: after setG it means the new state, so the jar must be added afterwards.
  // The dealing gets a function and asks for G each time it needs it.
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
    fps: { lock() {}, unlock() {} },
    stuff: { markDirty() {}, deliver: () => 1, carry: { movables: new Map() } },
    onChange() {},
    save() {},
    // A constant instead of chance, so each run tells the same story.
    random: () => 0.3,
  });

  const far = Number(args.far ?? 1.7);
  // Like the figures, camL stays in the district's coordinates; the camera and its target get the
  // offset.
  site.camL.copy(EYE);
  camera.position.copy(EYE).add(OFF);
  // Straight along the pavement towards smaller x. At the default 1.7 the person stands at x 2.3,
  // and the target is 1.5 high.
  camera.lookAt(new Vector3(EYE.x - far, 1.5, EYE.z).add(OFF));
  camera.updateMatrixWorld();

  let t = 0;
  const smoked = Number(args.smoked ?? 2.5);
  for (const p of site.peds) {
    // A talk with somebody so far away is over.
    for (const q of site.peds) q.o.position.set(0, 0, 99);
    // Placed after everybody was sent to z 99, so this is the only person within reach when E is
    // pressed.
    p.o.position.set(EYE.x - far, 0.12, EYE.z);
    Object.assign(p, { phase: 'walk', wait: 1 });
    await moment(p, 'hello', 1);
    await moment(p, 'smoke', smoked);
    // Nothing is pressed here. Together with the smoking this makes 6.5 seconds since the second
    // press, whatever --smoked says up to 6.5; above that no time passes and the picture repeats
    // the last state.
    await moment(p, 'tasted', 6.5 - smoked, false);
  }

  /** Presses E, and looks so many seconds later. */
  async function moment(p: PedRecord, name: string, seconds: number, press = true) {
    // With nobody near, or nothing to do, the press has no effect, and time still runs on.
    if (press) dealing.nearest()?.act?.();
    // Small steps as in play, since one big step could jump over a phase. t is shared by all
    // moments and people and never goes back.
    for (let s = 0; s < seconds; s += 1 / 30) {
      t += 1 / 30;
      people.updatePeds(1 / 30, t);
      dealing.tick(1 / 30);
    }
    fx.mood(0.4, 0);
    renderer.info.reset();
    fx.render(0);
    // Persons and models are matched by index, which relies on populate having made one person per
    // model in the same order.
    await save(`street-${site.MODELS[site.peds.indexOf(p)].root.name}-${name}`, renderer.domElement);
  }
}
