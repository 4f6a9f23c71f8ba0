// Dust that floats in the lamps' light.
import { AdditiveBlending, BufferAttribute, BufferGeometry, Points, PointsMaterial } from 'three';
import { mulberry } from '../core/rng';
import { canvasTex } from './plant/kit';

const GRAINS = 900;

/**
 * The fixed seed puts the grains in the same places at every start. They fill a box 9 m by 7 m
 * around the origin, from 0.2 to 2.4 m above the floor.
 */
export function makeDust(): Points {
  const r = mulberry(77);
  const at = new Float32Array(3 * GRAINS);
  for (let i = 0; i < at.length; i += 3) {
    at[i] = 9 * (r() - 0.5);
    at[i + 1] = 0.2 + 2.2 * r();
    at[i + 2] = 7 * (r() - 0.5);
  }
  const geometry = new BufferGeometry();
  geometry.setAttribute('position', new BufferAttribute(at, 3));
  const dust = new Points(
    geometry,
    new PointsMaterial({
      map: grain(),
      color: '#ffd9a0',
      size: 0.012,
      opacity: 0.4,
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    }),
  );
  // Dust must not catch the rays meant for things behind it.
  dust.raycast = () => {};
  return dust;
}

function grain() {
  return canvasTex(32, 32, (g) => {
    // Fades to nothing at the edge of the picture, so the square points look round.
    const glow = g.createRadialGradient(16, 16, 0, 16, 16, 16);
    glow.addColorStop(0, 'rgba(255,230,190,1)');
    glow.addColorStop(1, 'rgba(255,230,190,0)');
    g.fillStyle = glow;
    g.fillRect(0, 0, 32, 32);
  });
}
