// The OPEN / CLOSED card: it hangs by a cord from a suction cup on the inside of the window beside the door.
import { Group, Mesh, MeshStandardMaterial, PlaneGeometry } from 'three';
import { cyl, tube } from '../../room/models/shapes';
import type { Finish } from '../../room/solid';
import { FRONT_OUT, FZ, Works } from '../building/works';
import { tex } from '../kit';
import { drawOpenSign } from './glass';

const CARD = { w: 0.34, h: 0.17, below: 0.2 };
const EDGE: Finish = { color: '#f1ece0', roughness: 0.5 };
const CORD: Finish = { color: '#3a2d22', roughness: 0.9 };
/** How thick the suction cup is, and thus how far from the pane the card hangs. */
const CUP = 0.012;
/** A flip takes 1 / FLIP seconds. */
const FLIP = 1.8;
/** So steeply is the card lifted while its edge points at the pane: its upper corners just clear the glass. */
const LIFT = CARD.w / 2 / (CARD.below - CARD.h / 2);

export const CARD_X = 1.08;

/** `isOpen` is the truth; the card follows it. */
export function createOpenCard(isOpen: () => boolean) {
  const t = tex(512, 256, () => {});
  t.anisotropy = 16;
  const { board, g } = hang(t);
  /** The face on the canvas; none before the first drawing. */
  let shown: boolean | undefined;
  /** What is left of the flip, 1 to 0. */
  let left = 0;

  function drawOpen(open: boolean) {
    if (shown === open) return;
    shown = open;
    drawOpenSign(t.image as HTMLCanvasElement, open);
    t.needsUpdate = true;
  }

  return {
    g,
    drawOpen,
    shows: (open: boolean) => shown === open,
    /** The same face again, in the fonts that have come since. */
    redraw() {
      shown = undefined;
      if (left === 0) drawOpen(isOpen());
    },
    flip() {
      left = 1;
    },
    /** Turns the card once about its cord and changes its face half way; a still one sways. */
    update(dt: number) {
      // Nothing turns while time stands, but the shop has closed all the same.
      if (dt === 0) left = 0;
      if (left === 0) {
        drawOpen(isOpen());
        board.rotation.set(0, 0.05 * Math.sin(performance.now() / 1300), 0);
        return;
      }
      left = Math.max(0, left - FLIP * dt);
      const e = 1 - left;
      const turn = e * e * (3 - 2 * e) * 2 * Math.PI;
      board.rotation.set(Math.atan(LIFT * Math.abs(Math.sin(turn))), turn, 0);
      if (e > 0.5) drawOpen(isOpen());
    },
  };
}

function hang(map: MeshStandardMaterial['map']) {
  const g = new Group();
  g.position.set(CARD_X, 2.12, FZ + FRONT_OUT);
  const rubber = new MeshStandardMaterial({
    color: '#dfe6e8',
    roughness: 0.3,
    transparent: true,
    opacity: 0.85,
  });
  const cup = new Mesh(cyl(0.018, 0.022, CUP), rubber);
  cup.rotation.x = -Math.PI / 2;
  cup.position.z = -CUP / 2;

  const works = new Works();
  works.box(CARD.w + 0.002, CARD.h + 0.002, 0.003, 0, -CARD.below - CARD.h / 2 - 0.001, 0, EDGE, 0.0012);
  for (const side of [-1, 1])
    works.add(
      tube(
        [
          [0, 0, 0],
          [side * 0.0425, -0.0575, 0],
          [side * 0.085, -0.115, 0],
        ],
        0.0014,
        2,
        6,
      ),
      CORD,
    );
  // The print has round corners; in them the card shows.
  const print = new MeshStandardMaterial({
    map,
    emissive: '#ffffff',
    emissiveMap: map,
    emissiveIntensity: 0.08,
    roughness: 0.5,
    alphaTest: 0.5,
  });
  for (const ry of [0, Math.PI]) {
    const face = new Mesh(new PlaneGeometry(CARD.w, CARD.h), print);
    face.position.set(0, -CARD.below, ry ? -0.0022 : 0.0022);
    face.rotation.y = ry;
    works.group.add(face);
  }
  const board = works.done();
  board.matrixAutoUpdate = true;
  board.position.z = -CUP;
  board.traverse((o) => {
    o.userData.noStyle = true;
  });
  g.add(cup, board);
  return { g, board };
}
