// The main page filled with sample markup, without the game: page-samples.html?show=NAME shows one state of it.
// Whoever writes a panel finds its markup here, and sees what the stylesheet makes of it.
import { cactusSamples } from './page-samples/cacti';
import { laptopSamples } from './page-samples/laptop';
import { machineSamples } from './page-samples/machines';
import { modalSamples } from './page-samples/modals';
import { mushroomSamples } from './page-samples/mushrooms';
import { panelSamples } from './page-samples/panels';
import { rollingSamples } from './page-samples/rolling';
import { paintRoom } from './page-samples/room';
import { stageSamples } from './page-samples/stage';

/**
 * The keys are the names that ?show= accepts. They share one record, so a name used in two groups
 * would run the sample of the later group.
 */
const samples: Record<string, () => void> = {
  ...panelSamples,
  ...stageSamples,
  ...modalSamples,
  ...laptopSamples,
  ...machineSamples,
  ...cactusSamples,
  ...mushroomSamples,
  ...rollingSamples,
};
const query = new URLSearchParams(location.search);

const page = await (await fetch('/index.html')).text();
// Scripts put in through innerHTML do not run, so the markup arrives without starting the game.
document.body.innerHTML = new DOMParser().parseFromString(page, 'text/html').body.innerHTML;
/**
 * A coarse pointer also counts by the shorter side: a touch screen of 1024 × 768 is a phone here,
 * the same window with a mouse is not.
 */
const phone =
  innerWidth < 900 || (matchMedia('(pointer: coarse)').matches && Math.min(innerWidth, innerHeight) < 900);
document.body.classList.toggle('m', phone);

const name = query.get('show') ?? '';
if (name !== 'loading') document.getElementById('overlay')?.setAttribute('hidden', '');
// The room is filled in for each name, so a sample can rely on it. An unknown or empty name ends
// in a list of links.
samples.room();
if (samples[name]) samples[name]();
else {
  const links = Object.keys(samples).map((n) => `<a class="btn" href="?show=${n}">${n}</a>`);
  document.getElementById('side')?.replaceChildren();
  document
    .getElementById('side')
    ?.insertAdjacentHTML('beforeend', `<div class="row wrap">${links.join('')}</div>`);
}
paintRoom(document.querySelector('canvas') as HTMLCanvasElement);
await document.fonts.ready;
// Set last, after painting and fonts, as the signal that the page can be looked at.
document.documentElement.dataset.ready = name;
