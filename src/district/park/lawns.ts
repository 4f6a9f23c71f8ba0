// What lies on the ground of park and yard: lawns and cobbles.
import { MeshStandardMaterial } from 'three';
import { once } from '../../room/lazy';
import { texSet } from '../../room/tex';
import { rng } from '../frame';
import type { Kit } from '../kit';
import { Faces } from '../streets/faces';
import { tex } from '../surfaces';

/** Metres that one picture of a lawn covers, and one of cobbles. */
const LAWN = 2.5;
const COBBLES = 2;

export const lawn = () => new Faces([LAWN, LAWN]);
export const cobbles = () => new Faces([COBBLES, COBBLES]);

/** For what `lawn` collects: blades of grass, strewn by chance. */
export function grassMat(seed: number): MeshStandardMaterial {
  const draw = (g: CanvasRenderingContext2D, w: number, h: number) => {
    const r = rng(seed);
    g.fillStyle = '#3c4f27';
    g.fillRect(0, 0, w, h);
    for (let i = 0; i < 3200; i++) {
      const dark = r() < 0.5;
      g.fillStyle = dark ? '#223a18' : '#788c50';
      g.globalAlpha = dark ? 0.2 + 0.3 * r() : 0.1 + 0.18 * r();
      g.fillRect(r() * w, r() * h, 1 + 2 * r(), 2 + 4 * r());
    }
  };
  return new MeshStandardMaterial({ map: tex(256, 256, draw, [1, 1]), roughness: 0.97, vertexColors: true });
}

const photo = once(() => {
  const set = texSet('bruk', [1, 1]);
  return { material: set && new MeshStandardMaterial({ ...set, color: '#c9c5bd', roughness: 0.9 }) };
});

/** For what `cobbles` collects; pavement where their picture is missing. */
export function brukM({ MAT }: Pick<Kit, 'MAT'>): MeshStandardMaterial {
  const { material } = photo();
  const m = material ?? MAT.pavement.clone();
  m.vertexColors = true;
  return m;
}
