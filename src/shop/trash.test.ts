// Bins without their models, and hands that move but are not drawn.
import { Group, Object3D, PerspectiveCamera, Scene, Vector3 } from 'three';
import { beforeEach, expect, test } from 'vitest';
import { G, setG } from '../core/state';
import { newState } from '../core/state/newgame';
import type { FurnitureRecord, GameState } from '../core/types';
import { createActor } from '../player/hands/action';
import { ACTIONS } from '../player/hands/poses';
import type { Furniture, Movable } from '../player/types';
import { createTrash } from './trash';

/**
 * The yard's offset in the world. With the 0.6 that createTrash adds in z, the first container
 * below has its middle at x 10, z 6.6.
 */
const OFF = { x: 10, z: 6 };
const scene = new Scene();
const camera = new PerspectiveCamera();
const player = { pos: new Vector3() };
const said: string[] = [];
const objs = new Map<string, Movable>();
/**
 * One actor serves every test and outlives play(), so a motion begun in one game runs on into the
 * next.
 */
const actor = createActor(ACTIONS);
/**
 * Each new createTrash gets this same object, so play() clears the map and resets held in place
 * instead of replacing them.
 */
const stuff = { objs, held: null as Movable | null };
let inHand: string | null;
let trash: ReturnType<typeof createTrash>;

/** What a game begins with; u is drawn for every customer. */
function play(state: Partial<GameState> = {}, u = 0) {
  // The given state comes last and so wins over the bare shop: no furniture, no bag, no litter.
  setG({ ...newState(false, 'kariera'), furn: [], bag: null, litter: 0, trashOut: 0, ...state });
  scene.clear();
  objs.clear();
  said.length = 0;
  stuff.held = null;
  trash = createTrash({
    G: () => G,
    stuff,
    hands: {
      play: actor.play,
      // A getter, because whether the hands are busy has to be read at the moment of asking, not
      // when the trash is created.
      get busy() {
        return actor.running;
      },
      setBag: (kind) => {
        inHand = kind;
      },
      bagWorld: () => new Vector3(0, 1, 0),
      bagMesh: () => new Group(),
    },
    scene,
    camera,
    dist: () => ({
      dumpsters: [
        { x: 0, z: 0, kind: 'ODPADY' },
        { x: -1.5, z: 0, kind: 'PAPIER' },
        // Against the grow room's back wall.
        { x: -10, z: -11.4, kind: 'ODPADY' },
      ],
    }),
    OFF,
    sfx: { tape() {}, whoosh() {}, thud() {} },
    // The sign in front keeps apart good news (+) and refusals or warnings (-), so one string
    // checks both text and tone.
    toast: (text, ok = true) => said.push(`${ok ? '+' : '-'} ${text}`),
    player,
    // With u = 0 a customer leaves 0.07 of a bin, with u = 1 it is 0.07 + 0.05 = 0.12.
    random: () => u,
  });
  // Puts the bag of the given state into the hands, or sets inHand back to null when there is
  // none.
  trash.restore();
}

function put(type: string, fill?: number, more: Partial<FurnitureRecord> = {}): Furniture {
  const rec: FurnitureRecord = { id: G.seq++, type, fill, ...more };
  G.furn.push(rec);
  const id = `f${rec.id}`;
  const m: Furniture = {
    id,
    obj: new Object3D(),
    opt: {},
    col: null,
    home: null,
    surface: null,
    type: 'furn',
    rec,
  };
  // Only furniture that stands somewhere is in the scene. canGrab refuses what is packed but does
  // not look at pocket, so a pocketed bin has to be left out for not being in the world.
  if (!rec.packed && !rec.pocket) scene.add(m.obj);
  objs.set(id, m);
  return m;
}

/**
 * Runs the game in steps of 0.02 s. The hands go before trash.tick, so a bag released in a step
 * already flies in that same step.
 */
function wait(seconds: number) {
  const hand = { p: new Vector3(), f: new Vector3(0, 0, -1), n: new Vector3(0, -1, 0), g: 0 };
  for (let t = 0; t < seconds; t += 0.02) {
    actor.advance(0.02);
    actor.bend(hand);
    trash.tick(0.02);
  }
}

/** So far before the middle of the container for rubbish, facing it or with the back to it. */
function stand(away: number, facing = true, x = 0) {
  // The 0.6 matches the depth added to a container's z, so away is the exact distance to its
  // middle when x is 0. The camera stays at the origin, as only its direction counts for facing.
  player.pos.set(OFF.x + x, 0, OFF.z + 0.6 - away);
  camera.lookAt(0, 0, facing ? 1 : -1);
}

beforeEach(() => play());

test('rubbish goes into the emptiest rubbish bin that stands somewhere, then onto the floor', () => {
  play({}, 1);
  const away = [put('bin', 0, { packed: true }), put('bin', 0, { pocket: true }), put('papbin', 0)];
  const [a, b] = [put('bin', 0.95), put('bin', 0.9)];
  trash.customerLeft({ buys: 0 });
  expect(b.rec.fill).toBe(0.9);
  trash.customerLeft({ buys: 1 });
  // The emptier bin takes it: 0.9 + 0.12 is cut to 1, and reaching exactly 1 brings the warning.
  expect([a, b].map(({ rec }) => rec.fill)).toEqual([0.95, 1]);
  expect(said).toEqual([
    expect.stringMatching(/^- 🗑️ Kosz na śmieci w lokalu jest pełny: .* wyjmuje worek\.$/),
  ]);
  trash.customerLeft({ buys: 2 });
  expect(a.rec.fill).toBe(1);
  expect(G.litter).toBe(0);
  trash.customerLeft({ buys: 1 });
  // Both bins are full now, and on the floor only 0.6 of the 0.12 counts: 0.072.
  expect(G.litter).toBeCloseTo(0.072);
  expect(away.map(({ rec }) => rec.fill)).toEqual([0, 0, 0]);
});

const NO_BIN = '- 🗑️ W lokalu nie ma kosza na śmieci: klienci zostawiają kubki gdzie popadnie. ';

test.each([
  ['full', '- 🗑️ Kosze są pełne: wynieś worki do kontenera na podwórku.'],
  ['packed', `${NO_BIN}Twój kosz czeka w kartonie: rozpakuj go i postaw w sali.`],
  ['missing', `${NO_BIN}Kosz kupisz w laptopie (Meble).`],
])('a dirty floor is told once each time it gets dirty; the bin is %s', (bin, text) => {
  if (bin !== 'missing') put('bin', 1, { packed: bin === 'packed' });
  const customers = (n: number) => {
    for (let i = 0; i < n; i++) trash.customerLeft({ buys: 1 });
  };
  // Each customer adds 0.6 * 0.07 = 0.042, so four make 0.168, still under the 0.2 at which the
  // floor looks dirty. The fifth makes 0.21 and brings the one message; the rest only add up to
  // the limit of 1.
  customers(4);
  expect(said).toEqual([]);
  customers(40);
  expect(said).toEqual([text]);
  expect(G.litter).toBe(1);
  // Just below the threshold again: the next customer makes it 0.232 and is told of, the one after
  // finds it dirty already and is silent.
  G.litter = 0.19;
  customers(2);
  expect(said).toEqual([text, text]);
});

// Litter costs 0.15 times its amount but at most 0.12, each bin from 0.95 up costs 0.04, and the
// sum stops at 0.2. The last case would be 0.12 + 0.12 = 0.24.
test.each([
  [[0.95, 1, 1], 0, 0.12],
  [[0.94, 1], 0, 0.04],
  [[], 0.4, 0.06],
  [[], 1, 0.12],
  [[1, 1], 0.8, 0.2],
  [[1, 1, 1], 1, 0.2],
])('bins filled %j and litter of %f take %f from the atmosphere', (fills, litter, loss) => {
  play({ litter });
  // Full in every case, yet it adds nothing, since only bins for rubbish count.
  put('papbin', 1);
  for (const fill of fills) put('bin', fill);
  expect(trash.penalty()).toBeCloseTo(loss);
});

test('the bag out of the bin, into the yard and into its container', () => {
  play({ litter: 0.5 });
  const bin = put('bin', 0.876);
  expect(trash.grab(bin)).toBe(true);
  // Refused without a message, because the hands are already busy.
  expect(trash.grab(bin)).toBe(false);
  wait(0.3);
  // Nothing changes when the motion begins: the bin is emptied only at its 'bag' event.
  expect([bin.rec.fill, G.bag]).toEqual([0.876, null]);
  wait(0.6);
  expect([bin.rec.fill, G.bag, inHand]).toEqual([0, { kind: 'bin', fill: 0.88 }, 'bin']);
  // Going out with the bag also picks up 0.35 of the litter: 0.5 - 0.35.
  expect(G.litter).toBeCloseTo(0.15);
  expect(said.splice(0)).toEqual([
    '+ 🛍️ Masz w ręce czarny worek ze śmieciami. Wynieś go tylnymi drzwiami zaplecza na podwórko i wrzuć do kontenera ODPADY.',
  ]);

  // Just inside the reach of 2.2.
  stand(2.1);
  expect(trash.throwBag()).toBe(true);
  expect(trash.throwBag()).toBe(false);
  // Whoever turns away after the throw has begun still hits.
  stand(9, false);
  wait(0.4);
  expect([G.bag, inHand, G.trashOut, said]).toEqual([null, null, 1, []]);
  wait(0.6);
  expect(said).toEqual(['+ ✅ Worek w kontenerze. Kosz w lokalu jest znów pusty.']);
  // Neither the flown bag nor the hidden sample kept for its shaders may stay behind in the scene.
  expect(scene.children).toEqual([bin.obj]);
});

test('waste paper leaves the floor as it is and has a bag and a container of its own', () => {
  play({ litter: 0.5 });
  trash.grab(put('papbin', 0.5));
  wait(1);
  expect([G.litter, G.bag, inHand]).toEqual([0.5, { kind: 'papbin', fill: 0.5 }, 'papbin']);
  // The paper container is in reach too, 2.12 m away at 45 degrees, but the one for rubbish is
  // straight ahead and so is the one meant.
  stand(1.5);
  trash.throwBag();
  expect(said.at(-1)).toBe('- To kontener ODPADY: niebieski worek z makulaturą idzie do kontenera PAPIER.');
  expect(trash.bagHint()).toBe(
    '<b>🗑️ Kontener ODPADY</b><span>niebieski worek z makulaturą: to nie ten kontener, szukaj napisu PAPIER</span>',
  );
  stand(1.5, true, -1.5);
  expect(trash.bagHint()).toContain('<b>🗑️ Kontener PAPIER</b><span><kbd>E</kbd>/<kbd>LPM</kbd> wrzuć worek');
  expect(trash.throwBag()).toBe(true);
  wait(1);
  expect([G.bag, G.trashOut]).toEqual([null, 1]);
});

test.each([
  ['too far away', 2.3, true],
  ['with the back to it', 1.5, false],
])('no throw %s', (_, away, facing) => {
  play({ bag: { kind: 'bin', fill: 1 } });
  stand(away, facing);
  expect(trash.throwBag()).toBe(false);
  wait(1);
  expect(said).toEqual(['- Podejdź do kontenera ODPADY na podwórku za zapleczem.']);
  expect([G.bag?.kind, inHand]).toEqual(['bin', 'bin']);
  expect(trash.bagHint()).toBe(
    '<b>🛍️ Czarny worek ze śmieciami</b><span>wynieś go tylnymi drzwiami zaplecza na podwórko: kontener ODPADY</span>',
  );
});

test('of two containers the one that is looked at takes the bag, though the other is nearer', () => {
  play({ bag: { kind: 'papbin', fill: 1 } });
  // Rubbish is 1.32 m away and about 0.59 straight, enough to count by itself; paper is 1.84 m
  // away but dead ahead, and the straightest wins.
  player.pos.set(OFF.x - 0.2, 0, OFF.z - 0.7);
  camera.lookAt(-1.3, 0, 1.3);
  expect(trash.bagHint()).toContain('Kontener PAPIER');
});

test('no bag flies through the back wall', () => {
  play({ bag: { kind: 'bin', fill: 1 } });
  // The container's middle is at z -4.8, so it is 1.2 m away from either side; only the place of
  // the player differs.
  player.pos.set(0, 0, -3.6);
  camera.lookAt(0, 0, -1);
  expect(trash.throwBag()).toBe(false);
  player.pos.set(0, 0, -6);
  camera.lookAt(0, 0, 1);
  expect(trash.throwBag()).toBe(true);
});

test.each<[string, Partial<GameState>, boolean, number, string]>([
  [
    'a bag',
    { bag: { kind: 'bin', fill: 1 } },
    true,
    0,
    'Masz już worek w ręce: najpierw wynieś go do kontenera na podwórku.',
  ],
  ['full hands', {}, true, 0, 'Masz zajęte ręce: odłóż to, co trzymasz.'],
  ['an almost empty bin', {}, false, 0.075, 'Kosz na makulaturę jest prawie pusty: nie ma czego wynosić.'],
])('no bag out of a bin with %s', (_, state, holds, fill, text) => {
  play(state);
  const bin = put('papbin', fill);
  // In the first case there is both a bag and something held: the bag is checked first, so its
  // message is the one given.
  if (holds) stuff.held = put('chair');
  expect(trash.grab(bin)).toBe(false);
  wait(1);
  expect([bin.rec.fill, said]).toEqual([fill, [`- ${text}`]]);
});

test('what the crosshair says of a bin', () => {
  const keys = '<kbd>PPM</kbd>/<kbd>B</kbd>';
  expect(trash.grabHint(put('bin', 0.075))).toBe(`<span>${keys} wyjmij worek (8% pełny)</span>`);
  expect(trash.grabHint(put('bin'))).toBe(`<span>${keys} kosz prawie pusty (0% pełny)</span>`);
  const all = [put('bin'), put('papbin'), put('chair'), put('bin', 1, { packed: true })];
  expect(all.map(trash.canGrab)).toEqual([true, true, false, false]);
});

test('a motion that began in one game changes nothing in the next', () => {
  const bin = put('bin', 1);
  trash.grab(bin);
  // The grab still runs, but its callback compares the game it began in with the current one and
  // leaves both bins and bags alone.
  play({ bag: { kind: 'papbin', fill: 0.3 } });
  wait(1);
  expect([bin.rec.fill, G.bag?.kind, inHand]).toEqual([1, 'papbin', 'papbin']);

  stand(1.5, true, -1.5);
  trash.throwBag();
  // A copy with nearly the same values is still another game, as the check goes by the object
  // itself.
  const next = { ...G, bag: { kind: 'bin', fill: 1 } };
  setG(next);
  trash.restore();
  wait(1);
  expect([G.bag?.kind, inHand, G.trashOut, said]).toEqual(['bin', 'bin', 0, []]);
});

test('hands that have taken something else in the meantime get no bag', () => {
  const bin = put('bin', 1);
  trash.grab(bin);
  stuff.held = bin;
  wait(1);
  expect([bin.rec.fill, G.bag]).toEqual([1, null]);
});

test('contents rise with the fill and lie about when there is no room; nobody trips over them', () => {
  const bin = put('bin', 0.03);
  const part = (name: string) => bin.obj.getObjectByName(name) as Object3D;
  trash.refresh();
  // The layer shows only above 0.03, not at it.
  expect(part('layer').visible).toBe(false);
  bin.rec.fill = 0.5;
  // A changed fill is noticed by the look that tick takes once a second, hence a little more than
  // one.
  wait(1.1);
  expect([part('layer').visible, part('over').visible]).toEqual([true, false]);
  // 0.02 + 0.37 * 0.5.
  expect(part('layer').position.y).toBeCloseTo(0.205);
  bin.rec.fill = 1;
  // Shows the fill at once, without waiting for the next look.
  trash.onBin(bin);
  expect([part('over').visible, part('floor').visible]).toEqual([true, true]);
  expect(part('trashFill').userData.noCollide).toBe(true);
  // What lies on the floor neither flies through the air nor turns with a bin that has fallen over.
  stuff.held = bin;
  trash.tick(0.02);
  expect([part('over').visible, part('floor').visible]).toEqual([true, false]);
  // Letting go is a change of what is held, so the next tick looks at the bins right away and
  // finds the turned one.
  stuff.held = null;
  bin.rec.q = [0, 0, 0.7, 0.7];
  trash.tick(0.02);
  expect(part('floor').visible).toBe(false);
});
