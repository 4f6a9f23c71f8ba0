// Photographs on the rolling table. Each is there once it has loaded, and the table is drawn without it until then.

const FILES = {
  ga: 'img/mlynek-a.webp',
  gb: 'img/mlynek-b.webp',
  pap: 'img/bletka.webp',
  herb: 'img/susz.webp',
};
type Key = keyof typeof FILES;

export const photos: Partial<Record<Key, HTMLImageElement>> = {};

if (typeof Image !== 'undefined')
  for (const [key, path] of Object.entries(FILES) as [Key, string][]) {
    const image = new Image();
    image.onload = () => {
      photos[key] = image;
    };
    image.src = path;
  }

const tinted = new Map<string, HTMLCanvasElement>();

/** The photograph of a paper, as it looks on a paper of this colour. */
export function paperPhoto(photo: HTMLImageElement, colour: string): CanvasImageSource {
  let canvas = tinted.get(colour);
  if (!canvas) {
    canvas = document.createElement('canvas');
    canvas.width = photo.naturalWidth;
    canvas.height = photo.naturalHeight;
    const c = canvas.getContext('2d');
    if (!c) return photo;
    c.drawImage(photo, 0, 0);
    c.globalCompositeOperation = 'multiply';
    c.fillStyle = colour;
    c.fillRect(0, 0, canvas.width, canvas.height);
    // Where the photograph is clear it stays so.
    c.globalCompositeOperation = 'destination-in';
    c.drawImage(photo, 0, 0);
    tinted.set(colour, canvas);
  }
  return canvas;
}

let pattern: CanvasPattern | null = null;

/** Ground herb that repeats, one pixel of the photograph to a unit. */
export function herbPattern(c: CanvasRenderingContext2D): CanvasPattern | null {
  if (!pattern && photos.herb) pattern = c.createPattern(photos.herb, 'repeat');
  return pattern;
}
