// A patch of the selected plant's skin under the microscope: its trichomes tell when to harvest.
import {
  Color,
  DirectionalLight,
  Group,
  HemisphereLight,
  InstancedMesh,
  Mesh,
  MeshStandardMaterial,
  PerspectiveCamera,
  PointLight,
  Scene,
  type Texture,
} from 'three';
import type { Plant } from '../core/plant';
import { once } from './lazy';
import { epidermisTex, type SampleKind } from './micro/epidermis';
import { type GlandCounts, growGlands, NO_GLANDS } from './micro/glands';
import { GLAZE, SHAPES, SURROUNDINGS, smooth } from './micro/parts';
import { flowerPurple } from './plant/parts';

export interface Microscope {
  readonly scene: Scene;
  /** The shell sets its aspect and moves it. */
  readonly cam: PerspectiveCamera;
  /** Holds the sample. */
  readonly group: Group;
  /** What lies under the lens: a calyx, a sugar leaf or a fan leaf. */
  sample: SampleKind;
  /** What the sample was built from; emptied to have it built again. */
  key: string;
  counts: Readonly<GlandCounts>;
}

const stage = once(makeStage);

export const ms: Microscope = {
  get scene() {
    return stage().scene;
  },
  get cam() {
    return stage().cam;
  },
  get group() {
    return stage().group;
  },
  sample: 'kielich',
  key: '',
  counts: NO_GLANDS,
};

/** Brings the sample up to date with the plant of a pot; does nothing while neither has changed. */
export function buildMicro(plant: Plant | null | undefined, pot: number) {
  const kind = ms.sample;
  const grown = plant && plant.day >= 3;
  const key = plant
    ? [pot, kind, plant.seed.id, grown, Math.round(plant.R * 40), plant.harvested].join('|')
    : `none|${kind}`;
  if (key === ms.key) return;
  ms.key = key;
  const { scene, group, ground } = stage();
  // A material that mirrors by a share of its own needs the map itself, not only the scene.
  for (const glaze of [GLAZE.clear, GLAZE.cloudy, GLAZE.amber]) {
    if (glaze.envMap !== scene.environment) glaze.needsUpdate = true;
    glaze.envMap = scene.environment;
  }
  for (const part of group.children) if (part instanceof InstancedMesh) part.dispose();
  group.clear();

  const purple = plant ? flowerPurple(plant) : 0;
  ground.material.map = skin(kind, kind === 'wachlarz' ? 0.3 * purple : purple);
  group.add(ground);
  ms.counts =
    plant && grown
      ? growGlands(group, {
          kind,
          seed: plant.seed.id,
          trich: plant.trich,
          R: plant.R,
          resin: plant.P.zywica,
        })
      : NO_GLANDS;
}

let lastSkin: { kind: SampleKind; purple: number; texture: Texture } | undefined;

/** The texture takes long to draw, so the last one stays for as long as it fits. */
function skin(kind: SampleKind, purple: number) {
  if (lastSkin?.kind !== kind || lastSkin.purple !== purple) {
    lastSkin?.texture.dispose();
    const texture = epidermisTex(kind, purple);
    texture.repeat.set(3, 3);
    lastSkin = { kind, purple, texture };
  }
  return lastSkin.texture;
}

function makeStage() {
  const scene = new Scene();
  scene.background = new Color('#060705');
  scene.environmentIntensity = SURROUNDINGS;
  const cam = new PerspectiveCamera(30, 1, 0.05, 300);
  cam.position.set(10, 8.5, 13);
  const group = new Group();
  const key = new DirectionalLight('#fff1dc', 2.6);
  key.position.set(-6, 10, 4);
  const rim = new DirectionalLight('#b9d0ff', 1.3);
  rim.position.set(8, 4, -6);
  scene.add(group, new HemisphereLight('#e8f0ff', '#1d1a12', 0.35), key, rim);
  for (let i = 0; i < 6; i++) {
    const lamp = new PointLight('#fff6e8', 18, 40, 2);
    const angle = (i * Math.PI) / 3;
    lamp.position.set(9 * Math.cos(angle), 7, 9 * Math.sin(angle));
    scene.add(lamp);
  }
  const ground = new Mesh(SHAPES.ground, smooth(new MeshStandardMaterial({ roughness: 0.55 })));
  return { scene, cam, group, ground };
}
