import { beforeEach, describe, expect, test } from 'vitest';
import { G } from '../../core/state';
import type { BoxRecord, FurnitureRecord } from '../../core/types';
import { jar, line, openWorld } from '../stuff.fixture';
import type { Furniture, Movable } from '../types';

const w = openWorld();
const { stuff, thing } = w;

beforeEach(() => {
  w.play();
});

/** As the player reads it: "title | E: do this · note". */
function read(markup: string | null) {
  const text = (markup ?? 'none').replace(/<\/b><span>/, ' | ').replace(/<\/kbd> /g, ': ');
  return text.replace(/<[^>]+>/g, '');
}
const aimed = (key: string) => read(stuff.hint(thing(key)));
const held = () => read(stuff.hint(null));

describe('with empty hands', () => {
  test('nothing is said of nothing', () => {
    expect(stuff.hint(null)).toBeNull();
    expect(stuff.hint({ opt: {} } as Movable)).toBeNull();
  });

  test('jars', () => {
    G.inv.jars = [jar(5, { name: '<b>&', g: 41.6 }), jar(6, { mold: 1 })];
    stuff.sync();
    expect(stuff.hint(thing('j5'))).toBe(
      '<b>Słoik: &lt;b&gt;&amp; · 42 g z 50</b><span><kbd>E</kbd> weź do ekwipunku</span>',
    );
    expect(aimed('j6')).toBe('Słoik: Ochra Kush · 40 g z 50 | E: weź do ekwipunku · spleśniały');
  });

  test.each<[Partial<BoxRecord>, string]>([
    [
      { folded: true },
      'Złożona tektura | E: weź · wrzuć do kosza na makulaturę (wyceluj w kosz i E albo rzuć)',
    ],
    [{ lamp: 'qb' }, 'Karton: Quantum Board 300 W | E: przenieś · X: rozpakuj'],
    [{ furn: 99 }, 'Karton: mebel | E: przenieś · X: rozpakuj'],
    [
      { lines: [line('pot', 'x', { qty: 3, label: 'Air-Pot 20 l' }), line('acc', 'lighter', { left: 4 })] },
      'Karton: ziemia | E: przenieś · T: otwórz · X: rozpakuj na regał (3× Air-Pot 20 l, 4 szt. lighter)',
    ],
    [
      {
        lines: ['Paski testowe NPK (3 szt.)', 'Żółte tablice lepowe (3 szt.)', 'Olej neem (3 szt.)'].map(
          (label) => line('item', 'x', { label }),
        ),
      },
      'Karton: ziemia | E: przenieś · T: otwórz · X: rozpakuj na regał (Paski testowe NPK (3 szt.), Żółte tablice lepowe (3 szt.), …)',
    ],
    [
      { open: true, lines: [line('pot', 'x', { left: 0 }), line('acc', 'lighter', { left: 4 })] },
      '📦 Otwarty karton · 4 szt. | E: wyjmij: Zapalniczka · R: przenieś karton · T: zamknij · X: resztę na regał',
    ],
    [{ open: true, lines: [] }, '📦 Pusty karton | T: złóż na płasko · E: przenieś (do kosza)'],
  ])('a carton %o', (box, text) => {
    G.boxes = [{ id: 5, cat: 'ziemia', p: [0, 0, 0], ...box }];
    stuff.sync();
    expect(aimed('b5')).toBe(text);
  });

  test.each<[Partial<FurnitureRecord>, string]>([
    [{ type: 'sofa' }, 'Kanapa dwuosobowa | E: przenieś · X: spakuj do kartonu'],
    [
      { type: 'cbsdisp', packs: 3, price: 12.5 },
      '📜 Display CBŚ · 3 z 20 paczek · 12,5 zł/szt. | kółko: cena ±0,50 zł · Q: cena sugerowana · klienci biorą paczki przy kasie, gdy stoi na ladzie albo w sali · E: przenieś · X: spakuj do kartonu',
    ],
    [
      { type: 'cbsdisp', packs: 0 },
      '📜 Display CBŚ · 0 z 20 paczek · 12 zł/szt. | pusty: zamów nowy karton w laptopie (Sklep → Akcesoria) · E: przenieś · X: wyrzuć pusty karton',
    ],
  ])('furniture %o', (piece, text) => {
    G.furn = [{ id: 5, type: '', p: [0, 0, 0], ry: 0, ...piece }];
    stuff.sync();
    expect(aimed('f5')).toBe(text);
  });

  test('goods and lamps', () => {
    G.loose = [
      { id: 5, l: line('acc', 'bongS'), p: [0, 0, 0], ry: 0 },
      { id: 6, l: line('acc', 'lighter'), p: [1, 0, 0], ry: 0 },
    ];
    G.looseLamps = [{ id: 7, type: 'pro', p: [2, 0, 0], ry: 0 }];
    G.zones[2].lamps = ['cheap'];
    w.play(G);
    expect(aimed('u5')).toBe(
      'Bongo szklane mini (20 cm) | E: weź · X: odłóż do magazynu · szkło: nie upuszczaj',
    );
    expect(aimed('u6')).toBe('Zapalniczka | E: weź · X: odłóż do magazynu');
    expect(aimed('l7')).toBe(
      '💡 Full Spectrum PRO 600 W | E: weź do rąk (zamontujesz w namiocie albo nad miejscem w pokoju) · X: odłóż do magazynu',
    );
    w.look([-1.2, 1.6, -1], [-1.2, 1.7, -3.15]);
    expect(read(stuff.hint(stuff.look()))).toBe('💡 Tani LED 50 W · Miejsce 2 | E: zdejmij do rąk');
  });

  test('equipment of the room and the hall', () => {
    expect(read(stuff.hint({ type: 'dist', opt: { name: 'Stolik' } } as Movable))).toBe(
      'Stolik | E: przenieś',
    );
  });

  test.each([
    [{ door: true }, 'otwarte | E: zamknij drzwi'],
    [{ door: false }, 'zamknięte | E: otwórz drzwi · L: zamknij na klucz'],
    [{ door: false, lock: true }, 'zamknięte na klucz | L: otwórz zamek'],
  ])('a door %o', (state, text) => {
    const door = { opt: { name: 'Duża witryna' }, rec: state } as Furniture;
    expect(read(stuff.doorHint(door))).toBe(`🚪 Duża witryna: drzwi ${text}`);
  });
});

describe('with full hands', () => {
  const FLOOR: [number, number, number] = [0, 0, 2.4];
  const AIR: [number, number, number] = [0, 3, -2];
  const at = (point: [number, number, number]) => {
    w.look([0, 1.6, 1], point);
    return held();
  };

  test('a lamp is mounted, or set down', () => {
    G.looseLamps = [{ id: 7, type: 'qb', p: [2, 0, 0], ry: 0 }];
    for (const zone of G.zones.slice(1)) zone.lamps = [null];
    stuff.sync();
    stuff.take(thing('l7'));
    const rest = 'R: obróć · Q: do magazynu · 1–6: do ekwipunku';
    w.look([-1.2, 1.6, -1], [-1.2, 1.7, -3.15]);
    expect(held()).toBe(`💡 Quantum Board 300 W | E: zamontuj: Miejsce 2 · ${rest}`);
    expect(at(FLOOR)).toBe(
      `💡 Quantum Board 300 W | E: postaw · wyceluj w pusty uchwyt nad roślinami, żeby zamontować · ${rest}`,
    );
    expect(at([0, 3, 3])).toBe(
      `💡 Quantum Board 300 W | wyceluj w pusty uchwyt nad roślinami (namiot, pokój) albo w podłogę · ${rest}`,
    );
    stuff.select(0);
    stuff.select(0);
    expect(at(FLOOR)).not.toContain('do ekwipunku');
  });

  test('what can be thrown can be dropped, what cannot goes back or into the pocket', () => {
    G.furn = [
      { id: 5, type: 'chair', p: [3, 0, 0], ry: 0 },
      { id: 6, type: 'sofa', p: [-3, 0, 0], ry: 0 },
      { id: 7, type: 'sofa', packed: true },
    ];
    G.boxes = [{ id: 8, cat: 'mebel', furn: 7, p: [3, 0, 2] }];
    stuff.sync();
    stuff.take(thing('f5'));
    expect(at(FLOOR)).toBe(
      'Krzesło drewniane | E/LPM: postaw na: podłoga · R: obróć · F: przytrzymaj: rzuć · Q: upuść · 1–6: do ekwipunku',
    );
    expect(at(AIR)).toContain('| wyceluj w podłogę, półkę albo blat · R');
    expect(at([0, 0, -3.5])).toContain('| za daleko: podejdź bliżej albo spójrz niżej · R');
    expect(stuff.placeHeld()).toBe(false);
    expect(w.last).toBe('Za daleko: podejdź bliżej albo spójrz niżej.');
    w.walls.push({ x0: -1, x1: 1, z0: 2, z1: 3 });
    expect(at(FLOOR)).toContain('| ⛔ zawadza: ściana albo mebel · R');
    w.walls.length = 0;
    stuff.back();
    stuff.take(thing('f6'));
    expect(at(FLOOR)).toBe('Kanapa dwuosobowa | E/LPM: postaw na: podłoga · R: obróć · Q: odłóż z powrotem');
    stuff.back();
    stuff.take(thing('b8'));
    stuff.select(0);
    stuff.select(0);
    expect(at(FLOOR)).toBe(
      'Karton: Kanapa dwuosobowa | E/LPM: postaw na: podłoga · R: obróć · Q: schowaj · X: rozpakuj',
    );
  });

  test('goods get a price tag on a top, and go into open cartons', () => {
    G.furn = [{ id: 5, type: 'table', p: [0, 0, 2.4], ry: 0 }];
    G.loose = [{ id: 6, l: line('acc', 'lighter'), p: [3, 0, 0], ry: 0 }];
    G.boxes = [{ id: 7, cat: 'inne', p: [-1, 0, 2], open: true, lines: [] }];
    stuff.sync();
    stuff.take(thing('u6'));
    expect(at([0, 0.758, 2.4])).toBe(
      'Zapalniczka | E/LPM: postaw na: Stolik kawiarniany · R: obróć · F: przytrzymaj: rzuć · Q: upuść · P: cenówka · 1–6: do ekwipunku',
    );
    expect(at([0.24, 0.758, 2.4])).toContain('postaw na');
    expect(at([1.2, 0, 2])).not.toContain('cenówka');
    expect(at([-1, 0.1, 2])).toBe('Zapalniczka | E/LPM: włóż do kartonu · F: przytrzymaj: rzuć');
  });

  test('a carton is opened, closed and folded, and goes into the bin', () => {
    G.furn = [{ id: 5, type: 'bin', p: [1, 0, 2], ry: 0 }];
    const b: BoxRecord = { id: 7, cat: 'inne', p: [-1, 0, 2], lines: [line('pot', 'x')] };
    G.boxes = [b];
    stuff.sync();
    stuff.take(thing('b7'));
    expect(at(FLOOR)).toContain(' · T: otwórz · ');
    b.open = true;
    expect(at(FLOOR)).toContain(' · T: zamknij · ');
    b.lines = [];
    expect(at(FLOOR)).toContain(' · T: złóż · ');
    expect(at([1, 0.2, 2])).toBe('Tektura | E/LPM: wyrzuć do kosza · F: przytrzymaj: rzuć');
  });

  test('a place beyond an edge is no safe place', () => {
    G.furn = [{ id: 5, type: 'hightable', p: [0, 0, 2.4], ry: 0 }];
    G.inv.jars = [jar(6)];
    stuff.sync();
    stuff.take(thing('j6'));
    stuff.select(0);
    w.look([0, 1.6, 1.4], [0, 1.058, 2.155]);
    expect(held()).toContain('| E/LPM: postaw na krawędzi (spadnie!) · R');
  });

  test('cardboard over an edge above a bin goes into the bin', () => {
    const bin: FurnitureRecord = { id: 6, type: 'papbin', p: [0, 0, 1.92], ry: 0 };
    G.furn = [{ id: 5, type: 'hightable', p: [0, 0, 2.4], ry: 0 }, bin];
    G.boxes = [{ id: 7, cat: 'inne', p: [-1, 0, 2], lines: [], folded: true }];
    stuff.sync();
    stuff.take(thing('b7'));
    w.look([0, 1.6, 1.4], [0, 1.058, 2.155]);
    expect(held()).toContain('| E/LPM: wyrzuć do kosza · ');
    expect([stuff.placeHeld(), G.boxes.length, bin.fill]).toEqual([true, 0, 0.12]);
  });
});
