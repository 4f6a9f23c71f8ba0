// Signs: most always face the camera, those on walls lie flat.
import {
  CanvasTexture,
  Mesh,
  MeshStandardMaterial,
  PlaneGeometry,
  Sprite,
  SpriteMaterial,
  SRGBColorSpace,
} from 'three';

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
  const map = picture(text, w, h, color, font);
  return new Sprite(new SpriteMaterial({ map, transparent: true, depthWrite: false }));
}

function picture(text: string, w: number, h: number, color: string | null, font: number) {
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
  return texture;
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

/** Pixels. */
const HIGH = 48;

/** The room's signs: their colour, and their place and size in the frame of what they belong to. */
export function sign(
  text: string,
  width: number,
  color: string,
  at: [number, number, number],
  scale: number,
) {
  const label = makeLabel(text, width, HIGH, color);
  label.position.set(...at);
  label.scale.set(scale, (scale * HIGH) / width, 1);
  return label;
}

/** The same as a plate on a wall; it faces +z and is `size` metres wide. */
export function wallSign(text: string, width: number, color: string, size: number) {
  const map = picture(text, width, HIGH, color, 30);
  map.anisotropy = 8;
  const material = new MeshStandardMaterial({ map, alphaTest: 0.5, roughness: 1 });
  return new Mesh(new PlaneGeometry(size, (size * HIGH) / width), material);
}
