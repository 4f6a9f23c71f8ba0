// Hides parts of the scene without hiding a light: one light more or less would recompile every shader, a stall of a
// second. A hidden light keeps its place at intensity 0 and gets its brightness back when it is shown.
import { Light, type Object3D } from 'three';

export interface Hider {
  readonly on: boolean;
  hide(roots: Object3D[]): void;
  /** Every frame while hidden: darkens lights that the game has turned up meanwhile, hides what was added. */
  keep(): void;
  show(): void;
}

const hasLight = (o: Object3D): boolean => o instanceof Light || o.children.some(hasLight);

/** Lights kept at intensity 0, with the brightness they will have again. */
export function makeDarkener() {
  const saved = new Map<Light, number>();
  return {
    /** A light already dark stays on record with its last brightness. */
    darken(light: Light) {
      if (light.intensity > 0 || !saved.has(light)) saved.set(light, light.intensity);
      light.intensity = 0;
    },
    keep() {
      for (const light of saved.keys()) {
        if (light.intensity <= 0) continue;
        saved.set(light, light.intensity);
        light.intensity = 0;
      }
    },
    restore() {
      for (const [light, intensity] of saved) light.intensity = intensity;
      saved.clear();
    },
  };
}

/** `mayHide` keeps things that only pass through the hidden place, such as a thing in the player's hands. */
export function makeHider(mayHide: (o: Object3D) => boolean = () => true): Hider {
  let on = false;
  let roots: Object3D[] = [];
  const meshes = new Set<Object3D>();
  const groups = new Set<Object3D>();
  const lights = makeDarkener();

  function hideOne(o: Object3D) {
    if (o instanceof Light) {
      lights.darken(o);
      return;
    }
    if (!o.visible || meshes.has(o) || !mayHide(o)) return;
    if (hasLight(o)) {
      groups.add(o);
      for (const child of o.children) hideOne(child);
      return;
    }
    o.visible = false;
    meshes.add(o);
  }

  return {
    get on() {
      return on;
    },
    hide(list) {
      if (on) return;
      on = true;
      roots = list;
      for (const root of roots) hideOne(root);
    },
    keep() {
      if (!on) return;
      lights.keep();
      for (const group of groups) for (const child of group.children) hideOne(child);
    },
    show() {
      if (!on) return;
      on = false;
      for (const m of meshes) m.visible = true;
      meshes.clear();
      groups.clear();
      roots = [];
      lights.restore();
    },
  };
}
