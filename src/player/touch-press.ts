// How the touch controls take a press.

/** Kept from clicking when it lifts. */
let taken = -1;

/** The press belongs to a control: nothing else hears of it, and its lift clicks nothing. */
export function takePress(e: PointerEvent) {
  e.preventDefault();
  e.stopPropagation();
  noClick(e);
}

/**
 * What the press does may open a screen, and the lift must not click into that. Browsers that are late with a touch
 * click all the same, and others don't say which finger clicked, so both ways are barred. The element itself listens:
 * it may be gone from the page when the finger lifts.
 */
function noClick(e: PointerEvent) {
  taken = e.pointerId;
  e.target?.addEventListener('touchend', preventClick, { once: true });
}

export function preventClick(e: Event) {
  if (e.cancelable) e.preventDefault();
}

if (typeof window !== 'undefined') {
  addEventListener(
    'pointerdown',
    () => {
      taken = -1;
    },
    true,
  );
  addEventListener(
    'click',
    (e) => {
      if (!(e instanceof PointerEvent) || taken < 0 || e.pointerId !== taken) return;
      e.preventDefault();
      e.stopPropagation();
    },
    true,
  );
}

/** Calls back once when this finger leaves the screen, wherever that is. */
export function onLift({ pointerId }: PointerEvent, lifted: () => void) {
  const end = (e: PointerEvent) => {
    if (e.pointerId !== pointerId) return;
    removeEventListener('pointerup', end, true);
    removeEventListener('pointercancel', end, true);
    lifted();
  };
  addEventListener('pointerup', end, true);
  addEventListener('pointercancel', end, true);
}
