// The weapons, and what they do to people.
//   npm run shot -- weapons                        the three models
//   npm run shot -- weapons --show=hands           in the player's hands, and each strike in steps
//   npm run shot -- weapons --show=blows --who=chef,tourist   courses of a hurt: cower, run, stun, knock-out
import {
  BoxGeometry,
  DirectionalLight,
  HemisphereLight,
  Light,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  Vector3,
} from 'three';
import { loadModels } from '../../../src/district/characters';
import { createFigures } from '../../../src/district/figures';
import { createPoses } from '../../../src/district/poses';
import { createSite, type DistrictContext } from '../../../src/district/site';
import type { PedRecord } from '../../../src/district/types';
import { createCombat } from '../../../src/games/combat';
import { createHurt, type HurtApi } from '../../../src/games/combat/hurt';
import { batMesh, stunMesh, taserMesh } from '../../../src/games/combat/models';
import type { CombatCity } from '../../../src/games/combat/state';
import { createHands } from '../../../src/player/hands';
import { emptyRoom, growRoom } from '../growroom';
import type { Studio } from '../studio';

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

async function inHands(studio: Studio) {
  const { width, height, save } = studio;
  const { W, show, draw } = await growRoom(width, height);
  await show(emptyRoom());
  const { renderer, scene, camera } = W;
  const hands = createHands({ renderer, camera });
  while (!hands.scene.getObjectByName('skin')) await new Promise((done) => setTimeout(done, 100));
  const player = { pos: new Vector3(1.4, 0, 2.4), yaw: 0.35, pitch: 0.05, bob: 0, crouch: 0 };
  const OFF = { x: 0, y: 0, z: 6.12 };
  const combat = createCombat({ scene, camera, hands, player, OFF, D: () => null, canUse: () => true });
  const wait = (seconds: number) => {
    for (let t = 0; t < seconds - 1e-6; t += 0.01) {
      hands.update(0.01, { show: true, player, moving: false, run: false, carry: null });
      combat.update(0.01);
    }
  };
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
    wait(1.5);
    for (const [column, moment] of moments.entries()) {
      if (column === 1) combat.attack();
      wait(moment - (moments[column - 1] ?? 0));
      const { x, y, z } = camera.position;
      draw({ from: [x, y, z], at: [x + ahead.x, y + ahead.y, z + ahead.z], walking: true });
      hands.setLight(1.25, '#fff4ee');
      hands.render();
      pen?.drawImage(renderer.domElement, column * width, row * height);
    }
    wait(1);
  }
  await save('weapons-hands', page);
}

/** What happens to each person, and the seconds at which it is seen. */
const COURSES: [string, (hurt: HurtApi, p: PedRecord) => void, number[]][] = [
  ['cower', (hurt, p) => aged(p, 'cower', () => hurt.hurtPed(p, BAT)), [0.1, 0.3, 1, 2]],
  ['flee', (hurt, p) => aged(p, 'flee', () => hurt.hurtPed(p, BAT)), [0.1, 0.4, 0.8, 1.2]],
  [
    'stun',
    (hurt, p) => hurt.hurtPed(p, { kind: 'stun', from: FROM, dur: 2 }),
    [0.3, 0.9, 1.1, 1.6, 2.3, 2.9, 3.3, 3.7],
  ],
  ['ko', (hurt, p) => knocked(hurt, p), [0.1, 0.25, 0.45, 0.7, 1, 1.5, 3, 3.3, 3.8, 4.3, 4.8]],
];
/** Pictures side by side. */
const ACROSS = 6;
const FROM = { x: 0, z: 2 };
const BAT = { dir: new Vector3(-0.5, 0, -0.86), from: FROM };

/** Strikes until chance has it so. */
function aged(p: PedRecord, mode: string, strike: () => void) {
  const { random } = Math;
  Math.random = () => (mode === 'flee' ? 0.1 : 0.9);
  strike();
  Math.random = random;
  p.speed = 0;
}

function knocked(hurt: HurtApi, p: PedRecord) {
  for (let i = 0; i < 3; i++) hurt.hurtPed(p, { ...BAT, head: true });
  // Up again after three seconds instead of half a minute.
  Object.assign(p.hurt as object, { dur: 3 });
}

async function blows(studio: Studio) {
  const { args, renderer, save } = studio;
  const scene = studio.scene();
  for (const light of scene.children.filter((o) => o instanceof Light)) light.removeFromParent();
  scene.add(new HemisphereLight('#ffe6c8', '#56667c', 0.9));
  const sun = new DirectionalLight('#fff1d6', 3);
  sun.position.set(6, 12, 9);
  sun.castShadow = true;
  sun.shadow.normalBias = 0.02;
  scene.add(sun);
  const camera = new PerspectiveCamera();
  camera.position.set(0, 1.6, 4);
  const site = createSite({ scene, camera } as unknown as DistrictContext);
  site.world.position.set(0, 0, 0);
  await loadModels(site);
  const who = (args.who ?? 'tourist').split(',');
  site.MODELS.splice(0, site.MODELS.length, ...site.MODELS.filter(({ root }) => who.includes(root.name)));
  createFigures(site, () => {}).setPedCount(who.length);
  const poses = createPoses(site, { meet() {}, convoTick() {} });
  const wall = { x0: -3, x1: 3, z0: -1.6, z1: -1.4 };
  if (args.wall) {
    const mesh = new Mesh(new BoxGeometry(6, 2, 0.2), new MeshStandardMaterial({ color: '#8d7b68' }));
    mesh.position.set(0, 1, -1.5);
    scene.add(mesh);
  }
  const D = {
    peds: site.peds,
    HURT: site.HURT,
    colliders: () => (args.wall ? [wall] : []),
    groundL: () => 0,
    bubble() {},
    pedRelease() {},
    pedFlee: (p: PedRecord) => p.path.push(new Vector3(0, 0, 9)) > 0,
  } as unknown as CombatCity;
  const OFF = { x: 0, y: 0, z: 0 };
  const hurt = createHurt({ D: () => D, OFF, camera, player: { pos: new Vector3(0, 0, 2) } }, () => {});
  site.HURT.post = hurt.post;

  const w = Number(args.cell ?? 300);
  const h = w;
  renderer.setSize(w, h);
  const eye = new PerspectiveCamera(Number(args.fov ?? 38), w / h, 0.1, 50);
  const [high, far, side] = [args.high ?? 1.7, args.far ?? 4, args.side ?? 0.57].map(Number);
  const courses = COURSES.filter(([name]) => !args.only || args.only.split(',').includes(name));
  for (const [name, strike, moments] of courses) {
    const page = document.createElement('canvas');
    const lines = Math.ceil(moments.length / ACROSS);
    page.width = w * Math.min(ACROSS, moments.length);
    page.height = h * lines * who.length;
    const pen = page.getContext('2d');
    for (const [row, p] of site.peds.entries()) {
      for (const q of site.peds) q.o.visible = q === p;
      p.o.position.set(0, 0, 0);
      p.o.rotation.y = Number(args.turn ?? 0);
      Object.assign(p, { path: [], mv: 0, walkW: 0, speed: 1.2, stop: 0 });
      for (let i = 0; i < 30; i++) poses.poseFigure(p, 1 / 30, 0, false);
      strike(hurt, p);
      let t = 0;
      for (const [column, moment] of moments.entries()) {
        for (; t < moment; t += 1 / 60) {
          if (p.hurt && hurt.tick(p, 1 / 60)) continue;
          p.mv = 3;
          poses.poseFigure(p, 1 / 60, 0, true);
        }
        const [x, z] = [p.o.position.x, p.o.position.z];
        eye.position.set(x + Math.sin(side) * far, high, z + Math.cos(side) * far);
        eye.lookAt(x, Number(args.at ?? 0.75), z);
        renderer.render(scene, eye);
        const line = row * lines + Math.floor(column / ACROSS);
        pen?.drawImage(renderer.domElement, (column % ACROSS) * w, line * h);
      }
      p.hurt = undefined;
    }
    await save(`weapons-${name}`, page);
  }
}
