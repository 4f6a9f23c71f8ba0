// Fingers and sliders: a swipe that begins on a slider has set it before the browser knows that it scrolls the page.

const sliderOf = ({ target }: Event) =>
  target instanceof HTMLInputElement && target.type === 'range' ? target : null;

/** A slider whose touch becomes a scroll gets the value back that it had. */
export function keepFromScrolls(): void {
  const values = new WeakMap<HTMLInputElement, string>();
  const remember = (e: Event) => {
    const slider = sliderOf(e);
    if (slider) values.set(slider, slider.value);
  };
  const putBack = (e: Event) => {
    const slider = sliderOf(e);
    const value = slider && values.get(slider);
    if (!value || value === slider.value) return;
    slider.value = value;
    slider.dispatchEvent(new Event('input', { bubbles: true }));
  };
  document.addEventListener('pointerdown', remember, true);
  document.addEventListener('pointercancel', putBack, true);
}
