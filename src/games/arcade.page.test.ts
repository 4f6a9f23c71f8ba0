/*
 * Plays the coin machines through the API of createArcade and through the page's own keys and
 * buttons, and checks where the money ends up. Before each test a fresh world is opened with a
 * cabinet (id 1) and a slot machine (id 2), and w.run lets its frames pass. Customers go through
 * claim, start and then end or release; the player goes through open, keys and close. Spins are
 * drawn at random, so several tests write the win into the running spin and follow it to the box,
 * the player's money and the account book.
 */
import type { Mesh, MeshBasicMaterial, Object3D } from 'three';
import { beforeEach, describe, expect, it } from 'vitest';
import type { ArcadeSpot, CustomerRecord } from '../district/hooks';
import type { PedRecord } from '../district/types';
import { FURNITURE, makeFurniture } from '../room/furniture';
import { boxOf } from './arcade/cashbox';
import { openMachines, press } from './arcade/shop.fixture';

type World = ReturnType<typeof openMachines>;
let w: World;
beforeEach(() => {
  // One test puts the class touch on the body, which outlives the world and would change the tests
  // after it.
  document.body.className = '';
  w = openMachines();
});

/**
 * The wait of 600 is far from the 0.05 that a finished turn leaves behind, so the two can't be
 * confused.
 */
const customer = (type = 'student', budget = 200) =>
  ({ wait: 600, cust: { type, budget, frac: 1, spent: 0, buys: 0 } as CustomerRecord }) as PedRecord;

/** Goes to a free machine and begins to play. */
function sendTo(id: string, p = customer()) {
  // Only the wanted machine stays among the movables during the claim, so the choice can't fall on
  // the other; afterwards the other goes back.
  const other = [w.cabinet, w.slot].filter((m) => m.id !== `f${id}`);
  for (const m of other) w.carry.movables.delete(m.id);
  const spot = w.arcade.claim(p, () => true) as ArcadeSpot;
  for (const m of other) w.carry.movables.set(m.id, m);
  // The tick frees a machine whose walking customer has no game, so without this line the claim
  // would be lost at the first frame.
  p.game = spot;
  return { p, spot };
}

const text = () => document.querySelector('#arcov:not([hidden])')?.textContent ?? '';
/**
 * A missing button is passed over in silence, so each test has to check what the click brought
 * about.
 */
const click = (a: string) =>
  document.querySelector<HTMLElement>(`#arcov:not([hidden]) [data-a="${a}"]`)?.click();

describe('customers', () => {
  it('play more often where there are more machines, and only where there are any', () => {
    expect(w.arcade.chance(customer().cust)).toBeCloseTo(0.51);
    expect(w.arcade.chance(undefined)).toBeCloseTo(0.28);
    w.carry.movables.clear();
    expect(w.arcade.chance(customer().cust)).toBe(0);
  });

  it('stand before a free machine on the floor that is not full', () => {
    // A machine without a record of its games yet must be claimable too.
    w.cabinet.rec.gm = undefined;
    // Raised by 0.75 the slot machine doesn't stand on the floor, which leaves the cabinet as the
    // one choice.
    w.slot.obj.position.y = 0.75;
    w.cabinet.obj.rotation.y = Math.PI / 2;
    const spot = w.arcade.claim(customer(), () => true);
    expect(spot).toMatchObject({ x: 0.78, id: '1' });
    // The cabinet is taken by the claim above and the slot machine is still off the floor.
    expect(w.arcade.claim(customer(), () => true)).toBeNull();
    w.slot.obj.position.y = 0;
    // The slot machine would do now, but the caller's own test of the place refuses it: its x is
    // not below 0.5.
    expect(w.arcade.claim(customer(), (x) => x < 0.5)).toBeNull();
    w.arcade.furnHint(w.slot);
    // A box with 2500 in it counts as full, which now is the one reason left to refuse.
    boxOf(w.slot.rec).cash = 2500;
    expect(w.arcade.claim(customer(), () => true)).toBeNull();
  });

  it('play the cabinet for what they have, and go when the last credit is spent', () => {
    // A credit costs 5 zł: 12 zł buy two, and the 2 zł left over buy no third. Hence 10 in the box
    // and 2 plays below.
    const { p, spot } = sendTo('1', customer('student', 12));
    expect(w.arcade.furnHint(w.cabinet)).toContain('ktoś podchodzi zagrać');
    expect(w.arcade.start(p, spot)).toBe(600);
    expect(w.arcade.furnHint(w.cabinet)).toContain('gra: klient');
    w.run(160);
    // A turn lets its customer go by cutting the wait down to 0.05.
    expect(p.wait).toBe(0.05);
    expect(w.cabinet.rec.gm).toMatchObject({ cash: 10, plays: 2 });
    expect(w.cabinet.rec.gm?.hi).toHaveLength(2);
    expect(w.arcade.end(p, spot)?.bubble).toBe('🕹️ Nowy rekord!');
    expect(p.cust?.spent).toBe(10);
    // The first end has closed the turn, so a second one finds nothing and can't count the
    // spending again.
    expect(w.arcade.end(p, spot)).toBeNull();
  });

  it('put their stakes into the slot machine and take their wins out', () => {
    const { p, spot } = sendTo('2', customer('turysta'));
    w.arcade.start(p, spot);
    w.run(200);
    expect(p.wait).toBe(0.05);
    const { cash, inTot, outTot, plays } = boxOf(w.slot.rec);
    expect(inTot).toBeGreaterThan(0);
    expect(cash).toBeCloseTo(inTot - outTot);
    expect(plays).toBe(1);
    w.arcade.end(p, spot);
    // A customer has spent what the machine kept, but not less than nothing: 30 in and 12 out make
    // 18, while 30 in and 50 out make 0 and not -20.
    expect(p.cust?.spent).toBeCloseTo(Math.max(0, cash));
    // Customers' money stays in the box: until somebody empties it, neither the shop's money nor
    // the account book changes.
    expect(w.game.buds).toBe(100);
    expect(w.booked).toEqual([]);
  });

  it.each([
    [false, 100, '🎰 Wygrałem 100 zł!'],
    [true, 100, '🎰 Wygrałam 100 zł!'],
    [true, -100, '🎰 Przegrałam wszystko…'],
  ])('say how it went, a woman (%s) with %i zł', (woman, won, bubble) => {
    const { p, spot } = sendTo('2');
    p.who = { pers: 'luzak', woman };
    w.arcade.start(p, spot);
    // Runtimes are kept under the record's number, 2, whereas the movables use the key f2. The
    // result is set by hand because the spins are random.
    const turn = w.arcade._rt.get(2)?.who;
    if (!turn) throw new Error('nobody plays');
    turn.res.won = won;
    expect(w.arcade.end(p, spot)?.bubble).toBe(bubble);
  });

  it('wait while the game stands still', () => {
    const { p, spot } = sendTo('1');
    w.arcade.start(p, spot);
    // At speed 0 the tick hands customers no time, so even 100 on the clock doesn't bring the turn
    // nearer to its end.
    w.game.speed = 0;
    w.run(100);
    expect(p.wait).toBe(600);
  });

  it.each(['sold', 'built anew', 'another game'])('walk on when their machine is gone: %s', (why) => {
    const { p, spot } = sendTo('1');
    // One frame passes under the first game, before anything about it is swapped.
    w.run(0.1);
    w.arcade.start(p, spot);
    if (why === 'sold') {
      w.carry.movables.delete('f1');
      w.cabinet.obj.removeFromParent();
    } else if (why === 'built anew') {
      // Record and id stay the same here and only the model is new, so a comparison of ids alone
      // would not notice the change.
      const { parent } = w.cabinet.obj;
      w.cabinet.obj.removeFromParent();
      w.cabinet.obj = makeFurniture('arcade');
      parent?.add(w.cabinet.obj);
    } else w.current.game = { ...w.game };
    w.run(0.1);
    expect(p.wait).toBe(0.05);
    expect(w.arcade.end(p, spot)).toBeNull();
  });

  it('leave nobody the win of a spin that they abandoned', () => {
    const { p, spot } = sendTo('2');
    w.arcade.start(p, spot);
    const r = w.arcade._rt.get(2);
    if (r?.k !== 'slot') throw new Error('no slot machine');
    // The customer doesn't spin at once, so small steps lead up to the moment when a spin is
    // running.
    while (!r.game.spin) w.run(0.05);
    r.game.spin.win = 500;
    w.arcade.release(p, spot);
    // This copies the number before the player opens the same machine; the 3 that pass then are
    // enough for a spin to run out.
    const { outTot } = boxOf(w.slot.rec);
    w.arcade.open(w.slot);
    w.run(3);
    expect(boxOf(w.slot.rec).outTot).toBe(outTot);
    w.arcade.close();
  });
});

describe('the player', () => {
  it('pays for credits, loses the unused one, and finds one line in the account book', () => {
    w.arcade.open(w.cabinet);
    // The key and the button buy one credit each, 5 zł apiece, so the money falls from 100 to 90.
    press('KeyC');
    click('coin');
    expect(text()).toContain('Kredyty: 2');
    press('Enter');
    expect(text()).toContain('Kredyty: 1 · trwa gra');
    w.run(2);
    press('Escape');
    expect(w.arcade.isOpen).toBe(false);
    expect(w.game.buds).toBe(90);
    // The unused credit isn't paid back: both stay in the box, and own notes that all 10 zł were
    // the player's.
    expect(w.cabinet.rec.gm).toMatchObject({ cash: 10, own: 10, plays: 1, hi: [{ n: 'TY' }] });
    expect(w.booked).toEqual([
      'out 10 Gra na własnym automacie: Automat arcade „KORZEŃ”: pieniądze wpadły do kasetki',
    ]);
  });

  it('finds the visit in the account book also when the page is closed at the machine', () => {
    w.arcade.open(w.slot);
    press('Space');
    // The line is there while the machine is still open, so a page closed now would lose nothing
    // from the book.
    expect(w.booked).toEqual([
      'out 2 Gra na własnym automacie: Automat do gry „Złoty Liść”: pieniądze wpadły do kasetki',
    ]);
    // Another entry follows the visit's line, so the visit must find its own line again and not
    // just take the last one.
    w.game.fin.ledger.push({ d: 3, t: 'in', c: 'Sprzedaż', a: 40, n: '' });
    const r = w.arcade._rt.get(2);
    if (r?.k !== 'slot' || !r.game.spin) throw new Error('no spin');
    // A stake of 2 and a win of 2 cancel out, and the visit's line disappears from the book. The
    // next spin brings it back, which makes two lines again.
    r.game.spin.win = 2;
    w.run(2);
    expect(w.booked).toEqual(['in 40 Sprzedaż: ']);
    press('Space');
    expect(w.booked).toHaveLength(2);
    w.arcade.close();
  });

  it('steers with a thumb that slides over the pad, and loses no game to one that misses it', () => {
    document.body.className = 'touch';
    w.arcade.open(w.cabinet);
    press('Space');
    const page = document.querySelector<HTMLElement>('#arcov:not([hidden])') as HTMLElement;
    // The phone's edges, which the page's own styles know.
    page.style.cssText = '--sal:0px;--sar:0px;--sab:0px;--sat:0px';
    const touch = (type: string, key: string) => {
      const button = page.querySelector(`[data-h="${key}"]`) as HTMLElement;
      // Pointers that a script makes cannot be captured.
      button.setPointerCapture = () => {};
      const { x, y, width, height } = button.getBoundingClientRect();
      const at = { clientX: x + width / 2, clientY: y + height / 2, pointerId: 5, bubbles: true };
      // Only the press lands on the button. Moves and the release go to the page with the
      // coordinates of the other key, so the pad has to tell the key by the place of the thumb.
      (type === 'pointerdown' ? button : page).dispatchEvent(new PointerEvent(type, at));
    };
    const inp = w.arcade._rt.get(1)?.inp;
    // Sliding onto the fire key neither fires nor lets go of the direction; reaching the right key
    // swaps left for right.
    for (const [type, key, l, r] of [
      ['pointerdown', 'l', true, false],
      ['pointermove', 'fire', true, false],
      ['pointermove', 'r', false, true],
      ['pointerup', 'r', false, false],
    ] as const) {
      touch(type, key);
      w.run(0.05);
      expect(inp, `${type} ${key}`).toEqual({ l, r, fire: false });
    }
    page.dispatchEvent(new PointerEvent('pointerdown'));
    page.click();
    expect(w.arcade.isOpen).toBe(true);
    click('x');
    expect(w.arcade.isOpen).toBe(false);
  });

  it('lets go of the keys with the window', () => {
    w.arcade.open(w.cabinet);
    press('KeyD');
    // A key let go in another window sends no keyup here, so the blur has to release it.
    dispatchEvent(new Event('blur'));
    w.run(0.05);
    expect(w.arcade._rt.get(1)?.inp.r).toBe(false);
    w.arcade.close();
  });

  it('steers with held keys, of which none reaches the rest of the game', () => {
    const heard: string[] = [];
    const listen = ({ code }: KeyboardEvent) => heard.push(code);
    addEventListener('keydown', listen);
    w.arcade.open(w.cabinet);
    press('Space');
    press('KeyD');
    w.run(1);
    const r = w.arcade._rt.get(1);
    if (r?.k !== 'arcade') throw new Error('no cabinet');
    const { x } = r.game;
    expect(x).toBeGreaterThan(110);
    expect(r.stick?.rotation.z).toBeCloseTo(-0.32);
    press('KeyD', 'keyup');
    w.run(1);
    expect(r.game.vx).toBeLessThan(5);
    // F closes the page and is itself kept from the game; the next D is heard because nothing
    // holds the keys back any more.
    press('KeyF');
    expect(heard).toEqual([]);
    press('KeyD');
    expect(heard).toEqual(['KeyD']);
    removeEventListener('keydown', listen);
  });

  it("leaves the browser's own keys to it", () => {
    w.arcade.open(w.cabinet);
    const { buds } = w.game;
    for (const code of ['KeyC', 'KeyF', 'ArrowLeft']) {
      const data = { code, key: code, ctrlKey: true, bubbles: true, cancelable: true };
      // dispatchEvent gives false once a listener has called preventDefault, so true means that
      // the browser keeps its shortcut.
      expect(document.body.dispatchEvent(new KeyboardEvent('keydown', data))).toBe(true);
    }
    expect([w.game.buds, w.arcade.isOpen]).toEqual([buds, true]);
    w.arcade.close();
  });

  it('spins for a stake, and gets a win even from an empty box', () => {
    w.arcade.open(w.slot);
    press('ArrowRight');
    expect(text()).toContain('Stawka: 5 zł');
    click('spin');
    const r = w.arcade._rt.get(2);
    if (r?.k !== 'slot' || !r.game.spin) throw new Error('no spin');
    expect(w.game.buds).toBe(95);
    // A spin is running, so this click must not take a second stake.
    click('spin');
    expect(w.game.buds).toBe(95);
    // From 100 zł the stake leaves 95 and the win makes 185. The box goes below zero, 5 - 90 =
    // -85, and the book gets the difference of 85.
    r.game.spin.win = 90;
    w.run(2);
    expect(w.game.buds).toBe(185);
    expect(w.said.at(-1)).toBe('🎰 Wygrana: 90 zł!');
    expect(w.slot.rec.gm).toMatchObject({ cash: -85, own: -85 });
    click('x');
    expect(w.booked[0]).toContain('in 85 Gra na własnym automacie');
  });

  it('is paid for a spin that still runs on leaving, once', () => {
    w.arcade.open(w.slot);
    press('Space');
    const r = w.arcade._rt.get(2);
    if (r?.k !== 'slot' || !r.game.spin) throw new Error('no spin');
    r.game.spin.win = 40;
    press('KeyE');
    // 100 - 2 + 40: leaving pays the running spin at once, and the frames after it must not pay
    // again.
    expect(w.game.buds).toBe(138);
    w.run(3);
    expect(w.game.buds).toBe(138);
    expect(w.booked).toHaveLength(1);
  });

  it('is paid for a spin that the page was closed on, once, when the game goes on', () => {
    w.arcade.open(w.slot);
    const r = w.arcade._rt.get(2);
    if (r?.k !== 'slot') throw new Error('no slot machine');
    // The machine has to draw this win itself. Each round lets the last spin run out and starts
    // another, so the loop ends with a winning spin still running.
    while (!r.game.spin?.win) {
      w.run(2);
      press('Space');
    }
    const { win } = r.game.spin;
    // The copy stands for a game saved in the middle of the spin: close pays out in the first
    // game, the frames after the swap pay out in the copy, and both must agree.
    const saved = structuredClone(w.game);
    w.arcade.close();
    w.current.game = saved;
    w.run(3);
    expect(saved.buds).toBe(w.game.buds);
    expect(boxOf(saved.furn[1])).toEqual(boxOf(w.slot.rec));
    expect(w.booked.at(-1)).toBe(
      `in ${win} Gra na własnym automacie: Automat do gry „Złoty Liść”: wygrana z kasetki`,
    );
  });

  it('cannot pay without money or into a full box', () => {
    w.game.buds = 9;
    w.arcade.open(w.slot);
    // The highest stake is 10 zł and 9 are there: the stake is set, but no spin begins.
    click('max');
    expect(w.said).toEqual(['Brakuje pieniędzy: potrzebujesz 10 zł.']);
    expect(text()).toContain('Stawka: 10 zł');
    w.arcade.close();
    w.arcade.open(w.cabinet);
    boxOf(w.cabinet.rec).cash = 2500;
    press('Space');
    expect(w.said.at(-1)).toBe('Kasetka pełna: najpierw ją opróżnij.');
    expect(w.game.buds).toBe(9);
    w.arcade.close();
  });

  it('leaves a machine alone that somebody plays, and its money where it is', () => {
    const { p, spot } = sendTo('1');
    for (const key of ['KeyF', 'KeyE', 'KeyX']) expect(w.arcade.furnKey(w.cabinet, key)).toBe(true);
    expect(w.said).toHaveLength(3);
    expect(w.arcade.isOpen).toBe(false);
    w.arcade.start(p, spot);
    w.arcade.release(p, spot);
    expect(w.arcade.furnKey(w.cabinet, 'KeyX')).toBe(true);
    // Money in the box forbids packing but not carrying, so E is left to the furniture's own code.
    expect(w.arcade.furnKey(w.cabinet, 'KeyE')).toBe(false);
    w.arcade.empty(w.cabinet.rec);
    expect(w.arcade.furnKey(w.cabinet, 'KeyX')).toBe(false);
    // The customer's 5 zł lose 35 % tax on emptying: 5 - 1.75 = 3.25.
    expect(w.game.buds).toBe(103.25);
  });

  it('steps back from a machine that goes away', () => {
    w.arcade.open(w.cabinet);
    press('KeyC');
    w.run(0.1);
    w.carry.movables.delete('f1');
    w.cabinet.obj.removeFromParent();
    w.run(0.1);
    expect(w.arcade.isOpen).toBe(false);
    expect(w.booked).toHaveLength(1);
  });

  it('does not carry a visit over into another game', () => {
    w.run(0.1);
    w.arcade.open(w.slot);
    press('Space');
    // The ledger must be a new array, since a plain copy would share it with the old game and hide
    // a wrong entry.
    w.current.game = { ...w.game, buds: 7, fin: { ...w.game.fin, ledger: [] } };
    w.run(3);
    expect(w.arcade.isOpen).toBe(false);
    expect(w.current.game.buds).toBe(7);
    expect(w.booked).toEqual([]);
  });
});

it('tells the laptop about every machine, also the packed ones', () => {
  w.arcade.finHtml();
  boxOf(w.cabinet.rec).cash = 100;
  boxOf(w.slot.rec).cash = -50;
  w.slot.rec.packed = true;
  const page = new DOMParser().parseFromString(w.arcade.finHtml(), 'text/html').body.textContent;
  // The boxes are taxed together, and the packed one counts: 100 - 50 = 50, of which 35 % are
  // 17.50.
  expect(page).toContain('podatek wyniesie ok. 17,50 zł');
  expect(page).toContain('Automat do gry „Złoty Liść” (w kartonie)');
  w.game.furn.length = 0;
  expect(w.arcade.finHtml()).toBe('');
});

describe('the cabinets', () => {
  it('are on sale after the drink cooler', () => {
    expect(Object.keys(FURNITURE).slice(-3)).toEqual(['drinkcooler', 'arcade', 'slot']);
  });

  it('show their screens to whoever is near', () => {
    const screen = w.cabinet.obj.getObjectByName('screen') as Mesh<never, MeshBasicMaterial>;
    w.camera.position.set(0, 1.7, 2);
    w.camera.updateMatrixWorld();
    w.run(0.2);
    const { map } = screen.material;
    // In three.js a texture's version grows each time it is marked for upload, so it tells whether
    // the screen was drawn anew.
    const drawn = map?.version;
    expect(drawn).toBeGreaterThan(0);
    w.camera.position.set(0, 0, 12);
    w.camera.updateMatrixWorld();
    w.run(1);
    expect(map?.version).toBe(drawn);
  });

  it('are a few meshes each, unstyled, and nothing can be put on them', () => {
    for (const type of ['arcade', 'slot']) {
      const model = makeFurniture(type);
      let parts = 0;
      model.traverse((o: Object3D) => {
        // The mesh named pick is left out of both the count and the check for noStyle.
        if (!('isMesh' in o) || o.name === 'pick') return;
        parts++;
        expect(o.userData.noStyle).toBe(true);
      });
      expect(parts).toBeLessThan(20);
      expect(model.userData).toMatchObject({ surfY: [], game: type });
    }
  });
});
