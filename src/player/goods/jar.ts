// The curing jar: the thing that the player carries most. It stands on shelves by the dozen, so a jar is two draw calls:
// the glass, and everything solid in one shape that shows as many buds as there are grams. Metres; the origin is the
// middle of the bottom.
import { Group, InstancedMesh, type Intersection, type Matrix4, Mesh, type Raycaster } from 'three';
import { JAR_G } from '../../core/post';
import { glass } from '../../room/furniture/workshop';
import { once } from '../../room/lazy';
import { budMaterial } from './jar-print';
import { contentsShape, glassShape, jarOutline } from './jar-shapes';

export { JAR_G } from '../../core/post';

const GREEN = '#7f9a4c';

/** One looks through two walls, so each hides half of what the jar's glass hides. */
const walls = once(() => glass('#e4eef2', 0.17));

/** An empty jar with its lid on. */
export function makeJar(): Group {
  const jar = new Group();
  const jacket = new Mesh(glassShape(), walls());
  // After everything solid, the jar's own buds included.
  jacket.renderOrder = 2;
  const contents = new Mesh(contentsShape(0), budMaterial(GREEN));
  contents.name = 'fill';
  contents.castShadow = contents.receiveShadow = true;
  // Rays and footprints meet one plain can instead of thousands of corners.
  jacket.userData.noCollide = true;
  jacket.raycast = () => {};
  contents.raycast = hitOutline;
  jar.add(jacket, contents);
  for (const part of jar.children) part.userData.noStyle = true;
  return jar;
}

function hitOutline(this: Mesh, ray: Raycaster, hits: Intersection[]) {
  const first = hits.length;
  const can = outline();
  can.matrixWorld.copy(this.matrixWorld);
  can.raycast(ray, hits);
  for (let i = first; i < hits.length; i++) hits[i].object = this;
}
const outline = once(() => new Mesh(jarOutline()));

/** Shows this many grams of bud in the colour; from the first crumb on the jar wears its label. */
export function setJarFill(jar: Group, grams: number, colour: string) {
  const contents = jar.getObjectByName('fill') as Mesh;
  contents.geometry = contentsShape(Math.min(1, Math.max(0, grams / JAR_G)));
  contents.material = budMaterial(colour);
}

/** A shelf of empty jars in two draw calls. `show` puts one at each of the places, up to `most`. */
export function emptyJars(most: number) {
  const group = new Group();
  group.userData.noCollide = true;
  const parts = makeJar().children.map((part) => {
    const { geometry, material, castShadow, receiveShadow, renderOrder } = part as Mesh;
    const jars = new InstancedMesh(geometry, material, most);
    Object.assign(jars, { castShadow, receiveShadow, renderOrder, count: 0 });
    jars.userData.noStyle = true;
    group.add(jars);
    return jars;
  });
  return {
    group,
    show(places: readonly Matrix4[]) {
      for (const jars of parts) {
        jars.count = Math.min(most, places.length);
        for (let i = 0; i < jars.count; i++) jars.setMatrixAt(i, places[i]);
        jars.instanceMatrix.needsUpdate = true;
        jars.computeBoundingSphere();
        jars.computeBoundingBox();
      }
    },
  };
}
