// The workers who are in the world, with what is written over their heads.
import type { WorkerRecord } from '../../core/sections';
import type { PedRecord } from '../../district/types';
import type { StaffContext } from '../staff';
import { figureOf } from './figure';
import { createLabels } from './labels';
import { ROLES } from './roles';
import type { FloorPoint, WorkerBody } from './worker';

/** Seconds that a saying stays. */
const SAYING = 3.5;

export type Say = (body: WorkerBody, text: string, sec?: number) => void;
export type Bodies = ReturnType<typeof createBodies>;

type Figure = Pick<WorkerBody, 'figure' | 'lab'>;

export function createBodies({ scene, stuff, getD }: StaffContext) {
  const workers = new Map<number, WorkerBody>();
  const labels = createLabels();
  /** Figures of those who went home, by their looks: they come back every morning. */
  const atHome = new Map<number, Figure[]>();

  /** Nothing without a city: it makes the figures. */
  function spawn(rec: WorkerRecord, at: FloorPoint): WorkerBody | null {
    const D = getD();
    if (!D) return null;
    const looks = figureOf(rec);
    const { figure, lab } = atHome.get(looks)?.pop() ?? newFigure(D.makeNPC(looks));
    const { o, anim } = figure;
    o.position.set(at.x, D.groundY(at.x, at.z), at.z);
    o.rotation.y = 0;
    o.visible = true;
    scene.add(o, lab);
    const body: WorkerBody = {
      rec,
      o,
      anim,
      figure,
      looks,
      lab,
      labTxt: '',
      sayT: 0,
      path: [],
      steps: [],
      cur: null,
      t: 0,
      face: 0,
      mv: 0,
      crowded: false,
      heldUp: 0,
      wait: 0,
      leaving: false,
      talk: false,
      fireArm: 0,
      acc: 0,
      skip: 0,
    };
    setLabel(body);
    workers.set(rec.id, body);
    return body;
  }

  function newFigure(figure: PedRecord): Figure {
    const lab = labels.make();
    // The walker's obstacles are found by looking through the scene.
    figure.o.userData.noCollide = lab.userData.noCollide = true;
    // Clips go on only with the game's time. Whoever loads a game that is paused must not find people who spread their arms.
    figure.anim?.play('Idle_Loop');
    figure.anim?.update(0);
    return { figure, lab };
  }

  /** Lets go of everything, the way home included: a carried jar is back where it was taken. */
  function abort(body: WorkerBody) {
    if (body.jar) {
      delete body.jar.staffHeld;
      body.jar = undefined;
      body.jarSeen?.removeFromParent();
      stuff.markDirty();
    }
    body.slot = undefined;
    body.steps = [];
    body.path = [];
    body.cur = null;
    body.leaving = false;
  }

  function remove(body: WorkerBody) {
    body.talk = false;
    abort(body);
    const { rec, o, figure, looks, lab } = body;
    o.removeFromParent();
    lab.removeFromParent();
    workers.delete(rec.id);
    atHome.set(looks, [...(atHome.get(looks) ?? []), { figure, lab }]);
  }

  /** Without a text the worker's name. */
  function setLabel(body: WorkerBody, text = `${ROLES[body.rec.role].icon} ${body.rec.name}`) {
    if (text === body.labTxt) return;
    body.labTxt = text;
    labels.write(body.lab, text);
  }

  const say: Say = (body, text, sec = SAYING) => {
    body.sayT = sec;
    setLabel(body, text);
  };

  return { workers, spawn, abort, remove, setLabel, say };
}
