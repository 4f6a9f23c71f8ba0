// The real hall with its furniture, over a shop and a purse that the tests choose. Canvases are drawn outside a page.
import { createCanvas, ImageData } from '@napi-rs/canvas';
import { BoxGeometry, Mesh, PerspectiveCamera, Scene } from 'three';
import { vi } from 'vitest';
import type { ShopState } from '../core/sections';
import type { PosterPos } from '../core/types';
import { createCarry } from '../player/carry';
import type { MovableOptions } from '../player/types';
import { createBuilding } from './building';
import { OFF } from './frame';
import { createHall } from './hall';
import { createInterior } from './interior';
import { createKit } from './kit';
import { createSite, type DistrictContext } from './site';
import type { PedRecord } from './types';

const INDOORS = [0, 1.7, 4] as const;
const STREET = [0, 1.8, 12] as const;

/** `props`: have the models of cups and chairs come? */
export function openHall({ props = true } = {}) {
  vi.stubGlobal('document', { createElement: () => createCanvas(1, 1) });
  vi.stubGlobal('ImageData', ImageData);
  vi.stubGlobal('OffscreenCanvas', function sheet(w: number, h: number) {
    return createCanvas(w, h);
  });
  const scene = new Scene();
  const camera = new PerspectiveCamera();
  const carry = createCarry({
    scene,
    camera,
    colliders: [],
    onChange: (event, m) => hall.onCarry(event, m),
  });
  const game = { shop: { level: 1 } as ShopState, balance: 0, posters: [] as (PosterPos | null)[] };
  const toast = vi.fn<(markup: string, ok?: boolean) => void>();
  const spend = vi.fn((amount: number, _category: string, _note: string) => {
    if (game.balance < amount) return false;
    game.balance -= amount;
    return true;
  });
  const ctx = {
    scene,
    camera,
    carry,
    state: () => game.shop,
    posters: () => game.posters,
    toast,
    money: { spend },
  };
  const site = createSite(ctx as unknown as DistrictContext);
  const kit = createKit(site);
  const interior = createInterior(site, kit, createBuilding(site, kit));
  const house = new Set(site.world.children);
  const people = { waiting: vi.fn((): PedRecord | null => null), serve: vi.fn() };
  if (props) furniture();
  const hall = createHall(site, interior, people);
  hall.furnish();

  /** What the loader of models sets down, in its order. */
  function furniture() {
    const add = (x: number, y: number, z: number, ry: number, options: MovableOptions) => {
      const piece = new Mesh(new BoxGeometry(0.1, 0.1, 0.1).translate(0, 0.05, 0));
      piece.position.set(x, y, z);
      piece.rotation.y = ry;
      site.world.add(piece);
      site.MOVABLE.push([piece, options]);
      return piece;
    };
    add(-1.45, 0.76, 5.4, 1.3, { kind: 'item', name: 'Kubek kawy' });
    add(-1.35, 0.76, 5.1, 0.4, { kind: 'item', name: 'Ciastko' });
    for (const { x, z, ry } of interior.chairSlots) {
      site.CHAIRS.push(add(x, 0, z, ry, { kind: 'furniture', name: 'Krzesło', cat: 'mebel' }));
    }
  }

  return {
    site,
    interior,
    /** What of the city's parts came with the building. */
    house,
    hall,
    people,
    carry,
    scene,
    game,
    toast,
    spend,
    /** Loads a game with this shop and so many zł. */
    load(shop: Partial<ShopState> = {}, balance = 0) {
      game.shop = { level: 1, ...shop };
      game.balance = balance;
      toast.mockClear();
      spend.mockClear();
      site.camL.fromArray(STREET);
      hall.reload();
    },
    /** Turns the player's eyes to a point of the district's frame from straight above it. */
    lookDown(x: number, z: number) {
      camera.position.set(x, 2.3, z).add(OFF);
      camera.rotation.set(-Math.PI / 2, 0, 0);
      scene.updateMatrixWorld();
      carry.update();
    },
    goIn: () => site.camL.fromArray(INDOORS),
    goOut: () => site.camL.fromArray(STREET),
    /** Lets simulated time pass, a frame at a time. */
    pass(seconds: number, each = () => {}) {
      for (let t = 0; t < seconds; t += 1 / 30) {
        hall.update(1 / 30);
        each();
      }
    },
    press: (act: string, k: string | number) => hall.lokal.act({ act, k: String(k) }),
    said: () => toast.mock.calls.map(([text]) => text),
  };
}
