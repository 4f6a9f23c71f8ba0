// The espresso machine. It faces the barista; customers see its back.
import { Group, Mesh, type MeshStandardMaterial, PlaneGeometry, Shape, ShapeGeometry, Vector3 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { drum, ring } from '../../room/models/shapes';
import { leafHW } from '../../room/plant/textures';
import type { Finish } from '../../room/solid';
import { BRASS, Works } from '../building/works';
import { params } from '../frame';
import { LADA_TOP } from '../hall/counters';
import { type Kit, mk } from '../kit';
import { loadModel } from '../models';
import type { Site } from '../site';
import type { Interaction } from '../types';

export interface Espresso {
  g: Group;
  /** Stand in until the model has come. */
  tmp: Mesh[];
  model?: Group;
  /** What it says to whoever looks at it. */
  advice: Interaction;
}

/** Its longer side on the counter, in metres. */
const WIDTH = 0.62;

export function createEspresso(site: Site, { MAT, at }: Kit, onLada: Group) {
  const g = new Group();
  g.position.set(1.3, LADA_TOP, 0.85);
  const block = at(g).box(0.6, 0.45, 0.45, 0, 0, 0, MAT.metal, { col: false, shadow: false });
  const cup = mk(drum(0.04, 0.035, 0.08, 0.003, 20), MAT.white, 0.12, 0.04, 0.25);
  g.add(cup);
  onLada.add(g);
  const advice: Interaction = {
    pos: new Vector3(1.3, 1.2, 0.3),
    r: 1.3,
    text: 'Ekspres: kawę parzysz, obsługując klienta przy kasie',
    msg: 'Kawa idzie do zamówienia klienta: podejdź do kasy.',
  };
  site.interact.push(advice);
  const espresso: Espresso = { g, tmp: [block, cup], advice };

  async function loadEspresso() {
    if (params.has('proc')) return;
    try {
      const { scene, box } = await loadModel('ekspres');
      const size = box.getSize(new Vector3());
      const middle = box.getCenter(new Vector3()).setY(box.min.y);
      const scale = WIDTH / Math.max(size.x, size.z);
      scene.scale.setScalar(scale);
      scene.position.copy(middle).multiplyScalar(-scale);
      scene.traverse((o) => {
        if (!(o instanceof Mesh)) return;
        o.receiveShadow = true;
        for (const m of [o.material].flat() as MeshStandardMaterial[]) {
          m.metalness = Math.min(m.metalness, 0.3);
          // A lamp hangs right above: polished, it would dazzle the barista.
          m.roughness = Math.max(m.roughness, 0.5);
        }
      });
      const model = new Group();
      model.rotation.y = Number(params.get('esprot') ?? Math.PI / 2);
      model.add(scene, back());
      g.add(model);
      espresso.model = model;
      for (const part of espresso.tmp) part.visible = false;
    } catch (error) {
      console.warn('ekspres', error);
    }
  }
  return { espresso, loadEspresso };
}

const ENAMEL: Finish = { color: '#1f4a35', roughness: 0.3 };
const VENT: Finish = { color: '#1b1b1a', roughness: 0.8 };
const STEEL: Finish = { color: '#d6d8d8', roughness: 0.35, metalness: 0.6 };

/** The plain sheet that closes the machine's back: where it lies, and the middle of the emblem on it. */
const SHEET = 0.2516;
const EMBLEM = { y: 0.275, r: 0.088 };

/** Louvres, mouldings and the house's leaf. The model's back looks to its -x. */
function back(): Group {
  const works = new Works();
  works.frame.makeRotationY(-Math.PI / 2).setPosition(-SHEET, 0, 0);
  for (const y of [0.052, 0.415]) works.box(0.53, 0.012, 0.012, 0, y, 0.003, BRASS, 0.004);
  for (const side of [-1, 1]) {
    for (let i = 0; i < 5; i++) {
      works.box(0.15, 0.007, 0.002, side * 0.165, 0.084 + 0.019 * i, 0.001, VENT, 0);
      works.box(0.15, 0.005, 0.008, side * 0.165, 0.091 + 0.019 * i, 0.003, STEEL, 0.002);
    }
  }
  const { y, r } = EMBLEM;
  works.add(drum(r, r, 0.008, 0.002, 48), ENAMEL, 0, y, 0.004, Math.PI / 2);
  works.add(ring(r, 0.005, 48, 8), BRASS, 0, y, 0.005, Math.PI / 2);
  works.add(leaf(1.25 * r), BRASS, 0, y - 0.42 * r, 0.0095);
  return works.done();
}

/** Seven leaflets around the stalk's end, flat, facing +z. */
function leaf(size: number) {
  const leaflets = [0.42, 0.72, 0.94, 1.08, 0.94, 0.72, 0.42].map((length, i) => {
    const shape = new Shape();
    const edge = (t: number, side: number) =>
      shape.lineTo(side * 0.36 * size * length * leafHW(t), size * length * t);
    for (let t = 0; t <= 1; t += 1 / 24) edge(t, 1);
    for (let t = 1; t >= 0; t -= 1 / 24) edge(t, -1);
    return new ShapeGeometry(shape).rotateZ(((3 - i) * 37 * Math.PI) / 180);
  });
  const stalk = new PlaneGeometry(0.03 * size, 0.3 * size).translate(0, -0.14 * size, 0);
  return mergeGeometries([...leaflets, stalk]);
}
