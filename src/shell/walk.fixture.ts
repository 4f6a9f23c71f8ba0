// Components for tests of walking: they answer what the test tells them, and write down everything else that is asked.
import type { NearHint } from '../player/types';
import { parts } from './parts';

/** What was called since the test began, and with what. */
export const log: string[] = [];

const short = (v: unknown) => (typeof v === 'object' && v ? ((v as { id?: string }).id ?? '…') : v);

/** A function that writes down its calls. */
export const told =
  (name: string, then?: () => unknown) =>
  (...args: unknown[]) => {
    log.push(`${name}(${args.map(short).join()})`);
    return then?.();
  };

type Answers = Record<string, unknown>;
/** By the name of the component. */
export type Told = Record<string, Answers>;

const component = (name: string, answers: Answers = {}) =>
  new Proxy(answers, { get: (own, key: string) => (key in own ? own[key] : told(`${name}.${key}`)) });

const none = () => null;
const no = () => false;
const noText = () => '';

/** Nothing in the hands and nothing under the crosshair. */
const QUIET: Told = {
  stuff: {
    held: null,
    look: none,
    doorAim: none,
    doorHint: noText,
    hint: () => 'hint',
    carry: component('carry'),
  },
  trash: { bag: null, canGrab: no, bagHint: () => 'bag' },
  wdeco: { held: null, aim: none, hint: () => 'poster' },
  tags: { aim: none, hint: () => 'tag' },
  vend: { hint: noText, heldKey: no, furnKey: no },
  fps: { locked: true, dragLook: false, touch: false, target: none },
  combat: { weapon: null, W: {} },
  phys: { charging: false },
  hands: {},
  mush: { nearest: none },
  cacti: { nearest: none },
  staff: { talking: false, nearest: none },
  street: { nearest: none, furnHint: noText, furnKey: no },
  D: { nearest: none, canTake: () => true },
  mushDry: { furnHint: noText, furnKey: no },
  arcade: { furnHint: noText, furnKey: no },
  sales: { jarHint: noText, priceKey: no, priceWheel: no },
};

export function components(answers: Told = {}) {
  for (const [name, quiet] of Object.entries(QUIET)) {
    Object.assign(parts, { [name]: component(name, { ...quiet, ...answers[name] }) });
  }
}

export const near = (text: string): NearHint => ({ text, act: told('act'), key: { KeyF: told('F') } });

export const thing = (type: string, rec = {}) => ({ id: type, type, rec, opt: {} }) as never;

export const holding = (type: string, answers: Answers = {}): Told => ({
  stuff: { held: thing(type), ...answers },
});
