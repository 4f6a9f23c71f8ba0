// Time passes: plants in whole steps of a tenth of a day, a career's calendar smoothly.
import { payBills, usePower } from './bills';
import { careStep } from './carestep';
import { counted } from './decimals';
import { applyEnv, autoLampY } from './env';
import { MUTS } from './genetics';
import { host } from './host';
import { LAYOUT } from './layout';
import { esc, toast } from './ledger';
import { dryStep, jarStep } from './post';
import { holdSaves, save } from './save';
import { flags, G } from './state';
import { cal, clockTime, hourNow, isKar, KAR, KAR_MAX, plantDays, SPEEDS } from './time';
import type { GermRecord } from './types';

const STEP = 0.1;
const STEPS_A_FRAME = 6;
/** Plant days that may wait to be stepped; what is more is dropped. */
const BACKLOG = 1.5;
const YIELD_EVERY = 20;
/** The calendar of an open shop stops this short of midnight. */
const HAIR = 1e-6;
const MIDNIGHT_PAUSE = 45_000;

let acc = 0;
let asleep = false;
let midnightAt: number | null = null;

/** Forgets plant time that is not stepped yet: after sleep, and when another game begins. */
export function resetAcc() {
  acc = 0;
}

export const sleeping = () => asleep;

/** `realDt` seconds of the player's time. */
export function advance(realDt: number): void {
  if (asleep || !G.speed) return;
  if (!isKar()) {
    runSteps((realDt * (SPEEDS[G.speed]?.rate ?? 0)) / 86_400);
    return;
  }
  const k = Math.min(G.speed, KAR_MAX) * realDt;
  if (G.shop.open === false) G.clk += k / KAR.calSec;
  else {
    const last = Math.floor(G.clk + 1e-9) + 1 - HAIR;
    if (G.clk < last) G.clk = Math.min(last, G.clk + k / KAR.calSec);
    if (G.clk >= last) {
      midnight();
      return;
    }
  }
  runSteps(k / KAR.plantSec);
}

function runSteps(days: number) {
  acc = Math.min(BACKLOG, acc + days);
  // Ten steps of 0.1 add up to a hair less than 1.
  for (let n = 0; n < STEPS_A_FRAME && acc >= STEP - 1e-9; n++) {
    stepAll(STEP);
    acc = Math.max(0, acc - STEP);
  }
}

export function midnight(): void {
  const now = performance.now();
  if (midnightAt !== null && now - midnightAt <= MIDNIGHT_PAUSE) return;
  midnightAt = now;
  toast(
    '🕛 Północ: czas stoi. Zamknij lokal (plakietka OPEN na oknie przy drzwiach albo laptop → Szyld), żeby zaczął się kolejny dzień.',
  );
}

const lastMinute = () => isKar() && hourNow() > 23.99;
/** An open shop holds the calendar here. */
export const atMidnight = (): boolean => lastMinute() && G.shop.open !== false;

/** The shop's sign was turned. */
export function onShopOpen(open: boolean): void {
  if (open) toast('🟢 Lokal otwarty. Klienci mogą wchodzić.');
  else {
    midnightAt = null;
    toast(
      lastMinute()
        ? '🔴 Lokal zamknięty. Zaczyna się kolejny dzień: możesz się przespać (☰ → Przespij noc).'
        : '🔴 Lokal zamknięty. Nowi klienci nie wejdą; ci w środku dokończą swoje.',
    );
  }
  host.renderTop();
  void save();
}

/** One simulation step of `dt` plant days. */
export function stepAll(dt: number): void {
  for (const zone of G.zones) {
    if (zone.lampAuto === false) continue;
    const y = autoLampY(zone.id);
    if (Math.abs(y - zone.lampY) <= 0.01) continue;
    zone.lampY = y;
    flags.lampsDirty = true;
  }
  for (let i = 0; i < G.spots.length; i++) stepSpot(i, dt);

  usePower(dt);
  const before = isKar() ? (G._lastDebtC ?? G.clk) : G.day;
  G.day += dt;
  if (!isKar()) G.clk = G.day;
  payBills(before);
  G._lastDebtC = cal();

  for (const batch of G.drying) warn(dryStep(batch, G.dryRoom, dt));
  for (const jar of G.inv.jars) if (warn(jarStep(jar, dt, G.day))) flags.shelvesDirty = true;
  germinate();
  host.laptopTick();
  host.cupTick();
  if (G.drying.length) flags.dryDirty = true;
}

function warn(message: string | null): boolean {
  if (message) toast(esc(message), false);
  return message !== null;
}

function stepSpot(i: number, dt: number) {
  const { plant } = G.spots[i];
  if (!plant) return;
  applyEnv(i);
  plant.step(dt);
  careStep(i, dt);
  if (plant.mutSeen || plant.day < 9) return;
  plant.mutSeen = true;
  const seen = MUTS.filter(({ key }) => plant.mut[key]).map(({ label }) => label);
  if (plant.seed.id >= 1000 && seen.length)
    toast(
      `🧬 ${LAYOUT.spots[i].label}: ${esc(plant.name)} to mutant! Widać cechę: ${seen.join(', ')}. Zachowaj ją krzyżówkami.`,
    );
}

/** How long a sprout still waits on the plate, in days of the calendar: the player is told a number of them. */
export const sproutLeft = ({ ready }: GermRecord) => 3 - (G.day - ready) / plantDays(G);

function germinate() {
  for (const g of G.germ) {
    if (g.done || G.day < g.ready) continue;
    g.done = true;
    const name = esc(g.seed.name);
    if (g.ok) toast(`🌱 Nasiono ${name} wypuściło korzonek. Posadź je w ciągu 3 dni.`);
    else toast(`Nasiono ${name} nie wykiełkowało.`, false);
  }
  G.germ = G.germ.filter((g) => {
    if (!g.done || (g.ok ? sproutLeft(g) >= 0 : G.day <= g.ready + 2)) return true;
    if (g.ok) toast(`Kiełek ${esc(g.seed.name)} usechł na ręczniku. Sadź kiełki szybciej.`, false);
    return false;
  });
}

// Long jumps

/** Long jobs wait for it now and then, so that the page can draw. */
export const turn = () => new Promise((resolve) => setTimeout(resolve));

/** Runs steps with a turn for the page every 20; stops when another game has taken this one's place. */
async function run(steps: number, title: string, line: (days: number) => string, each?: () => void) {
  const state = G;
  for (let i = 0; i < steps && G === state; i++) {
    stepAll(STEP);
    each?.();
    if (i % YIELD_EVERY) continue;
    host.showProgress(title, line(i * STEP));
    await turn();
  }
}

/** The night on the sofa. */
export async function sleepNight(): Promise<void> {
  if (!isKar() || asleep) return;
  if (G.shop.open !== false) {
    toast(
      'Najpierw zamknij lokal: odwróć plakietkę OPEN na oknie przy drzwiach (albo laptop → Szyld).',
      false,
    );
    return;
  }
  // On many days 22:00 sharp, or 8:00, lies a hair below its whole number.
  const hour = hourNow() + 1e-6;
  if (hour >= KAR.wake && hour < KAR.close) {
    toast(`Spać można po ${clockTime(KAR.close)}.`, false);
    return;
  }
  const hours = (KAR.wake - hour + 24) % 24;
  const days = (hours * (KAR.calSec / 24)) / KAR.plantSec;
  const steps = Math.round(days * 10);
  const state = G;
  const release = holdSaves();
  asleep = true;
  try {
    host.dismissCustomers();
    host.sendStaffHome();
    const total = Math.round(steps / 10);
    const of = counted(total, 'z 1 dnia', `z ${total} dni`, `z ${total} dni`);
    const line = (d: number) => `Rośliny rosną: ${d.toFixed(0)} ${of}.`;
    await run(steps, 'Śpisz na kanapie…', line, () => {
      G.clk += hours / 24 / steps;
    });
    if (G === state) G.clk = Math.floor(G.clk + 0.01) + KAR.wake / 24;
  } finally {
    asleep = false;
    resetAcc();
    release();
    host.hideProgress();
  }
  if (G !== state) return;
  toast(
    `☀️ Dzień ${Math.floor(G.clk) + 1}, ${clockTime(KAR.wake)}. Lokal otwierasz o ${clockTime(KAR.open)}.`,
  );
  void save(true);
  host.renderAll();
}

/** Replays the real time that passed while a garden was closed, at most 30 days of it. */
export async function catchUp(days: number): Promise<void> {
  const steps = Math.floor(Math.min(days, 30) * 10);
  if (steps < 1) return;
  const release = holdSaves();
  try {
    const line = (d: number) =>
      `Rośliny rosły, gdy cię nie było: ${d.toFixed(1)} z ${(steps / 10).toFixed(1)} dnia.`;
    // Nobody was at work: wages are due from now on. Not only at the end, as those due are paid between steps, too.
    await run(steps, 'Mijał czas…', line, () => {
      for (const worker of G.staff ?? []) delete worker.paidTo;
    });
  } finally {
    release();
    host.hideProgress();
  }
}
