// The wheel in notches. A mouse sends one event for each, a trackpad or a finer wheel a stream of small ones.

/** Pixels of small events that are a notch. */
const NOTCH = 50;
/** The first of a stream counts at once. The next notch then waits for more than a finer wheel sends until it clicks. */
const CLICK = 120;
/** ms between two streams. A slow mouse's events are small on some systems, too, but farther apart than this. */
const REST = 100;

export function createNotch() {
  let time = Number.NEGATIVE_INFINITY;
  let turned: unknown = null;
  let px = 0;
  let enough = NOTCH;

  /** 1 for a notch towards the player, −1 for one away, 0 for less. `thing` is what the wheel turns now. */
  return (e: WheelEvent, thing: unknown): -1 | 0 | 1 => {
    // Asked for first, or Firefox makes pixels of a mouse's lines, and not always enough of them.
    const unit = e.deltaMode ? NOTCH : 1;
    // With Shift some systems turn the wheel sideways.
    const turn = unit * (e.deltaY || (e.shiftKey ? e.deltaX : 0));
    if (!turn) return 0;
    const begins = e.timeStamp - time > REST;
    time = e.timeStamp;
    if (thing !== turned || px * turn < 0) px = 0;
    turned = thing;
    px += turn;
    if (!begins && Math.abs(turn) < NOTCH && Math.abs(px) < enough) return 0;
    px = 0;
    enough = begins ? CLICK : NOTCH;
    return turn > 0 ? 1 : -1;
  };
}
