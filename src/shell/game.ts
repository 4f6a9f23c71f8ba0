// Makes every component of the game, each with what it may use, and sets the game going.
import { type Object3D, Vector3 } from 'three';
import { sleeping } from '../core/clock';
import { give } from '../core/give';
import { jarColor } from '../core/harvest';
import { setHost } from '../core/host';
import { inGrow, OFF, ROOM, WALL } from '../core/layout';
import { book, esc, spend, toast } from '../core/ledger';
import { save } from '../core/save';
import { flags, G } from '../core/state';
import { cal, PRICE_KWH } from '../core/time';
import { createCacti } from '../crops/cactus';
import { createMushDry } from '../crops/mushdry';
import { createMushrooms } from '../crops/mushroom';
import * as ground from '../district/ground';
import { createArcade } from '../games/arcade';
import { createCombat } from '../games/combat';
import { sfx } from '../player/audio';
import { createFixtures } from '../player/fixtures';
import { createFPS } from '../player/fps';
import { createHands } from '../player/hands';
import { freePointer, hidePause, showPause, takePointer } from '../player/pausecard';
import { createPhys } from '../player/phys';
import { createStuff, PAVEMENT } from '../player/stuff';
import { createTouch } from '../player/touch';
import { createWallDeco } from '../player/walldeco';
import { breath } from '../room/breath';
import { makeCeiling } from '../room/ceiling';
import { PlantView } from '../room/plant/render';
import { preloadTex } from '../room/tex';
import { createWorld } from '../room/world';
import { createTags } from '../shop/tags';
import { createTrash } from '../shop/trash';
import { createVending } from '../shop/vending';
import { installActions } from './actions';
import { installCamera, onLockChange, setWalk, walkEsc } from './camera';
import { initDistrict } from './city';
import { IN_APP } from './config';
import { guardPage } from './fields';
import { makeHandle } from './handle';
import { makeLaptop } from './laptop';
import { loop } from './loop';
import { closeModal, renderModal } from './modals';
import { blockers, movCols, statics } from './obstacles';
import { watchPages } from './pages';
import { renderAll, renderTop } from './panels';
import { parts } from './parts';
import { installTabs } from './phone';
import { createFX } from './picture/fx';
import { chooseQuality, quality, resize, stageCameras } from './picture/quality';
import { growHidden } from './picture/seen';
import { createPlantViews } from './picture/views';
import { installPointer } from './pointer';
import { hideProgress, installProgress, showProgress } from './progress';
import { installSecondPress } from './secondpress';
import { syncSpotVisual } from './spots';
import { busy, start, startsWalking } from './start';
import { acting, el, view } from './view';
import { installWalkKeys } from './walkkeys';

// Long before the saved game is read: what another window with the game still has to save is in it then.
watchPages({ busy, choosing: () => view.modal === 'start', reload: () => location.reload() });

// The room

const canvas = el<HTMLCanvasElement>('c');
/**
 * Awaited at module level, so nothing below runs before the room exists. The texture preload is
 * started first, as its result is an argument of the call.
 */
const W = await createWorld(canvas, preloadTex());
parts.W = W;
const { renderer, scene, camera } = W;
stageCameras.push(camera);
// With automatic updates off, three redraws the shadow maps only after `needsUpdate` is set. Code
// that moves a shadow caster has to set it, as `onMoved` does below; otherwise the old shadow
// stays where it was.
renderer.shadowMap.autoUpdate = false;
// The frame loop counts all passes of a frame together.
renderer.info.autoReset = false;
// If this throws, the game still starts, only with `parts.fx` not set here.
try {
  parts.fx = createFX(renderer, scene, camera);
} catch (e) {
  console.warn('post-processing', e);
}
chooseQuality();
renderer.shadowMap.enabled = quality.Q.shadow;

// One view for each spot and in the same order, so a spot's index is also its view's index.
// `clearPlant` in the host relies on that.
parts.views = W.spots.map(({ pos }) => {
  const v = new PlantView(scene, new Vector3(pos.x, pos.y, pos.z));
  v.clear();
  return v;
});
parts.plantViews = createPlantViews({
  W,
  views: parts.views,
  camera,
  // Handed over as a function here and below, so that each call reads the present `G`. The plain
  // value would be the one from before `start` has run.
  G: () => G,
  selected: () => view.sel,
  quality: () => quality.Q,
  hidden: growHidden,
});

await breath();
const ceiling = makeCeiling(W.roomLight);
ceiling.visible = false;
scene.add(ceiling);
parts.ceiling = ceiling;

/** There is a city, or there will be. */
const hasCity = () => parts.city !== 'none';
/**
 * Without a city the ground is flat at height 0, and every point counts as inside the sala. Both
 * ask `parts.city` at each call, because it changes further down.
 */
const groundY = (x: number, z: number) => (hasCity() ? ground.groundY(x, z) : 0);
const inSala = (p: Vector3) => !hasCity() || ground.inSala(p);

// The components, in order

parts.laptop = makeLaptop();
/**
 * Filled once, from the groups that exist now: a view or lamp slot made later would not be in it.
 * It holds the groups themselves, not the meshes in them.
 */
const never = new Set<Object3D>([
  ceiling,
  ...parts.views.map(({ g }) => g),
  ...W.lampSlots.map(({ g }) => g),
]);
parts.fps = createFPS({
  camera,
  canvas,
  scene,
  hits: W.hits,
  bounds: { x0: -300, x1: 300, z0: -300, z1: 300 },
  skip: (o) => never.has(o),
  extra: movCols,
  statics,
  // Traffic is made only when `live` first needs it, so it is looked up at each call and counts as
  // 0 until then.
  driving: (x, z, r, aside) => parts.traffic?.deepAt(x, z, r, aside) ?? 0,
  groundY,
  onLockChange,
});
parts.stuff = createStuff({
  cols: movCols,
  scene,
  camera,
  W,
  G: () => G,
  toast,
  esc,
  jarColor,
  give,
  blockers,
  groundY,
  // Runs after a thing was moved: shadows are redrawn, the shelves are marked for an update and
  // the game is saved without waiting for it. Jars are the one type that does not call `unstuck`.
  onMoved(m) {
    renderer.shadowMap.needsUpdate = true;
    // The stock stands around what is on its shelf.
    flags.shelvesDirty = true;
    if (m.type !== 'jar') parts.fps.unstuck();
    void save();
  },
  // A string is the reason for a refusal, true allows the place. Fixtures that are not small are
  // turned down off the floor before sales is asked; while there is no sales, everything else is
  // allowed.
  canPlace(held, target) {
    if (held.type === 'fix' && !held.opt.small && !target.floor) return 'to stawiasz tylko na podłodze';
    return parts.sales?.canPlace(held, target) ?? true;
  },
  onOther(event, m) {
    if (m.type === 'fix') parts.fixtures.onCarry(event, m);
    else parts.D?.onCarry(event, m);
  },
  // A getter, because `parts.city` becomes 'expected' only near the end of this module. A plain
  // property would keep the answer of this moment.
  get drop() {
    return hasCity() ? PAVEMENT : undefined;
  },
  onLamp() {
    flags.lampsDirty = true;
    void save();
  },
  sfx,
  // Physics and trash are made after this and need `parts.stuff` themselves, so the two sides can
  // meet only through functions that look the other up when called.
  onEdge: (m) => parts.phys.settle(m),
  onBin: (m) => parts.trash.onBin(m),
});
await breath();
parts.hands = createHands({ renderer, camera });
// Takes stuff, hands and the player as they are now, not through functions, so those three must
// have been made above.
parts.trash = createTrash({
  G: () => G,
  stuff: parts.stuff,
  hands: parts.hands,
  scene,
  camera,
  dist: () => parts.D,
  OFF,
  sfx,
  toast,
  player: parts.fps.player,
});
parts.combat = createCombat({
  scene,
  camera,
  hands: parts.hands,
  D: () => parts.D,
  OFF,
  player: parts.fps.player,
  toast,
  // Must not be asked before `parts.wdeco` is made below, since its `held` is read without a
  // check.
  canUse: () =>
    view.walk &&
    !view.closeUp &&
    !view.plantUI &&
    !parts.stuff.held &&
    !parts.trash.bag &&
    !parts.wdeco.held &&
    !sleeping(),
});
// The methods of stuff are passed without their object, so none of them may depend on `this` being
// stuff.
parts.phys = createPhys({
  scene,
  camera,
  carry: parts.stuff.carry,
  walls: blockers,
  // Grows each box by r on all sides and tests the point against it, leaving height out. With x
  // from 2 to 3 and r 0.1, x = 1.95 hits and x = 1.9 does not. At corners it reaches a little
  // farther than a circle of radius r would.
  hitWall: (x, z, r) => blockers().some((c) => x > c.x0 - r && x < c.x1 + r && z > c.z0 - r && z < c.z1 + r),
  groundY,
  // The grow room is tested first, then the shop; null means no ceiling, which is also the answer
  // outdoors and while there is no district.
  ceilingY(x, z) {
    if (inGrow({ x, z }, WALL)) return ROOM.h;
    return parts.D?.inShop({ x, z }) ? 3.2 : null;
  },
  playerPos: () => parts.fps.player.pos,
  sfx,
  toast,
  isThrowable: parts.stuff.throwable,
  kgOf: parts.stuff.kgOf,
  fragileOf: parts.stuff.fragOf,
  onRest: parts.stuff.landed,
  onBreak: parts.stuff.broke,
  setDown: parts.stuff.settle,
});
parts.wdeco = createWallDeco({
  scene,
  camera,
  W,
  G: () => G,
  toast,
  sfx,
  onChange() {
    flags.decoDirty = true;
    void save();
  },
});
parts.tags = createTags({ scene, camera, stuff: parts.stuff, G: () => G, toast, esc, sfx, inSala });
await breath();
parts.mush = createMushrooms({
  scene,
  camera,
  G: () => G,
  toast,
  esc,
  save,
  // `mushDry` is made further down, so it is looked up at harvest time.
  onHarvest: (species, harvest) => parts.mushDry.addFresh(species, harvest),
  hand: (move) => parts.hands.play(move),
});
await breath();
parts.cacti = createCacti({
  scene,
  camera,
  G: () => G,
  toast,
  esc,
  save,
  cal,
  money: {
    spend,
    // The counterpart of `spend`: the amount goes into `G.buds` and into the book together, or the
    // balance and its entries would no longer agree.
    earn(amount, category, note) {
      G.buds += amount;
      book('in', category, amount, note);
    },
  },
  // Does nothing unless the player is walking. Opening frees the pointer, closing takes it again.
  openUI(on) {
    if (!view.walk) return;
    if (on) freePointer(parts.fps);
    else takePointer(parts.fps);
  },
  hand: (move) => parts.hands.play(move),
});
parts.fixtures = createFixtures({ W, stuff: parts.stuff, G: () => G, scene, mush: parts.mush });
await breath();
parts.vend = createVending({
  scene,
  camera,
  G: () => G,
  stuff: parts.stuff,
  toast,
  esc,
  fps: parts.fps,
  save,
  sfx,
  inSala,
});
parts.arcade = createArcade({
  G: () => G,
  stuff: parts.stuff,
  camera,
  toast,
  esc,
  fps: parts.fps,
  book,
  save,
  OFF,
  onChange: renderTop,
});
await breath();
parts.mushDry = createMushDry({
  G: () => G,
  stuff: parts.stuff,
  toast,
  esc,
  fps: parts.fps,
  save,
  priceKwh: PRICE_KWH,
  onChange: renderTop,
});
parts.touch = createTouch({
  fps: parts.fps,
  stage: el('stage'),
  active: acting,
  walking: () => view.walk,
  setWalk,
  pause: () => showPause(true),
  back() {
    walkEsc();
    hidePause();
  },
  renderModal,
  inApp: IN_APP,
});

// Core code reaches the page through these functions, so they are set before `start`. The district
// and the staff may not exist yet; calls meant for them then do nothing.
setHost({
  renderTop,
  renderAll,
  renderModal,
  closeModal,
  syncSpot: syncSpotVisual,
  clearPlant: (i) => parts.views[i].clear(),
  showProgress,
  hideProgress,
  // The second argument forces the class on or off, so a later successful save also removes the
  // mark of a failed one.
  saveStatus(text, saved) {
    el('saveInfo').textContent = text;
    el('corner').classList.toggle('failed', !saved);
  },
  // Null when nobody walks. The numbers are copied out, so the caller cannot move the player
  // through them.
  playerPos() {
    if (!view.walk) return null;
    const { pos, yaw } = parts.fps.player;
    return { x: pos.x, z: pos.z, yaw };
  },
  comeDown: () => parts.stuff.comeDown(),
  itemsDirty: () => parts.stuff.markDirty(),
  laptopTick: () => parts.laptop.tick(),
  cupTick: () => parts.laptop.cupTick(),
  dismissCustomers: () => parts.D?.dismissCustomers(),
  sendStaffHome: () => parts.staff?.sendHome(),
});

installProgress();
installWalkKeys();
installCamera();
installTabs();
installSecondPress();
installPointer();
installActions();
// The picture has its right size from the start: another one would wait for all that the graphics card is doing.
document.body.classList.toggle('fps', startsWalking());
new ResizeObserver(resize).observe(el('stage'));
// The observer reports for the first time only later, so the first sizing is done by hand.
resize();

guardPage();
// The handle copies the entries of `parts` as they are now, so it comes after all components;
// those of the city are read through getters.
globalThis.valtrop = makeHandle();

await breath();
parts.makeCity = initDistrict;
// From here on `hasCity` is true, although nothing is built yet: ground height, sala and drop
// place now follow the city's rules.
parts.city = 'expected';
// There is nothing to draw before, and empty frames would hold the loading up.
await start(false, false).finally(loop);
// After the first picture: the hands are empty and nothing falls in it.
await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
// The wait above needs both steps: a frame callback runs before the picture is drawn, the timer
// set in it runs afterwards. If `start` fails, the loop still runs but this line is not reached.
void parts.hands.load();
// Who still has to choose a game needs the city first.
if (view.modal === 'start') await parts.cityBuilt;
void parts.phys.load();
