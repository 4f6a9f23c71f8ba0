// The weapons, and what they do to people.
//   npm run shot -- weapons                        the three models
//   npm run shot -- weapons --show=hands           in the player's hands, and each strike in steps
//   npm run shot -- weapons --show=blows --who=p_m_suit,p_w_casual --only=stun,ko    what blows do, see COURSES;
//       --side=1.6 --far=2.6 --high=1.5 --at=0.6 --fov=48 from elsewhere
import { DirectionalLight, HemisphereLight, Light, PerspectiveCamera, Vector3 } from 'three';
import type { DistrictApi } from '../../../src/district/district';
import { createFigures } from '../../../src/district/figures';
import { loadModels } from '../../../src/district/figures/characters';
import { createPoses } from '../../../src/district/figures/poses';
import { createSite, type DistrictContext } from '../../../src/district/site';
import type { PedRecord } from '../../../src/district/types';
import { type CombatApi, createCombat } from '../../../src/games/combat';
import { batMesh, stunMesh, taserMesh } from '../../../src/games/combat/models';
import { createHands } from '../../../src/player/hands';
import { emptyRoom, growRoom } from '../growroom';
import type { Studio } from '../studio';

/**
 * `--show` picks one of three separate sets; any other value, or none, gives the sheet of models.
 */
export default async function weapons(studio: Studio) {
  const { show } = studio.args;
  if (show === 'hands') return inHands(studio);
  if (show === 'blows') return blows(studio);
  const cells = Object.entries({ kij: batMesh(), paralizator: stunMesh(), taser: taserMesh() });
  await studio.sheet(
    'weapons',
    cells.map(([label, object]) => ({ label, object })),
    { cell: [420, 420], from: [1, 0.35, -0.8] },
  );
}

/** Seconds after the click, for each weapon; 0 is the weapon held still. */
const MOMENTS: Record<string, number[]> = {
  kij: [0, 0.14, 0.25, 0.38],
  paralizator: [0, 0.12, 0.3, 0.5],
  taser: [0, 0.05, 0.2, 0.9],
};

/**
 * Makes one page with a row for each weapon and a column for each moment. The renderer's canvas is
 * used again for every picture, so each is copied to the page before the next is drawn.
 */
async function inHands(studio: Studio) {
  const { width, height, save } = studio;
  const { W, show, draw } = await growRoom(width, height);
  await show(emptyRoom());
  const { renderer, scene, camera } = W;
  const hands = createHands({ renderer, camera });
  await hands.load();
  const player = { pos: new Vector3(1.4, 0, 2.4), yaw: 0.35, pitch: 0.05, bob: 0, crouch: 0 };
  const OFF = { x: 0, y: 0, z: 6.12 };
  // `D` gives null: there is no district here, and so nobody to hit.
  const combat = createCombat({ scene, camera, hands, player, OFF, D: () => null, canUse: () => true });
  // Moves hands and combat on together in steps of a hundredth of a second. The tiny margin keeps
  // rounding from adding a step, and a wait of 0 does nothing.
  const wait = (seconds: number) => {
    for (let t = 0; t < seconds - 1e-6; t += 0.01) {
      hands.update(0.01, { show: true, player, moving: false, run: false, carry: null });
      combat.update(0.01);
    }
  };
  // The same place and angles as `player` above; the two have to agree.
  camera.position.set(1.4, 1.62, 2.4);
  camera.rotation.set(0.05, 0.35, 0, 'YXZ');
  camera.updateMatrixWorld();
  const page = document.createElement('canvas');
  page.width = 4 * width;
  page.height = 3 * height;
  const pen = page.getContext('2d');
  const ahead = camera.getWorldDirection(new Vector3());
  for (const [row, [id, moments]] of Object.entries(MOMENTS).entries()) {
    combat.draw(id);
    // Time to bring up the weapon before the row's first picture.
    wait(1.5);
    for (const [column, moment] of moments.entries()) {
      // The strike begins after the first column, which therefore shows the weapon at rest.
      if (column === 1) combat.attack();
      // Moments count from the click, so only the difference is waited: from 0.14 to 0.25 is 0.11
      // seconds.
      wait(moment - (moments[column - 1] ?? 0));
      const { x, y, z } = camera.position;
      // The room comes first, looking one metre ahead along the gaze, and the hands are rendered
      // over it.
      draw({ from: [x, y, z], at: [x + ahead.x, y + ahead.y, z + ahead.z], walking: true });
      hands.setLight(1.25, '#fff4ee');
      hands.render();
      pen?.drawImage(renderer.domElement, column * width, row * height);
    }
    wait(1);
  }
  await save('weapons-hands', page);
}

interface Course {
  act(combat: CombatApi, p: PedRecord): void;
  /** Seconds at which it is seen. */
  at: number[];
  /** Seen by the player, who stands so many metres before the person with this weapon. */
  near?: number;
  weapon?: string;
}

/**
 * `from` is the spot where the player stands in the courses without `near`.
 */
const BAT = { dir: new Vector3(-0.5, 0, -0.86), from: { x: 0, z: 2 } };

/**
 * The moments of a course have to rise, because `blows` only ever steps forward in time.
 */
const COURSES: Record<string, Course> = {
  cower: { act: (combat, p) => luck(0.9, () => combat.hurtPed(p, BAT)), at: [0.1, 0.3, 1, 2] },
  flee: { act: (combat, p) => luck(0.1, () => combat.hurtPed(p, BAT)), at: [0.1, 0.4, 0.8, 1.2] },
  stun: {
    act: (combat, p) => combat.hurtPed(p, { kind: 'stun', from: BAT.from, dur: 2 }),
    at: [0.3, 0.9, 1.1, 1.6, 2.3, 2.9, 3.3, 3.7],
  },
  ko: {
    act(combat, p) {
      // Three blows to the head in a row, without a step of time between them.
      for (let i = 0; i < 3; i++) combat.hurtPed(p, { ...BAT, head: true });
      // Up again after three seconds instead of half a minute.
      Object.assign(p.hurt as object, { dur: 3 });
    },
    at: [0.1, 0.25, 0.45, 0.7, 1, 1.5, 3, 3.3, 3.8, 4.3, 4.8],
  },
  taser: { weapon: 'taser', act: (combat) => combat.attack(), at: [0.04, 0.3, 0.9, 1.2, 3, 5.8], near: 3.5 },
  gun: {
    weapon: 'paralizator',
    act: (combat) => combat.attack(),
    at: [0.05, 0.15, 0.3, 0.5, 1, 2],
    near: 1.1,
  },
  bat: { weapon: 'kij', act: (combat) => combat.attack(), at: [0.05, 0.18, 0.26, 0.4, 0.6, 1], near: 1.5 },
};

/** All chances fall on this number meanwhile. */
function luck(value: number, act: () => void) {
  // `act` has to do its work at once: the real `Math.random` is back as soon as it returns.
  const { random } = Math;
  Math.random = () => value;
  act();
  Math.random = random;
}

/** Pictures side by side. */
const ACROSS = 6;

/**
 * Plays each course on each person and saves one page per course, with the people below one
 * another. All share one site and one combat, so every round sets the person back to the start and
 * ends only when the hurt is over.
 */
async function blows(studio: Studio) {
  const { args, renderer, save } = studio;
  const scene = studio.scene();
  // The studio's own lights make way for daylight. `filter` returns a new array, so removing them
  // does not disturb the loop.
  for (const light of scene.children.filter((o) => o instanceof Light)) light.removeFromParent();
  scene.add(new HemisphereLight('#ffe6c8', '#56667c', 0.9));
  const sun = new DirectionalLight('#fff1d6', 3);
  sun.position.set(6, 12, 9);
  sun.castShadow = true;
  sun.shadow.normalBias = 0.02;
  scene.add(sun);

  const w = Number(args.cell ?? 300);
  renderer.setSize(w, w);
  const camera = new PerspectiveCamera(60, 1, 0.05, 50);
  const hands = createHands({ renderer, camera });
  void hands.load();
  const site = createSite({ scene, camera } as unknown as DistrictContext);
  // With the world at the origin, and `OFF` at zero below, local and world coordinates are the
  // same.
  site.world.position.set(0, 0, 0);
  await loadModels(site);
  const who = (args.who ?? 'p_m_suit').split(',');
  // Changes the array in place, so whoever already holds `MODELS` sees the shorter list. The order
  // stays that of `MODELS`, not that of `--who`.
  site.MODELS.splice(0, site.MODELS.length, ...site.MODELS.filter(({ root }) => who.includes(root.name)));
  createFigures(site, () => {}).setPedCount(who.length);
  const poses = createPoses(site, { meet() {}, convoTick() {} });
  const D = {
    world: site.world,
    peds: site.peds,
    HURT: site.HURT,
    colliders: () => [],
    groundL: () => 0,
    bubble() {},
    pedRelease() {},
    // `push` returns the new length, so this gives the person somewhere to run and always answers
    // true.
    pedFlee: (p: PedRecord) => p.path.push(new Vector3(0, 0, 9)) > 0,
  } as unknown as DistrictApi;
  const player = { pos: new Vector3(0, 0, 2), yaw: 0, pitch: 0, bob: 0, crouch: 0 };
  const OFF = { x: 0, y: 0, z: 0 };
  const combat = createCombat({ scene, camera, hands, player, OFF, D: () => D, canUse: () => true });
  combat.update(0);

  const eye = new PerspectiveCamera(Number(args.fov ?? 38), 1, 0.1, 50);
  const [high, far, side] = [args.high ?? 1.7, args.far ?? 4, args.side ?? 0.57].map(Number);

  // One moment for person, hands and combat. While somebody is hurt `HURT.tick` goes first, and
  // the ordinary pose is applied only when it returns nothing truthy.
  function step(p: PedRecord, dt: number) {
    if (!p.hurt || !site.HURT.tick?.(p, dt, 0)) {
      p.mv = p.hurt ? 3 : 0;
      poses.poseFigure(p, dt, 0, p.mv > 0);
    }
    hands.update(dt, { show: true, player, moving: false, run: false, carry: null });
    combat.update(dt);
  }

  const names = args.only?.split(',') ?? Object.keys(COURSES);
  for (const name of names) {
    const { act, at, near, weapon } = COURSES[name];
    // Eleven moments, as in `ko`, take two lines for each person.
    const lines = Math.ceil(at.length / ACROSS);
    const page = document.createElement('canvas');
    page.width = w * Math.min(ACROSS, at.length);
    page.height = w * lines * who.length;
    const pen = page.getContext('2d');
    for (const [row, p] of site.peds.entries()) {
      // Everyone is put on the same spot in turn, so the others are hidden.
      for (const q of site.peds) q.o.visible = q === p;
      p.o.position.set(0, 0, 0);
      p.o.rotation.y = Number(args.turn ?? 0);
      Object.assign(p, { path: [], mv: 0, walkW: 0, speed: 1.2, stop: 0 });
      player.pos.set(0, 0, near ?? 2);
      camera.position.set(0, 1.62, near ?? 2);
      camera.rotation.x = near ? -0.12 : 0;
      camera.updateMatrixWorld();
      if (weapon) combat.draw(weapon);
      // A second passes before the act, so that pose and weapon have settled.
      for (let i = 0; i < 60; i++) step(p, 1 / 60);
      act(combat, p);
      let t = 0;
      for (const [column, moment] of at.entries()) {
        // `t` runs on from picture to picture. It stops at the first step that reaches the moment:
        // 0.04 is seen after three steps, at 0.05 seconds.
        for (; t < moment; t += 1 / 60) step(p, 1 / 60);
        const { x, z } = p.o.position;
        // The eye follows the person on a circle of radius `far`; with the defaults it stands
        // about 2.16 metres to the side and 3.37 in front.
        eye.position.set(x + Math.sin(side) * far, high, z + Math.cos(side) * far);
        eye.lookAt(x, Number(args.at ?? 0.75), z);
        renderer.render(scene, near ? camera : eye);
        if (near) hands.render();
        const line = row * lines + Math.floor(column / ACROSS);
        pen?.drawImage(renderer.domElement, (column % ACROSS) * w, line * w);
      }
      // Runs on in coarser steps, unseen, until the person is no longer hurt; otherwise the next
      // course would start with the effects of this one.
      while (p.hurt) step(p, 1 / 20);
      combat.draw('');
    }
    await save(`weapons-${name}`, page);
  }
}
