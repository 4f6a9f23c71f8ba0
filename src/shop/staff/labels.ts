// What is written over workers' heads.
import { Sprite, SpriteMaterial, type Texture } from 'three';
import { tex } from '../../district/surfaces';

const KEPT = 60;

const unseen = () => {};

export function createLabels() {
  /** By text; the oldest first. */
  const textures = new Map<string, Texture>();

  function textureOf(text: string): Texture {
    const known = textures.get(text);
    if (known) return known;
    const made = paint(text);
    textures.set(text, made);
    if (textures.size > KEPT) {
      const [oldest, texture] = textures.entries().next().value as [string, Texture];
      textures.delete(oldest);
      // Should it still hang over somebody, it goes to the graphics card once more.
      texture.dispose();
    }
    return made;
  }

  return {
    make(): Sprite {
      const label = new Sprite(new SpriteMaterial({ transparent: true, depthWrite: false }));
      label.scale.set(1.25, 0.235, 1);
      label.renderOrder = 9;
      label.raycast = unseen;
      return label;
    },
    write(label: Sprite, text: string) {
      label.material.map = textureOf(text);
    },
  };
}

const paint = (text: string): Texture =>
  tex(512, 96, (g) => {
    g.font = '600 38px system-ui,sans-serif';
    const wide = Math.min(500, g.measureText(text).width + 40);
    g.fillStyle = 'rgba(31,58,38,.92)';
    g.beginPath();
    g.roundRect((512 - wide) / 2, 10, wide, 70, 30);
    g.fill();
    g.fillStyle = '#eaf6dc';
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    g.fillText(text, 256, 46, 480);
  });
