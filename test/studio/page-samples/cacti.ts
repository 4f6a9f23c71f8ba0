// The cacti's tab of the laptop, and the grafting game.
import { PerspectiveCamera, Scene } from 'three';
import { esc, toast } from '../../../src/core/ledger';
import { G, setG } from '../../../src/core/state';
import { newState } from '../../../src/core/state/newgame';
import { createCacti } from '../../../src/crops/cactus';
import { makeLaptop } from '../../../src/shell/laptop';
import { openModal } from '../../../src/shell/modals';
import { parts } from '../../../src/shell/parts';

function cacti() {
  setG(newState(false, 'ogrod'));
  const camera = new PerspectiveCamera();
  const made = createCacti({
    scene: new Scene(),
    camera,
    G: () => G,
    toast,
    esc,
    // Saving does nothing, spend() agrees to any sum and earn() drops it, so no action fails for
    // want of money.
    save() {},
    cal: () => 4,
    money: { spend: () => true, earn() {} },
    openUI() {},
  });
  made.update(0);
  // At the youngest plant.
  camera.position.set(4.2, 1.5, -2.63);
  camera.lookAt(4.76, 0.38, -2.63);
  camera.updateMatrixWorld();
  return made;
}

function open(t: string) {
  // The arcade, the cacti and the laptop are put into parts before the modal opens. The arcade
  // offers just one method here, hence the cast.
  parts.arcade = { finHtml: () => '' } as typeof parts.arcade;
  parts.cacti = cacti();
  parts.laptop = makeLaptop();
  parts.laptop.st.tab = 'cact';
  // Chooses the inner tab through the same action a click would send, before the shop modal is
  // opened.
  parts.cacti.ext.act?.({ act: 'lpCact', op: 'tab', t }, document.body);
  openModal('shop');
}

export const cactusSamples = {
  cacti: () => open('shop'),
  'cacti-mine': () => open('mine'),
  'cacti-collectors': () => open('coll'),
  // nearest() takes no argument; the camera pose set in cacti() puts a plant in reach. If none is
  // found or it has no action on KeyG, the optional calls end quietly and nothing opens.
  grafting: () => cacti().nearest()?.key?.KeyG(),
};
