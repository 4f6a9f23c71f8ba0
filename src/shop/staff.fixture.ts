// A shop with employees whose figures have no bodies: days pass as fast as a test likes.
import { Group, PerspectiveCamera, Vector3 } from 'three';
import { vi } from 'vitest';
import { staffCare } from '../core/actions';
import { LAYOUT } from '../core/layout';
import { book, esc } from '../core/ledger';
import { mulberry } from '../core/rng';
import type { StaffRole, WorkerRecord } from '../core/sections';
import { G } from '../core/state';
import { cal, hourNow } from '../core/time';
import type { GameMode, JarRecord, XYZ } from '../core/types';
import type { Anim } from '../district/figures/npcanim';
import { OFF } from '../district/frame';
import { groundY, inSala, onLada } from '../district/ground';
import { paper } from '../district/life.fixture';
import { createCoworkers } from '../district/people/coworkers';
import { somebody } from '../district/people.fixture';
import type { PedRecord } from '../district/types';
import { openShop } from './sales.fixture';
import { createStaff } from './staff';
import type { WorkerBody } from './staff/worker';

export const toWorld = (x: number, y: number, z: number): XYZ => [x + OFF.x, y, z + OFF.z];

const RACK: XYZ = [-4.6, 1, 2.3];

export function openStaffed({ mode = 'kariera' as GameMode, hour = 12 } = {}) {
  paper();
  Object.assign(document, { getElementById: () => null });
  const hall = { inSala, onLada, queueLen: () => 1, setMenu() {} };
  const shop = openShop({ mode, district: hall });
  const { scene, carry, toasts } = shop;
  G.staff = [];
  G.speed = 1;

  const peds: PedRecord[] = [];
  /** What the city answers. */
  const city = {
    world: { visible: true } as never,
    groundY,
    inSala,
    onLada,
    peds,
    coworkers: createCoworkers({
      ctx: { carry },
      camL: new Vector3(0, 0, -99),
      peds,
      colliders: [],
    } as never),
    makeNPC: vi.fn(() => {
      const anim = {
        name: '',
        play(name: string) {
          anim.name = name;
        },
        left: () => 1,
        update: vi.fn(),
        speed() {},
      };
      return somebody(0, 0, { anim: anim as unknown as Anim });
    }),
    waiting: vi.fn((): PedRecord | null => null),
    serveAuto: vi.fn((): PedRecord | null => null),
    tableServe: vi.fn(() => true),
  };
  const vend = {
    staffNeed: vi.fn((): ReturnType<typeof shop.furniture> | null => null),
    staffLoad: vi.fn((_m, _id, n: number) => n),
  };
  const shelf = new Group();
  shelf.position.set(-4.7, 0, 2.2);
  shelf.rotation.y = Math.PI / 2;
  const camera = new PerspectiveCamera();
  camera.position.set(...toWorld(0, 1.7, 5));
  camera.updateMatrixWorld();
  const flags = { city: true, fast: false };

  /** As the world's things do it: carried jars are not seen, the others stand where their record says. */
  function syncJars() {
    for (const m of carry.movables.values()) {
      if (m.type !== 'jar') continue;
      const jar: JarRecord = m.rec;
      if (jar.staffHeld) m.obj.removeFromParent();
      else scene.add(m.obj);
      m.obj.position.set(...(jar.at?.p ?? RACK));
    }
  }

  const staff = createStaff({
    G: () => G,
    scene,
    camera,
    W: { ...LAYOUT, shelf, SH: { w: 2.4, d: 0.45, levels: [] } },
    getD: () => (flags.city ? city : null),
    getSales: () => shop.sales,
    getVend: () => ({
      staffNeed() {
        const m = vend.staffNeed();
        return m && { m, id: 'redbud' };
      },
      staffLoad: vend.staffLoad,
      standOf: ({ obj }) => ({ p: obj.position.clone(), f: 0 }),
    }),
    stuff: { carry, markDirty: syncJars },
    toast: (markup) => toasts.push(markup),
    esc,
    book,
    hour: hourNow,
    cal,
    fast: () => flags.fast,
    care: staffCare,
    random: mulberry(5),
  });

  /** Sets the calendar. */
  function at(day: number, time: number) {
    G.clk = G.day = day + time / 24;
  }
  at(3, hour);

  function employ(role: StaffRole, more: Partial<WorkerRecord> = {}): WorkerRecord {
    const rec: WorkerRecord = {
      id: G.seq++,
      role,
      name: role,
      skill: 1,
      wage: 150,
      trait: 'szybki',
      model: 0,
      paidTo: Math.floor(cal()) - 1,
      ...more,
    };
    G.staff?.push(rec);
    return rec;
  }

  return {
    ...shop,
    staff,
    city,
    vend,
    camera,
    shelf,
    flags,
    at,
    employ,
    syncJars,

    /** Seconds go by, but no time of day. */
    run(seconds: number, until: () => boolean = () => false) {
      const dt = 0.05;
      for (let t = 0; t < seconds && !until(); t += dt) staff.tick(dt, dt);
    },
    bodyOf({ id }: WorkerRecord): WorkerBody {
      const body = staff.workers.get(id);
      if (!body) throw new Error('not at work');
      return body;
    },

    /** A jar in the storage. */
    stored(rec: Partial<JarRecord>) {
      return shop.jar({ id: 100 + G.inv.jars.length, ...rec }, RACK).rec;
    },

    /** A guest at a table by the window. */
    guest(more: Partial<PedRecord> = {}): PedRecord {
      const cust = { type: 'student', budget: 99, frac: 1, spent: 0, buys: 1 };
      const p = somebody(-1.4, 5.6, { cust, phase: 'chill', seat: 'a', sitW: 1, ...more });
      city.peds.push(p);
      return p;
    },

    /** Turns the player's eyes to a worker from two metres away. */
    lookAt({ o }: WorkerBody, from = 2) {
      camera.position.copy(o.position).add(new Vector3(0, 1.5, from));
      camera.lookAt(o.position.x, o.position.y + 1.2, o.position.z);
      camera.updateMatrixWorld();
    },
  };
}

export const game = () => G;
