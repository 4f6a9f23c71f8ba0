// People who come towards each other pass; pushing alone would stop them, or send them back.
import type { PedRecord } from '../types';
import type { Solid } from '../ways/solid';

/** Whoever meets others head-on passes on the right: metres ahead and beside within which they begin to, and m/s. */
const PASS = { ahead: 1.9, beside: 0.55, aside: 1.1 };
/** Half a person. */
const BODY = 0.27;

/** Lets somebody who walks step aside for whom they would run into. To be called every frame. */
export function passBy(p: PedRecord, q: PedRecord, dt: number, { solidAt }: Solid) {
  const dx = q.o.position.x - p.o.position.x;
  const dz = q.o.position.z - p.o.position.z;
  if (p.face === undefined || p.convoGo || dx * dx + dz * dz > PASS.ahead ** 2) return;
  const sin = Math.sin(p.face);
  const cos = Math.cos(p.face);
  const ahead = dx * sin + dz * cos;
  const left = dx * cos - dz * sin;
  if (ahead < 0.1 || Math.abs(left) > PASS.beside) return;
  // Nobody overtakes those who are as fast.
  if (p.mv - q.mv * Math.cos((q.face ?? 0) - p.face) < 0.25) return;
  const aside = PASS.aside * (1 - ahead / PASS.ahead) * (1 - Math.abs(left) / PASS.beside) + 0.1;
  const to = (left > -0.08 ? -1 : 1) * aside * dt;
  const x = p.o.position.x + cos * to;
  const z = p.o.position.z - sin * to;
  // Bicycles and stairs leave little room.
  if (solidAt(x, z, BODY)) return;
  p.o.position.x = x;
  p.o.position.z = z;
}
