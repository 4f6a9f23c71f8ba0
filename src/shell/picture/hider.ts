// Leaves things out of a picture without taking them out of the game: they are hidden just before it is drawn and shown
// again right after, so whoever looks for obstacles or aims at things finds them as they are. Lights are darkened in
// place of being hidden: one light more or less would recompile every shader, a stall of a second.
import { Light, type LightShadow, type Object3D } from 'three';

function hasLight(o: Object3D): boolean {
  if (o instanceof Light) return true;
  for (const child of o.children) if (hasLight(child)) return true;
  return false;
}

/** Shown so many times before it is asked anew which things hold lights: hardly any ever gets one. */
const ASK = 60;

/** A light that is off needs no shadows: each drawn shadow map is a picture of its own. */
export function castShadows({ shadow }: Light & { shadow?: LightShadow }, on: boolean) {
  // The first one is always drawn, for shaders ask for it.
  if (shadow) shadow.autoUpdate = on || !shadow.map;
}

export function makeHider() {
  const things: Object3D[] = [];
  const lights: Light[] = [];
  const intensities: number[] = [];
  const lit = new Map<Object3D, boolean>();
  let shown = 0;

  function isLit(o: Object3D): boolean {
    const known = lit.get(o) ?? hasLight(o);
    lit.set(o, known);
    return known;
  }

  function hide(o: Object3D) {
    if (!o.visible) return;
    if (o instanceof Light) {
      // Dark by now, it would stay so for ever.
      if (lights.includes(o)) return;
      lights.push(o);
      intensities.push(o.intensity);
      o.intensity = 0;
      castShadows(o, false);
    } else if (o.children.length && isLit(o)) for (const child of o.children) hide(child);
    else {
      things.push(o);
      o.visible = false;
    }
  }

  return {
    /** Until `show`. */
    hide,
    isLit,
    hides: (o: Object3D) => things.includes(o),
    show() {
      for (const o of things) o.visible = true;
      for (let i = 0; i < lights.length; i++) {
        lights[i].intensity = intensities[i];
        castShadows(lights[i], true);
      }
      things.length = lights.length = intensities.length = 0;
      if (++shown % ASK === 0) lit.clear();
    },
  };
}
