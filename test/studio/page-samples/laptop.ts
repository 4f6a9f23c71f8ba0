// The laptop with its tabs.
import { btn, cnt, item, list, notice, seg, stats, tag } from './markup';
import { openModal } from './modals';

const TABS = [
  '🛒 Sklep',
  '🧺 Koszyk (3)',
  '📦 Zamówienia (1)',
  '💰 Finanse',
  '🤝 Rynek',
  '🏆 Zawody',
  '📚 Akademia',
  '🎨 Szyld',
  '🏠 Lokal',
  '🫙 Menu',
  '⭐ Opinie 4.3',
  '👥 Personel 2',
  '🌵 Kaktusy',
];

function laptop(tab: number, ...body: string[]) {
  const tabs = TABS.map((t, i) => `<button${i === tab ? ' class="on"' : ''} data-act="lpTab">${t}</button>`);
  openModal(
    `<div class="lap"><div class="mh"><h2>Valtrop · laptop</h2><span class="cnt">12 480 zł</span><button class="btn" data-act="close" aria-label="Zamknij">✕</button></div><div class="tabs lt">${tabs.join('')}</div><div class="lbody">${body.join('')}</div></div>`,
  );
}

const packs = `<div class="packs">${[
  'Fem ×1|40 zł',
  'Fem ×3|108 zł',
  'Fem ×5|168 zł',
  'Reg ×5|88 zł',
  'Reg ×10|156 zł',
]
  .map((p) => p.split('|'))
  .map(([pack, price]) => btn(`${pack}<small>${price}</small>`, pack.startsWith('Reg') ? 'reg' : ''))
  .join('')}</div>`;

const strain = (name: string, kind: string, note: string) =>
  `<div class="item"><span class="emo">🌰</span><div><b>${name}</b><small>${tag(`${kind} 70%`, `t-${kind}`)} ${tag('Foto')}<br>${note} · kwitnienie ~9 tyg. · żywica 62 · plon 71</small></div>${packs}</div>`;

const cart = (text: string, price: string, n: number, sum: string) =>
  item(
    '📦',
    text,
    `${price} za sztukę · Sprzęt`,
    `${btn('−')}<span class="cnt">${n}</span>${btn('+')}${cnt(sum)}`,
  );

const courier = (name: string, note: string, fee: string, on = '') =>
  `<label class="opt"><input type="radio" name="dl" ${on}><div>${name}<small>${note}</small></div>${cnt(fee)}</label>`;

const bar = (name: string, share: number, sum: string, kind: string) =>
  `<div class="fbar"><span>${name}</span><span class="cnt">${sum}</span><div class="meter ${kind}"><i style="width:${share}%"></i></div></div>`;

const line = (day: string, what: string, note: string, sum: string) =>
  `<div class="tr"><span>${day}</span><b>${what}</b><small>${note}</small><span class="cnt ${sum.startsWith('+') ? 'in' : 'out'}">${sum}</span></div>`;

const article = (emoji: string, name: string, text: string, picture = '') =>
  `<button class="akc">${picture && `<img src="/img/${picture}" alt="">`}<b>${emoji} ${name}</b><small>${text}</small></button>`;

export const laptopSamples = {
  shop() {
    laptop(
      0,
      seg(
        [
          'Seedbank',
          'Lampy',
          'Doniczki',
          'Ziemia',
          'Sprzęt',
          'Nawozy i środki',
          '🪑 Meble',
          '🧪 Akcesoria',
          '🥤 Napoje',
          'Dekoracje',
          '♻️ Sprzedaj sprzęt',
        ],
        0,
        'wrap',
      ),
      '<p class="note">Nasiona feminizowane dają prawie same samice. Regularne są tańsze, ale ok. połowa wyrośnie na samce: przydadzą się do krzyżówek, a w uprawie trzeba je wyłapać.</p>',
      seg(['Wszystkie', 'Indiki', 'Sativy', 'Hybrydy', 'Automaty', 'Foto', '🧬 Mutanty'], 0, 'wrap'),
      list(
        strain('Ochra Kush', 'Indica', 'ciężka, ziemista, dobra na start'),
        strain('Mazurska Mgła', 'Sativa', 'wysoka i cierpliwa'),
        strain('Kacza Stopa', 'Hybryda', 'liście jak płetwy'),
        strain('Afgański Kamień', 'Indica', 'niska, zwarta, odporna na chłód'),
        strain('Zielony Horyzont', 'Hybryda', 'cytrusy i świerk'),
        strain('Nocny Tramwaj', 'Indica', 'ciemnieje w chłodzie'),
      ),
    );
  },
  goods() {
    laptop(
      0,
      seg(['Seedbank', 'Lampy', 'Doniczki', 'Ziemia', 'Sprzęt', 'Nawozy i środki', '🪑 Meble'], 1, 'wrap'),
      list(
        ...['LED Sunrise 240 W', 'LED Sunrise 480 W', 'Sodówka HPS 600 W', 'Świetlówka CFL 125 W'].map(
          (name, i) =>
            item(
              '💡',
              name,
              `pełne widmo, dobra na start · ${640 + i * 110} µmol/s`,
              cnt(`${390 + i * 160} zł`) + btn('Do koszyka'),
            ),
        ),
      ),
    );
  },
  cart() {
    laptop(
      1,
      list(
        cart('LED Sunrise 480 W', '890 zł', 1, '890 zł'),
        cart('Ochra Kush · feminizowane ×3', '108 zł', 2, '216 zł'),
      ),
      '<h2>Dostawa</h2>',
      courier('Kurier standard', 'za 2 dni, paczka pod drzwi pokoju · gratis od 300 zł', 'gratis', 'checked'),
      courier('Kurier ekspres', 'jutro, paczka pod drzwi pokoju · dyskretne opakowanie', '39 zł'),
      `<div class="sum"><span class="muted">Towar 1106 zł · dostawa 0 zł</span><b>Razem 1106 zł</b>${btn('Zamawiam i płacę', 'pri')}</div>`,
    );
  },
  orders() {
    laptop(
      2,
      notice(
        'warn',
        '📦 Nierozpakowane kartony: 2',
        'Leżą przy drzwiach albo tam, gdzie je postawiłeś. Podejdź, wciśnij X, żeby rozpakować, albo E, żeby przenieść.',
      ),
      '<div class="tr"><b>#41 · Kurier standard</b><span class="cnt">1106 zł</span><small>LED Sunrise 480 W, 2× Ochra Kush · feminizowane ×3</small><div class="meter"><i style="width:60%"></i></div><small>W sortowni · dostawa jutro ok. 12:00</small></div>',
    );
  },
  finances() {
    laptop(
      3,
      stats(
        { Saldo: '12 480 zł', Przychody: '+18 240 zł', Wydatki: '−9 310 zł', Bilans: '+8930 zł' },
        'fin3',
      ),
      seg(['7 dni', '30 dni', 'Od początku'], 1),
      '<h2>Rachunki <small>płatne automatycznie</small></h2>',
      list(
        item(
          '⚡',
          'Prąd',
          'naliczone od ostatniego rachunku: 112 kWh · teraz zużywasz ok. 14,6 zł/dzień (0,9 zł/kWh)',
          '<div class="due"><span class="cnt">101 zł</span><br>rachunek za 3 dni</div>',
        ),
        item(
          '🏦',
          'Pożyczka',
          'do spłaty 5500 zł, pobierze się sama',
          `<div class="due"><span class="cnt">5500 zł</span><br>spłata za 9 dni</div>${btn('Spłać teraz')}`,
        ),
      ),
      '<div class="fin2"><div><h2>Wydatki <small>9310 zł</small></h2>',
      bar('Wynajem', 41, '3780 zł', 'crit') +
        bar('Sprzęt', 30, '2790 zł', 'crit') +
        bar('Prąd', 12, '1110 zł', 'crit'),
      '</div><div><h2>Przychody <small>18 240 zł</small></h2>',
      bar('Coffee shop', 82, '14 960 zł', 'good') + bar('Susz', 18, '3280 zł', 'good'),
      '</div></div><h2>Historia operacji</h2><div class="ledger">',
      line('dzień 128', 'Coffee shop', 'Ochra Kush 2 g, kawa', '+36 zł') +
        line('dzień 127', 'Pensje', 'Kasjerka Ola', '−140 zł'),
      '</div>',
    );
  },
  academy() {
    laptop(
      6,
      '<p class="note">Baza wiedzy z poprzedniej wersji Valtropa: poradniki krok po kroku, encyklopedia i słownik.</p>',
      '<h2>Pierwsze kroki</h2><div class="akgrid">',
      article('🌱', 'Pierwsza roślina', 'Od nasiona do słoika w dziesięciu krokach.', 'deco-pCalm.webp'),
      '</div><h2>Encyklopedia</h2><div class="akgrid">',
      article('🔄', 'Cykl życia', 'Kiełek, wegetacja, kwitnienie, zbiór.', 'deco-pSun.webp') +
        article('🌿', 'Budowa rośliny', 'Węzły, międzywęźla i pąki pachwinowe.') +
        article('🐛', 'Atlas problemów', 'Dwanaście kłopotów i co z nimi zrobić.', 'deco-pWanted.webp'),
      '</div><h2>Słownik</h2><button class="akc wide"><b>📖 Słownik uprawy</b><small>112 haseł od „korzenia” po „trichomy”, prostym językiem.</small></button>',
    );
  },
  article() {
    const step = (n: number, name: string, picture = '') =>
      `<div class="step">${picture && `<img src="/img/${picture}" alt="">`}<b>${n}. ${name}</b><p>Znajdź piąty węzeł od dołu i wyczyść nożyczki spirytusem. Tnij czysto, pół centymetra nad węzłem.</p></div>`;
    laptop(
      6,
      btn('⟵ Akademia'),
      '<div class="akh"><span>✂️</span><div><h2>Topping</h2><p class="note">★★ · ok. 10 min · stres: średni · nie dla automatów</p></div></div>',
      '<p class="lead">Jedno cięcie, dwa szczyty zamiast jednego.</p>',
      '<h2>Dlaczego</h2><p>Wierzchołek wysyła w dół hormon, który wstrzymuje pędy boczne. Bez niego dwa najwyższe pąki przejmują wzrost.</p>',
      '<h2>Potrzebujesz</h2><ul><li>ostre nożyczki</li><li>spirytus</li></ul>',
      `<h2>Krok po kroku</h2><div class="steps">${step(1, 'Wybierz miejsce', 'deco-pSun.webp')}${step(2, 'Zetnij')}${step(3, 'Daj odpocząć')}</div>`,
      stats({
        '3 dni': '<small>Rana zaschła.</small>',
        '7 dni': '<small>Dwa pędy rosną.</small>',
        '14 dni': '<small>Równa korona.</small>',
      }),
      '<details><summary>Dla zaawansowanych</summary><p>Po dwóch tygodniach możesz powtórzyć.</p></details>',
    );
  },
  glossary() {
    const term = (t: string, d: string) => `<div class="gloss"><b>${t}</b> ${d}</div>`;
    laptop(
      6,
      btn('⟵ Akademia'),
      '<h2>Słownik <small>112 haseł</small></h2><input class="search" placeholder="Szukaj hasła…">',
      seg(
        [
          'Wszystkie',
          'Budowa rośliny',
          'Cykl życia',
          'Genetyka',
          'Chemia',
          'Środowisko',
          'Sprzęt',
          'Treningi',
          'Zbiór',
        ],
        0,
        'wrap',
      ),
      term('Węzeł', 'Miejsce na łodydze, z którego wyrastają liście i pędy boczne.'),
      term('Trichomy', 'Włoski z żywicą. Pod lupą widać, czy są szkliste, mleczne czy bursztynowe.'),
    );
  },
  hall() {
    const bay = (width: number, kind: string, text: string, level: string) =>
      `<div class="${kind}" style="flex:${width}"><b>${text}</b><small>${level}</small></div>`;
    laptop(
      8,
      '<div class="stats"><b class="stat">Poziom lokalu: 2/5</b><b class="stat">Sala: ok. 68 m²</b><b class="stat">Lada: Lada dębowa</b></div>',
      '<h2>Rozbudowa</h2><div class="front">',
      bay(1.7, '', 'sąsiad', 'poziom 5') +
        bay(1.7, 'next', 'do kupienia', 'poziom 3') +
        bay(5.4, 'own', 'Valtrop', 'start') +
        bay(1.7, 'own', '✓ twój', 'poziom 2') +
        bay(1.7, '', 'sąsiad', 'poziom 4'),
      '</div>',
      list(
        item(
          '🏺',
          'Lokal obok po lewej · poziom 3',
          'zamknięty sklep z antykami · sala 68 → 85 m²',
          cnt('3000 zł') + btn('Kup', 'pri'),
        ),
        item(
          '🧺',
          'Narożnik po prawej · poziom 4',
          'dawna pralnia · sala 85 → 100 m²',
          cnt('5500 zł') + btn('najpierw poziom 3', '', 'disabled'),
        ),
      ),
    );
  },
  reviews() {
    laptop(
      10,
      '<div class="stats"><b class="stat">Reputacja: 4.3 ★★★★☆</b><b class="stat">Recenzji: 87</b><b class="stat">Szansa wejścia: 31%</b><b class="stat">Mnożnik ceny: ×1.08</b></div>',
      list(
        item(
          '🙂',
          '★★★★☆ „Dobry towar, miła obsługa, kawa jeszcze lepsza.”',
          'Turysta · Towar ★★★★★ · Cena ★★★☆☆ · Obsługa ★★★★☆ · Klimat ★★★★☆',
          btn('Podziękuj') + btn('Przeproś (rabat)'),
        ),
        item(
          '🧓',
          '★★☆☆☆ „Czekałem całą wieczność.”',
          'Stały bywalec · Towar ★★★★☆ · Obsługa ★☆☆☆☆ · odpowiedź: podziękowanie',
        ),
      ),
    );
  },
};
