// The two tunnels that end the map: their portals, and the dark tubes into which trams, cars and people vanish.
import { BoxGeometry, Group, Matrix4, Mesh, MeshBasicMaterial, type MeshStandardMaterial } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import { hashN } from '../../core/rng';
import { once } from '../../room/lazy';
import { BRICK_M } from '../facade/batch';
import { CURB } from '../frame';
import { masonry } from '../houses/masonry';
import { type Kit, mat } from '../kit';
import { TUNNELS, type Tunnel, tunAt } from '../layout';
import type { Site } from '../site';
import { tex } from '../surfaces';
import { Faces, type Profile, type WayPoint } from './faces';

/** The darkness behind an arch. */
export const TUN = once(() => mat({ color: '#121110', roughness: 1 }));

const HEIGHT = 5.2;
const WALL = { height: 10, deep: 1.2, side: 8 };
const COLORS = { wall: '#1f1e1c', ceiling: '#121110', road: '#262626', walk: '#4a4842', bank: '#4d5a3a' };
/** Tiles along the walls, with a line along both edges: each part's colour, and from where to where it reaches up. */
const TILES = [
  ['#3f6a58', 0.9, 1.05],
  ['#aca491', 1.05, 2.85],
  ['#3f6a58', 2.85, 3],
] as const;
/** Metres into the tunnel at which they end: before a bright wall one would see people vanish farther in. */
const TILED = 19;
/** Covers 1.2 m: eight courses of four tiles. */
const tiles = once(() => {
  const [long, high] = [64, 32];
  const map = tex(
    4 * long,
    8 * high,
    (g, w, h) => {
      g.fillStyle = '#8f8a80';
      g.fillRect(0, 0, w, h);
      for (let k = 0; k < 8; k++) {
        for (let i = -1; i < 4; i++) {
          const shade = 226 + 24 * hashN(i < 0 ? 3 : i, k, 5);
          g.fillStyle = `rgb(${shade}, ${shade}, ${shade})`;
          g.fillRect((i + (k % 2) / 2) * long + 1.5, k * high + 1.5, long - 3, high - 3);
        }
      }
    },
    [1, 1],
  );
  return mat({ map, vertexColors: true, roughness: 0.45 });
});

/** The tube begins behind the portal's wall, its floor at the mouth. */
const BEHIND = WALL.deep / 2;

export function createTunnels(site: Site, kit: Kit) {
  tunnelPortal(site, kit, -48, 14, Math.PI / 2, 12);
  tunnelPortal(site, kit, 53.45, 62, Math.PI, 11.4);
  const surface = kit.MAT.concrete.clone();
  surface.vertexColors = true;
  surface.roughness = 1;
  for (const T of [TUNNELS.W, TUNNELS.NE]) buildTunnel(site, T, surface);
  tag(kit.spray('g-czaszka', 5, -47.37, 7.4, 14, Math.PI / 2));
  tag(kit.spray('g-lisc', 4.4, 53.45, 7.4, 61.37, Math.PI));
}

/** The paint follows the portal's bricks, which are smaller than those of the city's other walls. */
function tag({ geometry, material }: ReturnType<Kit['spray']>) {
  const { width, height } = geometry.parameters;
  material.normalMap?.repeat.set(width / BRICK_M, height / BRICK_M);
}

/** A wall with an opening `span` wide; its own x runs across the road, its -z into the tunnel. */
export function tunnelPortal(site: Site, kit: Kit, cx: number, cz: number, ry: number, span: number): Group {
  const { B, M } = masonry(kit);
  B.push(new Matrix4().makeRotationY(ry).setPosition(cx, 0, cz));
  const wide = span + 2 * WALL.side;
  const brick = M.brick.czerwona;
  B.box(brick, wide, WALL.height - HEIGHT, WALL.deep, 0, HEIGHT, 0);
  for (const side of [-1, 1])
    B.box(brick, WALL.side, HEIGHT, WALL.deep, side * (span / 2 + WALL.side / 2), 0, 0);
  B.box(M.stone, wide + 0.4, 0.5, 1.5, 0, WALL.height, 0);
  B.box(M.stone, span + 0.4, 0.6, 1.4, 0, HEIGHT - 0.6, 0);
  B.pop();
  const group = new Group();
  B.build(group);
  site.world.add(group);
  return group;
}

/** A tunnel's inside along its bent middle line, its lamps, and what keeps the player out of its depth. */
export function buildTunnel(site: Site, T: Tunnel, surface: MeshStandardMaterial) {
  const hw = T.span / 2;
  const [r0, r1] = T.road;
  const way = (from: number, to = T.L): WayPoint[] => {
    const stations = [from];
    for (let s = 0.5; s < to; s++) if (s > from) stations.push(s);
    return [...stations, to].map((s) => {
      const { x, z, f } = tunAt(T, s);
      return { x, z, rx: Math.cos(f), rz: -Math.sin(f) };
    });
  };
  const floor = way(0);
  const tube = way(BEHIND);
  // The texture is a light grey, the colours are those that shall be seen.
  const inside = new Faces([2.4, 2.4], () => 2.9);
  const draw = (color: string, line: WayPoint[], profile: Profile) =>
    inside.paint(color).along(line, profile);
  draw(COLORS.road, floor, [[r0, 0.002], [r1, 0.002]]); // biome-ignore format: pairs of points
  draw(COLORS.walk, floor, [[-hw, CURB], [r0, CURB], [r0, 0]]); // biome-ignore format: pairs of points
  draw(COLORS.walk, floor, [[r1, 0], [r1, CURB], [hw, CURB]]); // biome-ignore format: pairs of points
  const walls = (color: string, line: WayPoint[], from: number, to: number, faces = inside) => {
    faces.paint(color).along(line, [[-hw, to], [-hw, from]]); // biome-ignore format: pairs of points
    faces.along(line, [[hw, from], [hw, to]]); // biome-ignore format: pairs of points
  };
  const [foot, top] = [TILES[0][1], TILES[TILES.length - 1][2]];
  walls(COLORS.wall, tube, 0, foot);
  walls(COLORS.wall, tube, top, HEIGHT);
  walls(COLORS.wall, way(TILED), foot, top);
  const tiled = new Faces([1.2, 1.2], () => 1);
  for (const [color, from, to] of TILES) walls(color, way(BEHIND, TILED), from, to, tiled);
  draw(COLORS.ceiling, tube, [[hw, HEIGHT], [-hw, HEIGHT]]); // biome-ignore format: pairs of points
  // The blind end, as a piece of wall that runs across
  const end = tunAt(T, T.L);
  const across = [-hw, hw].map((o): WayPoint => {
    const p = tunAt(T, T.L, o);
    return { x: p.x, z: p.z, rx: -Math.sin(end.f), rz: -Math.cos(end.f) };
  });
  draw(COLORS.wall, across, [[0, HEIGHT], [0, 0]]); // biome-ignore format: pairs of points
  // The earth over the portal's wall, seen from afar
  const [bank, from, to] = [hw + WALL.side, BEHIND, BEHIND + 14];
  const over = [from, to].map((s): WayPoint => {
    const { x, z, phi } = T;
    return { x: x + s * Math.sin(phi), z: z + s * Math.cos(phi), rx: Math.cos(phi), rz: -Math.sin(phi) };
  });
  const [low, high] = [WALL.height, WALL.height + 0.6];
  draw(COLORS.bank, over, [[-bank, low], [-bank, high], [bank, high], [bank, low]]); // biome-ignore format: points
  for (const mesh of [inside.mesh(surface, true), tiled.mesh(tiles())]) {
    mesh.userData.noCollide = true;
    site.world.add(mesh);
  }
  site.world.add(lamps(site, T));

  const block = (s: number, o: number) => {
    const { x, z } = tunAt(T, s, o);
    site.colliders.push({ x0: x - 0.35, x1: x + 0.35, z0: z - 0.35, z1: z + 0.35 });
  };
  const wall = (o: number, step: number) => {
    for (let s = 0.5; s < T.L; s += step) block(s, o);
  };
  wall(hw + 0.15, 1);
  // In the bend the outer wall is longer than the middle line: a metre there would leave gaps to slip through.
  wall(-hw - 0.15, 0.5);
  for (let o = -hw; o <= hw; o += 0.5) block(T.a + 9, o);
}

/** All of a tunnel's ceiling lamps as one mesh. They count as the street's, but are lit by day, too. */
function lamps(site: Site, T: Tunnel): Mesh {
  const boxes: BoxGeometry[] = [];
  for (let s = 3; s < T.L; s += 6) {
    const { x, z, f } = tunAt(T, s);
    boxes.push(new BoxGeometry(0.25, 0.06, 1.2).rotateY(f).translate(x, HEIGHT - 0.05, z));
  }
  const mesh = new Mesh(mergeGeometries(boxes), new MeshBasicMaterial({ color: '#f2c27a' }));
  mesh.matrixAutoUpdate = false;
  mesh.userData.noCollide = mesh.userData.alwaysLit = true;
  site.streetBulbs.push(mesh);
  return mesh;
}
