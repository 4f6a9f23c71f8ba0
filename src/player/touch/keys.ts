// What a finger does reaches the game as the keys and the wheel that it stands for, so the game has one way in.

/** Half a key press: the game reads the physical code. */
export function sendKey(type: 'keydown' | 'keyup', code: string) {
  const key = /^(?:Key|Digit)(.)$/.exec(code)?.[1].toLowerCase() ?? code;
  document.body.dispatchEvent(new KeyboardEvent(type, { code, key, bubbles: true }));
}

export function tapKey(code: string) {
  sendKey('keydown', code);
  sendKey('keyup', code);
}

const STEP = 100;

/** One notch of the wheel over the picture; 1 is up. */
export function turnWheel(dir: 1 | -1) {
  const deltaY = -dir * STEP;
  document
    .getElementById('c')
    ?.dispatchEvent(new WheelEvent('wheel', { deltaY, bubbles: true, cancelable: true }));
}
