// The page's handle for tests and mods; nothing in the game reads it.
import { A } from '../core/actions';
import { advance, stepAll } from '../core/clock';
import { save } from '../core/save';
import { G } from '../core/state';
import { closeUI, focusSpot, openPlantUI, select, setCloseUp, setMode, setWalk } from './camera';
import { frame, frameFX } from './loop';
import { openModal, renderModal } from './modals';
import { movCols, statics } from './obstacles';
import { parts } from './parts';
import { start } from './start';
import { view } from './view';

/** Of what is made later it shows what is there when it is asked. */
export const makeHandle = () => ({
  ...parts,
  camera: parts.W.camera,
  movCols,
  statics,
  A,
  view,
  save,
  select,
  focusSpot,
  setMode,
  setWalk,
  setCloseUp,
  openModal,
  renderModal,
  openPlantUI,
  closeUI,
  advance,
  stepAll,
  start,
  frame,
  frameFX,
  get G() {
    return G;
  },
  get walk() {
    return view.walk;
  },
  get D() {
    return parts.D;
  },
  get sales() {
    return parts.sales;
  },
  get street() {
    return parts.street;
  },
  get staff() {
    return parts.staff;
  },
});
export type Valtrop = ReturnType<typeof makeHandle>;
declare global {
  var valtrop: Valtrop | undefined;
}
