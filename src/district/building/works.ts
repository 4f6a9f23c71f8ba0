// How the shop is put together, and what is built on the canal, in the park and in the yard: everything painted is one
// mesh, everything of wood another, whatever its colours.
import {
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  Color,
  DoubleSide,
  Group,
  type Material,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
} from 'three';
import { hashN } from '../../core/rng';
import { board } from '../../room/furniture/shapes';
import { woodTex } from '../../room/furniture/textures';
import { glass } from '../../room/furniture/workshop';
import { lazy, once } from '../../room/lazy';
import { type Finish, finished, Solid } from '../../room/solid';
import { still, tex } from '../kit';
import { leafIcon } from '../signs/pen';

/** Ground-floor height, floor to ceiling. */
export const H = 3.2;
/** The front line of the building. */
export const FZ = 8;
/** The joinery of the front stands out by this much, flush with the piers. */
export const FRONT_OUT = 0.08;

export const PAINT: Finish = { color: '#203a2c', roughness: 0.55 };
/** Sunk panels in the painted joinery. */
export const PANEL: Finish = { color: '#2a4a38', roughness: 0.6 };
export const BRASS: Finish = { color: '#b8914a', roughness: 0.32, metalness: 0.85 };

const PANES = lazy({
  clear: () => bothSides(glass('#d6e8ee', 0.16)),
  frost: () =>
    bothSides(
      new MeshStandardMaterial({
        color: '#f4f2ec',
        map: etching(),
        emissive: '#ffb45a',
        emissiveIntensity: 0,
        roughness: 0.9,
        opacity: 0.72,
        transparent: true,
        depthWrite: false,
      }),
    ),
});

/** Lets the hall's lamps shine through the frosted panes: 0 by day, 1 at night. */
export function shineThrough(evening: number) {
  PANES.frost.emissiveIntensity = 0.7 * evening;
}

/** Metres of glass in the picture: as much as the widest pane has. */
const ETCHED = 1.34;

/** A leaf between two pairs of lines, where the glass is left clear. Towards the sill less light comes through. */
function etching() {
  const map = tex(512, 374, (g, w, h) => {
    const light = g.createLinearGradient(0, 0, 0, h);
    light.addColorStop(0, '#ffffff');
    light.addColorStop(1, '#b9b4ac');
    g.fillStyle = light;
    g.fillRect(0, 0, w, h);
    g.globalCompositeOperation = 'destination-out';
    g.fillStyle = 'rgba(0, 0, 0, 0.8)';
    for (const [y, thick] of [[22, 3], [34, 6], [h - 40, 6], [h - 25, 3]]) g.fillRect(0, y, w, thick); // biome-ignore format: pairs
    leafIcon(g, w / 2, 0.62 * h, 0.4 * h, 'rgba(0, 0, 0, 0.8)');
  });
  map.anisotropy = 8;
  return map;
}

function bothSides<M extends MeshStandardMaterial>(material: M): M {
  material.side = DoubleSide;
  // Else each pane would be drawn twice.
  material.forceSinglePass = true;
  return material;
}

/** What shines by itself is at most so much brighter than white. */
const BRIGHTEST = 5;
const shining = (brightness: number) =>
  new MeshBasicMaterial({ color: new Color().setScalar(brightness), vertexColors: true });
/** Of all that shines in a piece, and of the same while it is switched off. */
export const GLOW = lazy({ on: () => shining(BRIGHTEST), off: () => shining(0.7) });
const wood = once(() => finished({ map: woodTex() }));
const tint = new Color();

/** A box with bevels as a pattern: corners at 0.5 go to the outside, those at 0.25 stay back by the bevel. */
const pattern = once(() => board(1, 1, 1, 0.25));

/** The same box in any size. Hundreds stand in the shop, so none is worked out anew. Texture coordinates mean nothing. */
export function bevelled(w: number, h: number, d: number, bevel: number) {
  if (!bevel) return new BoxGeometry(w, h, d);
  const { index, attributes } = pattern();
  const half = [w / 2, h / 2, d / 2];
  const b = Math.min(bevel, 0.9 * Math.min(...half));
  const from = attributes.position.array;
  const to = new Float32Array(from.length);
  for (let i = 0; i < from.length; i++) {
    const c = from[i];
    to[i] = Math.sign(c) * (half[i % 3] - (Math.abs(c) > 0.4 ? 0 : b));
  }
  const box = new BufferGeometry().setIndex(index);
  box.setAttribute('position', new BufferAttribute(to, 3));
  box.setAttribute('normal', attributes.normal);
  return box;
}

const place = new Matrix4();
const turn = new Matrix4();

/** Collects the parts of a piece; `done` makes its meshes. Boxes stand with their base at y, over x and z. */
export class Works {
  readonly group = new Group();
  /** Where the next parts belong: their own frame within the district's. */
  readonly frame = new Matrix4();
  private readonly painted = new Solid();
  private readonly timber = new Solid();
  private readonly lights = new Solid();

  constructor(x = 0, y = 0, z = 0) {
    this.frame.setPosition(x, y, z);
  }

  /** Any shape around its own origin, tilted about x and then turned about y. */
  add(geometry: BufferGeometry, finish: Finish, x = 0, y = 0, z = 0, rx = 0, ry = 0) {
    place.makeRotationY(ry);
    if (rx) place.multiply(turn.makeRotationX(rx));
    this.painted.addAt(geometry, finish, place.setPosition(x, y, z).premultiply(this.frame));
  }

  box(
    w: number,
    h: number,
    d: number,
    x: number,
    y: number,
    z: number,
    finish: Finish = PAINT,
    bevel = 0.004,
  ) {
    this.add(bevelled(w, h, d, bevel), finish, x, y + h / 2, z);
  }

  /** A shape whose texture coordinates count metres along and across the grain. Each is cut from another board. */
  wooden(piece: BufferGeometry, finish: Finish, x: number, y: number, z: number) {
    const { uv } = piece.attributes;
    const [a, b, c] = [x, y, z].map((v) => Math.round(1000 * v));
    const u = hashN(a, b, c);
    const v = hashN(c, a, b);
    for (let i = 0; i < uv.count; i++) uv.setXY(i, uv.getX(i) + u, uv.getY(i) + v);
    this.timber.addAt(piece, finish, place.makeTranslation(x, y, z).premultiply(this.frame));
  }

  /** A wooden box; the grain runs along its longest side. */
  wood(w: number, h: number, d: number, x: number, y: number, z: number, finish: Finish, bevel = 0.004) {
    this.wooden(board(w, h, d, bevel), finish, x, y + h / 2, z);
  }

  /** A bulb, a lit strip, a screen: as bright as its colour times `strength`, whatever the light. */
  shine(geometry: BufferGeometry, color: string, strength: number, x = 0, y = 0, z = 0) {
    tint.set(color).multiplyScalar(strength / BRIGHTEST);
    place.makeTranslation(x, y, z).premultiply(this.frame);
    this.lights.addAt(geometry, { color: `#${tint.getHexString()}` }, place);
  }

  /** A moulding around a sunk panel, on the face at z that looks to `side`; (x, y) is the panel's middle. */
  panel(w: number, h: number, x: number, y: number, z: number, side: 1 | -1, finish = PANEL, rim = PAINT) {
    const t = 0.028;
    const out = z + side * 0.006;
    this.add(new PlaneGeometry(w, h), finish, x, y, z + side * 0.002, 0, side > 0 ? 0 : Math.PI);
    for (const s of [-1, 1]) {
      this.box(w + t, t, 0.018, x, y + (s * h) / 2 - t / 2, out, rim, 0.006);
      this.box(t, h - t, 0.018, x + (s * w) / 2, y - h / 2 + t / 2, out, rim, 0.006);
    }
  }

  /** A picture or a sheet of glass, facing +z around its place. */
  sheet(material: Material, w: number, h: number, x: number, y: number, z: number, order = 0) {
    const mesh = new Mesh(new PlaneGeometry(w, h), material);
    mesh.applyMatrix4(place.makeTranslation(x, y, z).premultiply(this.frame));
    mesh.receiveShadow = true;
    mesh.renderOrder = order;
    this.group.add(mesh);
    return mesh;
  }

  pane(kind: keyof typeof PANES, w: number, h: number, x: number, y: number, z: number) {
    const { uv } = this.sheet(PANES[kind], w, h, x, y, z, kind === 'clear' ? 3 : 2).geometry.attributes;
    if (kind === 'frost')
      for (let i = 0; i < uv.count; i++) uv.setX(i, 0.5 + (uv.getX(i) - 0.5) * (w / ETCHED));
  }

  /** Darkens what is painted so far by the share of the light that reaches each point. */
  dim(light: (x: number, y: number, z: number) => number) {
    this.painted.dim(light);
  }

  /** Nothing in the hall needs a shadow: the lamps throw none, and the building keeps the sun out. */
  done(shadow = false): Group {
    for (const part of this.group.children) part.castShadow = shadow;
    if (!this.painted.empty) this.group.add(this.painted.mesh(undefined, shadow));
    if (!this.timber.empty) this.group.add(this.timber.mesh(wood(), shadow));
    if (!this.lights.empty) this.group.add(new Mesh(this.lights.mesh().geometry, GLOW.on));
    return still(this.group);
  }
}
