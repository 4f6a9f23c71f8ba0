// Tools without a plug, and the propagator.
import { BoxGeometry, Group, PlaneGeometry, SphereGeometry, TorusGeometry } from 'three';
import { dot, soilTex } from '../plant/kit';
import { glassM } from './glass';
import { add, cv, M, own } from './kit';
import { merge } from './merge';
import { CARD, clearFilm, headerCard } from './packaging';
import { fit } from './print';
import { drum, lathe, roundBox } from './shapes';

/** A folded net in a bag with its header card. */
export function scrogNet(): Group {
  const group = new Group();
  const net = own({ map: foldedNet(), roughness: 0.85 });
  // Three folds of 7 mm lie 8 mm apart, each turned 0.01 radians more than the last, so their
  // edges show as separate layers.
  for (let i = 0; i < 3; i++) {
    add(group, roundBox(0.18, 0.176, 0.007, 0.003, 2), net, 0, 0.092, 0.008 * (i - 1), 0, 0, 0.01 * i);
  }
  const black = M('#17181a', 0.7);
  const metal = M('#b9bcc0', 0.3, 0.85);
  // The front fold ends at z = 0.0115 and the rubber rings begin at 0.012. Each hook is centred
  // 0.036 above its ring, the sum of both radii, so they meet at a height of 0.08. All of it stays
  // behind the film at 0.02.
  for (const x of [-0.045, 0.045]) {
    add(group, new TorusGeometry(0.03, 0.0025, 6, 24), black, x, 0.05, 0.0145);
    add(group, new TorusGeometry(0.006, 0.0012, 6, 14, 1.5 * Math.PI), metal, x, 0.086, 0.0155);
  }
  add(group, roundBox(0.21, 0.198, 0.04, 0.008, 3), clearFilm(0.16), 0, 0.099, 0, 0, 0, 0, false);
  const green = M(CARD, 0.7);
  const head = own({
    map: headerCard('scrogHead', 'SIATKA SCROG 120×120', 26, 'elastyczna · oczko 5 cm · 4 gumy z hakami', 50),
    roughness: 0.7,
  });
  // The card hangs 3 mm over the top of the bag, from 0.195 up, and is 2 mm wider and 4 mm deeper,
  // so the film does not show through it.
  add(group, new BoxGeometry(0.212, 0.045, 0.044), [green, green, green, green, head, green], 0, 0.2175);
  return merge(group);
}

function foldedNet() {
  return cv('net', 256, 256, (g, w, h) => {
    g.fillStyle = '#2a2d2a';
    g.fillRect(0, 0, w, h);
    g.fillStyle = 'rgba(255,255,255,.05)';
    // Lighter stripes, 26 px in every 52, suggest the folds.
    for (let x = 0; x < w; x += 52) g.fillRect(x, 0, 26, h);
    g.strokeStyle = '#f0efe8';
    g.lineWidth = 3;
    g.beginPath();
    // Each line leans a little, 6 px down the canvas and 4 px across, so the net looks slack. The
    // last starts at 247 and ends at 253, still on the canvas.
    for (let at = 13; at < w; at += 26) {
      g.moveTo(at, 0);
      g.lineTo(at + 6, h);
      g.moveTo(0, at);
      g.lineTo(w, at + 4);
    }
    g.stroke();
  });
}

/** Hooks for the rim of a pot, on a blister card that lies flat. */
export function lstHooks(): Group {
  const group = new Group();
  const green = M(CARD, 0.7);
  const print = own({ map: hooksCard(), roughness: 0.65 });
  // The third side of a box is its top, so the print looks up from a card that lies flat. The head
  // of the print points to the back, at -z.
  add(group, new BoxGeometry(0.1, 0.0015, 0.15), [green, green, print, green, green, green], 0, 0.00075);
  const black = M('#17181a', 0.5);
  for (let i = 0; i < 6; i++) {
    // Two rows of three: x is -0.03, 0 or 0.03, and z is 0.006 for the first three and 0.046 for
    // the rest. That keeps them on the front part of the card, clear of the text.
    const x = 0.03 * ((i % 3) - 1);
    const z = 0.026 + 0.04 * (Math.floor(i / 3) - 0.5);
    add(group, new TorusGeometry(0.008, 0.0016, 6, 20, 1.3 * Math.PI), black, x, 0.0035, z, -Math.PI / 2);
  }
  // The blister rests on the card's upper face at 0.0015.
  add(group, roundBox(0.08, 0.014, 0.09, 0.006, 3), clearFilm(0.2), 0, 0.0085, 0.026, 0, 0, 0, false);
  return merge(group);
}

function hooksCard() {
  // The canvas has the 2 : 3 shape of the card, so the letters are not stretched.
  return cv(
    'hooks',
    160,
    240,
    (g, w, h) => {
      g.fillStyle = CARD;
      g.fillRect(0, 0, w, h);
      g.textAlign = 'center';
      g.fillStyle = '#f2efe6';
      fit(g, 'HACZYKI LST', w / 2, 26, 140, 20, 900);
      fit(g, 'na krawędź doniczki · ×12', w / 2, 48, 148, 12, 500);
      g.fillStyle = '#000';
      dot(g, w / 2, 7, 5);
    },
    2,
  );
}

/** A folding jeweller's loupe, lying open. */
export function loupe(): Group {
  const group = new Group();
  const chrome = M('#c9cdd1', 0.18, 0.95);
  add(group, roundBox(0.03, 0.009, 0.042, 0.0035), M('#17181a', 0.35), 0, 0.0045, -0.018);
  // The profile turns inwards at both ends, giving each rim a short lip, but the bore between
  // heights 0.002 and 0.012 has no wall. The dark lens near the bottom hides that from above.
  const barrel = lathe(
    [
      [0.0085, 0.002],
      [0.0085, 0],
      [0.012, 0],
      [0.0105, 0.015],
      [0.0085, 0.015],
      [0.0085, 0.012],
    ],
    36,
    0.0006,
  );
  add(group, barrel, chrome, 0, 0, 0.018);
  // The lower lens is dark, as one looks into the barrel; the upper one bulges and mirrors the room.
  add(group, drum(0.0088, 0.0088, 0.002, 0, 24), M('#0d1620', 0.08, 0.4), 0, 0.004, 0.018);
  // Only the cap of a sphere, up to 0.45 radians from its pole. Its rim is 0.02 × sin 0.45 ≈
  // 0.0087 wide, just over the bore of 0.0085. With the centre 6.5 mm below the ground, the rim
  // lies at 0.0115 and the crown at 0.0135, under the barrel's edge at 0.015.
  const lens = new SphereGeometry(0.02, 24, 6, 0, 2 * Math.PI, 0, 0.45);
  add(group, lens, glassM('#a9c4e0', 0.25), 0, -0.0065, 0.018, 0, 0, 0, false);
  // The hinge pin is turned to lie along x. It is 4 mm longer than the case is wide and shows 2 mm
  // at either side.
  add(group, drum(0.003, 0.003, 0.034, 0.0006, 12), chrome, 0, 0.0045, 0.002, 0, 0, Math.PI / 2);
  return merge(group);
}

/** The pen that measures EC and pH, lying with its electrode to the front. */
export function meter(): Group {
  const group = new Group();
  const top = 0.02;
  add(group, roundBox(0.036, top, 0.16, 0.008), M('#e9ece8', 0.4), 0, top / 2, -0.02);
  const lcd = meterScreen();
  // The same canvas colours the screen and its glow, so bright ground shines more than dark
  // digits. The white emissive is needed, as the map is multiplied by it and black would put the
  // glow out.
  const screen = own({
    map: lcd,
    emissive: '#fff',
    emissiveMap: lcd,
    emissiveIntensity: 0.15,
    roughness: 0.2,
  });
  add(group, new PlaneGeometry(0.024, 0.03), screen, 0, top + 0.0004, -0.065, -Math.PI / 2, 0, 0, false);
  for (const z of [-0.03, -0.012])
    add(group, drum(0.006, 0.006, 0.003, 0.001, 18), M('#2f78b0', 0.45), 0, top + 0.0008, z);
  // The electrode starts 2 mm inside the body, which ends at z = 0.06, and stops at 0.088. The
  // clear cap below covers it from 0.06 to 0.11 and is raised by its own radius, so it lies on the
  // ground.
  add(group, drum(0.004, 0.004, 0.03, 0.001, 14), M('#b9bcc0', 0.3, 0.85), 0, top / 2, 0.073, Math.PI / 2);
  add(group, drum(0.013, 0.013, 0.05, 0.003, 24), clearFilm(0.3), 0, 0.013, 0.085, Math.PI / 2, 0, 0, false);
  return merge(group);
}

function meterScreen() {
  return cv('lcd', 128, 160, (g, w, h) => {
    g.fillStyle = '#b6c6a8';
    g.fillRect(0, 0, w, h);
    g.fillStyle = '#1b2414';
    g.textAlign = 'center';
    g.font = 'bold 54px monospace';
    g.fillText('6.3', w / 2, 60);
    // Measured in monospace as well, since the width found by fit holds only for the font it draws
    // with.
    fit(g, 'pH  1.4 EC', w / 2, 120, 118, 26, 'bold', 'monospace');
  });
}

/** A propagator with six plugs of soil under its lid. */
export function incubator(): Group {
  const group = new Group();
  add(group, roundBox(0.38, 0.06, 0.24, 0.012), M('#1c1d1f', 0.55), 0, 0.03);
  const soil = own({ map: soilTex(), color: '#c9a585', roughness: 1 });
  for (const x of [-0.12, 0, 0.12]) {
    for (const z of [-0.05, 0.05]) {
      // The tray is a solid block 0.06 high, so the plugs are sunk 5 mm into its top and show the
      // upper 3 cm.
      add(group, roundBox(0.05, 0.035, 0.05, 0.008, 3), soil, x, 0.0725, z);
    }
  }
  // The lid stands on the tray's edge at 0.06 and ends at 0.21, well above the plugs at 0.09.
  add(group, roundBox(0.375, 0.15, 0.235, 0.03), clearFilm(0.22), 0, 0.135, 0, 0, 0, 0, false);
  // Each vent is sunk half a millimetre into the lid, and its grip as much into the vent, so no
  // faces share a plane.
  for (const x of [-0.09, 0.09]) {
    add(group, drum(0.022, 0.022, 0.006, 0.0015, 24), M('#2b2d30', 0.5), x, 0.2125);
    add(group, roundBox(0.03, 0.005, 0.008, 0.002, 2), M('#8f9398', 0.5), x, 0.2175, 0, 0, 0.4);
  }
  return merge(group);
}
