// The staff's tab of the laptop.
import { counted } from '../../core/decimals';
import type { WorkerRecord } from '../../core/sections';
import { actions } from '../laptop/actions';
import { act, button, count, entry, group, heading, list, note, off } from '../laptop/markup';
import type { LaptopTab } from '../laptop/types';
import { ofFive } from '../sales/format';
import type { StaffContext } from '../staff';
import { boosted, type Pay } from './pay';
import { onShift, ROLE_KEYS, ROLES, SHIFT, taken } from './roles';
import type { Roster } from './roster';
import { configOf, staffOf } from './section';
import { status, todayTxt } from './talk';
import type { WorkerBody } from './worker';

const totals: Record<WorkerRecord['role'], (stats: Record<string, number>) => string> = {
  kasjer: ({ served = 0 }) => `${served} ${counted(served, 'klient', 'klientów', 'klientów')}`,
  ogrodnik: ({ watered = 0, sprays = 0 }) =>
    `${watered} ${counted(watered, 'podlewanie', 'podlewania', 'podlewań')}, ${sprays} ${counted(sprays, 'oprysk', 'opryski', 'oprysków')}`,
  magazynier: ({ jars = 0 }) => `${jars} ${counted(jars, 'słoik', 'słoiki', 'słoików')}`,
  kelner: ({ tables = 0 }) => `${tables} ${counted(tables, 'dokładka', 'dokładki', 'dokładek')}`,
};

const stars = ({ skill }: WorkerRecord) => ofFive(1 + 4 * skill);
const daily = ({ wage }: WorkerRecord) => count(`<b>${wage}</b> zł/dzień`);

export function createTab(
  { G, cal, hour, esc }: StaffContext,
  /** Those who are in the world and can be seen at work. */
  bodyOf: (rec: WorkerRecord) => WorkerBody | undefined,
  { today }: Pay,
  { market, isHeld, hire, fire }: Roster,
): LaptopTab {
  function worker(rec: WorkerRecord): string {
    const { icon, name } = ROLES[rec.role];
    const body = bodyOf(rec);
    const away = onShift(hour()) ? 'w drodze do pracy' : `w domu (zmiana ${SHIFT.from}–${SHIFT.to})`;
    const title = [esc(rec.name), name, stars(rec), boosted(rec, cal()) && '🎁 premia'];
    const about = [
      body ? status(body, esc) : away,
      todayTxt(rec, today()),
      `razem: ${totals[rec.role](rec.stats ?? {})}`,
    ];
    const dismiss = button('Zwolnij', act('lpStFire', { k: rec.id }));
    return entry(icon, title.filter(Boolean).join(' · '), about.join(' · '), group(daily(rec), dismiss));
  }

  function candidate(rec: WorkerRecord): string {
    const held = isHeld(rec.role);
    return entry(
      '🙂',
      `${esc(rec.name)} · ${stars(rec)}`,
      `${rec.trait} · szybkość pracy ${Math.round(100 * rec.skill)}%`,
      group(
        daily(rec),
        button(
          'Zatrudnij',
          act('lpStHire', { k: rec.id }) + off(held, taken(ROLES[rec.role])),
          held ? '' : 'pri',
        ),
      ),
    );
  }

  const setting = (k: 'feed' | 'fresh', icon: string, title: string, yes: string, no: string) => {
    const on = configOf(G())[k];
    return entry(icon, title, on ? yes : no, button(on ? 'Wyłącz' : 'Włącz', act('lpStCfg', { k })));
  };

  function html(): string {
    const staff = staffOf(G());
    const candidates = market();
    const figures = [
      `Zatrudnieni: ${staff.length}/${ROLE_KEYS.length}`,
      `Pensje: ${staff.reduce((sum, { wage }) => sum + wage, 0)} zł/dzień`,
      `Teraz: ${onShift(hour()) ? 'zmiana trwa' : 'po godzinach'}`,
    ];
    return [
      note(
        `Personel pracuje od ${SHIFT.from} do ${SHIFT.to}, w nocy jest w domu. Pensja schodzi z konta codziennie po zmianie (laptop → Finanse, kategoria Pensje). Jedna osoba na stanowisko. Nowi kandydaci przychodzą codziennie. Podejdź do pracownika i zagadaj (E): premia, podwyżka, zmiana stanowiska albo zwolnienie.`,
      ),
      `<div class="stats">${figures.map((text) => `<b class="stat">${text}</b>`).join('')}</div>`,
      heading('Twoja ekipa'),
      list(staff.map(worker), 'one') ||
        note('Nikogo jeszcze nie zatrudniasz. Wszystko robisz sam: kasa, gabloty, podlewanie.'),
      heading('Ustawienia'),
      list([
        setting(
          'feed',
          '🌱',
          'Ogrodnik podlewa z nawozem',
          'tak: mieszanka ustawiona dla strefy (wzrost / kwitnienie), zużywa nawozy z magazynu',
          'nie: sama woda (nawozisz sam)',
        ),
        setting(
          'fresh',
          '📦',
          'Magazynier wystawia świeży susz',
          'tak: także słoiki, które nie leżakowały 7 h',
          'nie: tylko susz po leżakowaniu (klienci płacą więcej)',
        ),
      ]),
      heading('Kandydaci na dziś'),
      ...ROLE_KEYS.flatMap((role) => {
        const { icon, name, desc } = ROLES[role];
        return [
          heading(`${icon} ${name}${isHeld(role) ? ' · zatrudniony' : ''}`),
          note(`${desc}.`),
          list(candidates.filter((rec) => rec.role === role).map(candidate), 'one') ||
            note('Na dziś brak chętnych. Jutro przyjdą nowe CV.'),
        ];
      }),
      note(
        'W nocy nikt nie podlewa: do roślin na noc załóż nawadnianie kropelkowe (Sklep → Sprzęt). Zbiór, trymowanie i ustawienia lamp zostają twoje.',
      ),
    ].join('');
  }

  return {
    k: 'staff',
    label: () => `👥 Personel${G().staff?.length ? ` ${G().staff?.length}` : ''}`,
    html,
    act: actions({
      lpStHire: ({ k }) => hire(Number(k)),
      lpStFire: ({ k }) => fire(Number(k)),
      lpStCfg({ k }) {
        const config = configOf(G());
        if (k === 'feed' || k === 'fresh') config[k] = !config[k];
      },
    }),
  };
}
