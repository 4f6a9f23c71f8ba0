// A page of its own for growing four plants outside the game, under whatever conditions the user sets.
import { CATALOG } from '../core/genetics';
import { keepFromScrolls } from '../core/sliders';
import { createBreeding } from './breeding';
import { createMicroscope } from './microscope';
import { el, light, type Page } from './page';
import { createPanels } from './panels';
import { Plant, STEP } from './plant';
import { lampHeight } from './pots';
import { samplePlants } from './sampleplants';
import { createStage, watchClicks } from './stage';

/** Growth steps in one frame; what is owed beyond them is dropped. */
const MOST_STEPS = 40;
/** Seconds between two refreshes of the panels. */
const REFRESH = 0.3;

const stage = createStage();
const { pots, camera, controls, canvas } = stage;
const page: Page = { pots, sel: 2, mode: 'plant', speed: 1, playing: true };
const microscope = createMicroscope(page, stage);

samplePlants().forEach((plant, i) => {
  pots[i].plant = plant;
  // On its way up the lamp would be in the plant.
  pots[i].lampY = lampHeight(plant);
});
for (const { view, plant } of pots) view.build(plant);

const panels = createPanels({
  page,
  breeding: createBreeding(),
  setMode,
  newSample: microscope.refresh,
});
watchClicks(stage, (pot) => {
  if (page.mode === 'plant') panels.selectPot(pot);
});
const modes = { plant: el('mPlant'), micro: el('mMicro') };
modes.plant.addEventListener('click', () => setMode('plant'));
modes.micro.addEventListener('click', () => setMode('micro'));
keepFromScrolls();

function setMode(mode: Page['mode']) {
  page.mode = mode;
  light(Object.values(modes), (button) => button === modes[mode]);
  const micro = mode === 'micro';
  controls.enabled = !micro;
  microscope.controls.enabled = micro;
  for (const id of ['eyepiece', 'scalebar', 'microbar', 'legend']) el(id).hidden = !micro;
  el('labels').hidden = micro;
  microscope.refresh();
}

function resize() {
  const { clientWidth, clientHeight } = el('stage');
  if (!clientWidth || !clientHeight) return;
  stage.resize(clientWidth, clientHeight);
  microscope.resize(clientWidth, clientHeight);
}
const sizes = new ResizeObserver(resize);
sizes.observe(el('stage'));
sizes.observe(el('time'));
resize();

/** Plant days owed to the simulation. */
let owed = 0;
let sinceRefresh = 0;
const started = performance.now();
let last = started;

function loop(now: number) {
  requestAnimationFrame(loop);
  // After a long frame the plants grow slower instead of catching up.
  const dt = Math.min(0.1, Math.max(0, now - last) / 1000);
  last = now;
  const t = (now - started) / 1000;
  if (page.playing && el('modal').hidden) grow(dt * page.speed);
  stage.rebuild(t, page.sel);
  stage.tend(t, dt, page.sel);
  if (!stage.isSharp()) resize();
  if (page.mode === 'plant') {
    stage.follow(page, dt);
    stage.draw();
    stage.placeLabels(page.sel);
  } else {
    microscope.frame(dt);
  }
  sinceRefresh += dt;
  if (sinceRefresh <= REFRESH) return;
  sinceRefresh = 0;
  panels.refresh();
  if (page.mode === 'micro') microscope.legend();
}

function grow(days: number) {
  owed += days;
  let steps = 0;
  for (; owed >= STEP && steps < MOST_STEPS; steps++) {
    for (const { plant } of pots) plant?.step(STEP);
    owed -= STEP;
  }
  if (steps === MOST_STEPS) owed = 0;
}

panels.syncEnv();
panels.renderAll();
setMode('plant');
stage.face(page.sel);
loop(started);

/** For tests and for those who change the page from its console. */
const ostrel = {
  pots,
  Plant,
  CATALOG,
  select: panels.selectPot,
  mode: setMode,
  camera,
  controls,
  msCam: microscope.cam,
  msCtl: microscope.controls,
  setPlaying(on: boolean) {
    page.playing = on;
    panels.renderTime();
  },
  /** The picture of this moment as a PNG data URL. */
  snap() {
    if (page.mode === 'micro') {
      microscope.draw();
    } else {
      stage.tend((performance.now() - started) / 1000, 0, page.sel);
      stage.draw();
    }
    return canvas.toDataURL('image/png');
  },
};
declare global {
  interface Window {
    ostrel: typeof ostrel;
  }
}
window.ostrel = ostrel;
