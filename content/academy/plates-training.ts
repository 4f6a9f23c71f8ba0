// Plates of the training techniques. What they show was done to these plants by the game's own rules.
import type { Plant } from '../../src/core/plant';
import { defoliate, fim, layout, lollipop, lst, topping } from '../../src/core/plant/training';
import { grow } from '../../src/core/plant.fixture';
import { vec } from '../../src/core/rng';
import { blade, drawPlant } from './plant';
import { INK, type Pen, type Plate } from './plate';
import { closeUp, net, ring, type Stand, stand, tipOf, topped, young } from './staging';
import { arrow, clock, dashes, drop, line, measure, scissors, string } from './things';

/**
 * Age in days at which the LST plates bend their plant. The plates that show it unbent use the
 * same constant, so both sides stay one plant at one age: the comparison plate sets young(48)
 * against a plant bent on day 30 and grown 18 days more.
 */
const BENT = 30;
/** Where a bent plant has room to the side. */
const LEANING = { x: 385, y: 300, scale: 740 };
/** Height of the net above the soil, m. */
const NET = 0.3;

/** The same seed twice, with and without the work, side by side at one scale. */
function beforeAfter(patch: string, before: () => Plant, after: () => Plant, draw = stand): Plate {
  // The plants come in as functions and are built inside draw, so making the tables at the end of
  // the module grows nothing. A plate pays for its simulation when it is drawn, and again on each
  // redraw.
  return {
    patch,
    width: 820,
    draw(pen) {
      const [a, b] = [before(), after()];
      // One scale for both halves, taken from the taller plant, so a difference in height on the
      // sheet is a real one. With tops of 0.80 and 0.60 m it is 255 / 0.85 = 300 pixels to the
      // metre, and the lower plant is not blown up to match. The added 0.05 m also keeps the
      // divisor above zero for a plant with no height.
      const scale = 255 / (Math.max(a.top, b.top) + 0.05);
      // The left side goes through stand whatever was passed as draw. That is how the net of the
      // SCROG comparison appears over the right-hand plant and not over the untouched one.
      stand(pen, a, { x: 200, scale });
      draw(pen, b, { x: 605, scale });
      arrow(pen, [
        [345, 190],
        [395, 160],
        [445, 190],
      ]);
    },
  };
}

/**
 * The training calls change the plant they are given and their results are not used, so the order
 * of the lines is the order of the plant's life. Called without an argument it shows the plant on
 * the day of bending, with zero days grown afterwards.
 */
function bent(after = 0): Plant {
  const plant = young(BENT);
  lst(plant);
  layout(plant);
  return grow(plant, after);
}

/**
 * The cut falls on day 34, so the plant is 34 + after days old when drawn. The comparison plate
 * relies on this: pinched(20) is 54 days old, the same as the young(54) beside it.
 */
function pinched(after: number): Plant {
  const plant = young(34);
  fim(plant);
  return grow(plant, after);
}

/**
 * Topped on day 30, then grown under the net for the given days. netted(45) is therefore 75 days
 * old and stands fairly beside young(75); change the 30 here and that plate's number has to
 * follow.
 */
function netted(days: number): Plant {
  const plant = young(30);
  topping(plant);
  // The same height as NET, written out a second time. The growth rules bend shoots at this value
  // while underNet draws the mesh at NET, so the two have to change together or the shoots will
  // spread at a height where no net is drawn.
  return grow(plant, days, { scrog: 0.3 });
}

/**
 * Starts from a topped plant, not a plain one: cut on day 32, grown 24 days, then stripped at day
 * 56. With after left at 0 the leaves have just come off and nothing has grown back.
 */
function thinned(after = 0): Plant {
  const plant = topped(24);
  defoliate(plant);
  return grow(plant, after);
}

/** What has grown through the net lies over it. */
function underNet(pen: Pen, plant: Plant, more: Stand = {}) {
  // The caller's values are spread last and win over these defaults. The comparison plate passes x
  // and scale and still keeps the yaw and the soil line from here.
  const view = { x: 320, y: 316, scale: 470, yaw: 0.22, ...more };
  // The plant is drawn in two slices with the net between them, because later strokes cover
  // earlier ones. This first pass takes the pot and whatever lies from below the soil up to the
  // net. Since heights comes after the spread, a caller cannot upset the split.
  const see = stand(pen, plant, { ...view, heights: [-1, NET] });
  // Half a width of 0.4 m makes a net 0.8 m across, or 376 pixels at the default scale before the
  // view turns it.
  net(pen, see, NET, 0.4);
  // The upper slice goes straight to drawPlant. A second call to stand would paint the pot again,
  // over the lower stem and the net.
  drawPlant(pen, plant, { ...view, heights: [NET, 9] });
  return see;
}

/**
 * Keys ending in a number follow the steps of the matching article in the texts, here five of
 * each. The last key holds the comparison of before and after.
 */
const LST: Record<string, Plate> = {
  'lst-1': {
    patch: INK.sage,
    draw(pen) {
      const plant = young(BENT);
      const see = stand(pen, plant);
      // Takes nodes 1, 2 and 3 of the main stem and leaves out index 0, so three rings show the
      // three nodes the article asks for. see turns a position in metres into a spot on the sheet.
      for (const n of plant.branches[0].nodes.slice(1, 4)) ring(pen, see(n.pos), 11);
    },
  },
  'lst-2': {
    patch: INK.sky,
    draw(pen) {
      stand(pen, young(BENT), { x: 350 });
      drop(pen, 150, 130, 44);
      drop(pen, 205, 215, 26);
    },
  },
  'lst-3': {
    patch: INK.sand,
    draw(pen) {
      const plant = bent();
      // The unbent plant goes pale behind the bent one, at the same age and in the same view, so
      // the gap between them is the work of the bending alone. LEANING brings its own scale, which
      // stand uses instead of fitting the taller of the two.
      const see = stand(pen, plant, { ...LEANING, was: young(BENT) });
      const [x, y] = see(tipOf(plant));
      // Starts a little left of the pot's centre, at x 355, and ends 42 pixels above the tip. The
      // end follows the plant if the growth rules move it; the height of the start is fixed.
      arrow(pen, [
        [LEANING.x - 30, 66],
        [x + 10, 50],
        [x - 6, y - 42],
      ]);
    },
  },
  'lst-4': {
    patch: INK.rose,
    draw(pen) {
      const plant = bent(2);
      const see = stand(pen, plant, LEANING);
      // The string is tied to the last node but one, so the growing tip stays free above it. A
      // stem with fewer than two nodes falls back to vec() instead of failing.
      const [x, y] = see(plant.branches[0].nodes.at(-2)?.pos ?? vec());
      // The far end lies at soil level, 96 pixels left of the plant's centre, which puts it at x
      // 289. Both numbers come from LEANING, so the string moves with the pot.
      string(pen, [x, y], [LEANING.x - 96, LEANING.y]);
    },
  },
  'lst-5': { patch: INK.sage, draw: (pen) => void stand(pen, bent(16), { ...LEANING, scale: 560 }) },
  'lst-przed-po': beforeAfter(
    INK.sage,
    () => young(BENT + 18),
    () => bent(18),
  ),
};

/**
 * Each plant here is cut on day 32, the default of topped. The first two plates show young(32),
 * the very day of the cut, and the comparison uses topped(22), 32 + 22 = 54 days, against
 * young(54).
 */
const TOPPING: Record<string, Plate> = {
  'topping-1': {
    patch: INK.sky,
    draw(pen) {
      const plant = young(32);
      const see = stand(pen, plant);
      // Indexes 1 to 5, five rings for the five nodes the article wants before a cut. Index 0 is
      // passed over, as in the LST plate.
      for (const n of plant.branches[0].nodes.slice(1, 6)) ring(pen, see(n.pos), 11);
    },
  },
  'topping-2': {
    patch: INK.rose,
    draw(pen) {
      const plant = young(32);
      // closeUp lifts its clipping before it returns, so the dashes and the scissors drawn next
      // may run past the frame that cuts the plant.
      const see = closeUp(pen, plant, 1150);
      const [x, y] = see(plant.branches[0].nodes.at(-2)?.pos ?? vec());
      // The cut is marked 8 pixels above the last node but one, since y grows downwards on the
      // sheet. That keeps the node itself, with the buds that are to take over, below the line.
      dashes(pen, [x - 62, y - 8], [x + 46, y - 8]);
      scissors(pen, x + 62, y - 10, 0.12, 130);
    },
  },
  'topping-3': {
    patch: INK.sage,
    draw(pen) {
      const plant = topped(6);
      const see = closeUp(pen, plant, 1050);
      // Read after topping and six days of growth, so this is where branch 0 ends at that moment,
      // not where the tip was before the cut.
      const cut = plant.branches[0].nodes.at(-1)?.pos ?? vec();
      ring(pen, see(cut), 42);
    },
  },
  'topping-4': { patch: INK.sand, draw: (pen) => void stand(pen, topped(20)) },
  'topping-przed-po': beforeAfter(
    INK.sky,
    () => young(54),
    () => topped(22),
  ),
};

/** The youngest tip, large, with the part that goes marked. */
function tip(pen: Pen, pinchedOff: boolean) {
  // The stem is drawn twice along one path: 25 pixels of outline colour, then 20 of green on top.
  // What remains visible of the first is an outline of 2.5 pixels on either side, so the two calls
  // cannot be swapped.
  line(
    pen,
    [
      [320, 372],
      [320, 236],
    ],
    INK.line,
    25,
  );
  line(
    pen,
    [
      [320, 372],
      [320, 236],
    ],
    INK.young,
    20,
  );
  // Moves the origin to the foot of the leaf before turning and scaling, so x and y stay plain
  // sheet coordinates and the leaf swings about its foot. save and restore keep one leaf's
  // transform from piling onto the next.
  const leaf = (x: number, y: number, turn: number, size: number, colour: string) => {
    pen.save();
    pen.translate(x, y);
    pen.rotate(turn);
    pen.scale(size, size);
    pen.fillStyle = colour;
    pen.fill(blade(5));
    pen.strokeStyle = INK.line;
    // The pen is scaled along with the leaf, so the width is divided by the same factor. At size
    // 190 it is 2 / 190, drawn 190 times larger: 2 pixels, the same outline as on a leaf of size
    // 112.
    pen.lineWidth = 2 / size;
    pen.stroke(blade(5));
    pen.restore();
  };
  // The two large leaves are drawn before any clipping is set, so they stay whole in both versions
  // of the picture. Only what comes after them can be cut.
  leaf(312, 290, -1.15, 190, INK.deep);
  leaf(328, 290, 1.15, 190, INK.deep);
  pen.save();
  // Clipping is what does the pinching: the same four young leaves are drawn either way, but here
  // nothing above y 186 reaches the sheet. The save just before and the restore at the end run in
  // both cases, so the clip does not leak into later drawing.
  if (pinchedOff) {
    pen.beginPath();
    // The top edge, 186, is also the height of the dashed line in the second FIM plate. Move one
    // and the other must follow, or the stump will not end where the cut was drawn.
    pen.rect(0, 186, 640, 214);
    pen.clip();
  }
  leaf(314, 246, -0.5, 128, INK.leaf);
  leaf(326, 246, 0.5, 128, INK.leaf);
  leaf(320, 236, -0.16, 140, INK.young);
  leaf(321, 240, 0.2, 112, '#b4c66e');
  pen.restore();
}

/**
 * The second and third plates are one drawing in two states: tip whole with the cut marked, then
 * tip with everything above the mark gone. The others show simulated plants, cut on day 34 where
 * they are cut at all.
 */
const FIM: Record<string, Plate> = {
  'fim-1': {
    patch: INK.sand,
    draw(pen) {
      const plant = young(34);
      const see = closeUp(pen, plant, 900);
      ring(pen, see(tipOf(plant)), 46);
    },
  },
  'fim-2': {
    patch: INK.sky,
    draw(pen) {
      tip(pen, false);
      dashes(pen, [205, 186], [435, 186]);
      scissors(pen, 452, 184, 0.05, 130);
    },
  },
  'fim-3': { patch: INK.rose, draw: (pen) => tip(pen, true) },
  'fim-4': { patch: INK.sage, draw: (pen) => void stand(pen, pinched(18)) },
  'fim-przed-po': beforeAfter(
    INK.sand,
    () => young(54),
    () => pinched(20),
  ),
};

/**
 * The scissors plate for topping is the one drawn without a net. The rest go through underNet, the
 * comparison by handing it to beforeAfter in place of stand.
 */
const SCROG: Record<string, Plate> = {
  'scrog-1': {
    patch: INK.sand,
    draw(pen) {
      underNet(pen, young(26));
      // Fixed sheet coordinates, not taken from see. The 316 is the default soil line of underNet,
      // so a change to its y, scale or yaw means setting this measure again.
      measure(pen, 572, 316, 189);
    },
  },
  'scrog-2': {
    patch: INK.rose,
    draw(pen) {
      const plant = young(31);
      const see = stand(pen, plant);
      const [x, y] = see(plant.branches[0].nodes.at(-2)?.pos ?? vec());
      scissors(pen, x + 26, y - 6, 0.1, 105);
    },
  },
  'scrog-3': {
    patch: INK.sage,
    draw(pen) {
      underNet(pen, netted(34));
      // This arrow and the next mirror each other about x 320, where the plant stands: 360 pairs
      // with 280, 450 with 190 and 505 with 135. Together they show the shoots spreading to both
      // sides.
      arrow(pen, [
        [360, 90],
        [450, 80],
        [505, 140],
      ]);
      arrow(pen, [
        [280, 90],
        [190, 80],
        [135, 140],
      ]);
    },
  },
  'scrog-4': {
    patch: INK.sky,
    draw(pen) {
      underNet(pen, netted(45));
      clock(pen, 110, 100, 58, 12);
    },
  },
  'scrog-5': {
    patch: INK.rose,
    draw(pen) {
      const plant = netted(45);
      // lollipop works on the plant in place, so it has to come before the last two days of
      // growth. The plant on this plate is 30 + 45 + 2 = 77 days old.
      lollipop(plant);
      underNet(pen, grow(plant, 2));
      scissors(pen, 395, 268, 0.2, 100);
    },
  },
  'scrog-przed-po': beforeAfter(
    INK.rose,
    () => young(75),
    () => netted(45),
    underNet,
  ),
};

const LEAVES: Record<string, Plate> = {
  'defoliacja-1': { patch: INK.sage, draw: (pen) => void stand(pen, young(52)) },
  'defoliacja-2': {
    patch: INK.rose,
    draw(pen) {
      const plant = young(52);
      const see = stand(pen, plant, { x: 280 });
      // Index 8 is the ninth node of the main stem, read without a fallback, unlike the at(-2)
      // lookups elsewhere. The plant has to be old enough to have nine nodes; with fewer, reading
      // pos would throw and the plate would not draw.
      const [x, y] = see(plant.branches[0].nodes[8].pos);
      scissors(pen, x + 70, y + 8, 0.1, 110);
    },
  },
  'defoliacja-3': { patch: INK.sand, draw: (pen) => void stand(pen, thinned()) },
  'defoliacja-4': {
    patch: INK.sky,
    draw(pen) {
      const plant = young(40);
      // Flowering is started first, then come 21 days at a photoperiod of 12, then the leaves are
      // taken. The result of grow is dropped because it ages this same plant. The article names
      // the same day 21 of flowering for its second round.
      plant.startFlower();
      grow(plant, 21, { photo: 12 });
      defoliate(plant);
      stand(pen, plant, { x: 420, y: 326 });
      clock(pen, 165, 165, 80, 12);
    },
  },
  'defoliacja-przed-po': beforeAfter(INK.sand, () => young(52), thinned),
};

/**
 * The tables merge into one flat map, where a repeated key would silently replace the earlier
 * plate; the prefix of each technique keeps them apart. Typed as records of plain strings, they
 * let a misspelt key through the compiler, so check new keys against the article they belong to.
 */
export const trainingPlates = { ...LST, ...TOPPING, ...FIM, ...SCROG, ...LEAVES };
