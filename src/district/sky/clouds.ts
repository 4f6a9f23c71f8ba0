// Low-poly clouds that drift over the city. They keep to a band around the viewer: one that leaves it comes back on
// the other side.
import {
  BufferAttribute,
  BufferGeometry,
  Color,
  Group,
  IcosahedronGeometry,
  InstancedMesh,
  MeshStandardMaterial,
  Object3D,
  type Scene,
} from 'three';
import { clamp, type Random, sstep } from '../../core/rng';
import { changed } from '../../room/shadersteps';
import { rng } from '../frame';
import { SUN_DIR } from './sunlight';

const SHAPES = 4;
const COUNT = 16;
/** Metres east and west of the viewer, and how far inside the band's edge a cloud has its full size. */
const REACH = 130;
const FADE = 25;

const DAY = new Color('#ffffff');
const EVENING = new Color('#f2b49a');
const NIGHT = new Color('#2b3040');

/** White where they look up to the sun, and as grey as the sky below. */
const FACETS = /* glsl */ `
vec3 facing = inverseTransformDirection(normal, viewMatrix);
float high = smoothstep(-0.8, 0.9, 0.7 * facing.y + 0.5 * dot(facing, vec3(${SUN_DIR.toArray().map((v) => v.toFixed(3))})));
outgoingLight = diffuse * mix(vec3(0.46, 0.53, 0.64), vec3(1.0), high);
#include <opaque_fragment>`;

interface Cloud {
  mesh: InstancedMesh;
  /** Its place in the mesh, and its full size and turn there. */
  i: number;
  matrix: readonly number[];
  x: number;
  /** Metres a second, eastwards. */
  v: number;
}

export function createClouds(scene: Scene) {
  const r = rng(515);
  const material = new MeshStandardMaterial({
    emissive: '#ffffff',
    emissiveIntensity: 0.35,
    roughness: 1,
    flatShading: true,
    fog: false,
  });
  // Lit by all lights at once they would be plain white.
  material.onBeforeCompile = (shader) => {
    shader.fragmentShader = changed(shader.fragmentShader, { opaque_fragment: FACETS });
  };
  const group = new Group();
  group.userData.noCollide = group.userData.everywhere = true;
  group.visible = false;
  const ball = new IcosahedronGeometry(1, 1).attributes.position.array;
  const meshes = Array.from({ length: SHAPES }, () => {
    const mesh = new InstancedMesh(shape(r, ball), material, COUNT / SHAPES);
    mesh.frustumCulled = false;
    mesh.userData.noStyle = true;
    mesh.raycast = () => {};
    return mesh;
  });
  group.add(...meshes);
  scene.add(group);

  const place = new Object3D();
  const clouds = Array.from({ length: COUNT }, (_, i): Cloud => {
    place.position.set(-REACH + 2 * REACH * r(), 34 + 22 * r(), -80 + 180 * r());
    place.rotation.y = (r() - 0.5) * 0.6;
    place.scale.setScalar(0.8 + 0.9 * r());
    place.updateMatrix();
    return {
      mesh: meshes[i % SHAPES],
      i: Math.floor(i / SHAPES),
      matrix: place.matrix.toArray(),
      x: place.position.x,
      v: 0.5 + 0.6 * r(),
    };
  });
  for (const cloud of clouds) put(cloud, 0);

  /** The light in which they hang, by the share of daylight. */
  function paint(dayF: number) {
    const { color, emissive } = material;
    color.copy(NIGHT).lerp(EVENING, clamp(3 * dayF, 0, 1));
    color.lerp(DAY, clamp(2 * dayF - 0.6, 0, 1));
    emissive.copy(color);
    material.emissiveIntensity = 0.2 + 0.25 * dayF;
  }

  /** Moves them by `dt` seconds around a viewer at `x`. */
  function drift(dt: number, x: number) {
    for (const cloud of clouds) {
      cloud.x += cloud.v * dt;
      if (cloud.x > x + REACH) cloud.x -= 2 * REACH;
      else if (cloud.x < x - REACH) cloud.x += 2 * REACH;
      put(cloud, x);
    }
  }

  return { group, clouds, paint, drift };
}

/** Towards the edges of the band a cloud shrinks to nothing, so nobody sees it go or come. */
function put({ mesh, i, matrix, x }: Cloud, viewer: number) {
  const size = sstep(0, FADE, REACH - Math.abs(x - viewer));
  const { array } = mesh.instanceMatrix;
  const at = 16 * i;
  for (let k = 0; k < 12; k++) array[at + k] = matrix[k] * size;
  array[at + 12] = x;
  array[at + 13] = matrix[13];
  array[at + 14] = matrix[14];
  array[at + 15] = 1;
  mesh.instanceMatrix.needsUpdate = true;
}

/** A row of flattened blobs, the inner ones higher. Its facets need no normals. */
function shape(r: Random, ball: ArrayLike<number>): BufferGeometry {
  const n = 4 + Math.floor(4 * r());
  const at = new Float32Array(n * ball.length);
  let i = 0;
  for (let k = 0; k < n; k++) {
    const s = 2.2 + 2.6 * r();
    const wide = s * (1.2 + 0.5 * r());
    const high = s * (0.55 + 0.25 * r());
    const x = (k - n / 2) * 3.1 + 1.5 * r();
    const y = 1.2 * r() + (k > 0 && k < n - 1 ? 0.9 : 0);
    const z = (r() - 0.5) * 3.5;
    for (let j = 0; j < ball.length; j += 3) {
      at[i++] = x + wide * ball[j];
      at[i++] = y + high * ball[j + 1];
      at[i++] = z + s * ball[j + 2];
    }
  }
  return new BufferGeometry().setAttribute('position', new BufferAttribute(at, 3));
}
