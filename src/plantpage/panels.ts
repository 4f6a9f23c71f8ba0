// Everything around the stage: which panel shows what, and what its buttons do.
import { counted } from '../core/decimals';
import { CATALOG } from '../core/genetics';
import type { Breeding } from './breeding';
import { createEnvironment } from './environment';
import { geneticsTab } from './geneticstab';
import { esc } from './markup';
import { cur, el, light, type Page, write } from './page';
import { alive, fertile, Plant, wholeDays } from './plant';
import { harvestDialog, stateTab } from './statetab';
import { createTimeBar } from './timebar';
import { toast } from './toast';
import { TRAIN, trainingTab } from './trainingtab';

export interface PanelsContext {
  page: Page;
  breeding: Breeding;
  /** Switches between the pots and the microscope. */
  setMode(mode: Page['mode']): void;
  /** The microscope's sample has to be made anew. */
  newSample(): void;
}

/**
 * These ids also stand in the tab buttons' data-tab. Their order is that of the destructuring in
 * createPanels: state, training, genetics.
 */
const TABS = ['tabStan', 'tabTrening', 'tabGenetyka'];

export function createPanels({ page, breeding, setMode, newSample }: PanelsContext) {
  const { pots } = page;
  const { bank } = breeding;
  const environment = createEnvironment(page);
  // Takes a function rather than a plant, since both the selection and the plant in a pot change
  // later.
  const renderTime = createTimeBar(page, () => cur(page));
  const modal = el('modal');
  const [state, training, genetics] = TABS.map((id) => el(id));

  function renderPots() {
    write(el('pots'), pots.map(({ plant, i }) => potButton(plant, i, i === page.sel)).join(''));
  }

  // Training and genetics are filled only while they are open, so whoever unhides one has to call
  // this afterwards. The state tab is written even when hidden.
  function renderAll() {
    renderPots();
    environment.render();
    renderTime();
    write(state, stateTab(cur(page)));
    if (!training.hidden) write(training, trainingTab(cur(page)));
    if (!genetics.hidden)
      write(
        genetics,
        geneticsTab(
          pots.map((pot) => pot.plant),
          page.sel,
          bank,
        ),
      );
  }

  /** Brings the figures up to date; called a few times a second. What is being pressed or has the focus stays. */
  function refresh() {
    // New markup between press and release would replace the button under the pointer, and its
    // click would be lost.
    if (!el('pots').matches(':active')) renderPots();
    environment.render();
    renderTime();
    // Training and genetics are left out here: they change through renderAll alone, so an open
    // list can lag behind the plants.
    if (!state.hidden && !state.matches(':active, :focus-within')) write(state, stateTab(cur(page)));
  }

  function selectPot(i: number) {
    // Has to come first, because renderAll finds the plant through page.sel.
    page.sel = i;
    environment.sync();
    renderAll();
    newSample();
  }

  // The key comes from the button's data-train. A row's key is also the name of the Plant method
  // to call, which returns whether it worked and a message. An empty or unknown key finds no row
  // and does nothing.
  function train(key: string) {
    const plant = cur(page);
    const row = TRAIN.find((t) => t.key === key);
    if (!alive(plant) || !row) return;
    const [ok, message] = plant[row.key]();
    toast(message, ok);
    // Built at once, as the stage's own rebuild waits for a pause between two builds.
    pots[page.sel].view.build(plant);
    renderAll();
  }

  function cross() {
    const mother = cur(page);
    // The options' values are pot indices. The choice is read now because renderAll may replace
    // the select and lose it.
    const choice = el<HTMLSelectElement>('donor').value;
    const donor = pots[Number(choice)].plant;
    // Checked again, since the list may have been written before one of the plants was harvested.
    // Mother and donor may be the same plant.
    if (!fertile(mother) || !fertile(donor)) return;
    const { seed, count } = breeding.cross(mother, donor);
    const seeds = counted(count, 'nasiono', 'nasiona', 'nasion');
    toast(`Zebrano ${count} ${seeds} ${seed.name} (${seed.gen}). Każde ma inny zestaw alleli.`);
    renderAll();
    // For another batch of the same parents.
    el<HTMLSelectElement>('donor').value = choice;
  }

  function sow(id: number) {
    const pot = pots[page.sel];
    // For a founder this is -1: the catalogue supplies the seed, and nothing is taken from the
    // bank.
    const bred = bank.findIndex((entry) => entry.seed.id === id);
    const seed = CATALOG.find((founder) => founder.id === id) ?? bank[bred]?.seed;
    if (!seed || alive(pot.plant)) return;
    // A bred seed is used up by sowing, while founders can be sown any number of times. The
    // refusals above return earlier, so they cost no seed.
    if (bred >= 0) bank.splice(bred, 1);
    pot.plant = new Plant(seed);
    pot.view.build(pot.plant);
    environment.sync();
    toast(`Posadzono: ${seed.name} w doniczce ${page.sel + 1}.`);
    renderAll();
  }

  /** Asks before it takes the plant. Growth stands still meanwhile, but the user may look at another pot. */
  function harvest() {
    const plant = cur(page);
    if (!alive(plant)) return;
    // Pot and plant are held from here on, so the answer concerns them even if another pot gets
    // selected before it.
    const pot = pots[page.sel];
    const dry = Math.round(plant.stats().dry);
    write(el('modalCard'), harvestDialog(plant));
    modal.hidden = false;
    // Assigned, not added as a listener: after a cancel the same markup leaves the same buttons in
    // place, and added listeners would pile up.
    el('harvestNo').onclick = () => {
      modal.hidden = true;
    };
    // The plant stays in its pot with the flag set. From then on alive() turns it down, so the pot
    // counts as empty and can be sown.
    el('harvestYes').onclick = () => {
      plant.harvested = true;
      pot.view.clear();
      modal.hidden = true;
      environment.sync();
      toast(`Zebrano ${dry} g suszu z doniczki ${pot.i + 1}.`);
      renderAll();
    };
    // Brings it into view on a page that scrolls.
    el('modalCard').focus();
  }

  /** Calls `act` with the pressed button. A button pressed with a finger or a mouse gives the focus back. */
  function onButton(area: HTMLElement, act: (button: HTMLButtonElement) => void) {
    // Listens on the area, because write() replaces the buttons inside it. The target may be a
    // child such as a pot's number, hence closest().
    area.addEventListener('click', (e) => {
      const button = (e.target as HTMLElement).closest('button');
      if (!button) return;
      // detail is 0 for a click made by the keyboard, which keeps its focus. Focus left by a mouse
      // would stop refresh() from updating the state tab.
      if (e.detail) button.blur();
      act(button);
    });
  }
  onButton(el('pots'), (button) => selectPot(Number(button.dataset.pot)));
  onButton(el('tabs'), (pressed) => {
    light(el('tabs').children, (button) => button === pressed);
    // Unhides before renderAll, which skips hidden tabs.
    for (const id of TABS) el(id).hidden = id !== pressed.dataset.tab;
    renderAll();
  });
  // The state tab has just two buttons, so whatever is not the harvest opens the microscope.
  onButton(state, ({ id }) => {
    if (id === 'harvestBtn') return harvest();
    setMode('micro');
    el('stage').scrollIntoView({ block: 'nearest' });
  });
  onButton(training, ({ dataset }) => train(dataset.train ?? ''));
  onButton(genetics, ({ id, dataset }) => (id === 'crossBtn' ? cross() : sow(Number(dataset.seed))));

  return { selectPot, syncEnv: environment.sync, renderAll, renderTime, refresh };
}

function potButton(plant: Plant | null, i: number, selected: boolean) {
  let level = '';
  let name = 'Pusta doniczka';
  let note = 'wybierz nasiono w zakładce Genetyka';
  if (alive(plant)) {
    // The worst line decides the dot: one crit among several warns gives crit, and neither of them
    // gives good. A pot without a living plant keeps an empty level.
    const levels = plant.diagnose().map((line) => line[0]);
    level = levels.includes('crit') ? 'crit' : levels.includes('warn') ? 'warn' : 'good';
    name = esc(plant.name);
    note = `dzień ${wholeDays(plant.day)} · ${plant.phase()}`;
  }
  return `<button type="button" class="pot${selected ? ' on' : ''}" data-pot="${i}" aria-pressed="${selected}">
<b>${i + 1}</b><span>${name}<small>${note}</small></span><i class="dot ${level}"></i></button>`;
}
