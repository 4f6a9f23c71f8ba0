// The picture of the pots: renderer, camera and what the camera follows.
import {
  ACESFilmicToneMapping,
  PCFShadowMap,
  PerspectiveCamera,
  PMREMGenerator,
  Raycaster,
  Scene,
  Vector2,
  Vector3,
  WebGLRenderer,
} from 'three';
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { RoomEnvironment } from 'three/addons/environments/RoomEnvironment.js';
import { glide, shareIn } from '../room/glide';
import { U } from '../room/plant/kit';
import { createGreenhouse } from './greenhouse';
import { cur, el, type Page } from './page';
import { alive } from './plant';
import { createPots, POTX, SOIL_Y, tendLamps } from './pots';

/** Seconds between two builds of the selected plant, and of the others. */
const REBUILD = [0.12, 0.7];
/** A slow device spends at most one part in so many of its time on building a plant. */
const SPARING = 8;
/** Height of a label and the gap under it, px. */
const LABEL = 30;
/** Two labels with names lie over each other when their middles are nearer than this, px. */
const NAMES = 130;

/** Pixels drawn for each of the page's. */
const sharpness = () => Math.min(devicePixelRatio, 2);

export function createStage() {
  const canvas = el<HTMLCanvasElement>('c');
  const renderer = new WebGLRenderer({ canvas, antialias: true, powerPreference: 'high-performance' });
  renderer.toneMapping = ACESFilmicToneMapping;
  renderer.toneMappingExposure = 1.05;
  renderer.shadowMap.enabled = true;
  renderer.shadowMap.type = PCFShadowMap;

  const scene = new Scene();
  scene.environment = new PMREMGenerator(renderer).fromScene(new RoomEnvironment(), 0.04).texture;
  scene.environmentIntensity = 0.25;
  const greenhouse = createGreenhouse(scene);
  const pots = createPots(scene);

  const camera = new PerspectiveCamera(36, 1, 0.02, 60);
  const controls = new OrbitControls(camera, canvas);
  controls.enableDamping = true;
  controls.minDistance = 0.12;
  controls.maxDistance = 6;
  controls.maxPolarAngle = 0.53 * Math.PI;

  const labels = POTX.map((_, i) => {
    const label = document.createElement('div');
    label.id = `lab${i}`;
    el('labels').append(label);
    return { label, x: 0, y: 0 };
  });

  /** Height of the picture that the time bar leaves free, px. */
  let free = 0;

  /** Looks at a pot from the front, a little to the side. */
  function face(pot: number) {
    controls.target.set(POTX[pot], 0.5, 0);
    camera.position.set(POTX[pot] + 0.9, 0.95, 1.35);
  }

  /** Seconds that the last build of each pot's plant took. */
  const costs = pots.map(() => 0);

  /** Builds the plants that have grown since, but none of them all the time. */
  function rebuild(t: number, sel: number) {
    for (const pot of pots) {
      if (pot.plant) pot.view.setAge(pot.plant.day);
      const pause = Math.max(REBUILD[pot.i === sel ? 0 : 1], SPARING * costs[pot.i]);
      if (!pot.plant?.dirty || t - pot.lastBuild <= pause) continue;
      const before = performance.now();
      pot.view.build(pot.plant);
      costs[pot.i] = (performance.now() - before) / 1000;
      pot.lastBuild = t;
    }
  }

  /** Lamps and dust, which live on while the microscope is shown. */
  function tend(t: number, dt: number, sel: number) {
    U.uTime.value = t;
    tendLamps(pots, dt, sel);
    greenhouse.update(t);
  }

  /** Glides towards the selected pot and keeps angle and distance. */
  function follow(page: Page, dt: number) {
    aim.set(POTX[page.sel], SOIL_Y + Math.max(0.15, 0.55 * (cur(page)?.top ?? 0)), 0).sub(controls.target);
    if (aim.length() > 0.001) {
      aim.multiplyScalar(shareIn(dt, 0.06));
      controls.target.add(aim);
      camera.position.add(aim);
    }
    glide(controls, dt);
  }

  function draw() {
    const zoom = camera.projectionMatrix.elements[5];
    for (const { view, i } of pots) {
      at.set(POTX[i], SOIL_Y, 0).add(view.bound?.c ?? NOWHERE);
      view.setDistance(camera.position.distanceTo(at), zoom);
    }
    renderer.render(scene, camera);
  }

  function resize(width: number, height: number) {
    renderer.setDrawingBufferSize(width, height, sharpness());
    // The time bar covers the lower end of the picture: its middle moves up to that of the rest.
    const bar = height - el('time').offsetTop;
    el('stage').style.setProperty('--bar', `${bar}px`);
    free = height - bar;
    camera.setViewOffset(width, height, 0, bar / 2, width, height);
  }

  /** Asked every frame: a window that moves to a sharper screen keeps its size, and no event tells. */
  const isSharp = () => renderer.getPixelRatio() === sharpness();

  function placeLabels(sel: number) {
    const { clientWidth, clientHeight } = canvas;
    for (const { i } of pots) {
      const place = labels[i];
      at.set(POTX[i], 0, 0.2).project(camera);
      place.label.hidden = at.z >= 1;
      place.x = ((at.x + 1) / 2) * clientWidth;
      place.y = Math.min(((1 - at.y) / 2) * clientHeight + 4, free - LABEL);
    }
    for (const { i, plant } of pots) {
      const { label, x, y } = labels[i];
      label.style.transform = `translate(${x.toFixed(1)}px, ${y.toFixed(1)}px) translateX(-50%)`;
      const name = i === sel || hasRoom(i);
      const text = name ? `${i + 1} · ${alive(plant) ? plant.name : 'pusta'}` : `${i + 1}`;
      if (label.textContent !== text) label.textContent = text;
      label.classList.toggle('on', i === sel);
    }
  }

  /** No other label would lie over this one. */
  function hasRoom(i: number) {
    const { x, y } = labels[i];
    for (const other of labels)
      if (other !== labels[i] && !other.label.hidden)
        if (Math.abs(other.x - x) < NAMES && Math.abs(other.y - y) < LABEL) return false;
    return true;
  }

  return {
    canvas,
    renderer,
    scene,
    pots,
    camera,
    controls,
    face,
    rebuild,
    tend,
    follow,
    draw,
    resize,
    isSharp,
    placeLabels,
  };
}
export type Stage = ReturnType<typeof createStage>;

const aim = new Vector3();
const at = new Vector3();
const NOWHERE = new Vector3();

/** Calls `pick` with a pot that was clicked; a drag that turns the camera is no click. */
export function watchClicks({ canvas, camera, pots }: Stage, pick: (pot: number) => void) {
  const ray = new Raycaster();
  let x = 0;
  let y = 0;
  canvas.addEventListener('pointerdown', (e) => {
    x = e.clientX;
    y = e.clientY;
  });
  canvas.addEventListener('pointerup', (e) => {
    if (Math.hypot(e.clientX - x, e.clientY - y) > 5) return;
    const box = canvas.getBoundingClientRect();
    const point = new Vector2(
      (2 * (e.clientX - box.left)) / box.width - 1,
      1 - (2 * (e.clientY - box.top)) / box.height,
    );
    ray.setFromCamera(point, camera);
    // Seen along the row, the plant in front has much of the next one within its reach.
    const [first] = [
      ...ray.intersectObjects(pots.map((pot) => pot.core)),
      ...ray.intersectObjects(pots.map((pot) => pot.hit)),
    ];
    if (first) pick(first.object.userData.pot);
  });
}
