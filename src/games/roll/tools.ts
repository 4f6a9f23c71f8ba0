// The tray, the grinder and the meter on the rolling table.
import { clamp, TAU } from '../../core/rng';
import { GRINDER, type RollGame } from './hand';
import { apart, downwards, GOLD, GREEN, label, type Pen, slab } from './pen';
import { photos } from './photos';

export function tray(c: Pen) {
  slab(c, 20, 20, 960, 560, 34, downwards(c, 20, 580, [0, '#7a5332'], [1, '#3b2617']));
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgb(30 16 6 / 22%)';
  c.beginPath();
  for (let i = 0; i < 26; i++) {
    const y = 40 + 21 * i;
    const wave = 5 * Math.sin(1.7 * i);
    c.moveTo(40, y);
    c.bezierCurveTo(340, y + wave, 660, y - wave, 960, y + 0.4 * wave);
  }
  c.stroke();
  slab(c, 56, 56, 888, 488, 22, downwards(c, 56, 544, [0, '#2b2c2b'], [1, '#121211']));
  c.lineWidth = 2;
  c.strokeStyle = 'rgb(255 240 214 / 9%)';
  c.stroke();
}

/** The ring around it fills with what has been ground. */
export function grinder(c: Pen, { acc, ang }: RollGame) {
  const { x, y, need } = GRINDER;
  const k = clamp(acc / need, 0, 1);
  c.lineWidth = 10;
  c.strokeStyle = GREEN;
  c.beginPath();
  c.arc(x, y, 178, -TAU / 4, k * TAU - TAU / 4);
  c.stroke();
  apart(c, () => {
    c.translate(x, y);
    c.rotate(ang);
    const { ga, gb } = photos;
    if (!ga) {
      drawnGrinder(c);
      return;
    }
    // A shadow of the picture itself would be blurred anew in every frame.
    disc(c, 190, shadow(c));
    c.drawImage(ga, -165, -165, 330, 330);
    if (!gb || !k) return;
    c.globalAlpha = Math.min(1, 1.15 * k);
    c.drawImage(gb, -165, -165, 330, 330);
  });
  label(c, `Mielenie ${Math.round(100 * k)}%`, 525, 20);
}

/** Turned already, its middle at the origin. */
function drawnGrinder(c: Pen) {
  disc(c, 160, '#a9adb0');
  c.lineWidth = 3;
  c.strokeStyle = '#6d7276';
  c.beginPath();
  for (let i = 0; i < 60; i++) {
    const [sin, cos] = [Math.sin((i * TAU) / 60), Math.cos((i * TAU) / 60)];
    c.moveTo(148 * cos, 148 * sin);
    c.lineTo(160 * cos, 160 * sin);
  }
  c.stroke();
  disc(c, 118, '#6f8f3c');
  c.fillStyle = '#3f5a24';
  for (let i = 0; i < 7; i++)
    apart(c, () => {
      c.rotate((i - 3) * 0.42);
      c.beginPath();
      c.ellipse(0, -45, 11, 48 - 8 * Math.abs(i - 3), 0, 0, TAU);
      c.fill();
    });
}

function shadow(c: Pen) {
  const dark = c.createRadialGradient(0, 0, 150, 0, 0, 190);
  dark.addColorStop(0, 'rgb(0 0 0 / 65%)');
  dark.addColorStop(0.4, 'rgb(0 0 0 / 28%)');
  dark.addColorStop(1, 'rgb(0 0 0 / 0%)');
  return dark;
}

function disc(c: Pen, r: number, colour: Pen['fillStyle']) {
  c.beginPath();
  c.arc(0, 0, r, 0, TAU);
  c.fillStyle = colour;
  c.fill();
}

/** Value, and the middle and half the width of the green zone, along a bar from 0 to 1. */
export function meter(c: Pen, value: number, zone: number, half: number, text: string) {
  slab(c, 250, 455, 500, 34, 17, '#0c0b09');
  c.lineWidth = 1.5;
  c.strokeStyle = 'rgb(255 240 214 / 16%)';
  c.stroke();
  slab(c, 250 + 500 * (zone - half), 457, 1000 * half, 30, 12, GREEN);
  slab(c, 250 + 500 * value - 3, 448, 6, 48, 3, GOLD);
  label(c, text, 525, 18);
}
