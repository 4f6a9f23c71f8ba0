// The left panel: the list of grow places, and the settings of the one that is chosen.
import { lightsOn, tentOn } from '../../core/env';
import { GADGETS, LAMPS, NUTRIENTS } from '../../core/items';
import { LAYOUT } from '../../core/layout';
import { sevOf } from '../../core/plant/diagnosis';
import { G } from '../../core/state';
import { LIGHT_START } from '../../core/time';
import type { NutrientMix, ZoneRecord } from '../../core/types';
import { mixEC } from '../../core/watering';
import { view } from '../view';
import { act, button, choice, heading, icon, note, num, off, row } from './markup';
import { write } from './write';

const PHOTOPERIODS = [24, 20, 18, 12];
export const lampTop = (zone: number) => (tentOn(zone) ? 1.9 : 2.5);

export function renderZones() {
  renderZoneList();
  renderZoneSet();
}

// The list

export function renderZoneList() {
  const rows = LAYOUT.zones
    .filter(({ id }) => LAYOUT.spots.some(({ zone }) => zone === id))
    .map(({ id, name }) => {
      const zone = G.zones[id];
      const places = G.spots.filter((_, i) => LAYOUT.spots[i].zone === id);
      const plants = places.filter(({ plant }) => plant);
      const lamps = zone.lamps.filter(Boolean).length;
      const line = `${plants.length}/${places.length} roślin · ${lamps ? `${lamps}× lampa` : 'brak lampy'} · ${photo(zone.photo)}`;
      const sick = plants.some(({ plant }) => /crit|warn/.test(sevOf(plant)));
      const [sign, tip] = lightsOn(zone) ? ['☀', 'światło włączone'] : ['☾', 'noc'];
      const dot = `<i class="dot${sick ? ' warn' : ''}" title="${tip}">${sign}</i>`;
      const on = id === view.selZone ? ' on' : '';
      return `<button type="button" class="zone${on}"${act('zone', { z: id })}><b>${name}</b><small>${line}</small>${dot}</button>`;
    });
  write('zones', rows.join(''));
}

const photo = (hours: number) => `${hours}/${24 - hours}`;

// The settings

function renderZoneSet() {
  const zone = G.zones[view.selZone];
  write(
    'zoneSet',
    [
      heading(LAYOUT.zones[zone.id].name, 'ustawienia strefy'),
      photoperiod(zone),
      ...zone.lamps.map((_, slot) => lampChoice(zone, slot)),
      slider('Wysokość lamp', SHOWN.lampY(zone.lampY), {
        act: 'lampY',
        range: [0.6, lampTop(zone.id), 0.01],
        value: zone.lampY,
        disabled: zone.lampAuto,
      }),
      tick('lampAuto', zone.lampAuto, 'podnoś lampę razem z roślinami'),
      slider('Ściemniacz', SHOWN.dim(zone.dim), { act: 'dim', range: [20, 100, 5], value: zone.dim }),
      slider('Temperatura (klimatyzacja)', SHOWN.temp(zone.temp), {
        act: 'temp',
        range: [14, 34, 0.5],
        value: zone.temp,
      }),
      slider('Wilgotność (nawilżacz)', SHOWN.rh(zone.rh), {
        act: 'rh',
        range: [30, 85, 1],
        value: zone.rh,
      }),
      slider('pH wody do podlewania', zone.phOn ? SHOWN.phT(zone.phT) : '7,4 (kranówka)', {
        act: 'phT',
        range: [5.5, 7, 0.1],
        value: zone.phT,
        disabled: !zone.phOn,
      }),
      tick('phOn', zone.phOn, `koryguj pH (pH Down: ${num(G.inv.nut.phdown)} ml)`),
      row(
        button('Podlej strefę wodą', act('waterZone', { n: 0 })),
        button('…z nawozem', act('waterZone', { n: 1 })),
      ),
      ...mixSliders('wegetacja', 'mixVeg', zone.mixVeg),
      ...mixSliders('kwitnienie', 'mixFlo', zone.mixFlo),
      heading('Sprzęt strefy'),
      ...Object.entries(GADGETS)
        .filter(([, gadget]) => gadget.zone)
        .map(([key]) => gadgetTick(zone, key)),
    ].join(''),
  );
}

/** How the figure beside each slider reads; the slider writes it again while it moves. */
export const SHOWN = {
  lampY: (v: number) => `${num(v * 100)} cm`,
  dim: (v: number) => `${num(v)}%`,
  temp: (v: number) => `${num(v, 1)} °C`,
  rh: (v: number) => `${num(v)}%`,
  phT: (v: number) => num(v, 1),
  mix: (v: number) => num(v, 1),
};

interface Slider {
  act: keyof typeof SHOWN;
  data?: Record<string, string>;
  range: [least: number, most: number, step: number];
  value: number;
  disabled?: boolean;
}

function slider(caption: string, shown: string, s: Slider, dot = '') {
  const [min, max, step] = s.range;
  const label = dot ? `<span>${dot}${caption}</span>` : caption;
  return `<div class="ctl"><label>${label} <b>${shown}</b></label><input type="range" aria-label="${caption}" min="${min}" max="${max}" step="${step}" value="${s.value}"${act(s.act, s.data)}${off(Boolean(s.disabled))}></div>`;
}

const tick = (name: string, on: boolean, text: string) =>
  `<label class="chk"><input type="checkbox"${act(name)}${on ? ' checked' : ''}> ${text}</label>`;

function photoperiod(zone: ZoneRecord) {
  const options = PHOTOPERIODS.map((h): [string, string, boolean] => [
    photo(h),
    act('photo', { h }),
    h === zone.photo,
  ]);
  return `<div class="ctl"><label>Fotoperiod (od ${LIGHT_START}:00) <b>${photo(zone.photo)} h</b></label>${choice(options)}</div>`;
}

function lampChoice(zone: ZoneRecord, slot: number) {
  const mounted = zone.lamps[slot];
  const options = Object.entries(LAMPS).flatMap(([key, { name }]) => {
    const stored = G.inv.lamps[key] ?? 0;
    if (key === mounted) return `<option value="${key}" selected>${name}</option>`;
    return stored > 0 ? `<option value="${key}">${name} (magazyn: ${stored})</option>` : [];
  });
  const none = `<option value=""${mounted ? '' : ' selected'}>— brak —</option>`;
  const caption = zone.lamps.length > 1 ? `Lampa ${slot + 1}` : 'Lampa';
  return `<div class="ctl"><label>${caption}</label><select aria-label="${caption}"${act('lamp', { k: slot })}>${none}${options.join('')}</select></div>`;
}

function mixSliders(phase: string, m: 'mixVeg' | 'mixFlo', mix: NutrientMix) {
  return [
    heading('Nawozy', phase),
    ...Object.entries(NUTRIENTS).map(([k, { name, color }]) => {
      const ml = mix[k as keyof NutrientMix] ?? 0;
      const dot = `<i class="dot" style="background:${color}"></i>`;
      return slider(name, SHOWN.mix(ml), { act: 'mix', data: { m, k }, range: [0, 4, 0.1], value: ml }, dot);
    }),
    note(`EC mieszanki: <b>${num(mixEC(mix), 2)}</b> mS/cm (ml na litr wody)`),
  ];
}

function gadgetTick(zone: ZoneRecord, key: string) {
  const { name, icon: file } = GADGETS[key];
  const on = Boolean(zone.gad[key]);
  const stored = G.inv.gadgets[key] ?? 0;
  const state = on ? 'zamontowany' : stored > 0 ? `w magazynie: ${stored}` : 'kup w sklepie';
  return `<label class="chk${on ? ' on' : ''}"><input type="checkbox"${act('gad', { k: key })}${on ? ' checked' : ''}${off(!on && stored <= 0)}><img src="${icon(file)}" alt=""><span>${name}<small>${state}</small></span></label>`;
}
