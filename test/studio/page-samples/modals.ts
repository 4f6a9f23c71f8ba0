// The modal screens.
import { btn, cnt, fill, item, list, seg, slider, stats } from './markup';
import { panelSamples } from './panels';

/**
 * The heading row with its close button, which carries its action as data; no handler is attached
 * here.
 */
const title = (text: string) =>
  `<div class="mh"><h2>${text}</h2><button class="btn" data-act="close" aria-label="Zamknij">✕</button></div>`;

/**
 * Lays a card over the filled room. The room comes first so that something stands behind the card.
 * A page without modalCard makes fill() throw, while a page without the outer modal element is
 * passed over in silence. Each call replaces the whole card, so two modals cannot stack.
 */
function openModal(html: string) {
  panelSamples.room();
  fill({ modalCard: html });
  document.getElementById('modal')?.removeAttribute('hidden');
}

/**
 * Built once on loading and used by both start() and menu(). It is a plain string, so sharing it
 * ties the two cards to nothing but the same text.
 */
const language = seg(['Automatycznie (Polski)', 'Polski', 'English', 'Deutsch'], 0, 'wrap');

/**
 * Figures in these cards are typed in and not computed. Where two of them depend on each other,
 * they have to be kept in step by hand.
 */
export const modalSamples = {
  // The two columns are opened and closed in different strings. The one with cols opens three
  // elements; the next piece of bare markup closes the list and the first column and opens the
  // second; the last one closes that column and cols. An entry added to the left list has to stand
  // before that middle piece, or it lands in the other column. Names and notes go in unescaped,
  // which lets some of them hold tags of their own.
  storage() {
    openModal(
      [
        title('Magazyn'),
        seg(
          [
            'Wszystko',
            'Nasiona',
            'Pyłek',
            'Nawozy',
            'Susz',
            'Doniczki',
            'Ziemia',
            'Lampy',
            'Sprzęt',
            'Dekoracje',
          ],
          0,
          'wrap',
        ),
        '<div class="cols"><div><div class="list scroll">',
        item(
          '🌰',
          'Mazurska Mgła',
          '<span class="tag t-Sativa">Sativa 70%</span> <span class="tag">Foto</span> F1 · <span class="tag">feminizowane ♀</span> kiełkowanie ok. 94%',
          cnt('4 szt.') + btn('Kiełkuj'),
        ),
        item('🧪', 'Pyłek Ochra Kush ♂', 'w lodówce od 12 d · żywy jeszcze ok. 48 d'),
        item('✂️', 'Ścinki z trymowania', 'na ekstrakty, sprzedasz w laptopie', cnt('84 g')),
        item('🪴', 'Doniczka 11 l', 'plastik, dobry start', cnt('3')),
        item('💡', 'LED Sunrise 480 W', 'zamontuj w ustawieniach strefy', cnt('1')),
        item('🧴', 'Bloom', 'fosfor i potas na kwitnienie', cnt('1 240 ml')),
        item('🖼️', 'Plakat „Kot kosmonauta”', 'w pudle', btn('Powieś')),
        '</div></div><div>',
        '<h3>Kiełkownik <small>talerz z wilgotnym ręcznikiem</small></h3>',
        list(
          item('🫘', 'Ochra Kush', 'kiełkuje… sprawdź za 0,6 d'),
          item('🌱', 'Ochra Kush', 'korzonek gotowy, posadź w ciągu 2 d (kliknij pustą doniczkę z ziemią)'),
        ),
        '<h3>Słoiki z suszem</h3>',
        `<div class="row wrap">${btn('Przewietrz wszystkie słoiki')}<span class="note">Boveda: 4 szt.</span></div>`,
        list(
          item(
            '🫙',
            'Ochra Kush · 46 g · <span class="ochre">przewietrz!</span>',
            'THC 21% · wilgotność 66% · leżakuje 6 d',
            btn('Przewietrz') + btn('Boveda'),
          ),
          item('🦠', 'Mazurska Mgła · 18 g', 'spleśniał: nadaje się tylko na ekstrakty', btn('Przewietrz')),
        ),
        '</div></div><p class="note">Sprzedaż suszu, zawody i finanse są w laptopie na biurku.</p>',
      ].join(''),
    );
  },
  // The steppers are written out because stats() wraps each value in bold text, while these need
  // buttons on both sides of it. The settings agree with the advice above them: 19 °C lies within
  // 18 to 21, 58% within 55 to 62, and the 10 days within 8 to 12. The two batches show both ends
  // of the process: one at 14% moisture with a good meter at 92% and a highlighted button, the
  // other at 48% with a plain meter at 34%.
  drying() {
    openModal(
      [
        title('Suszarnia'),
        '<p class="note">Najlepiej suszyć powoli, 8–12 dni w ciemności, przy 18–21 °C i 55–62% wilgotności. Za szybko: susz drapie i traci aromat. Za wilgotno: szara pleśń.</p>',
        `<div class="stats"><div class="stat"><small>Temperatura</small><div class="step2">${btn('−')}<b>19 °C</b>${btn('+')}</div></div><div class="stat"><small>Wilgotność</small><div class="step2">${btn('−')}<b>58%</b>${btn('+')}</div></div></div>`,
        '<p>Przy tych ustawieniach suszenie potrwa ok. <b>10 dni</b> · <span class="good">dobrze</span>.</p>',
        list(
          item(
            '🌿',
            'Ochra Kush · ok. 58 g suszu',
            'wilgotność 14% · łodyżki: <b>pękają</b> (czas zdjąć) · aromat 91%<div class="meter good"><i style="width:92%"></i></div>',
            btn('Zdejmij', 'pri'),
          ),
          item(
            '🌿',
            'Mazurska Mgła · ok. 31 g suszu · trym na mokro',
            'wilgotność 48% · łodyżki: <b>gną się</b> (jeszcze mokre) · aromat 98%<div class="meter"><i style="width:34%"></i></div>',
            btn('Zdejmij'),
          ),
        ),
        '<p class="note">Na stole do trymowania czeka: 1 partia.</p>',
      ].join(''),
    );
  },
  // Wet and dry weight, 214 g and 61 g, are the same as in the state sample of the plant panel, a
  // yield of about 28%. The trichomes agree with it too: 66% milky and 12% amber leave the 22%
  // that panel calls clear.
  harvest() {
    openModal(
      [
        title('Zbiór: Mazurska Mgła'),
        stats({
          'Mokra masa': '214 g',
          'Po suszeniu ok.': '61 g',
          Dzień: '94 (kw. 61)',
          Trichomy: '66% mleczne, 12% bursztyn',
        }),
        '<p>Dobry moment zbioru.</p>',
        '<p class="note"><b>Trym na sucho</b>: wieszasz całe gałęzie, schną wolniej i zachowują więcej aromatu. <b>Trym na mokro</b>: od razu obcinasz liście, schnie szybciej i mniej grozi pleśnią, ale łatwiej przesuszyć.</p>',
        `<div class="row wrap">${btn('Zetnij całe gałęzie (trym na sucho)', 'pri')}${btn('Trym na mokro i powieś')}${btn('Anuluj')}</div>`,
      ].join(''),
    );
  },
  // This card has no title row and so no close button: the player goes on by choosing a game. The
  // element with class start is opened in the first string and closed at the end of the last, so
  // new parts belong between the two.
  start() {
    openModal(
      [
        '<div class="start"><h2>Valtrop 3D</h2>',
        language,
        '<p>Twój coffee shop w dzielnicy: z przodu sala z kasą i gablotą, na zapleczu pokój upraw (3 miejsca po 4 doniczki, namiot dokupisz). Uprawiasz, suszysz, wystawiasz słoiki w gablocie i obsługujesz klientów przy kasie.</p>',
        `<div class="row wrap">${btn('Kariera (2 500 zł na start)', 'pri')}</div>`,
        '<p class="note">Ogród: bez czynszu i klientów pod presją, dowolne tempo czasu. Pokaz wzrostu roślin i tryb do testów.</p>',
        `<div class="row wrap">${btn('Ogród: szybki start (rośliny już rosną)')}${btn('Ogród: czysta gra')}</div></div>`,
      ].join(''),
    );
  },
  // The longest card with plain controls. The segments mark their first choice, the automatic one,
  // as seg() does when no index is given.
  menu() {
    openModal(
      [
        title('Gra'),
        `<div class="row wrap">${btn('🛏 Przespij noc (od 22:00 do 8:00, lokal zamknięty)')}</div>`,
        `<div class="row wrap">${btn('Zapisz teraz', 'pri')}${btn('Nowa Kariera')}${btn('Nowa gra', 'danger')}${btn('Nowa gra: szybki start')}</div>`,
        '<h3>Testy (cheaty)</h3>',
        `<div class="row wrap">${btn('+1000 zł')}${btn('+10 000 zł')}${btn('+100 000 zł')}${btn('+ słoik 50 g')}</div>`,
        '<p class="note">Skrót: F9 dodaje 10 000 zł. Tylko do testów, wpis „Test” w Finansach.</p>',
        '<h3>Sterowanie dotykowe</h3>',
        seg(['Automatycznie', 'Włączone', 'Wyłączone']),
        slider('Czułość rozglądania', '1,0×', 30),
        '<h3>Język / Language / Sprache</h3>',
        language,
        '<h3>Pora roku</h3>',
        seg(['Według kalendarza', '🌱 Wiosna', '☀️ Lato', '🍂 Jesień', '❄️ Zima'], 0, 'wrap'),
        '<p class="note">Rok w grze ma 12 dni: 1 dzień to 1 miesiąc, gra zaczyna się 1 marca.</p>',
        '<h3>Jakość grafiki</h3>',
        seg(['Automatycznie', 'Wysoka (PC)', 'Lekka (telefon)']),
      ].join(''),
    );
  },
};
