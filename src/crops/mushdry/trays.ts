// What the player does at the dehydrator: settings, trays and jars.
import { clamp, round } from '../../core/rng';
import { nextId } from '../../core/state';
import type { DryerTray, FurnitureRecord, GameState } from '../../core/types';
import { dryOf, finalQ, gramsNow, isCrisp, M_DONE, M0, TRAY_CAP, TRAYS } from './drying';
import { freshOf, freshQ, type Say } from './fresh';
import { comma, stars, stateWord } from './text';

/** Jars of one species whose quality differs by less are one jar. */
const SAME = 0.08;

/**
 * The actions behind the panel's buttons. They change the furniture record and the game in place
 * and report through `toast`; saving and redrawing are left to the caller.
 */
export function createTrays(toast: Say, esc: (value: unknown) => string) {
  function power(f: FurnitureRecord) {
    const D = dryOf(f);
    D.on = !D.on;
    if (!D.on) {
      toast('🍄 Suszarka wyłączona.');
      return;
    }
    // The countdown starts afresh at every switch-on, so turning the dehydrator off and on again
    // gives the whole time back.
    if (D.timer) D.left = D.timer;
    const timer = D.timer ? `, minutnik ${D.timer} h` : '';
    toast(`🍄 Suszarka włączona: ${D.temp} °C${timer}.`);
  }

  function heat(f: FurnitureRecord, by: number) {
    const D = dryOf(f);
    D.temp = clamp(D.temp + by, 30, 70);
  }

  function setTimer(f: FurnitureRecord, by: number) {
    const D = dryOf(f);
    D.timer = clamp(D.timer + by, 0, 24);
    // A change while running restarts the countdown from the new setting: with 6 set and 1 hour
    // left, one press of + leaves 8 hours, not 3.
    if (D.on) D.left = D.timer;
  }

  function swap(f: FurnitureRecord) {
    const D = dryOf(f);
    D.trays.reverse();
    D.flip = !D.flip;
    toast('⇅ Tacki przełożone: górne są teraz na dole, przy wentylatorze.');
  }

  /** Spreads a fresh batch over the free trays, from the bottom up. */
  function loadTrays(g: GameState, f: FurnitureRecord, id: number) {
    const batch = freshOf(g).find((b) => b.id === id);
    if (!batch) return;
    const D = dryOf(f);
    // A free tray is exactly `null`, which is what `takeTray` leaves behind.
    if (!D.trays.includes(null)) {
      toast('Wszystkie tacki są zajęte.', false);
      return;
    }
    const q = freshQ(batch);
    let put = 0;
    // Stops when the trays run out or less than 1 g is left. With three trays free, a batch of two
    // and a half times `TRAY_CAP` fills two and half of the third.
    for (let i = 0; i < TRAYS && batch.g - put >= 1; i++) {
      if (D.trays[i]) continue;
      const x = Math.min(TRAY_CAP, batch.g - put);
      // Depends on batch and tray alone, so the trays of one batch differ while the same load
      // always gives the same numbers: batch 10 on tray 2 gets 72.
      const seed = (batch.id * 7 + i) % 9973;
      D.trays[i] = { s: batch.s, name: batch.name, g0: round(x, 1), m: M0, q, pot: 1, mold: 0, seed };
      put += x;
    }
    batch.g = round(batch.g - put, 1);
    const rest = batch.g >= 1 ? `, zostało ${Math.round(batch.g)} g (brak wolnych tacek)` : '';
    // A remainder below 1 g goes with the batch, so no entry lingers that `loadTrays` could never
    // spread.
    if (!rest) g.mushFresh = freshOf(g).filter((b) => b !== batch);
    const then = D.on ? '' : ' Włącz suszarkę.';
    toast(`🍄 ${esc(batch.name)}: ${Math.round(put)} g rozłożone na tackach${rest}.${then}`);
  }

  function takeTray(g: GameState, f: FurnitureRecord, i: number) {
    const D = dryOf(f);
    const t = D.trays[i];
    if (!t) return;
    if (t.ruined) toast(`Spleśniałe grzyby z tacki ${i + 1} wyrzucone, tacka umyta.`);
    else if (t.m > M_DONE) {
      const [word] = stateWord(t.m);
      toast(
        `Tacka ${i + 1}: grzyby są jeszcze ${word}. W słoiku by spleśniały, poczekaj aż będą chrupkie.`,
        false,
      );
      return;
    } else fillJar(g, t);
    D.trays[i] = null;
  }

  function fillJar(g: GameState, t: DryerTray) {
    const grams = gramsNow(t);
    const q = finalQ(t);
    g.mushDry ??= [];
    const jar = g.mushDry.find((j) => j.s === t.s && Math.abs(j.q - q) < SAME);
    if (jar) {
      // The mean weighted by grams has to come before the new grams are added. 10 g at 0.80 and 5
      // g at 0.74 make (8 + 3.7) / 15 = 0.78. The jar keeps its id and day.
      jar.q = (jar.q * jar.g + q * grams) / (jar.g + grams);
      jar.g = round(jar.g + grams, 2);
    } else g.mushDry.push({ id: nextId(g), s: t.s, name: t.name, g: round(grams, 2), q, day: g.day });
    const hot = t.pot < 0.9 ? ' (za gorąco: część mocy uciekła)' : '';
    toast(
      `🫙 ${esc(t.name)}: ${comma(grams)} g suszu do słoika z pochłaniaczem wilgoci, jakość ${stars(q)}${hot}.`,
    );
  }

  function takeAll(g: GameState, f: FurnitureRecord) {
    const D = dryOf(f);
    if (!D.trays.some(isCrisp)) toast('Nic jeszcze nie jest chrupkie.', false);
    // Needs no return above: when no tray is crisp, this loop takes nothing.
    for (let i = 0; i < TRAYS; i++) if (isCrisp(D.trays[i])) takeTray(g, f, i);
  }

  /** A fresh batch into the fridge or out of it. */
  function cool(g: GameState, id: number) {
    const batch = freshOf(g).find((b) => b.id === id);
    if (!batch) return;
    // One action for both directions; the button's text in the list follows this flag.
    batch.fr = !batch.fr;
    const name = esc(batch.name);
    toast(batch.fr ? `🧊 ${name}: grzyby w lodówce, w papierowej torbie.` : `${name}: wyjęte z lodówki.`);
  }

  function toss(g: GameState, id: number) {
    const batch = freshOf(g).find((b) => b.id === id);
    if (!batch) return;
    g.mushFresh = freshOf(g).filter((b) => b !== batch);
    toast(`${esc(batch.name)}: ${Math.round(batch.g)} g świeżych grzybów do kosza.`);
  }

  return { power, heat, setTimer, swap, loadTrays, takeTray, takeAll, cool, toss };
}
export type TraysApi = ReturnType<typeof createTrays>;
