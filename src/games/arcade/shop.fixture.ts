// A cabinet and a slot machine that stand in an empty world, with the purse and the messages of a player.
import { PerspectiveCamera, Scene } from 'three';
import { parkMiller } from '../../core/rng';
import type { FurnitureRecord, GameState, LedgerLine } from '../../core/types';
import type { Furniture, Movable } from '../../player/types';
import { makeFurniture } from '../../room/furniture';
import { createArcade } from '../arcade';

export function openMachines(buds = 100) {
  const scene = new Scene();
  const camera = new PerspectiveCamera();
  // Far from the machines: their screens are drawn only for who is near.
  camera.position.z = 50;
  camera.updateMatrixWorld();
  const movables = new Map<string, Movable>();
  const carry = { movables, held: null as Movable | null };
  const fin = { ledger: [] as LedgerLine[] };
  const game = { buds, speed: 1, day: 3, furn: [] as FurnitureRecord[], fin } as GameState;
  const current = { game };
  const said: string[] = [];

  function put(type: string, id: number, x: number): Furniture {
    const rec: FurnitureRecord = { id, type };
    const obj = makeFurniture(type);
    obj.position.set(x, 0, 0);
    scene.add(obj);
    scene.updateMatrixWorld(true);
    const m: Furniture = {
      id: `f${id}`,
      obj,
      opt: {},
      col: null,
      home: null,
      surface: null,
      type: 'furn',
      rec,
    };
    movables.set(m.id, m);
    game.furn.push(rec);
    return m;
  }
  const cabinet = put('arcade', 1, 0);
  const slot = put('slot', 2, 1);

  const fps = { unlock() {}, lock() {} };
  const arcade = createArcade({
    G: () => current.game,
    stuff: { carry },
    camera,
    toast: (text) => said.push(text),
    esc: (value) => String(value).replaceAll('<', '&lt;'),
    fps,
    book: (t, c, a, n) => current.game.fin.ledger.push({ d: 3, t, c, a, n }),
    save: async () => {},
    OFF: { x: 0, z: 0 },
    onChange() {},
    random: parkMiller(7),
  });
  /** Lets the machines run, in frames of a twentieth of a second. */
  const run = (seconds: number) => {
    for (let t = 0; t < seconds; t += 0.05) arcade.tick(0, 0.05);
  };
  return {
    arcade,
    fps,
    cabinet,
    slot,
    carry,
    camera,
    game,
    current,
    said,
    run,
    get booked() {
      return current.game.fin.ledger.map(({ t, c, a, n }) => `${t} ${a} ${c}: ${n}`);
    },
  };
}

export const press = (code: string, type = 'keydown') =>
  document.body.dispatchEvent(new KeyboardEvent(type, { code, bubbles: true, cancelable: true }));
