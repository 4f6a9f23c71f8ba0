/*
 * Builds nutrient, spray and dropper bottles by turning profiles of radius and height around the
 * upright axis, then adding label, closure and, where it may show, the contents. Heights in a
 * profile are mostly shares of the bottle's height, so labels and caps placed by the same shares
 * follow a change of size. Each call builds a new model; keeping and copying it is left to the
 * caller.
 */
import { Group } from 'three';
import { glassM } from './glass';
import { add, M, own } from './kit';
import { merge } from './merge';
import { bottleLabel, type LabelLook } from './print';
import { band, cyl, drum, lathe, roundBox } from './shapes';

export interface BottleLook extends LabelLook {
  r?: number;
  h?: number;
  body?: string;
  cap?: string;
}

/**
 * The neck keeps this radius at any bottle size, as the cap does. The shoulder above the body is
 * 0.62 · r, so r has to exceed about 0.0274 for the profile to go on narrowing towards the neck.
 */
const NECK = 0.017;

/** A round plastic bottle with a ribbed screw cap. `id` keys the label. */
export function nutrientBottle(id: string, look: BottleLook): Group {
  const { r = 0.038, h = 0.2, body = '#f2f0ea', cap = '#1d1d1d' } = look;
  const group = new Group();
  add(
    group,
    lathe(
      [
        [0, 0],
        [r - 0.006, 0],
        [r, 0.006],
        [r, 0.66 * h],
        [0.96 * r, 0.72 * h],
        [0.62 * r, 0.8 * h],
        [NECK, 0.85 * h],
        [NECK, 0.9 * h],
        [0, 0.9 * h],
      ],
      32,
    ),
    M(body, 0.45),
  );
  const label = own({ map: bottleLabel(id, look), roughness: 0.5 });
  // The label covers 0.06 to 0.56 of the height, within the straight wall that ends at 0.66. The
  // extra 0.0012 of radius keeps it clear of the wall, with which it would otherwise flicker.
  add(group, band(r + 0.0012, 0.5 * h, 0.62 * Math.PI), label, 0, 0.31 * h, 0, 0, 0, 0, false);
  // The cap is centred at 0.955 · h and 0.11 · h tall, so its lower edge meets the end of the neck
  // at 0.9 · h.
  add(group, ribbedCap(0.11 * h), M(cap, 0.55), 0, 0.955 * h);
  return merge(group);
}

function ribbedCap(height: number) {
  const geometry = drum(0.023, 0.024, height, 0.0015, 60);
  const { position } = geometry.attributes;
  for (let i = 0; i < position.count; i++) {
    const x = position.getX(i);
    const z = position.getZ(i);
    // Points near the axis stay put; only the rim is pushed in and out, by 3.5 % of its radius.
    if (Math.hypot(x, z) <= 0.02) continue;
    // Fifteen ribs on 60 segments leave four steps to a rib, just enough for the wave; fewer
    // segments would blur or lose it.
    const out = 1 + 0.035 * Math.cos(15 * Math.atan2(z, x));
    position.setX(i, x * out);
    position.setZ(i, z * out);
  }
  // The normals still belong to the smooth drum until they are computed anew, and the ribs would
  // hardly catch the light.
  geometry.computeVertexNormals();
  return geometry;
}

export interface SprayLook extends LabelLook {
  body?: string;
  opacity?: number;
  liquid?: string;
  head?: string;
  trigger?: string;
}

/** A spray bottle with its trigger towards the front. `id` keys the label. */
export function sprayBottle(id: string, look: SprayLook): Group {
  const { body = '#f4f1ea', opacity = 1, liquid, head = '#1f1f1f', trigger = '#2b2b2b' } = look;
  const r = 0.037;
  const h = 0.17;
  // Any opacity below 1 turns the wall into glass that casts no shadow, and has the label drawn
  // among the transparent parts too.
  const clear = opacity < 1;
  const group = new Group();
  if (liquid) {
    const m = own({ color: liquid, roughness: 0.2, transparent: true, opacity: 0.75 });
    // The liquid ends 0.003 inside the wall and at 0.6 · h, below the shoulder at 0.78 · h, so it
    // does not poke through.
    add(group, filling(r - 0.003, 0.004, 0.6 * h, 24), m, 0, 0, 0, 0, 0, 0, false);
  }
  const shape = lathe(
    [
      [0, 0],
      [r - 0.006, 0],
      [r, 0.007],
      [r, 0.78 * h],
      [0.7 * r, 0.9 * h],
      [0.014, 0.96 * h],
      [0.014, h],
      [0, h],
    ],
    30,
  );
  add(group, shape, clear ? glassM(body, opacity) : M(body, 0.45), 0, 0, 0, 0, 0, 0, !clear);
  const label = own({ map: bottleLabel(id, look), roughness: 0.5, transparent: clear });
  add(group, band(r + 0.0012, 0.5 * h, 0.6 * Math.PI, 30), label, 0, 0.38 * h, 0, 0, 0, 0, false);

  const dark = M(head, 0.5);
  add(group, drum(0.017, 0.017, 0.016, 0.001, 24), dark, 0, h + 0.008);
  add(group, roundBox(0.024, 0.028, 0.064, 0.009), dark, 0, h + 0.03, 0.012, -0.08);
  add(group, roundBox(0.02, 0.012, 0.03, 0.004, 3), dark, 0, h + 0.0435, -0.003, -0.08);
  // The quarter turn lays the nozzle along z; it reaches from 0.042 to 0.054 and so sticks out of
  // the head.
  add(group, drum(0.0055, 0.007, 0.012, 0.0008, 16), M('#3a3a3a', 0.5), 0, h + 0.032, 0.048, Math.PI / 2);
  add(group, roundBox(0.012, 0.034, 0.008, 0.004, 3), M(trigger, 0.5), 0, h + 0.006, 0.036, -0.28);
  const dip = own({ color: '#dfe6e8', roughness: 0.3, transparent: true, opacity: 0.5 });
  // The tube runs from 0.045 · h, just above the floor, to 0.995 · h, just under the mouth.
  add(group, cyl(0.0018, 0.0018, 0.95 * h, 8, true), dip, 0.004, 0.52 * h, 0, 0, 0, 0, false);
  return merge(group);
}

/** A little brown glass bottle with a rubber teat. `id` keys the label. */
export function dropperBottle(id: string, look: LabelLook): Group {
  const r = 0.022;
  const h = 0.075;
  const group = new Group();
  add(group, filling(r - 0.002, 0.002, 0.55 * h, 24), M('#c9c4bd', 0.2, 0.3), 0, 0, 0, 0, 0, 0, false);
  const shape = lathe(
    [
      [0, 0],
      [r - 0.003, 0],
      [r, 0.004],
      [r, 0.72 * h],
      [0.6 * r, 0.86 * h],
      [0.009, 0.9 * h],
      [0.009, h],
      [0, h],
    ],
    26,
  );
  add(group, shape, glassM('#7a3e10', 0.82), 0, 0, 0, 0, 0, 0, false);
  const label = own({ map: bottleLabel(id, look), roughness: 0.55 });
  add(group, band(r + 0.001, 0.45 * h, 0.55 * Math.PI, 26), label, 0, 0.36 * h, 0, 0, 0, 0, false);
  const rubber = M('#17171a', 0.7);
  // Centred on the mouth, the collar reaches 0.008 down and hides the neck, which is only 0.0075
  // tall; the teat starts at its upper edge.
  add(group, drum(0.011, 0.011, 0.016, 0.0008, 24), rubber, 0, h);
  const teat = lathe(
    [
      [0, 0],
      [0.008, 0],
      [0.0085, 0.008],
      [0.007, 0.022],
      [0.004, 0.028],
      [0, 0.029],
    ],
    20,
  );
  add(group, teat, rubber, 0, h + 0.008);
  return merge(group);
}

/** What stands in a bottle. */
function filling(radius: number, bottom: number, top: number, segments: number) {
  return lathe(
    [
      [0, bottom],
      [radius, bottom],
      [radius, top],
      [0, top],
    ],
    segments,
  );
}
