// Water that ripples and shows the sky. On the canal it also shows the houses and quays of both banks: not a second
// picture of them, but a guess at what stands where the reflected ray leaves the water.
import {
  Color,
  type Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  type Scene,
} from 'three';
import { changed } from '../../room/shadersteps';
import type { Site } from '../site';
import { inLeaf, type LeafSeason } from '../trees/seasons';
import { ADDED } from './water-shader';

/** Seconds after which the waves begin anew, so that their phase keeps its precision. */
const ROUND = 3600;

export interface WaterOptions extends MeshStandardMaterialParameters {
  /** Lies between the canal's banks; else it sees nothing but the sky. */
  banks?: boolean;
  /** What the trees along the banks look like. */
  leaves?: LeafSeason;
}

/** Lays water over a flat mesh whose own frame is the district's. */
export function fill(
  mesh: Mesh,
  { tod }: Pick<Site, 'tod'>,
  { banks = false, leaves = inLeaf(), ...look }: WaterOptions,
) {
  const uniforms = {
    uFlow: { value: 0 },
    uHorizon: { value: new Color('#9fc3dd') },
    uZenith: { value: new Color('#728da0') },
    uDay: { value: 1 },
    uBanks: { value: banks ? 1 : 0 },
    uLeafCover: leaves.uLeafCover,
    uAutumn: leaves.uAutumn,
  };
  const material = new MeshStandardMaterial(look);
  // Snow melts on it.
  material.userData.noSnow = true;
  material.onBeforeCompile = (shader) => {
    Object.assign(shader.uniforms, uniforms);
    shader.vertexShader = changed(shader.vertexShader, ADDED.vertexShader);
    shader.fragmentShader = changed(shader.fragmentShader, ADDED.fragmentShader);
  };
  material.customProgramCacheKey = () => 'water';
  mesh.material = material;
  mesh.onBeforeRender = (_renderer, scene) => {
    uniforms.uFlow.value = (performance.now() / 1000) % ROUND;
    uniforms.uDay.value = tod.dayF;
    skyOf(scene as Scene, uniforms.uHorizon.value, uniforms.uZenith.value);
  };
}

/** The colours in which the water mirrors the sky at this time of day. */
function skyOf({ background, fog }: Scene, horizon: Color, zenith: Color) {
  if (!(background instanceof Color)) return;
  horizon.copy(fog ? fog.color : background);
  zenith.copy(background).multiplyScalar(0.72);
  // The water's own green would make a sunset grey.
  const red = Math.max(0, horizon.r - horizon.b);
  horizon.r += 0.4 * red;
  horizon.g -= 0.1 * red;
}
