// What people say, over their heads.
import { Sprite, SpriteMaterial, type Texture } from 'three';
import { acrossWall } from '../hall/entrance';
import type { Site } from '../site';
import { tex } from '../surfaces';
import type { PedRecord } from '../types';
import { createStack } from './bubbles-stack';
import { said } from './shopname';

/** Metres from the camera within which speech can be read. */
const READABLE = 9;
const ABOVE = { standing: 2.15, seated: 1.7 };
const KEPT = 80;

/** Signs alone are not spoken. */
const LETTER = /\p{L}/u;

const unseen = () => {};

export type Bubble = (p: PedRecord, text: string, sec?: number) => void;

export function createBubbles({ ctx, world, camL }: Site) {
  const arrange = createStack(ctx.camera);
  /** By text; the oldest first. */
  const textures = new Map<string, Texture>();

  function bubbleTex(text: string): Texture {
    const known = textures.get(text);
    if (known) return known;
    const made = paint(text);
    textures.set(text, made);
    if (textures.size > KEPT) {
      for (const [oldest, texture] of textures) {
        textures.delete(oldest);
        // Should somebody still be saying it, it goes to the graphics card once more.
        texture.dispose();
        break;
      }
    }
    return made;
  }

  /** Replaces whatever the person is saying. */
  function bubble(p: PedRecord, line: string, sec = 4.5) {
    const text = said(line, () => ctx.state().banner);
    const map = bubbleTex(text);
    if (!p.bub) {
      p.bub = new Sprite(new SpriteMaterial({ map, transparent: true, depthTest: false, depthWrite: false }));
      p.bub.scale.set(1.6, 0.4, 1);
      p.bub.renderOrder = 10;
      p.bub.raycast = unseen;
      world.add(p.bub);
    }
    p.bub.material.map = map;
    p.bubT = sec;
    p.saysT = LETTER.test(text) ? Math.min(sec, 0.3 + 0.055 * text.length) : 0;
    float(p, 0);
  }

  /** Keeps the bubble over its speaker until its time is up. */
  function bubbleTick(p: PedRecord, dt: number) {
    if (!p.bub || !p.bubT || p.bubT <= 0) return;
    p.bubT -= dt;
    float(p, dt);
  }

  function float({ o, bub, bubT = 0, sitW }: PedRecord, dt: number) {
    if (!bub) return;
    const { x, y, z } = o.position;
    bub.position.set(x, y + ABOVE.standing - (ABOVE.standing - ABOVE.seated) * sitW, z);
    const near = Math.hypot(x - camL.x, z - camL.z) < READABLE;
    bub.visible = bubT > 0 && o.visible && near && !acrossWall(camL, o.position);
    arrange(bub, bub.material.map?.userData.wide ?? 1, dt);
  }

  return { bubble, bubbleTex, bubbleTick };
}
export type Bubbles = ReturnType<typeof createBubbles>;

export function hush(p: PedRecord) {
  p.bubT = 0;
  if (p.bub) p.bub.visible = false;
}

function paint(text: string): Texture {
  let wide = 0;
  const painted = tex(512, 128, (g) => {
    g.font = '600 34px system-ui, sans-serif';
    wide = Math.min(500, g.measureText(text).width + 44);
    g.fillStyle = 'rgba(250, 246, 236, 0.95)';
    g.beginPath();
    g.roundRect(256 - wide / 2, 8, wide, 84, 26);
    g.fill();
    g.beginPath();
    g.moveTo(240, 90);
    g.lineTo(256, 120);
    g.lineTo(272, 90);
    g.fill();
    g.fillStyle = '#1d1b16';
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    g.fillText(text, 256, 52, 480);
  });
  // It is measured while it is painted.
  void painted.image;
  painted.userData.wide = wide / 512;
  return painted;
}
