// Price tags on shelves: goods by the piece sell when they stand beside one. Those set down on furniture in the hall get
// one by themselves; the player may also put tags up, change their prices and take them down.
import { type Camera, Group, Raycaster, type Scene, Vector2, Vector3 } from 'three';
import type { PriceTag } from '../core/sections';
import type { GameState, XYZ } from '../core/types';
import { onLada } from '../district/ground';
import type { Sfx } from '../player/audio';
import type { CarryApi } from '../player/carry';
import { hintText, keyText, WHEEL } from '../player/hint';
import { sight } from '../player/sight';
import type { StuffApi } from '../player/stuff';
import type { Unit } from '../player/types';
import { createPlaces } from './places';
import { createTagCards, type ShownTag } from './tags/card';
import { createTagOwners } from './tags/owners';
import { onFloor, placeCard, R, topUnder } from './tags/place';
import { basePrice, inZl, turned } from './tags/price';

export interface TagsContext {
  scene: Scene;
  camera: Camera;
  stuff: Pick<StuffApi, 'markDirty' | 'sync'> & {
    carry: Pick<CarryApi, 'movables' | 'held' | 'target' | 'surfaces'>;
  };
  G: () => GameState;
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  sfx: Pick<Sfx, 'click'>;
  /** Does a point of the world lie in the hall? */
  inSala: (p: Vector3) => boolean;
}

export type TagsApi = ReturnType<typeof createTags>;

/** Seconds between two looks at the shelves. */
const PERIOD = 0.3;
/** An automatic tag, and one that hangs in the air, goes after so many seconds without goods. */
const EMPTY = 20;
/** Goods belong to a tag when they stand within `R` and this much above or below. */
const LEVEL = 0.07;
/** Tags put up by hand keep apart. */
const APART = { across: 1.6 * R, up: 0.1 };
/** Cards closer than this hide one another. */
const CARD = 0.125;
const REACH = 2.6;

const MIDDLE = new Vector2();

export function createTags(ctx: TagsContext) {
  const { scene, camera, stuff, G, toast, esc, sfx } = ctx;
  const { carry } = stuff;
  const places = createPlaces(scene, ctx);
  const root = new Group();
  root.name = 'tags';
  root.userData.noCollide = true;
  scene.add(root);
  const cards = createTagCards(root, (c) => topUnder(carry.surfaces, c));
  const owners = createTagOwners(carry);
  let since = 0;

  const ray = new Raycaster();
  const at = new Vector3();
  const hits: ReturnType<Raycaster['intersectObjects']> = [];

  function list(): PriceTag[] {
    const { shop } = G();
    shop.tags ??= [];
    return shop.tags;
  }

  // The shelves

  const standing = (m: Unit) => m !== carry.held && !m.flying && places.inWorld(m);

  const units = () => [...carry.movables.values()].filter((m): m is Unit => m.type === 'unit' && standing(m));

  const near = ([x, y, z]: XYZ, p: Vector3, across: number, up: number) =>
    Math.hypot(p.x - x, p.z - z) < across && Math.abs(p.y - y) < up;

  const holds = (tag: PriceTag, m: Unit) => m.unit?.key === tag.key && near(tag.c, places.where(m), R, LEVEL);

  const stock = (tag: PriceTag, all = units()) => all.filter((m) => holds(tag, m));

  const onShow = ({ p, c }: PriceTag) => ctx.inSala(at.set(...p)) || onLada(at.set(...c));

  /** How much would confuse customers with a card at `p` for goods at `c`: other cards, and other goods nearer to it. */
  function crowd(c: XYZ, p: XYZ, all: Unit[]): number {
    const own = Math.hypot(p[0] - c[0], p[2] - c[2]);
    const cardsNear = list().filter((tag) => near(p, at.set(...tag.p), CARD, LEVEL));
    const nearer = all.filter((m) => near(p, places.where(m), own - 0.01, LEVEL));
    return 2 * cardsNear.length + nearer.length;
  }

  function newTag(m: Unit, c: XYZ): PriceTag {
    const price = basePrice(m.rec.l);
    const eye = camera.getWorldPosition(new Vector3());
    const shelf = topUnder(carry.surfaces, c);
    const all = units();
    return {
      id: G().seq++,
      key: m.unit?.key ?? '',
      name: m.unit?.name ?? '',
      c,
      ...placeCard(c, eye, shelf, (p) => crowd(c, p, all)),
      price,
      base: price,
    };
  }

  function autoTags(all: Unit[]) {
    const tags = list();
    const before = tags.length;
    for (const m of carry.movables.values()) if (m.type === 'unit' && !standing(m)) delete m.rec.plain;
    for (const m of all) {
      if (m.rec.plain) continue;
      const p = places.where(m);
      if (!(ctx.inSala(p) || onLada(p)) || onFloor(carry.surfaces, p)) continue;
      const c: XYZ = p.toArray();
      if (!tags.some((tag) => holds(tag, m))) tags.push({ ...newTag(m, c), auto: true });
    }
    const added = tags.length > before;
    for (const tag of [...tags]) {
      if (!tag.auto && !owners.hangs(tag)) continue;
      tag.e = stock(tag, all).length ? 0 : (tag.e ?? 0) + PERIOD;
      if (tag.e > EMPTY) remove(tag);
    }
    if (added) sfx.click(1200);
  }

  function remove(tag: PriceTag) {
    const tags = list();
    const i = tags.indexOf(tag);
    if (i >= 0) tags.splice(i, 1);
  }

  function sync() {
    const all = units();
    autoTags(all);
    const shown: ShownTag[] = [];
    for (const tag of [...list()]) {
      const place = owners.settle(tag);
      if (place === 'gone') remove(tag);
      if (place === 'here') shown.push({ tag, n: stock(tag, all).length });
    }
    cards.show(shown);
  }

  // The player

  /** P with goods in the hands. */
  function create(): boolean {
    const { held, target } = carry;
    if (held?.type !== 'unit') return false;
    // Goods half over an edge would fall.
    if (!target || target.floor || target.edge) {
      toast('Wyceluj w półkę, blat albo gablotę: tam stanie cenówka.', false);
      return true;
    }
    const c: XYZ = [target.x, target.y, target.z];
    if (list().some((tag) => near(tag.c, at.set(...c), APART.across, APART.up))) {
      toast('Tu już stoi cenówka: przesuń się kawałek dalej.', false);
      return true;
    }
    const tag = newTag(held, c);
    list().push(tag);
    sfx.click(1200);
    sync();
    toast(
      `🏷️ Cenówka: ${esc(tag.name)} za ${inZl(tag.price)}. Postaw towar w kółku przy cenówce (E). Cenę zmienisz kółkiem, celując w cenówkę.`,
    );
    return true;
  }

  /** The tag whose card is under the crosshair. */
  function aim(): PriceTag | null {
    if (carry.held || !list().length) return null;
    camera.updateWorldMatrix(true, false);
    ray.setFromCamera(MIDDLE, camera);
    ray.far = sight(ray.ray, REACH);
    ray.intersectObjects(cards.meshes(), false, hits);
    const id = hits.length ? cards.hit(hits[0]) : undefined;
    hits.length = 0;
    return list().find((tag) => tag.id === id) ?? null;
  }

  function hint(tag: PriceTag): string {
    const keys = [
      keyText(WHEEL, `cena (sugerowana ${inZl(tag.base)})`),
      keyText('Q', 'sugerowana'),
      keyText('X', 'zdejmij cenówkę'),
    ];
    if (tag.auto) keys.push('cenówka automatyczna');
    if (!onShow(tag)) keys.push('⚠ poza salą: klienci tego nie zobaczą');
    const title = `🏷️ ${esc(tag.name)} · ${inZl(tag.price)} · ${stock(tag).length} szt.`;
    return hintText(title, keys.join(' · '));
  }

  /** `d` is 1 for a wheel turned down. */
  function wheel(tag: PriceTag, d: number, big: boolean): true {
    tag.price = turned(tag.price, d, big);
    sfx.click(1500);
    sync();
    return true;
  }

  function key(tag: PriceTag, code: string): boolean {
    if (code === 'KeyX') {
      for (const m of stock(tag)) m.rec.plain = true;
      remove(tag);
      sync();
      toast('🏷️ Cenówka zdjęta (towar zostaje na półce).');
    } else if (code === 'KeyQ') {
      tag.price = tag.base;
      sync();
    } else return false;
    return true;
  }

  // The customers

  function takeOne(id: number): boolean {
    const tag = list().find((one) => one.id === id);
    const m = tag && stock(tag)[0];
    const g = G();
    if (!m || !g.loose) return false;
    g.loose = g.loose.filter((unit) => unit.id !== m.rec.id);
    stuff.markDirty();
    stuff.sync();
    sync();
    return true;
  }

  return {
    /** Every frame. */
    update(dt: number) {
      since += dt;
      if (since <= PERIOD) return;
      since = 0;
      sync();
    },
    /** Brings the tags in line with the goods at once. */
    sync,
    create,
    aim,
    hint,
    wheel,
    key,
    /** Tags that customers see, with goods beside them. */
    offer() {
      const all = units();
      return list().filter((tag) => onShow(tag) && stock(tag, all).length);
    },
    takeOne,
    list,
  };
}
