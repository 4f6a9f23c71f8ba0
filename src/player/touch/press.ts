// How the touch controls take a press.

/**
 * The press belongs to a control: nothing else hears of it, and its lift does not click into a screen that it has
 * opened. The element itself listens for the lift: it may be gone from the page by then.
 */
export function takePress(e: PointerEvent) {
  e.preventDefault();
  e.stopPropagation();
  e.target?.addEventListener('touchend', preventClick, { once: true });
}

/** For the end of a touch. After a drag there is no click to prevent. */
export function preventClick(e: Event) {
  if (e.cancelable) e.preventDefault();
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
