import {
  BoxGeometry,
  CanvasTexture,
  Group,
  InstancedMesh,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  SRGBColorSpace,
} from 'three';
import { imgTex, place } from '../models/kit';
import { unseen } from '../targets';
import { board } from './shapes';
import { paint, placeThin, shared } from './workshop';

const ROWS = 4;
const COLUMNS = 5;

/** The counter display of rolling papers. How many packs show, and what the price card says, is not its business. */
export function cbsdisp(g: Group) {
  const navy = paint('#1d2233', 0.85);
  place(g, board(0.3, 0.012, 0.2, 0.001), navy, 0, 0.006, 0);
  place(g, board(0.3, 0.05, 0.006, 0.001), navy, 0, 0.025, 0.097);
  for (const x of [-0.147, 0.147]) place(g, board(0.006, 0.12, 0.2, 0.001), navy, x, 0.06, 0);
  place(g, board(0.3, 0.14, 0.006, 0.001), navy, 0, 0.07, -0.097);
  for (let r = 0; r < ROWS; r++) {
    const height = 0.012 + 0.022 * r;
    place(g, board(0.288, height, 0.04, 0.001), navy, 0, height / 2, 0.07 - 0.045 * r);
  }
  place(g, board(0.3, 0.15, 0.004, 0.001), navy, 0, 0.215, -0.1);
  const header = shared(
    'cbs|header',
    () => new MeshStandardMaterial({ map: imgTex('img/cbs-display.webp'), roughness: 0.6 }),
  );
  placeThin(g, new PlaneGeometry(0.3, 0.15), header, 0, 0.215, -0.0975);
  const stock = packs();
  g.add(stock, drawnPacks(stock), priceCard());
}

/**
 * The packs are there one by one, to be shown, hidden and aimed at; what is drawn of them is one instanced mesh, which
 * follows them.
 */
function packs() {
  const group = new Group();
  group.name = 'packs';
  const shape = packShape();
  for (let r = 0; r < ROWS; r++) {
    for (let c = 0; c < COLUMNS; c++) {
      place(group, shape, unseen(), -0.112 + 0.056 * c, 0.047 + 0.022 * r, 0.07 - 0.045 * r, -0.18);
    }
  }
  return group;
}

/** One instance for each pack that shows. They are taken from the front, so the back rows come first. */
function drawnPacks({ children }: Group) {
  const face = shared(
    'cbs|pack',
    () => new MeshStandardMaterial({ map: imgTex('img/cbs-paczka.webp'), roughness: 0.6 }),
  );
  const sides = [paint('#efe3c4'), paint('#1d2233', 0.85), face];
  const drawn = new InstancedMesh(packShape(), sides, children.length);
  children.forEach((pack, i) => {
    pack.updateMatrix();
    drawn.setMatrixAt(children.length - 1 - i, pack.matrix);
  });
  drawn.computeBoundingBox();
  drawn.computeBoundingSphere();
  drawn.castShadow = drawn.receiveShadow = true;
  drawn.raycast = () => {};
  drawn.onBeforeRender = drawn.onBeforeShadow = () => {
    drawn.count = 0;
    for (const pack of children) if (pack.visible) drawn.count++;
  };
  return drawn;
}

/** A box whose sides are sorted by what is on them: card to the left and right, the cover's colour, the cover. */
function packShape() {
  const box = new BoxGeometry(0.046, 0.07, 0.009);
  const order = [0, 1, 2, 3, 5, 4];
  const old = Array.from(box.index?.array ?? []);
  box.setIndex(order.flatMap((side) => old.slice(6 * side, 6 * side + 6)));
  box.clearGroups();
  box.addGroup(0, 12, 0);
  box.addGroup(12, 18, 1);
  box.addGroup(30, 6, 2);
  return box;
}

function priceCard() {
  const canvas = document.createElement('canvas');
  canvas.width = 256;
  canvas.height = 128;
  const paper = canvas.getContext('2d');
  if (paper) {
    paper.fillStyle = '#f7f2e4';
    paper.fillRect(0, 0, 256, 128);
  }
  const map = new CanvasTexture(canvas);
  map.colorSpace = SRGBColorSpace;
  const material = new MeshStandardMaterial({
    map,
    emissiveMap: map,
    emissive: '#ffffff',
    emissiveIntensity: 0.25,
    roughness: 0.7,
  });
  const card = new Mesh(new PlaneGeometry(0.1, 0.05), material);
  card.name = 'ptag';
  card.userData.cv = canvas;
  card.position.set(0, 0.03, 0.104);
  card.rotation.x = -0.35;
  return card;
}
