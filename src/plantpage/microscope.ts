// The selected plant's skin through the eyepiece: the game's microscope with a camera and a legend of the page's own.
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { glide } from '../room/glide';
import { buildMicro, ms } from '../room/micro';
import type { SampleKind } from '../room/micro/epidermis';
import { cur, el, light, type Page, write } from './page';
import { alive, type Plant } from './plant';
import type { Stage } from './stage';

/**
 * The keys are also the `data-s` values of the sample buttons. The Record type demands a label for
 * every kind.
 */
const SAMPLES: Record<SampleKind, string> = {
  kielich: 'Kielich (przysadka)',
  cukrowy: 'Liść cukrowy',
  wachlarz: 'Liść wachlarzowy',
};

/** Width of the picture that the magnification refers to, in mm. */
const PLATE = 22;

/**
 * Camera, scene, sample kind and gland counts live in the shared `ms` object, not in here, so a
 * second microscope would work on the same state.
 */
export function createMicroscope(page: Page, { renderer, scene, canvas }: Stage) {
  const { cam } = ms;
  ms.scene.environment = scene.environment;
  const controls = new OrbitControls(cam, canvas);
  controls.enableDamping = true;
  controls.minDistance = 1.6;
  controls.maxDistance = 34;
  controls.maxPolarAngle = 0.47 * Math.PI;
  controls.target.set(0, 0.8, 0);
  // These controls listen on the same canvas as the stage's own, so only one of the two may be
  // enabled at a time.
  controls.enabled = false;

  const samples = el('sample');
  samples.addEventListener('click', (e) => {
    const kind = (e.target as HTMLElement).dataset.s;
    if (!kind) return;
    ms.sample = kind as SampleKind;
    light(samples.children, (button) => button.dataset.s === kind);
    refresh();
  });

  /** Has the sample built anew. */
  function refresh() {
    // Nothing is built here. The next `draw` does it, so several calls before one frame cost no
    // more than one.
    ms.key = '';
  }

  function resize(width: number, height: number) {
    // The eyepiece is a little above the middle, and so is what the camera looks at.
    cam.setViewOffset(width, height, 0, 0.04 * height, width, height);
  }

  function draw() {
    buildMicro(cur(page), page.sel);
    renderer.render(ms.scene, cam);
  }

  // The key is compared around `draw` so that the legend is rewritten as soon as a new sample
  // brings new counts, without waiting for the panels' refresh.
  function frame(dt: number) {
    glide(controls, dt);
    const before = ms.key;
    draw();
    if (ms.key !== before) legend();
    // Units of 0.1 mm.
    const height = 2 * cam.position.distanceTo(controls.target) * Math.tan((cam.fov * Math.PI) / 360);
    // The height is 2 · distance · tan(half the angle of view); π/360 halves the degrees and turns
    // them into radians in one go.
    const width = height * cam.aspect;
    // Pixels to one unit: a canvas 800 px wide that shows 20 units gives 40.0px. The same view is
    // 2.00 mm wide and reads as ×11.
    el('scalebar').style.setProperty('--unit', `${(canvas.clientWidth / width).toFixed(1)}px`);
    const mm = 0.1 * width;
    write(el('magT'), `pole widzenia ${mm.toFixed(2)} mm · powiększenie ok. ×${Math.round(PLATE / mm)}`);
  }

  function legend() {
    write(el('legend'), legendOf(cur(page), page.sel + 1));
  }

  return { cam, controls, refresh, resize, draw, frame, legend };
}
export type Microscope = ReturnType<typeof createMicroscope>;

function legendOf(plant: Plant | null, pot: number) {
  const { stalked, sessile, bulbous, hairs, clear, cloudy, amber } = ms.counts;
  // At least 1, so a sample without heads gives 0% three times and not NaN.
  const heads = Math.max(1, clear + cloudy + amber);
  // Each share is rounded by itself, so the three need not add up to 100: one head of each kind
  // gives 33, 33 and 33.
  const share = (n: number) => Math.round((100 * n) / heads);
  return `<b>${SAMPLES[ms.sample]} · doniczka ${pot}</b>
<span><i style="background:#f4fbea"></i>Główkowe na trzonku (capitate-stalked): ${stalked}</span>
<span><i style="background:#bcc56a"></i>Główkowe siedzące (capitate-sessile): ${sessile}</span>
<span><i style="background:#8fae62"></i>Cebulkowe (bulbous): ${bulbous}</span>
<span><i style="background:#a59c86"></i>Włoski cystolitowe (bez gruczołu): ${hairs}</span>
<span>główki: ${share(clear)}% szkliste · ${share(cloudy)}% mleczne · ${share(amber)}% bursztyn</span>
<em>${advice(plant)}</em>`;
}

/**
 * The first match wins, so the order of the tests matters. The bounds are strict: an `R` of
 * exactly 0.9 already falls in the harvest window.
 */
function advice(plant: Plant | null) {
  if (!alive(plant)) return 'Brak rośliny w doniczce.';
  if (plant.fDay < 0)
    return 'Wegetacja: tylko trichomy siedzące, cebulkowe i włoski cystolitowe. Główkowe na trzonkach pojawią się w kwitnieniu.';
  if (plant.R < 0.55) return 'Główki są szkliste, żywica dopiero się zbiera.';
  if (plant.R < 0.9) return 'Główki mętnieją: THC rośnie.';
  if (plant.R < 1.25) return 'Okno zbioru: przewaga mlecznych, kilka bursztynowych.';
  return 'Dużo bursztynu: THC przechodzi w CBN.';
}
