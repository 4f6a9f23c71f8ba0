// Signs that always face the camera.
import { CanvasTexture, Sprite, SpriteMaterial, SRGBColorSpace } from 'three';

/** The interface's own font; it arrives after the first signs are made. */
const FONT = '"IBM Plex Sans", system-ui, sans-serif';
const WEIGHT = 600;
const PLATE = 'rgba(20,19,16,0.82)';
/** Pixels between the text and the sign's edge. */
const MARGIN = 14;

/**
 * A sign of `w` × `h` pixels; the caller gives it a place and a scale. With a colour it has a plate and a border in
 * it, without one it is the bare text in white. A text too long for the sign is written smaller.
 */
export function makeLabel(text: string, w: number, h: number, color: string | null, font = 30): Sprite {
  const canvas = document.createElement('canvas');
  canvas.width = w;
  canvas.height = h;
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  const draw = () => {
    const g = canvas.getContext('2d');
    if (!g) return;
    g.clearRect(0, 0, w, h);
    if (color) plate(g, w, h, color);
    g.fillStyle = color ?? '#fff';
    g.textAlign = 'center';
    g.textBaseline = 'middle';
    const room = color ? w - 2 * MARGIN : w;
    g.font = `${WEIGHT} ${font}px ${FONT}`;
    const { width } = g.measureText(text);
    if (width > room) g.font = `${WEIGHT} ${Math.floor((font * room) / width)}px ${FONT}`;
    g.fillText(text, w / 2, h / 2 + 2);
    texture.needsUpdate = true;
  };
  draw();
  // Until the font is there, and without it, another one does.
  document.fonts
    .load(`${WEIGHT} ${font}px ${FONT}`, text)
    .then((faces) => faces.length && draw())
    .catch(() => {});
  return new Sprite(new SpriteMaterial({ map: texture, transparent: true, depthWrite: false }));
}

function plate(g: CanvasRenderingContext2D, w: number, h: number, color: string) {
  g.beginPath();
  g.roundRect(2, 2, w - 4, h - 4, 10);
  g.fillStyle = PLATE;
  g.fill();
  g.lineWidth = 2;
  g.strokeStyle = color;
  g.stroke();
}

/** The room's signs: their colour, and their place and size in the frame of what they belong to. */
export function sign(
  text: string,
  width: number,
  color: string,
  at: [number, number, number],
  scale: number,
) {
  const label = makeLabel(text, width, 48, color);
  label.position.set(...at);
  label.scale.set(scale, (scale * 48) / width, 1);
  return label;
}
