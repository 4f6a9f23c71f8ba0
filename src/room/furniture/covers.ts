// The backs of books and the lids of board games, painted side by side on one picture.
import type { BufferGeometry } from 'three';
import { hashN, TAU } from '../../core/rng';
import { cv } from '../models/kit';
import { dot } from '../plant/kit';

const COLOURS = ['#e85d4a', '#f2b134', '#3fa7d6', '#59c27a', '#a46cd6', '#f4efe6', '#2fb3a0'];
export const SPINES = COLOURS.length;

const SIZE = 512;
const SPINE = 64;
const SPINE_HEIGHT = 288;
const GAME_HEIGHT = 56;
const GAMES = 4;

export const coverTex = () =>
  cv('furniture:covers', SIZE, SIZE, (g) => {
    COLOURS.forEach((c, i) => {
      spine(g, SPINE * i, c, i);
    });
    // The cut pages, seen from above.
    g.fillStyle = '#efe6d2';
    g.fillRect(SPINE * SPINES, 0, SPINE, SPINE_HEIGHT);
    g.fillStyle = '#cdbf9f';
    for (let x = 1; x < SPINE; x += 4) g.fillRect(SPINE * SPINES + x, 0, 1, SPINE_HEIGHT);
    for (let i = 0; i < GAMES; i++) game(g, SPINE_HEIGHT + GAME_HEIGHT * i, i);
  });

type Pen = CanvasRenderingContext2D;

function spine(g: Pen, x: number, color: string, i: number) {
  const light = color === '#f4efe6';
  const ink = light ? '#7a3b2e' : '#fbf3df';
  g.fillStyle = color;
  g.fillRect(x, 0, SPINE, SPINE_HEIGHT);
  g.fillStyle = 'rgba(0,0,0,.16)';
  g.fillRect(x, 0, 3, SPINE_HEIGHT);
  g.fillRect(x + SPINE - 3, 0, 3, SPINE_HEIGHT);
  g.fillStyle = ink;
  for (const y of i % 2 ? [18, 26, 252, 260] : [22, 256]) g.fillRect(x, y, SPINE, i % 2 ? 3 : 6);
  // A title that is too far away to read.
  const from = 50 + 10 * (i % 3);
  const length = 90 + 18 * (i % 4);
  for (let y = from, k = 0; y < from + length; k++) {
    const letter = 5 + 7 * hashN(i, k);
    g.fillRect(x + 22, y, 20, letter);
    y += letter + (k % 5 === 4 ? 9 : 3);
  }
  dot(g, x + SPINE / 2, 232, 8);
}

function game(g: Pen, y: number, i: number) {
  const [ground, ink] = [
    ['#b5443a', '#f7e7c4'],
    ['#24476b', '#f2b134'],
    ['#2f7d63', '#f4efe6'],
    ['#e0a63a', '#4a2a1c'],
  ][i];
  g.fillStyle = ground;
  g.fillRect(0, y, SIZE, GAME_HEIGHT);
  g.fillStyle = ink;
  g.fillRect(0, y + 4, SIZE, 2);
  g.fillRect(0, y + GAME_HEIGHT - 6, SIZE, 2);
  for (let x = 150, k = 0; x < 360; k++) {
    const letter = 12 + 12 * hashN(k, i, 5);
    g.fillRect(x, y + 17, letter, 22);
    x += letter + (k === 5 ? 20 : 5);
  }
  for (const x of [24, 424]) emblem(g, x, y + 12, i);
}

/** Chequers, pips, dominoes, pawns. */
function emblem(g: Pen, x: number, y: number, i: number) {
  if (i === 0) {
    for (let k = 0; k < 16; k++) if ((k + (k >> 2)) % 2) g.fillRect(x + 8 * (k % 4), y + 8 * (k >> 2), 8, 8);
    return;
  }
  if (i === 3) {
    for (const dx of [0, 26]) {
      g.beginPath();
      g.arc(x + 10 + dx, y + 8, 7, 0, TAU);
      g.moveTo(x + 10 + dx, y + 8);
      g.lineTo(x + 20 + dx, y + 32);
      g.lineTo(x + dx, y + 32);
      g.fill();
    }
    return;
  }
  for (let k = 0; k < (i === 1 ? 5 : 6); k++) {
    const spots = i === 1 ? [0, 0, 2, 0, 1, 1, 0, 2, 2, 2] : [0, 0, 1, 0, 2, 0, 0, 2, 1, 2, 2, 2];
    dot(g, x + 6 + 12 * spots[2 * k], y + 5 + 11 * spots[2 * k + 1], 4.5);
  }
}

/** Gives a box the cover of a book: the back to the front, pages above and below, plain sides. */
export function dressBook(box: BufferGeometry, colour: number) {
  return dress(box, (nx, ny, x, y) => {
    if (Math.abs(ny) > 0.9) return [SPINE * (SPINES + 0.1 + 0.8 * x), 100 * y];
    const across = Math.abs(nx) > 0.5 ? 0.1 : 0.04 + 0.92 * x;
    return [SPINE * (colour + across), SPINE_HEIGHT * (Math.abs(nx) > 0.5 ? 0.04 : 1 - y)];
  });
}

/** Gives a box the lid of a board game. */
export function dressGame(box: BufferGeometry, which: number) {
  const top = SPINE_HEIGHT + GAME_HEIGHT * (which % GAMES);
  return dress(box, (_nx, _ny, x, y) => [SIZE * (0.01 + 0.98 * x), top + 1 + (GAME_HEIGHT - 2) * (1 - y)]);
}

/** `at` gives the pixel for a corner: the side it belongs to, and its place on the front from 0 to 1. */
function dress(box: BufferGeometry, at: (nx: number, ny: number, x: number, y: number) => [number, number]) {
  box.computeBoundingBox();
  const { position, normal, uv } = box.attributes;
  const { min, max } = box.boundingBox ?? { min: { x: 0, y: 0 }, max: { x: 1, y: 1 } };
  for (let i = 0; i < position.count; i++) {
    const x = (position.getX(i) - min.x) / (max.x - min.x);
    const y = (position.getY(i) - min.y) / (max.y - min.y);
    const [px, py] = at(normal.getX(i), normal.getY(i), x, y);
    uv.setXY(i, px / SIZE, 1 - py / SIZE);
  }
  return box;
}
