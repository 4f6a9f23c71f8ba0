// Header, zone panel and plant panel.
import { body, btn, cnt, fill, item, list, notice, seg, slider, stats, tag } from './markup';

const zone = (name: string, line: string, dot: string, on = false) =>
  `<button class="zone${on ? ' on' : ''}"><b>${name}</b><small>${line}</small>${dot}</button>`;

/**
 * The wording of state decides whether the box can be used: a gadget that is on is ticked, one
 * whose text starts with "kup" is disabled, and any other stays free to tick. So "w magazynie: 1"
 * gives a live box and "kup w sklepie" a dead one; rewording the text can change the control.
 */
const gadget = (emoji: string, name: string, state: string, on = false) =>
  `<label class="chk${on ? ' on' : ''}"><input type="checkbox"${on ? ' checked' : state.startsWith('kup') ? ' disabled' : ''}><span>${emoji} ${name}</span><small>${state}</small></label>`;

/**
 * Like slider(), with a coloured dot before the name. The thumb does not follow from the dose; the
 * callers keep to 25 steps per ml, so 0.8 ml stands at 20, 2.4 ml at 60 and 0.6 ml at 15.
 */
const feed = (colour: string, name: string, ml: string, at: number) =>
  `<div class="ctl"><label><span><i class="dot" style="background:${colour}"></i>${name}</span> <b>${ml}</b></label><input type="range" value="${at}"></div>`;

/**
 * A career has speeds up to 3×, the other mode goes up to three days a second. The rest of the
 * header is the same in both.
 */
function header(career = false) {
  fill({
    buds: '12 480 zł',
    power: '⚡ 14,6 zł/dzień',
    clock: 'Dzień 128 · 14:05 · otwarte · 🍂 październik 9°C',
    speed: career
      ? '<button>❚❚</button><button class="on">1×</button><button>2×</button><button>3×</button>'
      : '<button>❚❚</button><button>1×</button><button class="on">60×</button><button>1 h/s</button><button>1 d/s</button><button>3 d/s</button>',
    saveInfo: 'zapisano 14:05',
    fps: '60 kl/s · 412 380 trójk.',
  });
}

/**
 * Fills the list of places and, below it, the settings of the first, which is the one marked as
 * selected. The 4, 3 and 0 plants listed here make up the 7 of 12 that room() reports.
 */
function zones() {
  // The entries are joined into one string before fill() sees them, because fill() replaces the
  // content of an element and a second call for the same id would wipe out the first.
  fill({
    zones:
      zone(
        'Miejsce 1',
        '4/4 roślin · 2× lampa · 12/12',
        '<i class="dot" title="światło włączone">☀</i>',
        true,
      ) +
      zone(
        'Miejsce 2',
        '3/4 roślin · 1× lampa · 18/6',
        '<i class="dot warn" title="światło włączone">☀</i>',
      ) +
      zone('Miejsce 3', '0/4 roślin · brak lampy · 18/6', '<i class="dot" title="noc">☾</i>'),
    zoneSet: [
      '<h3>Miejsce 1 <small>ustawienia strefy</small></h3>',
      `<div class="ctl"><label>Fotoperiod (od 6:00) <b>12/12 h</b></label>${seg(['24/0', '20/4', '18/6', '12/12'], 3)}</div>`,
      '<div class="ctl"><label>Lampa 1</label><select><option>LED Sunrise 480 W (magazyn: 1)</option></select></div>',
      '<div class="ctl"><label>Lampa 2</label><select><option>— brak —</option></select></div>',
      slider('Wysokość lamp', '148 cm', 62, 'disabled'),
      '<label class="chk"><input type="checkbox" checked> podnoś lampę razem z roślinami</label>',
      slider('Ściemniacz', '85%', 85),
      slider('Temperatura (klimatyzacja)', '24,5 °C', 52),
      slider('Wilgotność (nawilżacz)', '58%', 50),
      slider('pH wody do podlewania', '6,2', 40),
      '<label class="chk"><input type="checkbox" checked> koryguj pH (pH Down: 240 ml)</label>',
      `<div class="row">${btn('Podlej strefę wodą')}${btn('…z nawozem')}</div>`,
      '<h3>Nawozy <small>kwitnienie</small></h3>',
      feed('#8fae62', 'Grow', '0,8 ml', 20),
      feed('#cf9d4a', 'Bloom', '2,4 ml', 60),
      feed('#8fb3c4', 'CalMag', '0,6 ml', 15),
      '<p class="note">EC mieszanki: <b>1,84</b> mS/cm (ml na litr wody)</p>',
      '<h3>Sprzęt strefy</h3>',
      gadget('🏕️', 'Namiot 120×120', 'zamontowany', true),
      gadget('💧', 'Kroplownik', 'w magazynie: 1'),
      gadget('🌬️', 'Filtr węglowy z wentylatorem', 'kup w sklepie'),
    ].join(''),
  });
}

/**
 * Marks the tab at index on, counted from 0, so 0 is the state, 2 the care, 3 the training and 4
 * the genetics.
 */
const tabs = (on: number) =>
  `<div class="tabs">${['Stan', 'Zdrowie ⚠', 'Pielęgnacja', 'Trening', 'Genetyka']
    .map((n, i) => `<button${i === on ? ' class="on"' : ''}>${n}</button>`)
    .join('')}</div>`;

/**
 * Fixed to one plant, the second of the first place, which room() also lists as the one in
 * trouble.
 */
const head = `<div class="head"><button class="btn" aria-label="Poprzednia roślina">◀</button><h2>M1.2 <small>Miejsce 1</small></h2><button class="btn" aria-label="Następna roślina">▶</button></div>`;

/**
 * room() also writes into side, so it has to run first; the plant's own content then takes the
 * place of the overview. The right panel is opened at the end, and a page without one is left as
 * it is.
 */
function plant(tab: number, html: string) {
  room();
  fill({ side: `${head}${tabs(tab)}${html}` });
  document.querySelector('.panel.right')?.classList.add('open');
}

/**
 * The state becomes a class of the dot: ready, crit or warn, or nothing for a plant that needs no
 * attention.
 */
const plantRow = (state: string, name: string, line: string) =>
  `<button class="zone"><b>${name}</b><small>${line}</small><i class="dot ${state}"></i></button>`;

/** The page as the overview shows it, with nothing selected. */
function room() {
  // Header and zones are filled first, but the order does not matter here, as the three calls
  // write to different elements.
  header();
  zones();
  fill({
    side: [
      '<h2>Pokój upraw <small>kliknij doniczkę</small></h2>',
      '<p class="note">Obracaj kamerę lewym przyciskiem, przesuwaj prawym, przybliżaj kółkiem. Kliknij miejsce w pokoju albo w namiocie, żeby postawić doniczkę i posadzić nasiono.</p>',
      stats({
        Rośliny: '7 / 12',
        'W suszarni': '2 partii',
        'Susz w słoikach': '312 g',
        Sprzedano: '1 840 g',
      }),
      '<h3>Rośliny</h3>',
      plantRow('ready', 'M1.1 · Ochra Kush', 'dzień 94 · dojrzewanie · woda 64%'),
      plantRow('crit', 'M1.2 · Mazurska Mgła', 'dzień 61 · kwitnienie · woda 12%'),
      plantRow('', 'M1.3 · Afgański Kamień', 'dzień 38 · wegetacja · woda 71%'),
      plantRow('warn', 'M2.1 · Kacza Stopa × Ochra Kush F2', 'dzień 22 · wegetacja · woda 40%'),
    ].join(''),
  });
}

/**
 * The button arrives as finished markup and sits inside the heading. The last argument is a class
 * for the card, used for the technique being carried out.
 */
const technique = (title: string, button: string, text: string, when: string, on = '') =>
  `<div class="card ${on}"><h3>${title} ${button}</h3><p>${text}</p><p class="ochre">${when}</p></div>`;

/**
 * Both alleles run from 0 to 1 and each sets the length of its own bar. The number is their mean
 * in percent: 0.7 and 0.6 give 1.3 × 50 = 65. Rounding also hides the tiny remainder that adding
 * such fractions leaves.
 */
const gene = (name: string, a: number, b: number) =>
  `<div class="gene"><span>${name}</span><i style="--v:${a}"></i><i style="--v:${b}"></i><b>${Math.round((a + b) * 50)}</b></div>`;

/**
 * The keys are names for ?show=. The modal cards call room from here too, so it has to stay under
 * that name.
 */
export const panelSamples = {
  room,
  career() {
    room();
    // Runs after room(), which has just written the other header; this call overwrites it.
    header(true);
  },
  // The method shares its name with the function zones() above without hiding it: a method name
  // makes no variable, so room() still reaches the function. The content is already there after
  // room(), and all that is left is to open the left panel.
  zones() {
    room();
    document.querySelector('.panel.left')?.classList.add('open');
  },
  // An empty spot has no plant and so no tabs. plant() would add them, which is why this sample
  // fills side by itself, after room(), and with the heading alone.
  pots() {
    room();
    fill({
      side: [
        head,
        '<p class="note">Wolne miejsce. Postaw doniczkę z magazynu.</p>',
        list(
          item('🪴', 'Doniczka 11 l', 'plastik, dobry start · w magazynie: 3', btn('Postaw', 'pri')),
          item(
            '🪴',
            'Doniczka materiałowa 18 l',
            'korzenie oddychają · w magazynie: 0',
            btn('Postaw', '', 'disabled'),
          ),
        ),
        '<h3>Nasiona</h3>',
        list(
          item(
            '🌱',
            'Ochra Kush · kiełek',
            'korzonek gotowy · feminizowane ♀ kiełkowanie ok. 94%',
            btn('Posadź kiełek', 'pri'),
          ),
          item(
            '🌰',
            'Mazurska Mgła',
            `${tag('Sativa 70%', 't-Sativa')} ${tag('Foto')} ${tag('🧬 Kacza stopa', 't-mut')} F1 · ${tag('regularne ♀♂', 't-reg')} kiełkowanie ok. 90% · 4 szt.`,
            btn('Do ziemi'),
          ),
        ),
        `<div class="row">${btn('Zabierz doniczkę do magazynu')}</div>`,
      ].join(''),
    });
    // Done here by hand, because this sample does not go through plant().
    document.querySelector('.panel.right')?.classList.add('open');
  },
  // The plant with as many marks at once as the panel can be asked to hold: five tags, a warning,
  // a critical and a good notice. The warning stands apart at the top, the other two under the
  // diagnosis. The trichome shares of 22, 66 and 12% add up to 100.
  state() {
    plant(
      0,
      [
        '<h3>Mazurska Mgła <small>fotoperiodyczna · dzień 61 · kwitnienie</small></h3>',
        `<p>${tag('Sativa 70%', 't-Sativa')} ${tag('Foto')} ${tag('🧬 Fioletowe liście', 't-mut')} ${tag('♀ samica', 't-fem')} ${tag('🍌 hermafrodyta', 't-herm')}</p>`,
        notice(
          'warn',
          '🍌 Banany (hermafrodyta)',
          'Stres obudził pręciki. Wyskubuj je co kilka dni albo zbierz wcześniej, bo zapylą szczyty.',
        ),
        stats({
          Wysokość: '86 cm',
          'Węzły / pędy': '148 / 22',
          'Pow. liści': '5 120 cm²',
          'Kwiatostany (mokre)': '214 g',
          'Prognoza suszu': '61 g',
          'Tempo wzrostu': '82%',
        }),
        '<h3>Diagnoza</h3>',
        notice('crit', 'Sucho w doniczce', 'Liście opadają. Podlej roślinę.'),
        notice('good', 'Kwitnienie idzie dobrze', 'Kielichy nabierają masy.'),
        '<h3>Trichomy <small>główki gruczołów</small></h3>',
        '<p class="legend"><span><i class="dot" style="background:#dfe8ea"></i>przezroczyste 22%</span><span><i class="dot" style="background:#f3efe2"></i>mleczne 66%</span><span><i class="dot" style="background:#d99b3c"></i>bursztynowe 12%</span></p>',
        `<div class="row wrap">${btn('Zbierz roślinę', 'pri')}${btn('🔍 Lupa / mikroskop')}</div>`,
      ].join(''),
    );
  },
  // The figures cover the awkward cases: a value not known for lack of a meter, one with a warning
  // sign, and one with a long remark in brackets. The meter's width repeats the 64% of its heading
  // and has to be changed with it.
  care() {
    plant(
      2,
      [
        '<h3>Wilgotność podłoża <small>64%</small></h3><div class="meter"><i style="width:64%"></i></div>',
        `<div class="row wrap">${btn('Podlej wodą')}${btn('Podlej z nawozem (EC 1,8)', 'pri')}</div>`,
        '<p class="note">Brak kroplownika w tej strefie: pilnuj podlewania sam.</p>',
        '<h3>Warunki przy roślinie</h3>',
        stats({
          'Światło (PPFD)': '742 µmol',
          DLI: '32,1 mol',
          Temperatura: '24,5 °C',
          Wilgotność: '58%',
          VPD: '1,12 kPa',
          'EC podłoża': '? (miernik)',
          'pH podłoża': '6,9 ⚠',
          'pH wody': '6,2 (pH Down 240 ml)',
          'Do lampy': '31 cm',
        }),
        notice(
          'crit',
          'Lampa za nisko',
          'Szczyt jest bliżej niż bezpieczna odległość. Podnieś lampy w ustawieniach strefy.',
        ),
        `<div class="row">${btn('Usuń roślinę', 'danger')}</div>`,
      ].join(''),
    );
  },
  // The first card is the active one, with the class on and a button to finish; the other two wait
  // to be started. The cards are joined as they come, so their order here is the order on the
  // page.
  training() {
    plant(
      3,
      [
        technique(
          '✋ Ręczne LST',
          btn('Zakończ', 'pri'),
          'Złap gałąź myszką i przeciągnij w bok. Po puszczeniu gałąź zostaje przywiązana (haczyki, spinacze albo drut z magazynu).',
          'Przywiązane: 3 · drut 4 · spinacze 0 · haczyki nie',
          'on',
        ),
        technique(
          'Topping',
          btn('Wykonaj'),
          'Odcięcie wierzchołka łodygi nad 5. węzłem. Dwa pąki pachwinowe pod cięciem przejmują wzrost.',
          'Kiedy: wegetacja, min. 5 węzłów',
        ),
        technique(
          'FIM',
          btn('Wykonaj'),
          'Uszczypnięcie ok. 75% najmłodszego wierzchołka paznokciami.',
          'Kiedy: wegetacja, min. 4 węzły',
        ),
        '<h3>Historia zabiegów</h3><p class="note">Topping (dzień 24) · LST (dzień 31)</p>',
      ].join(''),
    );
  },
  // Three of the genes come out at 65 from quite different pairs, 0.7 and 0.6, 0.8 and 0.5, 0.4
  // and 0.9, so the bars show what the number cannot. The auto gene is written out by hand because
  // it has letters and not a share to show.
  genetics() {
    plant(
      4,
      [
        '<h3>Genotyp <small>allel matki · allel ojca</small></h3>',
        gene('Udział sativy', 0.7, 0.6),
        gene('Plon', 0.8, 0.5),
        gene('Żywica', 0.4, 0.9),
        gene('Odporność na pleśń', 0.3, 0.2),
        '<div class="gene"><span>Locus auto</span><b>Aa · nosiciel auto</b></div>',
        '<h3>Zapylenie <small>krzyżówka</small></h3>',
        '<div class="ctl"><label>Pyłek</label><select id="donor"><option>🧪 bank pyłku: Ochra Kush ♂ (12 d)</option></select></div>',
        `<div class="row">${btn('Zapyl pędzelkiem', 'pri')}</div><p class="note">STS: 2 szt. w magazynie (zużywa 1)</p>`,
        item('🧪', 'Srebro koloidalne', 'zamów w laptopie', cnt('49 zł')),
      ].join(''),
    );
  },
  plantui() {
    plant(0, '');
    panelSamples.state();
    // body() adds classes and nothing here takes them away again, so they last until the page is
    // loaded anew.
    body('fps', 'plantui', 'closeup');
    // The button row goes in after state(), whose fill() replaces everything in side and would
    // wipe it out.
    document
      .getElementById('side')
      ?.insertAdjacentHTML('afterbegin', `<div class="row">${btn('✕ Wróć do pokoju <kbd>E</kbd>')}</div>`);
  },
};
