// Electric arcs: zig-zag lines that glow at their ends, redrawn in place.
import {
  AdditiveBlending,
  BufferAttribute,
  BufferGeometry,
  LineBasicMaterial,
  LineSegments,
  Points,
  PointsMaterial,
  type Vector3,
} from 'three';
import { between } from '../../core/chance';
import { once } from '../../room/lazy';
import { canvasTex } from '../../room/plant/kit';

export type Arc = readonly [from: Vector3, to: Vector3];

/** Straight pieces of an arc. */
const PIECES = 8;
const GLOWS = 3;
/** Out of everybody's sight. */
const AWAY = -999;

/** The soft disc of every glow. */
const dotTex = once(() =>
  canvasTex(32, 32, (g) => {
    const light = g.createRadialGradient(16, 16, 0, 16, 16, 16);
    light.addColorStop(0, '#fff');
    light.addColorStop(0.3, 'rgba(170,220,255,.8)');
    light.addColorStop(1, 'rgba(120,180,255,0)');
    g.fillStyle = light;
    g.fillRect(0, 0, 32, 32);
  }),
);

/** Room for `n` arcs at once. The caller adds `lines` and `glow` to a scene, in whose frame the arcs are given. */
export function makeArcs(n: number, color = '#a9dcff') {
  const bright = { transparent: true, blending: AdditiveBlending, depthWrite: false, fog: false };
  const lineAt = new BufferAttribute(new Float32Array(n * PIECES * 2 * 3), 3);
  const glowAt = new BufferAttribute(new Float32Array(n * GLOWS * 3), 3);
  const lines = new LineSegments(
    new BufferGeometry().setAttribute('position', lineAt),
    new LineBasicMaterial({ color, ...bright }),
  );
  const glow = new Points(
    new BufferGeometry().setAttribute('position', glowAt),
    new PointsMaterial({ color: '#d6f0ff', size: 0.14, opacity: 0.9, map: dotTex(), ...bright }),
  );
  for (const part of [lines, glow]) {
    part.renderOrder = 5;
    part.frustumCulled = false;
  }

  /** Gives the arcs new shapes; `jitter` is how far their middles stray, in metres. */
  function set(arcs: readonly Arc[], jitter = 0.04) {
    let at = 0;
    let glows = 0;
    for (let i = 0; i < n; i++) {
      const arc = arcs[i];
      if (!arc) {
        for (let k = 0; k < PIECES * 2; k++) lineAt.setXYZ(at++, 0, 0, 0);
        continue;
      }
      const [a, b] = arc;
      let { x, y, z } = a;
      for (let j = 1; j <= PIECES; j++) {
        lineAt.setXYZ(at++, x, y, z);
        const f = j / PIECES;
        const stray = j < PIECES ? Math.sin(Math.PI * f) * jitter : 0;
        x = a.x + (b.x - a.x) * f + between(-stray, stray);
        y = a.y + (b.y - a.y) * f + between(-stray, stray);
        z = a.z + (b.z - a.z) * f + between(-stray, stray);
        lineAt.setXYZ(at++, x, y, z);
      }
      const f = Math.random();
      glowAt.setXYZ(glows++, a.x + (b.x - a.x) * f, a.y + (b.y - a.y) * f, a.z + (b.z - a.z) * f);
      glowAt.setXYZ(glows++, a.x, a.y, a.z);
      glowAt.setXYZ(glows++, b.x, b.y, b.z);
    }
    while (glows < n * GLOWS) glowAt.setXYZ(glows++, 0, AWAY, 0);
    lineAt.needsUpdate = glowAt.needsUpdate = true;
  }

  function show(visible: boolean, opacity = 1) {
    lines.visible = glow.visible = visible;
    lines.material.opacity = opacity;
    glow.material.opacity = 0.9 * opacity;
  }

  return { lines, glow, n, set, show };
}
