// The conditions at the selected pot, as the user sets them.
import { cur, el, light, type Page, write } from './page';
import { alive, type Plant } from './plant';
import { toast } from './toast';

/**
 * Each key is at once the id of a slider, a field of `plant.env` and, with a V added, the id of
 * the text beside the slider. Renaming one means changing all three.
 */
const SLIDERS = {
  ppfd: (v: number) => `${v} µmol/m²/s`,
  temp: (v: number) => `${v.toFixed(1)} °C`,
  rh: (v: number) => `${v} %`,
  ec: (v: number) => `${v.toFixed(1)} mS/cm`,
};
type Slider = keyof typeof SLIDERS;
const KEYS = Object.keys(SLIDERS) as Slider[];

/**
 * Wires the controls once. `sync` carries the plant's values into the controls and `render` writes
 * the texts; neither calls the other, so a change of plant needs both.
 */
export function createEnvironment(page: Page) {
  const photo = el('photo');
  const auto = el<HTMLInputElement>('autoW');
  const water = el<HTMLButtonElement>('waterBtn');

  /** Calls `change` with the selected plant, when there is one. */
  const onPlant = (change: (plant: Plant) => void) => () => {
    // Looked up at each event, not when wired, so one set of listeners serves whichever pot is
    // selected.
    const plant = cur(page);
    if (!alive(plant)) return;
    change(plant);
    render();
  };
  for (const key of KEYS) {
    const slider = el<HTMLInputElement>(key);
    slider.addEventListener(
      'input',
      onPlant((plant) => {
        plant.env[key] = Number(slider.value);
      }),
    );
  }
  auto.addEventListener(
    'change',
    onPlant((plant) => {
      plant.env.auto = auto.checked;
    }),
  );
  water.addEventListener(
    'click',
    onPlant((plant) => {
      plant.doWater();
      toast('Podlano do pełnej pojemności wodnej podłoża.');
    }),
  );
  photo.addEventListener('click', (e) => {
    // A click between the buttons finds no `data-v`; Number(undefined) is NaN, which is falsy, and
    // the hours stay as they are.
    const hours = Number((e.target as HTMLElement).dataset.v);
    if (hours) onPlant((plant) => Object.assign(plant.env, { photo: hours }))();
  });

  /** Sets the controls to another plant's environment. */
  function sync() {
    const plant = cur(page);
    write(el('envPot'), `doniczka ${page.sel + 1}`);
    for (const key of KEYS) {
      const slider = el<HTMLInputElement>(key);
      // Without a living plant the slider is locked but keeps its last position.
      slider.disabled = !alive(plant);
      if (alive(plant)) slider.value = String(plant.env[key]);
    }
    auto.disabled = water.disabled = !alive(plant);
    if (alive(plant)) auto.checked = plant.env.auto;
  }

  function render() {
    const plant = cur(page);
    if (!alive(plant)) {
      write(el('vpdNote'), '');
      return;
    }
    const { env, f } = plant;
    for (const key of KEYS) write(el(`${key}V`), SLIDERS[key](env[key]));
    write(el('photoV'), `${env.photo}/${24 - env.photo} h`);
    light(photo.children, (button) => Number(button.dataset.v) === env.photo);
    const moisture = Math.round(100 * plant.water);
    write(el('waterV'), `${moisture} %`);
    el('waterM').style.width = `${moisture}%`;
    // Before there are branches the light sum comes straight from the settings. One µmol/s makes
    // 0.0036 mol in an hour, so 600 µmol/m²/s over 18 h gives 38.9 mol/m²/d.
    const dli = plant.branches.length ? f.DLI : env.ppfd * env.photo * 0.0036;
    write(
      el('vpdNote'),
      `DLI ${dli.toFixed(1)} mol/m²/d · VPD ${f.vpd.toFixed(2)} kPa · tempo wzrostu ${Math.round(100 * plant.E)}%`,
    );
  }

  return { sync, render };
}
