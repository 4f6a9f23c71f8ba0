// The eyepiece: an orbit around the sample of the selected plant, and the count of its trichome heads.
import { OrbitControls } from 'three/addons/controls/OrbitControls.js';
import { G } from '../core/state';
import { glide } from '../room/glide';
import { buildMicro, ms } from '../room/micro';
import { parts } from './parts';
import { stageCameras } from './picture/quality';
import { el, view } from './view';

const SAMPLES = { kielich: 'Kielich', cukrowy: 'Liść cukrowy', wachlarz: 'Liść wachlarzowy' };

let controls: OrbitControls | null = null;
/** Key of the sample that the legend tells about. */
let told = '';

/** The sample is built anew, and told about anew. */
function forget() {
  ms.key = told = '';
}

/** Made when the microscope is first opened. */
function makeControls() {
  const c = new OrbitControls(ms.cam, parts.W.renderer.domElement);
  c.enableDamping = true;
  c.minDistance = 1.6;
  c.maxDistance = 34;
  c.maxPolarAngle = 0.47 * Math.PI;
  c.target.set(0, 0.8, 0);
  ms.scene.environment = parts.W.envTex;
  const { clientWidth, clientHeight } = el('stage');
  ms.cam.aspect = clientWidth / Math.max(1, clientHeight);
  ms.cam.updateProjectionMatrix();
  stageCameras.push(ms.cam);
  return c;
}

export function enableMicro(on: boolean) {
  if (on) controls ??= makeControls();
  if (controls) controls.enabled = on;
  forget();
}

export function setSample(sample: keyof typeof SAMPLES) {
  ms.sample = sample;
  forget();
  for (const b of el('sample').querySelectorAll<HTMLElement>('[data-s]'))
    b.classList.toggle('on', b.dataset.s === sample);
}

export function renderMicro(dt: number) {
  const { sel } = view;
  buildMicro(sel === null ? null : G.spots[sel].plant, sel ?? -1);
  if (controls) glide(controls, dt);
  parts.W.renderer.render(ms.scene, ms.cam);
  if (ms.key === told) return;
  told = ms.key;
  const { clear, cloudy, amber } = ms.counts;
  const all = Math.max(1, clear + cloudy + amber);
  const share = (n: number) => Math.round((100 * n) / all);
  el('legend').innerHTML =
    `<b>${SAMPLES[ms.sample]}</b><br>główki: ${share(clear)}% szkliste · ${share(cloudy)}% mleczne · ${share(amber)}% bursztyn`;
}
