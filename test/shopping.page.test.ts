// From the laptop on the desk to goods in the storage, as a player does it: on a big screen and on a phone held sideways.
import { Vector3 } from 'three';
import { beforeAll, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { Valtrop } from '../src/shell/handle';
import { frames } from './frames';
import { openGame } from './game.fixture';

let game: Valtrop;

beforeAll(async () => {
  game = await openGame(1700, 640);
  // Nobody looks at the picture.
  game.W.renderer.render = (scene, camera) => {
    scene.updateMatrixWorld();
    camera.updateMatrixWorld();
  };
}, 240_000);

const element = (selector: string) => {
  const found = document.querySelector<HTMLElement>(selector);
  if (!found) throw new Error(`There is no ${selector} on the page.`);
  return found;
};

/** ms. Who presses again sooner presses twice, and nothing that has come up meanwhile minds that. */
const LOOKS = 550;

/** Fails when the button cannot be reached, is disabled or lies under something else. */
async function click(selector: string) {
  await new Promise((resolve) => setTimeout(resolve, LOOKS));
  await userEvent.click(element(`#modal ${selector}`), { timeout: 30_000 });
}

async function clickDesk() {
  game.frame(12);
  const desk = game.W.hits.find(({ userData }) => userData.kind === 'shop');
  if (!desk) throw new Error('The room has no desk.');
  const { x, y } = desk.getWorldPosition(new Vector3()).project(game.camera);
  const canvas = element('#c');
  const position = { x: ((x + 1) / 2) * canvas.clientWidth, y: ((1 - y) / 2) * canvas.clientHeight };
  await userEvent.click(canvas, { position, timeout: 30_000 });
}

const GOODS = [
  ['seed', 'seed', '4'],
  ['soil', 'soil', 'light'],
  ['pot', 'pot', 'airpot'],
  ['lamp', 'lamp', 'cheap'],
];

async function press(code: string) {
  document.body.dispatchEvent(new KeyboardEvent('keydown', { code, bubbles: true }));
  await frames();
}

/** Stands in the street before a carton and looks at it. */
async function goTo(carton: string) {
  const { player } = game.fps;
  const at = game.stuff.objs.get(carton)?.obj.position;
  if (!at) throw new Error(`There is no ${carton}.`);
  player.pos.set(at.x, 0, at.z + 1.1);
  player.yaw = 0;
  player.pitch = Math.atan2(at.y + 0.1 - 1.62, 1.1);
  // What the crosshair finds follows a little later.
  await frames(8);
}

test.each([
  [1700, 640],
  [844, 390],
])(
  'seeds, soil, a pot and a lamp for a new garden, at %i × %i',
  { timeout: 240_000 },
  async (width, height) => {
    await page.viewport(width, height);
    game.closeUI();
    await game.start(false, true);
    game.setWalk(false);
    game.G.boxes = [];
    const { seeds, soil, pots, lamps } = structuredClone(game.G.inv);

    await clickDesk();
    expect(element('#modal').textContent).toContain('Valtrop · laptop800 zł');
    await click('[data-act=lpTab][data-t=shop]');

    // A new page is read from its top.
    await click('[data-act=lpShop][data-t=seed]');
    const body = element('#modal .lbody');
    body.scrollTop = 300;
    expect(body.scrollTop).toBe(300);
    element('#modal [data-t=furn]').click();
    expect(body.scrollTop).toBe(0);

    for (const [category, kind, id] of GOODS) {
      await click(`[data-act=lpShop][data-t=${category}]`);
      await click(`[data-act=lpAdd][data-kind=${kind}][data-id="${id}"]`);
    }
    await click('[data-act=lpTab][data-t=cart]');
    await click('[data-act=lpQty][data-k="2"][data-d="1"]');
    await click('.opt:has([data-k=exp])');
    expect(element('#modal .sum').textContent).toMatch(
      /^Towar 395 zł · dostawa \(Kurier ekspres\) 39 zł ?Razem 434 zł/,
    );
    await click('[data-act=lpPay]');
    expect(game.G.buds).toBe(366);
    expect(element('#modal .lbody').textContent).toMatch(/^#\d+ · Kurier ekspres434 zł/);
    await click('[data-act=close]');

    while (game.G.orders.length) game.stepAll(0.1);
    expect(element('#toast').textContent).toContain('Kurier zostawił 3 kartony na chodniku');
    game.G.speed = 0;
    game.setWalk(true);
    await frames();
    for (const { id, lamp } of [...game.G.boxes]) {
      await goTo(`b${id}`);
      await press('KeyX');
      // Out of its carton a lamp is in the hands.
      if (lamp) await press('KeyQ');
    }
    const { inv, boxes } = game.G;
    expect(boxes).toEqual([]);
    const rdzawa = (stacks: typeof seeds) => stacks.find(({ seed }) => seed.id === 4)?.n ?? 0;
    expect(rdzawa(inv.seeds)).toBe(rdzawa(seeds) + 1);
    expect(inv.soil.light).toBe(soil.light + 3);
    expect(inv.pots.airpot).toBe(pots.airpot + 2);
    expect(inv.lamps.cheap).toBe(lamps.cheap + 1);
  },
);
