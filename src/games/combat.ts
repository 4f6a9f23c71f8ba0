// The player's weapons: a bat, a stun gun and a taser. Drawing them, striking, loading, and what is seen of it. What a
// blow does to people stands in combat/hurt.ts.
import { type Camera, type Group, Matrix4, Quaternion, type Scene, Vector3 } from 'three';
import { between } from '../core/chance';
import type { HandsApi } from '../player/hands';
import { createBar, FIST } from './combat/bar';
import { createElectric, type Shots } from './combat/electric';
import { GRIPS, MOVES } from './combat/grips';
import { createHurt } from './combat/hurt';
import { batMesh, stunMesh, taserMesh } from './combat/models';
import { SND } from './combat/sounds';
import type { HurtContext } from './combat/state';
import { findTarget } from './combat/target';
import { attach, exits, letGo, type TaserWire } from './combat/wire';

export interface CombatContext extends HurtContext {
  scene: Scene;
  camera: Camera;
  hands: HandsApi;
  toast?(markup: string, ok?: boolean): void;
  /** May the player hold a weapon now? */
  canUse(): boolean;
}

export interface Weapon {
  name: string;
  emo: string;
  /** Metres. */
  range: number;
  /** Seconds until the next strike. */
  cd: number;
  /** Code of the key that draws it. */
  key: string;
  /** What it does, as its card says. */
  use: string;
  mesh: Group;
  /** Its place in the hand's frame. A fist just fits on the guns' grips, so these stay in its middle. */
  offP: Vector3;
  offQ: Quaternion;
  /** 1 loaded, 0 spent. */
  ammo?: number;
}

/** The grip along the hand's x axis, the front along the fingers. */
const IN_HAND = new Quaternion().setFromRotationMatrix(
  new Matrix4().makeBasis(new Vector3(0, 0, -1), new Vector3(1, 0, 0), new Vector3(0, -1, 0)),
);

export type CombatApi = ReturnType<typeof createCombat>;

export function createCombat(ctx: CombatContext) {
  const { scene, camera, hands, toast, canUse, player, OFF } = ctx;
  const stunGun = stunMesh();
  const gun = taserMesh();
  const taser: Weapon & { ammo: number } = {
    name: 'Taser (strzelający)',
    emo: '🔫',
    range: 7.5,
    cd: 0.5,
    key: 'Digit9',
    use: 'strzał (zasięg ~7 m), <b>R</b> nowy kartridż',
    mesh: gun,
    offP: new Vector3(),
    offQ: IN_HAND,
    ammo: 1,
  };
  const W: Record<string, Weapon> = {
    kij: {
      name: 'Kij baseballowy',
      emo: '🏏',
      range: 2,
      cd: 0.75,
      key: 'Digit7',
      use: 'zamach',
      mesh: batMesh(),
      offP: new Vector3(-0.13, -0.005, 0),
      offQ: IN_HAND,
    },
    paralizator: {
      name: 'Paralizator',
      emo: '⚡',
      range: 1.35,
      cd: 0.9,
      key: 'Digit8',
      use: 'porażenie z bliska',
      mesh: stunGun,
      offP: new Vector3(),
      offQ: IN_HAND,
    },
    taser,
  };
  Object.assign(hands.POSE, GRIPS);
  Object.assign(hands.ACTS, MOVES);
  // Their shaders compile with those of the hands, and not when the first weapon is drawn.
  for (const { mesh } of Object.values(W)) {
    mesh.visible = false;
    hands.scene.add(mesh);
  }

  const shots: Shots = { weapon: null, zapT: 0, wire: null };
  let cooldown = 0;
  const { hurtPed, tick, post, hurtList } = createHurt(ctx, (p) => letGo(shots.wire, p));
  const updateElectric = createElectric({ scene, hands, hurtList, stunGun, taser: gun, shots });
  const slots = Object.entries(W).map(([id, { name, emo, key }]) => ({ id, name, emo, key }));
  const refreshBar = createBar({ slots, draw, attack: fire });
  const refresh = () => refreshBar(shots.weapon, taser.ammo);

  function holster() {
    shots.weapon = null;
    hands.setHeld(null);
    refresh();
  }

  /** Puts the weapon away when it is drawn already, or when there is no id. */
  function draw(id?: string | null) {
    if (!id || id === shots.weapon) {
      holster();
      return;
    }
    if (!Object.hasOwn(W, id) || !canUse()) return;
    const { name, emo, use, mesh, offP, offQ } = W[id];
    shots.weapon = id;
    mesh.visible = true;
    hands.setHeld(mesh, { pose: id, offP, offQ });
    SND.click();
    refresh();
    toast?.(byHand(`${emo} ${name}: <b>LPM</b> ${use}. Ten sam klawisz chowa.`));
  }

  const target = (range: number) => {
    const D = ctx.D();
    return D && findTarget(D, OFF, camera, range);
  };

  function attack() {
    const { weapon } = shots;
    if (!weapon || cooldown > 0 || hands.busy || !canUse()) return;
    cooldown = W[weapon].cd;
    strikes[weapon]();
  }

  const strikes: Record<string, () => void> = {
    kij() {
      SND.swing();
      hands.play('batSwing', () => {
        const hit = target(W.kij.range);
        if (!hit) return;
        SND.hit(0);
        const view = camera.getWorldDirection(new Vector3());
        // Along the swing, which goes to the left.
        const dir = new Vector3(view.z, 0, -view.x).multiplyScalar(0.6);
        dir.add(view.setY(0).normalize()).normalize();
        hurtPed(hit.p, { kind: 'bat', dir, from: player.pos, head: hit.high > 0.75 });
      });
    },

    paralizator() {
      shots.zapT = 0.55;
      SND.zap(0.55);
      hands.play('zap', () => {
        const hit = target(W.paralizator.range);
        if (hit) hurtPed(hit.p, { kind: 'stun', from: player.pos, dur: 4.5 });
      });
    },

    taser() {
      if (!taser.ammo) {
        SND.click();
        toast?.('Kartridż zużyty: <b>R</b> zakłada nowy.', false);
        return;
      }
      taser.ammo = 0;
      refresh();
      SND.pop();
      hands.play('shoot');
      const from = exits(hands, gun.userData.tips);
      const hit = target(taser.range);
      shots.wire = hit ? wireTo(hit.point) : wireToGround(from);
      shots.wire.from = from;
      if (!hit) return;
      attach(shots.wire, hit.p);
      hurtPed(hit.p, { kind: 'stun', from: player.pos, dur: 5 });
      SND.zap(1.6, hit.t);
    },
  };

  function wireToGround(from: [Vector3, Vector3] | null): TaserWire {
    const start = from?.[0] ?? camera.getWorldPosition(new Vector3());
    const hitA = camera.getWorldDirection(new Vector3()).multiplyScalar(7).add(start);
    hitA.y = (ctx.D()?.groundL(hitA.x - OFF.x, hitA.z - OFF.z) ?? 0) + OFF.y + 0.02;
    return newWire(1.5, hitA, hitA.clone().setX(hitA.x + 0.15));
  }

  /** Loads a new cartridge; there is no end of them. */
  function reload() {
    if (shots.weapon !== 'taser' || taser.ammo || hands.busy) return;
    hands.play('reload', () => {
      taser.ammo = 1;
      SND.click();
      refresh();
    });
  }

  /** The bar's button: a touch screen has no R for an empty taser. */
  function fire() {
    if (shots.weapon === 'taser' && !taser.ammo) reload();
    else attack();
  }

  /** Every frame, also during a pause, after the hands have moved. */
  function update(dt: number) {
    cooldown = Math.max(0, cooldown - dt);
    if (shots.weapon && !canUse()) holster();
    updateElectric(dt);
    const HURT = ctx.D()?.HURT;
    if (HURT && HURT.tick !== tick) Object.assign(HURT, { tick, post });
  }

  refresh();
  return {
    update,
    draw,
    attack,
    reload,
    /** Another game begins: the weapon is put away, and the taser is as good as new. */
    disarm() {
      taser.ammo = 1;
      holster();
    },
    hurtPed,
    W,
    /** Whom the crosshair is on, within so many metres. */
    target,
    get weapon() {
      return shots.weapon;
    },
  };
}

/** On a touch screen the bar's red button does what the mouse and the keys do. */
const byHand = (markup: string) =>
  document.body.classList.contains('touch') ? markup.replace(/<b>\w+<\/b>/g, `<b>${FIST}</b>`) : markup;

const newWire = (dur: number, hitA: Vector3, hitB: Vector3): TaserWire => ({
  p: null,
  t: 0,
  dur,
  from: null,
  hitA,
  hitB,
  local: [],
});

const wireTo = (point: Vector3) =>
  newWire(5.5, point, new Vector3(point.x + between(-0.08, 0.08), point.y + 0.18, point.z));
