/*
 * Holds the Polish wording of an in-game growing guide as one constant object, with no functions
 * and no state that changes while running. Long articles sit under arts, a symptom, cause and
 * remedy card for each plant problem under problemy, and short glossary entries under hasla,
 * grouped by the same eleven keys that kat labels. Text is reached by key, so the unaccented keys
 * act as identifiers while the accented Polish appears only in the values. The sole import is a
 * type, which is erased on compilation, so loading this module pulls in no other code through it.
 */
import type { Words } from './words';

/**
 * Annotating with Words makes the compiler check keys and shapes, but not wording or numbers.
 * Steps, sections and glossary entries are positional pairs, heading first, then body; swapping
 * them still type-checks if both are strings. Array order is reading order. In po_zabiegu the keys
 * are days after the treatment; integer-like keys enumerate ascending, so 3, 7, 14 keeps that
 * order however it is written. Figures are plain text repeated in several places: the 35% watering
 * point is in arts and hasla, pH 6,0–6,8 in problemy and hasla. Counts are prose too: a thirteenth
 * problemy card would contradict "Dwanaście kłopotów" in atlas-problemow.
 */
export const pl: Words = {
  czas: 'ok. 130 dni rośliny',
  stres: { niski: 'niski', sredni: 'średni' },
  etykiety: { objawy: 'Objawy', przyczyna: 'Przyczyna', co_zrobic: 'Co zrobić' },
  arts: {
    'pierwsza-roslina': {
      tytul: 'Pierwsza roślina',
      jednym_zdaniem: 'Od nasiona do słoika w dziesięciu krokach, bez drogiego sprzętu i bez paniki.',
      potrzebujesz: [
        'nasiono feminizowane (na początek najlepiej automat)',
        'doniczka i worek ziemi uniwersalnej Plus',
        'lampa, choćby LED 150 W',
        'nawozy Grow i Bloom, trochę CalMagu i pH Down',
        'puste słoiki: jeden na każde 50 g suszu',
      ],
      kroki: [
        [
          'Wybierz nasiono',
          'Kup nasiono feminizowane, bo z regularnych co druga roślina to samiec bez suszu. Automat zakwita sam po 24–32 dniach i wybacza złe ustawienie światła. Odmiana fotoperiodyczna czeka na twój znak, za to zdąży urosnąć większa.',
        ],
        [
          'Wykiełkuj je na talerzu',
          'W Kiełkowniku korzonek pojawia się po 1–3 dniach i od razu widać, czy nasiono żyje. Masz potem 3 dni, żeby je posadzić, inaczej uschnie. Nasiono wsadzone prosto do ziemi też wzejdzie, ale po 4–7 dniach i z większym ryzykiem.',
        ],
        [
          'Przygotuj doniczkę',
          'Jeden worek ziemi wypełnia jedną doniczkę. Ziemia uniwersalna Plus ma dobre pH 6,5 i zapas składników na start. Doniczka materiałowa kosztuje więcej od plastikowej, ale daje 8% plonu więcej i trudniej ją przelać.',
        ],
        [
          'Zawieś lampę',
          'Zostaw automatyczną wysokość lampy: sama trzyma odstęp od szczytów. Jeśli ustawiasz ją ręcznie, nie schodź poniżej 15–28 cm, zależnie od mocy. Poniżej 300 µmol światła roślina robi się długa i wiotka.',
        ],
        [
          'Podlewaj, gdy trzeba',
          'Podlej, gdy wilgotność podłoża spadnie w okolice 35%. Przy 22% wzrost prawie staje. Ziemia mokra przez kilka dni z rzędu też szkodzi, więc między podlewaniami daj jej przeschnąć.',
        ],
        [
          'Karm z umiarem',
          'W wegetacji celuj w EC ok. 1,4, w kwitnieniu ok. 1,8. Do 21. dnia roślina dostaje z mieszanki pół dawki. Woda z kranu ma pH 7,4, więc włącz w strefie regulację pH i ustaw około 6,4. Bez tego korzenie z czasem przestaną pobierać nawóz.',
        ],
        [
          'Nadaj jej kształt',
          'Jedna wysoka łodyga zabiera światło reszcie. Odmianie fotoperiodycznej utnij czubek nad piątym węzłem, automat tylko delikatnie przygnij. Jak to zrobić, przeczytasz w dziale Treningi.',
        ],
        [
          'Przełącz na 12 godzin',
          'Odmiana fotoperiodyczna zakwita po 8 dniach z długą nocą, jeśli ma co najmniej 21 dni. Ustaw w strefie 12 godzin światła, gdy roślina osiągnie połowę wysokości, na jaką masz miejsce. Automat zostaw na 18 godzinach.',
        ],
        [
          'Oglądaj liście',
          'Szkodniki mogą przyjść od 10. dnia. Inspekcja co kilka dni wyłapie je, zanim przejdą na sąsiednie doniczki. Lupa jubilerska za 40 zł pokazuje wszystko, czego nie widać gołym okiem.',
        ],
        [
          'Zbierz, wysusz, odłóż',
          'Tnij, gdy przy roślinie pojawi się „Gotowa do zbioru”. Suszenie w 20°C i przy 60% wilgotności trwa około 10 dni, aż łodyżki zaczną pękać. Potem trymowanie i słoik, wietrzony codziennie przez dwa tygodnie.',
        ],
      ],
      bledy: [
        'Podlewanie „na zapas”, codziennie i po trochu.',
        'Pełna dawka nawozu dla siewki.',
        'Ścinanie za wcześnie: przed 80% dojrzałości jakość spada o 40%.',
        'Mokry susz zamknięty w słoiku. Powyżej 70% wilgotności zaczyna się pleśń.',
      ],
      wiecej:
        'Gdy konopie rosną już same, spróbuj czegoś obok. Grzyby w skrzynkach chcą wilgoci 80–95%, świeżego powietrza i czystych rąk, a jeden blok daje do czterech rzutów. Kaktusy odwrotnie: podlewasz je dopiero, gdy podłoże całkiem wyschnie, a zimą zostawiasz w chłodzie i na sucho.',
      uwaga_prawna:
        'Valtrop to gra dla dorosłych i opisuje zasady gry. W wielu krajach, także w Polsce, uprawa konopi z THC, grzybów psylocybinowych i niektórych kaktusów jest karalna.',
    },
    'cykl-zycia': {
      tytul: 'Cykl życia',
      jednym_zdaniem:
        'Sześć etapów od korzonka do bursztynowych trichomów i to, czego roślina chce w każdym z nich.',
      sekcje: [
        [
          'Kiełkowanie',
          'Nasiono pęka, korzonek schodzi w dół, a nad ziemię wychodzą dwa okrągłe liścienie. Z talerza trwa to około 2 dni od posadzenia, prosto z ziemi 4–7 dni. Nawóz jest niepotrzebny: wszystko, co trzeba, siewka ma w nasionie.',
        ],
        [
          'Siewka',
          'Do 16. dnia roślina buduje korzenie i pierwsze ząbkowane liście. Lubi wilgotniejsze powietrze (VPD ok. 0,7 kPa) i słabą pożywkę, EC około 0,6. Rośnie wolno i tak ma być.',
        ],
        [
          'Wegetacja',
          'Co 2–3 dni przybywa węzeł, a z kątów liści ruszają pędy boczne. To czas na treningi i sadzonki. Daj 18 godzin światła, około 25°C i EC 1,4. Roślina fotoperiodyczna zostanie w tej fazie tak długo, jak zechcesz.',
        ],
        [
          'Stretch',
          'Przez pierwsze trzy tygodnie kwitnienia łodygi gwałtownie się wydłużają, sativy najmocniej. Zostaw zapas miejsca pod lampą. Toppingu i FIM nie zrobisz już po 10. dniu, LST po 21.',
        ],
        [
          'Kwitnienie',
          'Około 34. dnia przestają przybywać nowe węzły i cała siła idzie w kwiaty. Podnieś EC do 1,8, zamień Grow na Bloom i pilnuj wilgotności, bo teraz grozi mączniak. Samiec zostawiony w tej samej strefie szybko zapyli samice.',
        ],
        [
          'Dojrzewanie',
          'Trichomy mętnieją, potem bursztynowieją, a dolne liście żółkną, co jest naturalne. Zbieraj między 90 a 125% dojrzałości. Później THC się rozkłada, a przetrzymana roślina częściej robi banany.',
        ],
      ],
      zaawansowane:
        'Odmiany fotoperiodyczne kwitną od 53 dni (czysta indica) do 81 (czysta sativa), automaty zawsze 52. Chłód poniżej 19,5°C w kwitnieniu dwa razy szybciej barwi na fioletowo odmiany z dużą ilością antocyjanów. Trzymaj jednak powyżej 17°C, bo niżej wzrost wyraźnie zwalnia.',
    },
    'budowa-rosliny': {
      tytul: 'Budowa rośliny',
      jednym_zdaniem: 'Gdzie jest węzeł, co wyrasta z kąta liścia i dlaczego o wszystkim decyduje czubek.',
      sekcje: [
        [
          'Korzenie',
          'Piją wodę z nawozem i oddychają. Dlatego przewiewna doniczka daje większy plon, a ziemia mokra przez ponad 3 dni dusi roślinę. W Air-Pocie powietrze przycina końcówki korzeni, więc bryła gęstnieje zamiast krążyć po ściankach: +15% plonu.',
        ],
        [
          'Łodyga i węzły',
          'Węzeł to miejsce, z którego wyrastają liście. Odcinek między węzłami to międzywęźle. Krótkie międzywęźla oznaczają dość światła, długie proszą o mocniejszą lampę. Węzły liczysz, gdy planujesz trening.',
        ],
        [
          'Liście wachlarzowe',
          'To panele słoneczne i magazyn azotu. Gdy azotu brakuje, roślina zabiera go z dolnych liści, dlatego one żółkną pierwsze. Duże liście karmią, ale też cieniują: o tym jest artykuł o defoliacji.',
        ],
        [
          'Pąki pachwinowe',
          'W kącie między liściem a łodygą śpi pąk, z którego może wyrosnąć gałąź. Trzyma go w uśpieniu auksyna, hormon płynący z czubka. Utnij czubek albo przygnij go niżej, a pąki ruszą.',
        ],
        [
          'Kwiaty',
          'Szczyt samicy składa się z setek kielichów, z których wystają po dwa znamiona. Młode znamiona są jasne, z czasem ciemnieją i zwijają się. Samiec ma zamiast nich okrągłe woreczki z pyłkiem. Płeć poznasz przy inspekcji od 28. dnia, u automatu od 20.',
        ],
        [
          'Trichomy',
          'Lepkie grzybki z żywicą, w których powstają THC i terpeny. Przezroczyste znaczą „za wcześnie”, mleczne „pora”, bursztynowe „na co czekasz”. Obejrzysz je pod mikroskopem, gdy masz lupę jubilerską.',
        ],
      ],
      zaawansowane:
        'Światło słabnie z głębokością: dolne kwiaty rosną z kwadratem tego, co do nich dociera. Dwa razy mniej światła to cztery razy wolniejszy przyrost, więc równy baldach waży więcej niż wysoka choinka z tą samą liczbą kwiatów.',
    },
    'atlas-problemow': {
      tytul: 'Atlas problemów',
      jednym_zdaniem: 'Dwanaście kłopotów: po czym je poznać, skąd się biorą i co na nie działa.',
    },
    'trening-lst': {
      tytul: 'LST: przyginanie',
      jednym_zdaniem:
        'Kładziesz czubek na bok, a boczne pędy doganiają go w świetle. Bez ani jednego cięcia.',
      dlaczego:
        'Najwyższy pęd wysyła w dół auksynę, która hamuje pozostałe. Gdy leży niżej, boczne dostają więcej światła i siły. Zamiast jednego dużego szczytu masz kilka równych.',
      kiedy:
        'Od trzech węzłów do 21. dnia kwitnienia. Najłatwiej na pędach młodszych niż 12 dni, bo gną się jak sznurek.',
      potrzebujesz: [
        'miękki drut, spinacze albo haczyki na krawędź doniczki (haczyki się nie zużywają)',
        'taśma ogrodnicza na wypadek złamania',
      ],
      kroki: [
        [
          'Policz węzły',
          'Łodyga z mniej niż trzema węzłami jest za krótka. Poczekaj kilka dni, nic nie tracisz.',
        ],
        [
          'Sprawdź, czy jest w formie',
          'Nie przyginaj rośliny przesuszonej ani przelanej. Podlej ją i wróć, gdy liście stoją.',
        ],
        [
          'Przygnij powoli',
          'W zakładce Trening włącz ręczne LST, złap gałąź i ciągnij w bok. Młodą położysz prawie poziomo. Zdrewniałą, starszą niż 30 dni, przygnij najwyżej o 40 stopni.',
        ],
        [
          'Przywiąż',
          'Po puszczeniu gałąź zostaje na haczyku, spinaczu albo drucie z magazynu. Bez nich wraca do pionu.',
        ],
        [
          'Powtarzaj',
          'Czubek znów zacznie rosnąć w górę. Przyginaj kolejne pędy, gdy tylko wystają ponad resztę.',
        ],
      ],
      po_zabiegu: {
        '3': 'Roślina rośnie już normalnym tempem, czubek odwraca się ku lampie.',
        '7': 'Boczne pędy wyraźnie przyspieszyły.',
        '14': 'Kilka szczytów stoi na jednej wysokości.',
      },
      bledy: [
        'Gięcie starego, zdrewniałego pędu na siłę.',
        'Zostawienie złamanej gałęzi bez taśmy: daje tylko 40% kwiatów.',
        'Jednorazowe przygięcie i czekanie na cud.',
      ],
      zaawansowane:
        'Przygnij łodygę zaraz nad drugim węzłem i prowadź ją dookoła doniczki. Każdy węzeł na łuku wypuści pionowy pęd. Ten sam układ po toppingu daje najrówniejszy baldach bez siatki.',
    },
    'trening-topping': {
      tytul: 'Topping: cięcie szczytu',
      jednym_zdaniem: 'Jedno cięcie i z jednego szczytu robią się dwa.',
      dlaczego:
        'Bez czubka znika hormon, który usypiał pąki boczne. Dwa pąki tuż pod cięciem stają się nowymi szczytami, a niższe pędy też dostają swoją szansę. Roślina rośnie wszerz zamiast pod lampę.',
      kiedy: 'W wegetacji, od pięciu węzłów. Ostateczny termin to 10. dzień kwitnienia.',
      potrzebujesz: ['zdrowa roślina z pięcioma węzłami', 'dwa dni cierpliwości'],
      kroki: [
        ['Policz do pięciu', 'Liścieni nie licz. Pięć węzłów to zwykle czwarty albo piąty tydzień.'],
        [
          'Utnij czubek',
          'W zakładce Trening wybierz Topping. Nożyczki zdejmą każdy szczyt, który sięga 86% wysokości najwyższego.',
        ],
        [
          'Zostaw ją w spokoju',
          'Przez 2 dni wzrost zwalnia do jednej trzeciej. Trzymaj stałą temperaturę i nie dokładaj innych zabiegów.',
        ],
        [
          'Powtórz albo przygnij',
          'Gdy nowe szczyty mają po cztery węzły, możesz je przyciąć ponownie: 2, 4, 8. Albo rozegnij je na boki.',
        ],
      ],
      po_zabiegu: {
        '3': 'Rana zaschła, pod cięciem widać dwa jasne pędy.',
        '7': 'Oba pędy rosną równo i wyprzedzają stare liście.',
        '14': 'Roślina jest niższa i wyraźnie szersza.',
      },
      bledy: [
        'Cięcie automatu: jego wegetacja trwa 24–32 dni i szkoda każdego.',
        'Topping, FIM i defoliacja tego samego dnia.',
        'Cięcie tuż przed przełączeniem na 12/12, gdy nowe pędy nie zdążą dorosnąć.',
      ],
      zaawansowane:
        'Każde kolejne cięcie to następne dwa dni przerwy i więcej, ale drobniejszych szczytów. Pod lampą na cztery doniczki zwykle opłaca się jedno, najwyżej dwa. Przerwa dłuższa niż dzień w czasie kwitnienia jest stresem i zwiększa szansę na hermafrodytę.',
    },
    'trening-fim': {
      tytul: 'FIM: uszczypnięcie',
      jednym_zdaniem: 'Zabierasz trzy czwarte czubka, a z resztki wyrasta kilka szczytów naraz.',
      dlaczego:
        'Niedocięty wierzchołek dzieli się na 2–4 nowe pędy, a dwa pąki pod nim budzą się tak jak po toppingu. Przerwa we wzroście trwa 1,2 dnia zamiast dwóch.',
      kiedy: 'W wegetacji, od czterech węzłów, najpóźniej do 10. dnia kwitnienia.',
      potrzebujesz: ['roślina z czterema węzłami', 'czyste paznokcie albo małe nożyczki', 'miejsce na boki'],
      kroki: [
        [
          'Znajdź najmłodszy czubek',
          'To ciasny pęczek listków na samej górze. Nie sięgaj niżej, do rozwiniętych liści.',
        ],
        [
          'Zabierz trzy czwarte',
          'W zakładce Trening wybierz FIM. Zabieg obejmuje najwyżej dwa najwyższe szczyty.',
        ],
        [
          'Nie poprawiaj',
          'Resztka wygląda na poszarpaną i tak ma być. Listki, które z niej wyjdą, też mogą być przycięte.',
        ],
        [
          'Rozstaw szczyty',
          'Nowe pędy rosną ciasno obok siebie. Po tygodniu rozegnij je na boki, żeby żaden nie stał w cieniu.',
        ],
      ],
      po_zabiegu: {
        '3': 'Roślina wróciła do formy, z resztki wychodzą poszarpane listki.',
        '7': 'Widać kilka szczytów, jeszcze nierównych.',
        '14': 'Gęsta korona, gotowa do rozginania.',
      },
      bledy: [
        'Ucięcie całego czubka. To też działa, tylko nazywa się topping.',
        'Liczenie na zawsze ten sam wynik: liczba szczytów zależy od losu.',
        'Zostawienie gęstej kępy bez rozginania.',
      ],
      zaawansowane:
        'Pędy wyrosłe po FIM słabiej ulegają dominacji wierzchołka, więc doganiają go szybciej niż po toppingu. Dobry plan na małą przestrzeń: FIM przy czterech węzłach, tydzień przerwy, potem LST na wszystkie nowe szczyty.',
    },
    'trening-scrog': {
      tytul: 'SCROG: siatka',
      jednym_zdaniem: 'Rozpinasz siatkę 30 cm nad ziemią i zamieniasz choinkę w równy dywan kwiatów.',
      dlaczego:
        'Pod siatką pędy rozkładają się na boki, więc liście rzucają na siebie o połowę mniej cienia. Wszystkie szczyty są tak samo daleko od lampy.',
      kiedy:
        'Załóż siatkę w wegetacji. Pędy układają się pod nią do 21. dnia kwitnienia, potem zostaw je w spokoju.',
      potrzebujesz: [
        'siatka SCROG (90 zł, jedna na całą strefę)',
        'odmiana fotoperiodyczna',
        'kroplownik, bo pod siatką trudniej podlewać',
      ],
      kroki: [
        [
          'Zamontuj siatkę',
          'Kup ją w dziale Sprzęt i załóż w panelu strefy. Wisi 30 cm nad ziemią i obejmuje wszystkie cztery doniczki.',
        ],
        ['Przytnij szczyt', 'Topping przy pięciu węzłach da siatce więcej pędów do rozłożenia.'],
        [
          'Daj się pędom rozejść',
          'Czubek, który wyrośnie ponad siatkę, kładzie się pod nią i rośnie w bok. Dzieje się to samo, ty pilnujesz wody i nawozu.',
        ],
        ['Przełącz na 12/12', 'Zrób to, gdy dwie trzecie oczek jest zajęte. Resztę wypełni stretch.'],
        [
          'Wyczyść dół',
          'To, co zostało w cieniu pod siatką, usuń lollipoppingiem. Drobnica z dołu waży mało, a przyciąga mączniaka.',
        ],
      ],
      po_zabiegu: {
        '3': 'Pierwsze czubki leżą pod siatką i skręcają ku światłu.',
        '7': 'Pędy boczne wychodzą przez oczka.',
        '14': 'Równy baldach, w którym trudno wskazać główny szczyt.',
      },
      bledy: [
        'Siatka nad automatem, który zakwita, zanim ją wypełni.',
        'Przełączenie na kwitnienie przy pustej siatce.',
        'Zostawienie gęstego dołu bez przewiewu.',
      ],
      zaawansowane:
        'Dobieraj do siatki odmiany o podobnym stretchu, inaczej jedna przerośnie resztę i lampa podniesie się dla niej. Przy równym baldachu możesz bezpiecznie zejść lampą niżej i dać dolnym oczkom więcej światła.',
    },
    'trening-defoliacja': {
      tytul: 'Defoliacja: zdejmowanie liści',
      jednym_zdaniem: 'Mniej dużych liści na górze, więcej światła dla kwiatów w środku.',
      dlaczego:
        'Liście wachlarzowe karmią roślinę, ale w gęstej koronie cieniują to, co pod nimi. Po zdjęciu największych dolne kwiaty dostają światło i rosną szybciej.',
      kiedy:
        'Pod koniec wegetacji i drugi raz około 21. dnia kwitnienia. Tylko na roślinie zdrowej i gęstej.',
      potrzebujesz: [
        'roślina z gęstą koroną',
        'ostre nożyczki',
        'co najmniej tydzień przerwy od innych zabiegów',
      ],
      kroki: [
        [
          'Oceń, czy warto',
          'Jeśli przez koronę widać łodygę, nie ruszaj. Na rzadkiej roślinie każdy liść pracuje.',
        ],
        [
          'Zdejmij największe',
          'Zakładka Trening, Defoliacja. Znika około 35% największych liści, reszta zostaje.',
        ],
        [
          'Odczekaj',
          'Roślina zwalnia na półtora dnia. Jeśli zostanie jej mniej niż połowa dawnej powierzchni liści, przerwa wydłuży się o dwa dni.',
        ],
        [
          'Powtórz w kwitnieniu',
          'Około 21. dnia stretch się kończy i korona znów gęstnieje. Drugi raz wystarczy.',
        ],
      ],
      po_zabiegu: {
        '3': 'Wzrost wrócił, dolne pędy unoszą się do światła.',
        '7': 'Nowe liście częściowo wypełniły luki.',
        '14': 'Kwiaty w środku wyraźnie nadrobiły.',
      },
      bledy: [
        'Dwie defoliacje pod rząd, „bo jeszcze gęsto”.',
        'Ogołocenie siewki albo rośliny chorej.',
        'Zdejmowanie liści żółknących przed zbiorem: same oddają zapasy kwiatom.',
      ],
      zaawansowane:
        'Połącz defoliację z lollipoppingiem na początku kwitnienia: pierwsza wpuszcza światło z góry, drugi usuwa z dolnych 38% to, co i tak go nie zobaczy. Automatowi wystarczy jeden raz, na początku kwitnienia.',
    },
  },
  problemy: {
    azot: {
      tytul: 'Niedobór azotu',
      objawy: 'Żółkną dolne liście, potem coraz wyższe. Wzrost zwalnia.',
      przyczyna: 'Za słaba pożywka. Roślina przenosi azot ze starych liści do młodych.',
      co_zrobic:
        'Podlej mieszanką z większą dawką Grow, w wegetacji do EC ok. 1,4. Tuż przed zbiorem nie rób nic, wtedy żółknięcie jest naturalne.',
    },
    przenawozenie: {
      tytul: 'Przenawożenie',
      objawy: 'Ciemna zieleń i brązowe, suche końcówki listków.',
      przyczyna: 'EC przez wiele dni za wysokie. Powyżej 2,6 pali od razu.',
      co_zrobic: 'Przepłucz podłoże czystą wodą, daj mu przeschnąć i wróć z mniejszą dawką.',
    },
    ph: {
      tytul: 'Blokada przez pH',
      objawy: 'Liście jaśnieją między nerwami, choć nawozu nie brakuje.',
      przyczyna:
        'pH podłoża wyszło poza zakres 6,0–6,8. Kranówka ma 7,4 i z każdym podlaniem ciągnie je w górę.',
      co_zrobic:
        'Włącz w strefie regulację pH wody i dopilnuj zapasu pH Down. Podłoże wraca powoli, przez kilka podlewań. Miernik EC/pH pokaże postęp.',
    },
    susza: {
      tytul: 'Przesuszenie',
      objawy: 'Liście zwisają i są cienkie, doniczka lekka.',
      przyczyna: 'Wilgotność podłoża spadła poniżej 22%. Duże rośliny pod mocną lampą piją najszybciej.',
      co_zrobic:
        'Podlej do pełna. Liście podniosą się w dzień lub dwa. Jeśli to się powtarza, kup kroplownik.',
    },
    przelanie: {
      tytul: 'Przelanie',
      objawy: 'Liście zwisają ciężko, choć ziemia jest mokra.',
      przyczyna: 'Podłoże pełne wody przez ponad 3 dni. Korzenie nie mają czym oddychać.',
      co_zrobic:
        'Odstaw konewkę, aż podłoże przeschnie. Na przyszłość: Light Mix z perlitem i przewiewna doniczka.',
    },
    lampa: {
      tytul: 'Lampa za nisko',
      objawy: 'Liście przy szczycie zwijają się w rynienkę, czubki bieleją.',
      przyczyna: 'Mniej niż 15–28 cm do lampy, zależnie od jej mocy, albo ponad 30°C w namiocie.',
      co_zrobic: 'Podnieś lampę albo włącz automatyczną wysokość. Przy upale dołóż wentylator z filtrem.',
    },
    przedziorki: {
      tytul: 'Przędziorki',
      objawy: 'Setki jasnych kropek na liściach, pod spodem delikatna pajęczyna.',
      przyczyna: 'Maleńkie roztocza wysysają komórki. Mogą zjawić się w każdej doniczce od 10. dnia.',
      co_zrobic: 'Oprysk olejem neem albo mydłem potasowym. Działa 6 dni, przy silnym ataku powtórz.',
    },
    mszyce: {
      tytul: 'Mszyce',
      objawy: 'Skupiska zielonych owadów przy nerwach, lepki nalot.',
      przyczyna: 'Mnożą się na młodych pędach i piją sok. Z mocno zajętej rośliny przechodzą na sąsiednie.',
      co_zrobic: 'Mydło potasowe albo olej neem. Obejrzyj wszystkie doniczki w strefie.',
    },
    wciornastki: {
      tytul: 'Wciornastki',
      objawy: 'Srebrzyste smugi i czarne kropeczki na górnej stronie liści.',
      przyczyna: 'Wąskie owady zdrapują skórkę liścia. Najłatwiej przeoczyć je na początku.',
      co_zrobic: 'Olej neem na roślinę albo żółte tablice lepowe. Tablice działają w całej strefie.',
    },
    gasienice: {
      tytul: 'Gąsienice',
      objawy: 'Wygryzione dziury i ciemne odchody, później także w szczytach.',
      przyczyna: 'Ćma złożyła jaja. Rzadki gość, ale żarłoczny.',
      co_zrobic: 'Oprysk Bacillus (BT). Neem i mydło na gąsienice nie działają.',
    },
    ziemiorki: {
      tytul: 'Ziemiórki',
      objawy: 'Czarne muszki nad ziemią, roślina rośnie słabiej.',
      przyczyna: 'Lęgną się tylko w podłożu wilgotnym powyżej 70%, a larwy podgryzają korzenie.',
      co_zrobic: 'Żółte tablice lepowe i rzadsze podlewanie. Przeschnięta ziemia nie ściągnie następnych.',
    },
    maczniak: {
      tytul: 'Mączniak',
      objawy: 'Biały, mączny nalot na liściach, w kwitnieniu.',
      przyczyna: 'Wilgotne, stojące powietrze. Powyżej 60% wilgotności ryzyko szybko rośnie.',
      co_zrobic:
        'Spray z sodą, a na stałe osuszacz i wentylator. Nieleczony mączniak odbiera do połowy jakości zbioru.',
    },
  },
  kat: {
    roslina: 'Budowa rośliny',
    cykl: 'Cykl życia',
    genetyka: 'Genetyka',
    chemia: 'Chemia',
    srodowisko: 'Środowisko',
    sprzet: 'Sprzęt',
    podloze: 'Podłoże i nawozy',
    treningi: 'Treningi',
    problemy: 'Problemy',
    uprawa: 'Uprawa',
    zbior: 'Zbiór',
  },
  hasla: {
    roslina: {
      korzen: [
        'Korzeń',
        'Pije wodę i składniki, a przy tym oddycha. Lubi podłoże, które między podlewaniami przesycha.',
      ],
      lodyga: [
        'Łodyga',
        'Niesie liście i kwiaty, rozprowadza wodę. Młoda jest giętka, po miesiącu drewnieje.',
      ],
      wezel: ['Węzeł', 'Miejsce na łodydze, z którego wyrastają liście i pędy boczne.'],
      miedzywezle: ['Międzywęźle', 'Odcinek między dwoma węzłami. Wydłuża się, gdy brakuje światła.'],
      'lisc-wachlarzowy': [
        'Liść wachlarzowy',
        'Duży liść z kilkoma palcami. Zamienia światło w cukry i magazynuje azot.',
      ],
      'lisc-cukrowy': [
        'Liść cukrowy',
        'Mały listek wyrastający z kwiatu, oblepiony trichomami. Po trymowaniu trafia do ścinek.',
      ],
      ogonek: [
        'Ogonek liściowy',
        'Cienka łodyżka łącząca liść z pędem. Wygina się tak, by liść trafił w światło.',
      ],
      wierzcholek: [
        'Wierzchołek wzrostu',
        'Czubek pędu, w którym powstają nowe węzły. Wysyła w dół auksynę.',
      ],
      'pak-pachwinowy': [
        'Pąk pachwinowy',
        'Uśpiony pąk w kącie między liściem a łodygą. Budzi się, gdy czubek straci przewagę.',
      ],
      'pedy-boczne': [
        'Pędy boczne',
        'Gałęzie z pąków pachwinowych. Każda może skończyć się własnym szczytem.',
      ],
      szczyt: ['Szczyt', 'Skupisko kwiatów na końcu pędu. Im więcej światła, tym cięższe.'],
      kielich: ['Kielich', 'Mała łuska kwiatu w kształcie łzy. Po zapyleniu rośnie w niej nasiono.'],
      slupek: [
        'Słupek',
        'Żeńska część kwiatu. Wystające z niego włoski, znamiona, łapią pyłek i z czasem ciemnieją.',
      ],
      'woreczek-pylkowy': ['Woreczek pyłkowy', 'Okrągły kwiat samca. Pęka około 14. dnia kwitnienia.'],
      trichomy: ['Trichomy', 'Lepkie gruczoły żywiczne na kwiatach i listkach. Ich kolor mówi, kiedy ciąć.'],
    },
    cykl: {
      kielkowanie: ['Kiełkowanie', 'Nasiono chłonie wodę i wypuszcza korzonek. Na talerzu trwa 1–3 dni.'],
      liscienie: ['Liścienie', 'Dwa pierwsze, okrągłe listki. Karmią siewkę, potem odpadają.'],
      siewka: ['Siewka', 'Roślina do 16. dnia. Chce wilgoci, słabego nawozu i spokoju.'],
      wegetacja: ['Wegetacja', 'Faza liści i gałęzi, przed kwiatami. Czas na treningi i sadzonki.'],
      fotoperiod: [
        'Fotoperiod',
        'Długość dnia. Odmiany fotoperiodyczne zakwitają po 8 dniach, w których światła jest najwyżej 12,5 godziny.',
      ],
      'dwanascie-na-dwanascie': [
        '12/12',
        'Dwanaście godzin światła i dwanaście ciemności: ustawienie, które wywołuje kwitnienie.',
      ],
      stretch: ['Stretch', 'Gwałtowne wydłużanie pędów na początku kwitnienia. U sativ najsilniejsze.'],
      kwitnienie: ['Kwitnienie', 'Faza kwiatów. U automatu trwa 52 dni, u innych od 53 do 81.'],
      dojrzewanie: ['Dojrzewanie', 'Ostatnie tygodnie: trichomy mętnieją, liście oddają zapasy i żółkną.'],
      'okno-zbioru': ['Okno zbioru', 'Najlepszy czas na cięcie, od 90 do 125% dojrzałości.'],
      starzenie: ['Starzenie się liści', 'Naturalne żółknięcie przed zbiorem. Nie wymaga nawozu.'],
    },
    genetyka: {
      genotyp: ['Genotyp', 'Zestaw genów rośliny, po jednym allelu od matki i od ojca.'],
      fenotyp: [
        'Fenotyp',
        'To, co z genów widać: wysokość, kolor, zapach. Siostry z jednej paczki mogą się różnić.',
      ],
      allel: ['Allel', 'Jedna z dwóch wersji genu. O większości cech decyduje średnia obu.'],
      'gen-recesywny': [
        'Gen recesywny',
        'Ujawnia się dopiero przy dwóch kopiach. Tak dziedziczy się autokwitnienie i mutacje.',
      ],
      indica: ['Indica', 'Niska, krępa, o szerokich listkach i krótkim kwitnieniu.'],
      sativa: ['Sativa', 'Wysoka, o wąskich listkach. Mocno się wyciąga i długo kwitnie.'],
      hybryda: ['Hybryda', 'Mieszanka indiki i sativy. Większość odmian w sklepie.'],
      automat: ['Automat', 'Odmiana, która zakwita z wiekiem, po 24–32 dniach, bez względu na długość dnia.'],
      feminizowane: [
        'Nasiona feminizowane',
        'Dają prawie same samice. Samiec trafia się w 4 przypadkach na 1000.',
      ],
      regularne: ['Nasiona regularne', 'Pół na pół samice i samce. Tańsze i potrzebne do krzyżowania.'],
      hermafrodyta: [
        'Hermafrodyta',
        'Samica, która ze stresu wytwarza pręciki, zwane bananami, i może zapylić siebie oraz sąsiadki.',
      ],
      krzyzowka: [
        'Krzyżówka',
        'Potomstwo dwóch roślin. F1 to pierwsze pokolenie, S1 powstaje z samozapylenia.',
      ],
      klon: ['Klon', 'Sadzonka o tych samych genach co roślina, z której ją ścięto.'],
      mutacja: [
        'Mutacja',
        'Rzadka cecha, na przykład kacza stopa albo pstre liście. Utrwalisz ją, krzyżując nosicieli.',
      ],
    },
    chemia: {
      kannabinoidy: [
        'Kannabinoidy',
        'Związki typowe dla konopi, wytwarzane w trichomach. Najważniejszy w grze to THC.',
      ],
      thc: ['THC', 'Związek odpowiedzialny za moc. Zależy od genów, lampy i chwili zbioru.'],
      cbn: ['CBN', 'Powstaje, gdy THC się starzeje. Dużo bursztynu w trichomach to więcej CBN.'],
      terpeny: ['Terpeny', 'Lotne związki zapachowe. Uciekają w cieple i w przesuszonym słoiku.'],
      zywica: ['Żywica', 'Lepka zawartość trichomów, czyli kannabinoidy i terpeny razem.'],
      chlorofil: [
        'Chlorofil',
        'Zielony barwnik łapiący światło. Rozkłada się przy suszeniu i leżakowaniu, a z nim trawiasty smak.',
      ],
      antocyjany: [
        'Antocyjany',
        'Barwniki fioletu. Wychodzą w chłodzie i pod koniec kwitnienia, jeśli odmiana ma je w genach.',
      ],
      auksyna: ['Auksyna', 'Hormon wzrostu z czubka pędu. Usypia pąki poniżej.'],
      ph: ['pH', 'Miara kwasowości. Korzenie pobierają składniki najlepiej między 6,0 a 6,8.'],
      ec: ['EC', 'Stężenie soli w wodzie, w mS/cm, czyli siła pożywki. Sama kranówka ma 0,3.'],
    },
    srodowisko: {
      ppfd: [
        'PPFD',
        'Ilość światła docierająca do liści, w µmol na m² i sekundę. Dobrze jest od 300 do 950.',
      ],
      dli: [
        'DLI',
        'Całe światło jednego dnia. Mocna lampa przez 12 godzin może dać tyle, co słaba przez 18.',
      ],
      temperatura: [
        'Temperatura',
        'Najszybciej rośnie się przy 25°C. Poniżej 17 i powyżej 30 roślina wyraźnie zwalnia.',
      ],
      wilgotnosc: [
        'Wilgotność względna',
        'Ile pary jest w powietrzu, w procentach. Siewki lubią więcej, kwiaty mniej.',
      ],
      vpd: [
        'VPD',
        'Siła, z jaką powietrze wysusza liście, w kPa. Cel: siewka 0,7, wegetacja 1,0, kwitnienie 1,3.',
      ],
      przewiew: ['Przewiew', 'Ruch powietrza. Chłodzi namiot i utrudnia życie pleśni.'],
      'dwutlenek-wegla': [
        'Dwutlenek węgla',
        'Gaz, z którego roślina buduje cukry. Bez jego dodatku światło ponad 1050 µmol tylko szkodzi.',
      ],
    },
    sprzet: {
      namiot: ['Namiot', 'Odbija światło i trzyma ciepło. Mieści cztery doniczki.'],
      'lampa-led': [
        'Lampa LED',
        'Źródło światła roślin. Droższe modele dają go więcej z wata i podnoszą THC.',
      ],
      'filtr-weglowy': ['Wentylator z filtrem', 'Chłodzi namiot i zmniejsza ryzyko szkodników oraz pleśni.'],
      osuszacz: ['Osuszacz', 'Obniża wilgotność o 12 punktów. Najlepszy sprzymierzeniec kwitnienia.'],
      kroplownik: ['Kroplownik', 'Sam podlewa wodą, gdy podłoże przeschnie.'],
      dozownik: ['Dozownik nawozu', 'Dodaje twoją mieszankę do wody z kroplownika.'],
      lupa: [
        'Lupa jubilerska',
        'Powiększa 60 razy. Pokazuje trichomy i szkodniki, których nie widać gołym okiem.',
      ],
      miernik: ['Miernik EC/pH', 'Pokazuje, co naprawdę dzieje się w podłożu.'],
      inkubator: ['Inkubator', 'Pojemnik z pokrywą na sześć sadzonek.'],
    },
    podloze: {
      ziemia: [
        'Ziemia',
        'Trzyma wodę, powietrze i pierwszy zapas składników. Jeden worek to jedna doniczka.',
      ],
      perlit: ['Perlit', 'Lekkie białe kulki, które rozluźniają ziemię. Mokra bryła szybciej oddycha.'],
      'doniczka-materialowa': [
        'Doniczka materiałowa',
        'Przepuszcza powietrze przez ścianki: +8% plonu, mniejsze ryzyko przelania.',
      ],
      'air-pot': [
        'Air-Pot',
        'Doniczka z otworami, w których powietrze przycina korzenie. +15% plonu, ale szybciej schnie.',
      ],
      azot: ['Azot (N)', 'Składnik liści i łodyg. Najwięcej go potrzeba w wegetacji.'],
      fosfor: ['Fosfor (P)', 'Wspiera korzenie i kwiaty. Jest w nawozie Bloom.'],
      potas: ['Potas (K)', 'Reguluje gospodarkę wodną i pomaga kwiatom nabrać masy.'],
      calmag: ['CalMag', 'Wapń i magnez. Gdy zapas w ziemi się skończy, bez nich wzrost spada o 12%.'],
      'ph-down': ['pH Down', 'Kwas obniżający pH wody. Zużywa się przy każdym podlewaniu.'],
      plukanie: [
        'Płukanie',
        'Podlanie dużą ilością czystej wody, by usunąć nadmiar soli. Potem daj podłożu przeschnąć.',
      ],
      'paski-npk': ['Paski NPK', 'Szybki test: mało, dobrze czy za dużo azotu, fosforu i potasu.'],
    },
    treningi: {
      lst: ['LST', 'Trening o niskim stresie: przyginanie pędów zamiast cięcia.'],
      topping: ['Topping', 'Ucięcie czubka. Dwa pąki pod cięciem stają się szczytami.'],
      fim: ['FIM', 'Uszczypnięcie trzech czwartych czubka. Wyrasta z niego kilka szczytów.'],
      scrog: ['SCROG', 'Prowadzenie pędów pod poziomą siatką, by wszystkie miały tyle samo światła.'],
      defoliacja: ['Defoliacja', 'Zdjęcie części dużych liści, by odsłonić kwiaty.'],
      lollipopping: ['Lollipopping', 'Oczyszczenie dolnych 38% rośliny. Siła idzie w szczyty.'],
      baldach: ['Baldach', 'Górna powierzchnia roślin widziana od strony lampy. Im równiejsza, tym lepiej.'],
      dominacja: [
        'Dominacja wierzchołkowa',
        'Przewaga najwyższego pędu nad bocznymi. Każdy trening ją osłabia.',
      ],
      regeneracja: [
        'Regeneracja',
        'Dni wolniejszego wzrostu po zabiegu: od pół dnia po LST do dwóch po toppingu.',
      ],
      drut: ['Miękki drut', 'Najtańsze wiązanie przygiętej gałęzi. Zużywa się.'],
      spinacz: ['Spinacz roślinny', 'Wiązanie wielokrotnego użytku. Po zbiorze wraca do magazynu.'],
      haczyk: ['Haczyk na doniczkę', 'Kupujesz raz i przywiązujesz, ile chcesz.'],
      tasma: ['Taśma ogrodnicza', 'Ratuje złamaną gałąź. Bez niej gałąź nie rośnie.'],
    },
    problemy: {
      przedziorki: [
        'Przędziorki',
        'Roztocza zostawiające jasne kropki i pajęczynę. Neem albo mydło potasowe.',
      ],
      mszyce: ['Mszyce', 'Zielone owady pijące sok. Mydło potasowe albo neem.'],
      wciornastki: ['Wciornastki', 'Srebrzyste smugi na liściach. Neem albo tablice lepowe.'],
      gasienice: ['Gąsienice', 'Dziury w liściach i szczytach. Pomaga tylko Bacillus (BT).'],
      ziemiorki: ['Ziemiórki', 'Muszki z mokrej ziemi. Tablice lepowe i mniej wody.'],
      maczniak: ['Mączniak', 'Biały nalot w kwitnieniu. Spray z sodą i suchsze powietrze.'],
      'szara-plesn': [
        'Szara pleśń',
        'Niszczy susz w suszarni powyżej 65% wilgotności i w słoiku powyżej 70%.',
      ],
      przelanie: ['Przelanie', 'Zbyt mokre podłoże przez ponad 3 dni. Lekarstwem jest czekanie.'],
      przenawozenie: ['Przenawożenie', 'Nadmiar soli pali końcówki liści. Przepłucz i zmniejsz dawkę.'],
      'blokada-ph': [
        'Blokada składników',
        'Przy złym pH korzenie nie pobierają nawozu, choć jest go pod dostatkiem.',
      ],
    },
    uprawa: {
      podlewanie: ['Podlewanie', 'Obficie, ale rzadko: gdy wilgotność podłoża spadnie w okolice 35%.'],
      inspekcja: ['Inspekcja', 'Dokładne obejrzenie liści i węzłów. Wykrywa szkodniki, płeć i banany.'],
      ukorzenianie: ['Ukorzenianie', 'Sadzonka w żelu i inkubatorze wypuszcza korzenie po około 10 dniach.'],
      zapylanie: [
        'Zapylanie',
        'Przeniesienie pyłku na samicę od 7. dnia kwitnienia. Nasiona dojrzewają 5 tygodni.',
      ],
      sts: [
        'STS',
        'Srebro koloidalne. Opryskana nim samica daje pyłek, z którego powstają nasiona feminizowane.',
      ],
      pylek: ['Bank pyłku', 'Zapas pyłku z samców, trzymany w lodówce na przyszłe krzyżówki.'],
      rzut: ['Rzut grzybów', 'Jeden plon z bloku. Po odpoczynku przychodzi następny, najwyżej cztery.'],
      spoczynek: [
        'Spoczynek kaktusa',
        'Zimą co najmniej półtora miesiąca w 3–15°C i na sucho. Bez niego pejotl nie zakwitnie.',
      ],
      szczepienie: [
        'Szczepienie kaktusa',
        'Siewka na obcej podkładce rośnie do 5 razy szybciej, ale kolekcjonerzy płacą za nią mniej.',
      ],
    },
    zbior: {
      suszenie: ['Suszenie', 'Około 10 dni w 20°C i przy 60% wilgotności, aż łodyżki pękają z trzaskiem.'],
      trymowanie: [
        'Trymowanie',
        'Odcięcie listków od kwiatów. Ręczne podnosi jakość, szybkie ją obniża i daje więcej ścinek.',
      ],
      lezakowanie: [
        'Leżakowanie',
        'Dojrzewanie w słoiku przez 24 dni przy 55–66% wilgotności. Podnosi cenę i ocenę na zawodach.',
      ],
    },
  },
};
