// One grow box in 3D: tub, block and the mushrooms of its flush. It only reads the box.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  Group,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Texture,
} from 'three';
import { clamp } from '../../core/rng';
import { lazy } from '../../room/lazy';
import { boxStage, type MushBox, type StageMarks } from './box';
import { createCrop } from './crop';
import { TUB } from './flush';
import { type MushSpecies, speciesOf } from './species';
import { cobwebTex, labelTex, moldTex } from './textures';
import { type TubLook, takeTub } from './tubs';

export interface BoxViewApi {
  /** The caller gives it its place. */
  group: Group;
  B: MushBox;
  S: MushSpecies;
  /** Brings the picture in line with the box; `dt` seconds move the lid. */
  update(dt?: number): StageMarks;
  /** 'air' lifts the lid. */
  pulse(kind: string): void;
  /** The lid is moving. */
  readonly animating: boolean;
  dispose(): void;
}

const LID_Y = 0.204;
const LID_TIME = 1.6;
const LID_LIFT = 0.05;

const SHAPE = lazy({
  label: () => new PlaneGeometry(0.075, 0.0375),
  disc: () => new CircleGeometry(1, 20).rotateX(-Math.PI / 2),
});

const COLOR = {
  raw: new Color('#a8977c'),
  grown: new Color('#e6e0d6'),
  ruined: new Color('#7e8a6e'),
  spent: new Color('#a39a8c'),
  over: new Color('#6a5651'),
};

const MATERIAL = lazy({ mold: () => film(moldTex(), -2), web: () => film(cobwebTex(), -3) });

/** What covers the block in spots. */
const film = (map: Texture, factor: number) =>
  new MeshStandardMaterial({
    map,
    transparent: true,
    roughness: 1,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: factor,
  });

const stickers = new Map<string, MeshStandardMaterial>();

function sticker(species: MushSpecies): MeshStandardMaterial {
  let material = stickers.get(species.id);
  if (!material) {
    material = new MeshStandardMaterial({ map: labelTex(species), roughness: 0.7 });
    stickers.set(species.id, material);
  }
  return material;
}

export function createBoxView(parent: Object3D, box: MushBox): BoxViewApi {
  const species = speciesOf(box.s);
  const group = new Group();

  function part(geometry: BufferGeometry, material: MeshStandardMaterial, x: number, y: number, z: number) {
    const mesh = new Mesh(geometry, material);
    mesh.position.set(x, y, z);
    mesh.raycast = () => {};
    group.add(mesh);
    return mesh;
  }

  part(SHAPE.label, sticker(species), 0, 0.12, TUB.d / 2 + 0.0016);
  const mold = part(SHAPE.disc, MATERIAL.mold, 0.04, 0.0735, -0.02);
  const web = part(SHAPE.disc, MATERIAL.web, -0.05, 0.075, 0.02);
  const crop = createCrop(group, box, species);
  const tub = takeTub(parent);
  const look: TubLook = { block: new Color(), wet: 0, lid: LID_Y };
  parent.add(group);

  let lidLeft = 0;

  function spread(disc: Mesh, amount: number, from: number, more: number) {
    disc.visible = amount > 0;
    disc.scale.setScalar(from + more * amount);
  }

  return {
    group,
    B: box,
    S: species,
    update(dt = 0) {
      const st = boxStage(box);
      look.wet = 0.08 + 0.5 * clamp((box.hum - 60) / 40, 0, 1);
      if (st.ph === 9) look.block.copy(box.ruined ? COLOR.ruined : COLOR.spent);
      else look.block.lerpColors(COLOR.raw, COLOR.grown, st.col).lerp(COLOR.over, 0.5 * st.over);
      spread(mold, box.mold, 0.012, 0.085);
      spread(web, box.web, 0.02, 0.07);
      lidLeft = Math.max(0, lidLeft - dt);
      look.lid = LID_Y + LID_LIFT * Math.sin(Math.PI * Math.min(1, lidLeft / LID_TIME));
      group.updateMatrix();
      tub.show(group.matrix, look);
      crop.update(st);
      return st;
    },
    pulse(kind) {
      if (kind === 'air') lidLeft = LID_TIME;
    },
    get animating() {
      return lidLeft > 0;
    },
    dispose() {
      group.removeFromParent();
      tub.free();
      crop.dispose();
    },
  };
}
