// Plants for the studio, grown by the game's own steps from a fixed random stream.
import { CylinderGeometry, Group, Mesh, MeshStandardMaterial, Vector3 } from 'three';
import type { MutKey } from '../../src/core/genetics';
import { Plant, type PlantEnv } from '../../src/core/plant';
import { STRAINS } from '../../src/core/strains';
import { feltTex, soilTex } from '../../src/room/plant/kit';
import { PlantView } from '../../src/room/plant/render';

export interface Grow {
  strain?: number;
  mut?: MutKey;
  sex?: 'F' | 'M';
  /** Days under long light, then days under twelve hours. */
  veg: number;
  flower?: number;
  env?: Partial<PlantEnv>;
  /** Done to the plant at the given days. */
  care?: Record<number, (p: Plant) => void>;
  /** The last days, in another environment. */
  end?: [days: number, env: Partial<PlantEnv>];
}

const LAMP: Partial<PlantEnv> = { ppfd: 650, temp: 25, rh: 58, ec: 1.2, lampH: 0.9, lampDX: 0, lampDZ: 0 };

export function grow({ strain = 1, mut, sex = 'F', veg, flower = 0, env, care = {}, end }: Grow): Plant {
  const row = STRAINS.find((s) => s.id === strain);
  if (!row) throw new Error(`There is no strain ${strain}.`);
  const seed = structuredClone(row);
  if (mut) seed.g.mut = { ...seed.g.mut, [mut]: [1, 1] };
  const p = new Plant(seed);
  p.rs = 12345 + strain;
  p.sex = sex;
  const days = veg + flower;
  for (let i = 0; i < days * 10; i++) {
    const photo = i < veg * 10 ? 18 : 12;
    Object.assign(p.env, LAMP, { photo, temp: 25 }, env);
    if (end && i >= (days - end[0]) * 10) Object.assign(p.env, end[1]);
    if (i % 10 === 0) care[i / 10]?.(p);
    p.step(0.1);
  }
  return p;
}

/** A pot on the floor with its plant. */
export function potted(plant: Plant, lod: 'hi' | 'lo' = 'hi') {
  const group = new Group();
  const pot = new Mesh(
    new CylinderGeometry(0.15, 0.135, 0.25, 32, 1, true),
    new MeshStandardMaterial({ map: feltTex(), roughness: 0.95 }),
  );
  pot.position.y = 0.125;
  const soil = new Mesh(
    new CylinderGeometry(0.149, 0.149, 0.01, 32),
    new MeshStandardMaterial({ map: soilTex(), roughness: 0.95 }),
  );
  soil.position.y = 0.235;
  for (const m of [pot, soil]) m.castShadow = m.receiveShadow = true;
  group.add(pot, soil);
  const view = new PlantView(group, new Vector3(0, 0.24, 0));
  view.setLod(lod);
  view.build(plant);
  return { group, view };
}
