// Shapes and materials of the glands under the microscope. One unit is 0.1 mm; shapes are of unit size.
import {
  type BufferGeometry,
  CylinderGeometry,
  LatheGeometry,
  type Material,
  MeshPhysicalMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  SphereGeometry,
  Vector2,
} from 'three';
import { lazy } from '../lazy';

export const SHAPES = lazy({
  ground,
  head: () => new SphereGeometry(1, 28, 18) as BufferGeometry,
  disc: () => new CylinderGeometry(1, 1, 1, 24) as BufferGeometry,
  stalk: () =>
    lathe(24, 14, (t) => {
      const foot = t < 0.05 ? 0.06 * (1 - t / 0.05) : 0;
      return (0.12 * (1 - t) + 0.06 * t) * (1 + 0.1 * Math.sin(8 * Math.PI * t)) + foot;
    }),
  hair,
});

/** How much the surroundings light the sample. The heads mirror them by their own shares of it. */
export const SURROUNDINGS = 0.3;

export const GLAZE = lazy({
  clear: () =>
    physical({
      color: '#f4fbea',
      // Against the dark behind the sample they would be black.
      emissive: '#1b2214',
      transmission: 1,
      thickness: 0.6,
      roughness: 0.03,
      ior: 1.48,
      attenuationColor: '#e4f7cc',
      attenuationDistance: 3,
      envMapIntensity: 1.4 * SURROUNDINGS,
    }),
  cloudy: () =>
    physical({
      color: '#ecefe2',
      transmission: 0.45,
      thickness: 0.6,
      roughness: 0.24,
      ior: 1.48,
      sheen: 0.6,
      sheenColor: '#ffffff',
      envMapIntensity: 1 * SURROUNDINGS,
    }),
  amber: () =>
    physical({
      color: '#e7a447',
      transmission: 0.75,
      thickness: 0.8,
      roughness: 0.08,
      ior: 1.5,
      attenuationColor: '#b0601a',
      attenuationDistance: 0.7,
      envMapIntensity: 1.3 * SURROUNDINGS,
    }),
  stalk: () => physical({ color: '#e6f0d4', transmission: 0.55, thickness: 0.3, roughness: 0.3, ior: 1.4 }),
  disc: () => smooth(new MeshStandardMaterial({ color: '#bcc56a', roughness: 0.5, emissive: '#2c3010' })),
  hair: () => physical({ color: '#eef2e2', roughness: 0.35, transmission: 0.2, thickness: 0.3 }),
});

/** Height of the sample's surface. */
export function bump(x: number, z: number) {
  return 0.35 * Math.sin(0.28 * x + 0.7) * Math.cos(0.23 * z) + 0.12 * Math.sin(0.9 * x + 0.6 * z);
}

/** Keeps a material out of the game's faceted look. */
export function smooth<T extends Material>(material: T): T {
  material.userData.noStyle = true;
  return material;
}

function physical(settings: ConstructorParameters<typeof MeshPhysicalMaterial>[0]) {
  return smooth(new MeshPhysicalMaterial(settings));
}

function ground(): BufferGeometry {
  const g = new PlaneGeometry(26, 26, 140, 140).rotateX(-Math.PI / 2);
  const p = g.getAttribute('position');
  for (let i = 0; i < p.count; i++) p.setY(i, bump(p.getX(i), p.getZ(i)));
  g.computeVertexNormals();
  return g;
}

function lathe(steps: number, segments: number, radius: (t: number) => number): BufferGeometry {
  const profile = [];
  for (let i = 0; i <= steps; i++) profile.push(new Vector2(radius(i / steps), i / steps));
  return new LatheGeometry(profile, segments);
}

/** A hair without a gland, bent to one side. */
function hair() {
  const g = lathe(20, 12, (t) => {
    const foot = t < 0.15 ? 0.25 * (1 - t / 0.15) : 0;
    return Math.max(0.002, 0.5 * (1 - t) ** 1.4 + foot);
  });
  const p = g.getAttribute('position');
  for (let i = 0; i < p.count; i++) p.setX(i, p.getX(i) + 0.45 * p.getY(i) ** 2);
  g.computeVertexNormals();
  return g;
}
