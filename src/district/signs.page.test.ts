/*
 * Runs the shop's signs on a real site with a stubbed context, and judges them by what is painted
 * on their canvases. The textures are found in the scene by the size of their picture, since
 * createSigns() does not hand them out. A press or setOpen() changes the record at once, while the
 * card's face follows only through updateOpenSign(), so the tests step its clock by hand.
 */
import { type Mesh, type MeshStandardMaterial, PerspectiveCamera, Scene } from 'three';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ShopState } from '../core/sections';
import { tex } from './kit';
import { createSigns, type Signs } from './signs';
import { createSite, type DistrictContext, type Site } from './site';

let shop: ShopState;
let site: Site;
let signs: Signs;
const onOpen = vi.fn();
const toast = vi.fn();

beforeEach(() => {
  vi.clearAllMocks();
  shop = { level: 1 };
  const ctx: Partial<DistrictContext> = {
    scene: new Scene(),
    camera: new PerspectiveCamera(),
    // Reads the variable at each call, so a test can put another record in its place, as loading a
    // game would.
    state: () => shop,
    isKar: () => false,
    onOpen,
    toast,
  };
  site = createSite(ctx as DistrictContext);
  signs = createSigns(site, { plaqueT: tex(1024, 560, () => {}), stickerT: tex(512, 512, () => {}) });
});

/** The first thing on the front that shows a picture of this size. */
function withPicture(width: number, height: number) {
  const found: { material: MeshStandardMaterial; canvas: HTMLCanvasElement }[] = [];
  site.world.traverse((o) => {
    const material = (o as Mesh).material as MeshStandardMaterial | undefined;
    const canvas = material?.map?.image as HTMLCanvasElement | undefined;
    if (material && canvas?.width === width && canvas.height === height) found.push({ material, canvas });
  });
  return found[0];
}
const sign = () => withPicture(1024, 256);
const card = () => withPicture(512, 256);
const neon = () => withPicture(512, 205);

/** What the card says, by the colour of its panel. */
function face() {
  // One pixel near the left edge, half way down, is enough to tell the panels apart: green
  // outweighs red only on the open one.
  const [red, green] = card().canvas.getContext('2d')?.getImageData(26, 128, 1, 1).data ?? [];
  return green > red ? 'OPEN' : 'CLOSED';
}

test('a shop without a record of it is open, and opening it again changes nothing', () => {
  expect([signs.shopOpen(), face()]).toEqual([true, 'OPEN']);
  // The record has no `open`, which counts as open, and the card shows that already; setOpen()
  // returns before it writes anything.
  signs.setOpen(true);
  expect(onOpen).not.toHaveBeenCalled();
  expect(shop.open).toBeUndefined();
});

test('a flip changes the face half way round', () => {
  signs.setOpen(false);
  expect(shop.open).toBe(false);
  expect(onOpen).toHaveBeenCalledExactlyOnceWith(false);
  // A flip runs at 1.8 per second: 0.25 s makes 0.45 of it, still the old face; another 0.05 s
  // makes 0.54, past the half where the face changes.
  signs.updateOpenSign(0.25);
  expect(face()).toBe('OPEN');
  signs.updateOpenSign(0.05);
  expect(face()).toBe('CLOSED');
});

test('with time stopped the card shows its other face at once', () => {
  signs.setOpen(false);
  signs.updateOpenSign(0);
  expect(face()).toBe('CLOSED');
});

test('two presses within one flip end with the last state', () => {
  const [entry] = site.interact;
  expect((entry.text as () => string)()).toBe('<b>Plakietka OPEN</b><span><kbd>E</kbd> zamknij lokal</span>');
  entry.act?.();
  expect((entry.text as () => string)()).toBe(
    '<b>Plakietka CLOSED</b><span><kbd>E</kbd> otwórz lokal</span>',
  );
  signs.updateOpenSign(0.4);
  expect(face()).toBe('CLOSED');
  entry.act?.();
  // The second press starts the flip afresh. Twelve steps make 0.6 s, a little more than the 0.56
  // s it takes.
  for (let i = 0; i < 12; i++) signs.updateOpenSign(0.05);
  expect([shop.open, face()]).toEqual([true, 'OPEN']);
  expect(onOpen.mock.calls).toEqual([[false], [true]]);
});

test('another game whose shop is closed shows it at once, without a word', () => {
  shop = { level: 1, open: false };
  // Paints the card only: neither the record nor onOpen() is touched.
  signs.drawOpen(signs.shopOpen());
  expect(face()).toBe('CLOSED');
  expect(onOpen).not.toHaveBeenCalled();
});

test('a saved design hangs in the street and is announced without markup', () => {
  const before = sign().canvas.toDataURL();
  const field = document.createElement('input');
  field.value = 'Kawa <b>& Ciasto';
  signs.editor.input({ act: 'lpBnTxt', k: 'name' }, field);
  expect(sign().canvas.toDataURL()).toBe(before);
  signs.editor.act({ act: 'lpBnSave' }, field);
  expect(sign().canvas.toDataURL()).not.toBe(before);
  expect(shop.banner?.name).toBe('Kawa <b>& Ciasto');
  // Only the message loses the characters <, > and &; the record keeps the name as typed.
  expect(toast).toHaveBeenCalledExactlyOnceWith('🎨 Nowy szyld „Kawa b Ciasto” wisi nad wejściem.');
});

test('the neon shines while the shop is open, the sign in the evening', () => {
  const glow = () => [neon(), sign()].map(({ material }) => material.emissiveIntensity);
  signs.shine(0, 1);
  expect(glow()).toEqual([1.8, expect.closeTo(0.15)]);
  signs.setOpen(false, false);
  // shine() asks for the shop's state itself, so the neon goes dark here, not in setOpen(). The
  // sign depends on daylight and brightens although the shop is closed.
  signs.shine(5, 0);
  expect(glow()).toEqual([0.04, expect.closeTo(0.85)]);
});
