// The light of the street: sky light, and a sun behind the shop whose shadows fall on the street. A small shadow map
// follows the player, so its shadows are sharp wherever one walks.
import {
  AmbientLight,
  Color,
  DirectionalLight,
  HemisphereLight,
  type Mesh,
  type MeshBasicMaterial,
  Vector3,
} from 'three';
import { ROOM } from '../../core/layout';
import { clamp, lerp, sstep } from '../../core/rng';
import { inR, OFF } from '../frame';
import { inShopL } from '../ground';
import type { Site } from '../site';
import type { Rect } from '../types';
import { createLamplight } from './lamplight';

/** Half the width of the shadowed square in metres, and the texels across it. */
export const SH_R = 20;
export const SH_MAP = 2048;
const TEXEL = (2 * SH_R) / SH_MAP;
/** Metres from the player to the square's middle, the way the player looks. */
const AHEAD = 0.45 * SH_R;

/** From what the sun shines on to the sun. */
export const SUN_OFF = new Vector3(-18, 22, -26);
export const SUN_DIR = SUN_OFF.clone().normalize();
const DISTANCE = SUN_OFF.length();
/** Across the sun's direction: the axes of its shadow map. */
const ACROSS = new Vector3(0, 1, 0).cross(SUN_DIR).normalize();
const UPWARDS = SUN_DIR.clone().cross(ACROSS).normalize();

interface Pair {
  day: Color;
  night: Color;
}
const pair = (day: string, night: string): Pair => ({ day: new Color(day), night: new Color(night) });
const SKY = pair('#ffe6c8', '#33406a');
const GROUND = pair('#56667c', '#161c2a');
const SUN = pair('#fff1d6', '#8aa0ff');
/** What walls and streets throw back of it all: narrow streets lie in the shade, which would otherwise be black. */
const BOUNCE = { ...pair('#fff4e6', '#8a93b8'), byDay: 0.75, atNight: 0.42 };
/** Its colour while the sun is low. */
const LOW_SUN = new Color('#ff9a66');
/**
 * What the hall's walls throw back of its lamps in the evening. They get it wherever the player is; people and furniture
 * get the same as the street, so for a player in the hall that has to become the hall's.
 */
const HALL = { color: new Color('#ffd2a0'), onWalls: 0.55, onOthers: 1.2 };
/** It does between these depths of the hall, and of the grow room on its other side: nobody is to see it happen at a door. */
const [FRONT, WITHIN] = [7.9, 5.4];
const [BEHIND, DOOR] = [-6, -2];
/** With the doorway to the hall. */
const GROW_ROOM: Rect = [-ROOM.w / 2, ROOM.w / 2, -ROOM.d / 2 - OFF.z, -1.9];
/** Lit bulbs are far brighter than white, so that they glow. */
const BULB = { day: new Color('#555'), night: new Color('#ffd38a').multiplyScalar(4) };

const focus = new Vector3();
const bulb = new Color();
const street = new Color();
const around = new Color();

export function createSunlight(site: Site) {
  const hemi = new HemisphereLight(SKY.day, GROUND.day, 1.1);
  const sun = new DirectionalLight(SUN.day, 2.6);
  sun.position.set(-16, 28, -18);
  sun.target.position.set(0, 0, 6);
  sun.castShadow = true;
  const { shadow } = sun;
  shadow.mapSize.set(SH_MAP, SH_MAP);
  Object.assign(shadow.camera, { left: -SH_R, right: SH_R, top: SH_R, bottom: -SH_R, near: 1, far: 90 });
  shadow.bias = -0.0004;
  shadow.normalBias = 0.02;
  const bounce = new AmbientLight();
  site.world.add(hemi, bounce, sun, sun.target);
  const lamps = createLamplight();
  const bulbs = [site.streetBulbs, site.parkBulbs];

  function throwBack(f: number, inside: number) {
    const outside = letIn(inside);
    bounce.intensity = lerp(BOUNCE.atNight, BOUNCE.byDay, f) * outside;
    bounce.color.lerpColors(BOUNCE.night, BOUNCE.day, f).lerp(LOW_SUN, 2.6 * f * (1 - f));
    street.copy(bounce.color).multiplyScalar(bounce.intensity);
    const lamplit = (1 - f) * (1 - inside) * nearHall(site.camL);
    bounce.intensity = lerp(bounce.intensity, HALL.onOthers * outside, lamplit);
    bounce.color.lerp(HALL.color, lamplit);
    const { r, g, b } = around.copy(bounce.color).multiplyScalar(bounce.intensity);
    lamps.uStreetShare.value.setRGB(street.r / r, street.g / g, street.b / b);
    lamps.uHallGlow.value.copy(HALL.color).multiplyScalar(HALL.onWalls * (1 - f));
  }

  /** `f`: 1 by full day, 0 at night; `inside`: 1 when the player stands in the grow room. */
  function light(f: number, inside: number) {
    hemi.intensity = (0.25 + 0.6 * f) * letIn(inside);
    hemi.color.lerpColors(SKY.night, SKY.day, f);
    hemi.groundColor.lerpColors(GROUND.night, GROUND.day, f);
    throwBack(f, inside);
    sun.intensity = 0.15 + 3.05 * f;
    sun.color.lerpColors(SUN.night, SUN.day, f);
    if (site.shopLight) site.shopLight.intensity = 9 + 5 * (1 - f);

    const off = clamp(2 * f - 0.6, 0, 1);
    bulb.lerpColors(BULB.night, BULB.day, off);
    for (const list of bulbs) for (const lamp of list) colour(lamp);
    lamps.shine(bulbs, 1 - off);
    const windows = 1.3 * clamp(1.15 - 1.6 * f, 0, 1);
    for (const material of site.cityWin) material.emissiveIntensity = windows;
  }

  /**
   * Takes the shadowed square along with a player at a point of the world who looks along (dx, dz); says whether it
   * moved. It moves by whole texels, or the edges of all shadows would shimmer.
   */
  function sunFollow(x: number, z: number, dx = 0, dz = 0): boolean {
    const reach = AHEAD / (Math.hypot(dx, dz) || 1);
    focus.set(x - OFF.x + dx * reach, 0, z - OFF.z + dz * reach);
    const a = TEXEL * Math.round(focus.dot(ACROSS) / TEXEL);
    const b = TEXEL * Math.round(focus.dot(UPWARDS) / TEXEL);
    const c = focus.dot(SUN_DIR);
    focus.copy(ACROSS).multiplyScalar(a).addScaledVector(UPWARDS, b).addScaledVector(SUN_DIR, c);
    if (focus.distanceToSquared(sun.target.position) < 1e-8) return false;
    sun.target.position.copy(focus);
    sun.position.copy(focus).addScaledVector(SUN_DIR, DISTANCE);
    sun.target.updateMatrixWorld();
    return true;
  }

  return { hemi, sun, lamps, light, sunFollow };
}

/** Through the grow room's walls comes a tenth. */
const letIn = (inside: number) => 1 - 0.9 * inside;

/** 1 in the hall, and less towards the street and the yard. */
function nearHall({ x, z }: Vector3) {
  if (!inShopL(x, z) && !inR(GROW_ROOM, x, z)) return 0;
  return sstep(BEHIND, DOOR, z) * (1 - sstep(WITHIN, FRONT, z));
}

const colour = ({ material, userData }: Mesh) =>
  (material as MeshBasicMaterial).color.copy(userData.alwaysLit ? BULB.night : bulb);

/** The scene's share of reflected surroundings. */
export const environment = (f: number) => lerp(0.05, 0.22, f);
