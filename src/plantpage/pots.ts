// A fabric pot under a lamp of its own, which follows the plant as it grows.
import {
  BoxGeometry,
  CircleGeometry,
  CylinderGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  type Scene,
  SpotLight,
  TorusGeometry,
  Vector3,
} from 'three';
import { shareIn } from '../room/glide';
import { feltTex, soilTex } from '../room/plant/kit';
import { PlantView } from '../room/plant/render';
import { alive, type Plant } from './plant';

/** Where the pots stand, in a row along x. */
export const POTX = [-1.5, -0.5, 0.5, 1.5];
/** Height of the soil's surface, m. */
export const SOIL_Y = 0.24;

export interface PotRig {
  /** Its index; the user counts from 1. */
  readonly i: number;
  readonly g: Group;
  readonly lamp: Group;
  readonly panelM: MeshBasicMaterial;
  readonly spot: SpotLight;
  /** What a click on the pot hits, and as much of it as stands over the pot alone. */
  readonly hit: Mesh;
  readonly core: Mesh;
  plant: Plant | null;
  readonly view: PlantView;
  /** When the view was last built, in seconds of the page's clock. */
  lastBuild: number;
  lampY: number;
}

export function createPots(scene: Scene): PotRig[] {
  const felt = new MeshStandardMaterial({ map: feltTex(), roughness: 1, side: DoubleSide });
  const rim = new MeshStandardMaterial({ color: '#1d1c19', roughness: 1 });
  const soil = new MeshStandardMaterial({ map: soilTex(), roughness: 1 });
  const housing = new MeshStandardMaterial({ color: '#1a1916', roughness: 0.6, metalness: 0.6 });
  const cord = new MeshBasicMaterial({ color: '#0d0c0b' });

  return POTX.map((x, i) => {
    const g = new Group();
    g.position.x = x;
    scene.add(g);
    const body = new Mesh(new CylinderGeometry(0.17, 0.145, 0.25, 40, 1, true), felt);
    body.position.y = 0.125;
    body.castShadow = body.receiveShadow = true;
    const edge = new Mesh(new TorusGeometry(0.17, 0.008, 8, 40).rotateX(Math.PI / 2), rim);
    edge.position.y = 0.25;
    const earth = new Mesh(new CircleGeometry(0.166, 40).rotateX(-Math.PI / 2), soil);
    earth.position.y = SOIL_Y - 0.001;
    earth.receiveShadow = true;
    const hit = new Mesh(new CylinderGeometry(0.35, 0.35, 1.8, 8));
    hit.position.y = 0.9;
    hit.visible = false;
    hit.userData.pot = i;
    const core = hit.clone();
    core.scale.set(0.5, 1, 0.5);
    g.add(body, edge, earth, hit, core);

    const lamp = new Group();
    const panelM = new MeshBasicMaterial({ color: '#ffe7c4' });
    const panel = new Mesh(new PlaneGeometry(0.46, 0.32).rotateX(Math.PI / 2), panelM);
    panel.position.y = -0.019;
    const wire = new Mesh(new CylinderGeometry(0.002, 0.002, 3), cord);
    wire.position.y = 1.5;
    const spot = new SpotLight('#ffe3bd', 3, 0, 0.9, 0.75, 0);
    spot.position.y = -0.03;
    spot.target.position.y = -3;
    spot.shadow.mapSize.set(2048, 2048);
    spot.shadow.bias = -0.0004;
    spot.shadow.normalBias = 0.015;
    spot.shadow.camera.near = 0.1;
    spot.shadow.camera.far = 4;
    lamp.add(new Mesh(new BoxGeometry(0.5, 0.035, 0.36), housing), panel, wire, spot, spot.target);
    lamp.position.y = 0.9;
    g.add(lamp);

    const view = new PlantView(scene, new Vector3(x, SOIL_Y, 0));
    return { i, g, lamp, panelM, spot, hit, core, plant: null, view, lastBuild: 0, lampY: 0.9 };
  });
}

/** Turns the lamps on and off and moves them; called every frame. */
export function tendLamps(pots: readonly PotRig[], dt: number, sel: number) {
  for (const { i, plant, panelM, spot, lamp } of pots) {
    const on = alive(plant);
    spot.color.set(plant && plant.env.photo <= 12.5 ? '#ffb978' : '#fff0dc');
    if (on) panelM.color.copy(spot.color);
    else panelM.color.set('#3a3632');
    spot.intensity = on ? 1.2 + plant.env.ppfd / 260 : 0.15;
    // One shadow among the lamps at any time: another number would compile every shader anew.
    spot.castShadow = i === sel;
    pots[i].lampY += (lampHeight(plant) - pots[i].lampY) * shareIn(dt, 0.05);
    lamp.position.y = pots[i].lampY;
  }
}

/** Where the lamp over a plant belongs, m. */
export function lampHeight(plant: Plant | null) {
  return Math.max(0.75, SOIL_Y + (plant?.top ?? 0) + 0.45);
}
