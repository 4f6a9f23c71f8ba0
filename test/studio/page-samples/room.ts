/** A dim room with a lit tent, painted where the game draws its own: bright and dark behind the page's texts. */
export function paintRoom(canvas: HTMLCanvasElement) {
  const g = canvas.getContext('2d');
  if (!g) return;
  const { clientWidth: w, clientHeight: h } = canvas;
  // Setting the size clears a canvas, so this comes before any painting. The bitmap gets one pixel
  // for each CSS pixel of the laid-out element.
  canvas.width = w;
  canvas.height = h;
  // Position and radius are fractions of the canvas. The radius goes by the width alone, so the
  // glow stays round.
  const glow = (x: number, y: number, r: number, colour: string) => {
    const light = g.createRadialGradient(x * w, y * h, 0, x * w, y * h, r * w);
    light.addColorStop(0, colour);
    light.addColorStop(1, 'transparent');
    g.fillStyle = light;
    g.fillRect(0, 0, w, h);
  };
  const box = (x: number, y: number, bw: number, bh: number, colour: string) => {
    g.fillStyle = colour;
    g.fillRect(x * w, y * h, bw * w, bh * h);
  };
  box(0, 0, 1, 0.62, '#5d564c');
  box(0, 0.62, 1, 0.38, '#6e5a44');
  box(0.12, 0.14, 0.32, 0.56, '#1c1d1f');
  box(0.14, 0.17, 0.28, 0.5, '#d9d2c0');
  box(0.62, 0.3, 0.26, 0.34, '#7d5c3c');
  for (let i = 0; i < 60; i++) {
    // The remainders scatter the leaves the same way on every run: i = 1 gives 15 and 3, so 0.32
    // and 0.43. All centres stay inside the pale box.
    const x = 0.17 + ((i * 37) % 22) / 100;
    const y = 0.4 + ((i * 53) % 25) / 100;
    g.fillStyle = ['#4f7a35', '#6c9a45', '#3c6029'][i % 3];
    g.beginPath();
    // An end angle of 7 is past a full turn, so the ellipse closes.
    g.ellipse(x * w, y * h, 0.014 * w, 0.03 * h, i, 0, 7);
    g.fill();
  }
  glow(0.28, 0.2, 0.3, 'rgba(255, 226, 170, 0.55)');
  glow(0.8, 0.2, 0.5, 'rgba(255, 200, 140, 0.22)');
  glow(0.5, 1.3, 0.7, 'rgba(0, 0, 0, 0.6)');
}
