// The workbench of all models of goods and furniture: shared materials and prints, and how a part gets its place.
// Shapes are in ./shapes, glass in ./glass, what is printed in ./print; ./merge joins what need not stay apart.
// Metres; a model's origin is the middle of its footprint at its lowest point, the front faces +z.
import {
  type BufferGeometry,
  type Group,
  type Material,
  Mesh,
  MeshStandardMaterial,
  type MeshStandardMaterialParameters,
  type Texture,
} from 'three';
import { canvasTex } from '../plant/kit';
import { loadPicture } from '../texfiles';

export { tiled } from '../tiling';

export type Draw = (g: CanvasRenderingContext2D, width: number, height: number) => void;

/** A material that the styler leaves as it is. For what `M` cannot give: prints, glow, transparency. */
export function own(parameters: MeshStandardMaterialParameters) {
  const m = new MeshStandardMaterial(parameters);
  m.userData.noStyle = true;
  return m;
}

/**
 * A cache of plain materials: one for each colour, roughness and metalness, shared by every model and never
 * changed. With `styled` the styler may give them the look of the room.
 */
export function plainMaterials(defaultRoughness: number, styled: boolean) {
  const made = new Map<string, MeshStandardMaterial>();
  return (color: string, roughness = defaultRoughness, metalness = 0) => {
    const key = `${color}|${roughness}|${metalness}`;
    let m = made.get(key);
    if (!m) {
      m = styled
        ? new MeshStandardMaterial({ color, roughness, metalness })
        : own({ color, roughness, metalness });
      made.set(key, m);
    }
    return m;
  };
}

/** The shared plain material of all goods. */
export const M = plainMaterials(0.6, false);

const prints = new Map<string, Texture>();
const pictures = new Map<string, Texture>();

/**
 * The print of a key, painted at its first use. `draw` works in `width` × `height` units; `sharp` gives each of
 * them more pixels, for prints that are large in the hand.
 */
export function cv(key: string, width: number, height: number, draw: Draw, sharp = 1): Texture {
  let t = prints.get(key);
  if (!t) {
    t = canvasTex(width * sharp, height * sharp, (g) => {
      g.scale(sharp, sharp);
      draw(g, width, height);
    });
    t.anisotropy = 4;
    prints.set(key, t);
  }
  return t;
}

/** A picture of the package. It is blank paper until the file has arrived, and stays so if there is none. */
export function imgTex(path: string, paper = '#efe3c4'): Texture {
  let t = pictures.get(path);
  if (!t) {
    const picture: Texture = canvasTex(1, 1, (g) => {
      g.fillStyle = paper;
      g.fillRect(0, 0, 1, 1);
    });
    picture.anisotropy = 4;
    void loadPicture(path).then(
      (image) => {
        // The size changes, so the blank has to leave the graphics card first.
        picture.dispose();
        picture.image = image;
        picture.flipY = false;
        picture.needsUpdate = true;
      },
      () => {},
    );
    pictures.set(path, picture);
    t = picture;
  }
  return t;
}

/** Puts a part into a model. `shadow` is false for labels, glass, screens and whatever else is thin. */
export function place(
  group: Group,
  geometry: BufferGeometry,
  material: Material | Material[],
  x = 0,
  y = 0,
  z = 0,
  rx = 0,
  ry = 0,
  rz = 0,
  shadow = true,
) {
  const m = new Mesh<BufferGeometry, Material | Material[]>(geometry, material);
  m.position.set(x, y, z);
  m.rotation.set(rx, ry, rz);
  m.castShadow = shadow;
  m.receiveShadow = true;
  group.add(m);
  return m;
}

/** Like `place`, for parts that keep their looks: goods are drawn smooth, not in the facets of the room. */
export function add(...part: Parameters<typeof place>) {
  const m = place(...part);
  m.userData.noStyle = true;
  return m;
}
