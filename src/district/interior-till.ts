// What stands on the counter: the espresso machine and the cash register. Both face the barista, who stands at -z.
import { Group, Mesh, type MeshStandardMaterial, PlaneGeometry, Vector3 } from 'three';
import { board } from '../room/furniture/shapes';
import { drum } from '../room/models/shapes';
import type { Finish } from '../room/solid';
import type { Works } from './building-works';
import { LADA_TOP } from './counters';
import { params, SHOPG } from './frame';
import { type Kit, mk } from './kit';
import { loadModel } from './models';
import type { Site } from './site';

const DARK: Finish = { color: '#1e1d1b', roughness: 0.5 };
const KEY: Finish = { color: '#d8d3c6', roughness: 0.6 };
const ENTER: Finish = { color: '#b98f3a', roughness: 0.5 };
const STEEL: Finish = { color: '#9a9ea3', roughness: 0.35, metalness: 0.8 };

/**
 * Builds the till in a frame moved to its place on the counter, then the screen in a second,
 * tilted one. The frame belongs to works, so it has to be back at identity at the end, or what is
 * built next would land here.
 */
export function register(works: Works) {
  const { regX } = SHOPG;
  works.frame.makeTranslation(regX, LADA_TOP, 0.85);
  // The drawer opens towards the barista.
  works.box(0.38, 0.07, 0.32, 0, 0, 0, DARK, 0.008);
  works.box(0.36, 0.05, 0.012, 0, 0.01, -0.162, STEEL, 0.004);
  works.add(drum(0.008, 0.008, 0.008, 0.001, 14), DARK, 0, 0.035, -0.169, Math.PI / 2);
  works.box(0.36, 0.05, 0.28, 0, 0.07, 0.01, DARK, 0.012);
  // Keys run from x = 0.12 down to -0.07, and each row lies 34 mm further from the barista; the
  // first key of the nearest row gets the ENTER finish.
  for (let row = 0; row < 3; row++) {
    for (let i = 0; i < 6; i++) {
      const last = row === 0 && i === 0;
      works.box(
        0.03,
        0.012,
        0.026,
        0.09 - 0.038 * i + 0.03,
        0.118,
        -0.1 + 0.034 * row,
        last ? ENTER : KEY,
        0.004,
      );
    }
  }
  works.box(0.05, 0.1, 0.03, 0, 0.11, 0.06, DARK, 0.006);
  // makeRotationX overwrites the whole matrix, so the position has to be set after it. The tilt
  // makes the side at -z look slightly upwards.
  works.frame.makeRotationX(0.3).setPosition(regX, LADA_TOP + 0.235, 0.895);
  works.add(board(0.3, 0.16, 0.03, 0.008), DARK);
  works.shine(new PlaneGeometry(0.26, 0.12).rotateY(Math.PI), '#2f6b3a', 1, 0, 0, -0.016);
  works.frame.identity();
}

export interface Espresso {
  g: Group;
  /** Stand in until the model has come. */
  tmp: Mesh[];
  model?: Group;
}

/** Its longer side on the counter, in metres. */
const WIDTH = 0.62;

/**
 * Puts up a block and a cup at once and returns the loader separately; loading later fills in the
 * same espresso object.
 */
export function createEspresso(site: Site, { MAT, at }: Kit, inner: Group) {
  const g = new Group();
  g.position.set(1.3, LADA_TOP, 0.85);
  const block = at(g).box(0.6, 0.45, 0.45, 0, 0, 0, MAT.metal, { col: false, shadow: false });
  const cup = mk(drum(0.04, 0.035, 0.08, 0.003, 20), MAT.white, 0.12, 0.04, 0.25);
  g.add(cup);
  inner.add(g);
  const espresso: Espresso = { g, tmp: [block, cup] };
  site.interact.push({
    pos: new Vector3(1.3, 1.2, 0.3),
    r: 1.3,
    text: 'Ekspres: kawę parzysz, obsługując klienta przy kasie',
    msg: 'Kawa idzie do zamówienia klienta: podejdź do kasy.',
  });

  // A failed load does not reject: it ends as a warning, with the block and cup still in view.
  async function loadEspresso() {
    if (params.has('proc')) return;
    try {
      const { scene, box } = await loadModel('ekspres');
      const size = box.getSize(new Vector3());
      const middle = box.getCenter(new Vector3()).setY(box.min.y);
      // The longer side becomes 0.62 m: a model 1.24 m long is scaled by 0.5.
      const scale = WIDTH / Math.max(size.x, size.z);
      scene.scale.setScalar(scale);
      // An object's scale does not act on its own position, so the offset is scaled here; it
      // brings the middle of the model's foot to the origin.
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
      // The outer group turns the model about that origin; turning the scene itself would leave
      // its offset unturned and shift it aside.
      const model = new Group();
      model.rotation.y = Number(params.get('esprot') ?? Math.PI / 2);
      model.add(scene);
      g.add(model);
      espresso.model = model;
      // Hidden only now, so that the place is not empty while the model loads.
      for (const part of espresso.tmp) part.visible = false;
    } catch (error) {
      console.warn('ekspres', error);
    }
  }
  return { espresso, loadEspresso };
}
