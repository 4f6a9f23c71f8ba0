/*
 * Plays through the game in a browser and saves a picture at each stop: the start, three dialogs,
 * the room, five tabs of one selection and the left panel. All of it happens in one tab, and each
 * step relies on the state the step before has left. The first argument gives the size, 844x390
 * when missing.
 */
import { openPage } from '../../scripts/page';
const { page, origin, close } = await openPage();
const [width, height] = (process.argv[2] ?? '844x390').split('x').map(Number);
const phone = height < 600;
const context = await page.context().browser()!.newContext({ viewport: { width, height }, hasTouch: phone, isMobile: phone, reducedMotion: 'reduce', locale: 'pl-PL' });
const tab = await context.newPage();
tab.setDefaultTimeout(400000);
tab.on('pageerror', (e) => console.error(e.message));
// An init script runs before the page's own scripts, so the setting is already stored when the
// game starts. It has to be added before goto.
await tab.addInitScript(() => localStorage.setItem('vt3d-q', 'low'));
await tab.goto(origin);
const shot = async (name: string) => { await tab.screenshot({ path: `/tmp/shots-game/${name}-${width}x${height}.png` }); console.log(name); };
await tab.waitForSelector('#overlay', { state: 'hidden' });
await tab.waitForTimeout(1500);
await shot('start');
await tab.getByText('szybki start').first().click();
// Waiting for "hidden" also succeeds when the element is not there at all.
await tab.waitForSelector('#modal', { state: 'hidden' });
await tab.waitForSelector('#overlay', { state: 'hidden' });
await tab.evaluate('globalThis.__freeze = true');
await shot('walkorroom');
/**
 * Code goes over as text because it uses globals of the page that TypeScript does not know here.
 */
const run = (code: string) => tab.evaluate(code);
// Each dialog is closed after its picture, so the next one opens from the same state.
for (const kind of ['menu', 'storage', 'drying']) { await run(`valtrop.openModal('${kind}')`); await shot(kind); await run(`document.querySelector('#modalCard [data-act=close]').click()`); }
// The game may have started in walking mode; that is left first, so that the next picture shows
// the room.
if (await run(`valtrop.walk`)) { await run('valtrop.setWalk(false)'); }
await shot('room');
await run('valtrop.select(5)');
// The selection made above has to stand, as the tabs are looked up in the side panel. A tab that
// is not found throws in the page and ends the run.
for (const t of ['stan', 'zdrowie', 'opieka', 'trening', 'genetyka']) { await run(`document.querySelector('#side [data-act=tab][data-t=${t}]').click()`); await tab.waitForTimeout(200); await shot(t); }
await run('valtrop.select(null)');
await run(`document.querySelector('#mtabs [data-p=left]').click()`); await tab.waitForTimeout(300); await shot('left');
await close();
process.exit(0);
