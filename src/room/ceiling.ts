// The grow room's ceiling with its joists. From the overview one looks into the room without it.
import {
  BufferAttribute,
  type BufferGeometry,
  Color,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  type PointLight,
  Vector3,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { ROOM, TENT_X } from '../core/layout';
import { bounced, LAMP } from './bounce';
import { woodTex } from './furniture/textures';
import { ceilingLamp } from './props/room';
import { texSet } from './tex';

/** With the photographed plaster, and without: on average the same colour. */
const PAINT = { photo: new Color('#b1aea9'), plain: new Color('#8f887b') };
const WOOD = new Color('#4a3a2a');
const JOIST = { w: 0.13, h: 0.15 };
/** Squares whose corners carry the light: of the plaster, and along a joist. */
const CELLS = [40, 32];
const PIECES = 24;
/** What comes back from the floor when the room's light is as strong as this. */
const BOUNCE = { color: new Color().setRGB(1.75, 1.64, 1.43), at: 4 };

/**
 * The room's light hangs so high that hardly any falls on the ceiling: what makes a ceiling bright comes back from the
 * floor. So its light is painted on, and the lamps of the hall do not shine on it through the wall.
 */
export function makeCeiling(roomLight: PointLight): Mesh {
  const { w, d, h } = ROOM;
  const plaster = new PlaneGeometry(w, d, CELLS[0], CELLS[1]).rotateX(Math.PI / 2).translate(0, h, 0);
  const map = texSet('plaster', [7, 5.6])?.map;
  const ceiling = new Mesh(
    lit(plaster, map ? PAINT.photo : PAINT.plain),
    new MeshBasicMaterial({ vertexColors: true, map: map ?? null }),
  );
  // Lamps without a tent hang from them.
  const joists = mergeGeometries([...TENT_X, -TENT_X[0]].flatMap(joist));
  const wood = new Mesh(lit(joists, WOOD), new MeshBasicMaterial({ vertexColors: true, map: woodTex() }));
  const lamp = ceilingLamp();
  lamp.position.set(LAMP.x, h, LAMP.z);
  ceiling.add(wood, lamp);
  for (const mesh of [ceiling, wood])
    mesh.onBeforeRender = () =>
      mesh.material.color.copy(BOUNCE.color).multiplyScalar(roomLight.intensity / BOUNCE.at);
  return ceiling;
}

/** Its underside and its two flanks, with the grain along it. */
function joist(x: number) {
  const { w, h } = JOIST;
  const side = (width: number) => {
    const g = new PlaneGeometry(ROOM.d, width, PIECES, 1).rotateZ(Math.PI);
    const { position, uv } = g.attributes;
    for (let i = 0; i < uv.count; i++) uv.setXY(i, position.getX(i) + 3 * x, position.getY(i) + x);
    return g;
  };
  const { PI } = Math;
  const y = ROOM.h - h / 2;
  return [
    side(w)
      .rotateX(PI / 2)
      .rotateY(PI / 2)
      .translate(x, ROOM.h - h, 0),
    side(h)
      .rotateY(PI / 2)
      .translate(x + w / 2, y, 0),
    side(h)
      .rotateY(-PI / 2)
      .translate(x - w / 2, y, 0),
  ];
}

const point = new Vector3();
const facing = new Vector3();
const light = new Color();

/** Flanks get less than what looks down at the floor, most of it where they face the lamp. */
function lit(geometry: BufferGeometry, paint: Color) {
  const { position, normal } = geometry.attributes;
  const color = new BufferAttribute(new Float32Array(3 * position.count), 3);
  for (let i = 0; i < position.count; i++) {
    bounced(point.fromBufferAttribute(position, i), light).multiply(paint);
    facing.fromBufferAttribute(normal, i);
    if (facing.y > -0.5)
      light.multiplyScalar(0.5 + 0.5 * Math.max(0, facing.dot(point.subVectors(LAMP, point).normalize())));
    color.setXYZ(i, light.r, light.g, light.b);
  }
  return geometry.setAttribute('color', color);
}
