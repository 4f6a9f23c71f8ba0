/*
 * Holds the German wording of the handbook as one constant object with no logic of its own.
 * Articles sit under arts, the twelve plant troubles under problemy, and the glossary under hasla,
 * whose groups use the same keys as the headings in kat. Keys stay in Polish and act as
 * identifiers; the values are what gets translated. The Words type checks the structure when the
 * program is compiled, but not the sense, so figures quoted in a sentence have to be kept in step
 * with the game by hand.
 */
import type { Words } from './words';

/**
 * Steps, sections and glossary entries are pairs of heading and text, so order matters within a
 * pair. Some sentences count their own lists: ten steps for the first plant, six phases of life,
 * twelve cases in the atlas, whose entries live in problemy. Add or drop one and the sentence
 * needs changing too. Figures also recur: pH 6,0–6,8 stands in both the pH trouble and the
 * glossary, and the harvest window of 90 to 125% in the life cycle and the glossary. The net at 30
 * cm matches the 0.3 m used by the plates.
 */
export const de: Words = {
  czas: 'ca. 130 Pflanzentage',
  stres: { niski: 'niedrig', sredni: 'mittel' },
  etykiety: { objawy: 'Anzeichen', przyczyna: 'Ursache', co_zrobic: 'Was hilft' },
  arts: {
    'pierwsza-roslina': {
      tytul: 'Deine erste Pflanze',
      jednym_zdaniem: 'Vom Samen ins Glas in zehn Schritten, ohne teure Technik und ohne Panik.',
      potrzebujesz: [
        'ein feminisierter Samen (am einfachsten eine Autoflower)',
        'ein Topf und ein Sack Universalerde Plus',
        'eine Lampe, die LED mit 150 W genügt',
        'Grow und Bloom, etwas CalMag und pH Down',
        'leere Gläser, eines je 50 g getrocknete Blüten',
      ],
      kroki: [
        [
          'Samen aussuchen',
          'Nimm feminisierte. Aus regulären wird jede zweite Pflanze ein Männchen, und das gibt keine Ernte. Eine Autoflower blüht nach 24–32 Tagen von allein und verzeiht eine falsch gestellte Zeitschaltuhr. Eine photoperiodische Sorte wartet auf dein Zeichen und hat dafür Zeit, größer zu werden.',
        ],
        [
          'Auf dem Teller keimen lassen',
          'In der Keimstation zeigt sich die Wurzel nach 1–3 Tagen, und du siehst gleich, ob der Samen lebt. Danach hast du 3 Tage, ihn einzupflanzen, sonst vertrocknet er. Direkt in der Erde klappt es auch, dauert aber 4–7 Tage und geht etwas öfter schief.',
        ],
        [
          'Topf füllen',
          'Ein Sack Erde füllt einen Topf. Universalerde Plus beginnt mit einem guten pH-Wert von 6,5 und ernährt die Pflanze in den ersten Wochen. Ein Stofftopf ist teurer als Plastik, bringt aber 8% mehr Ertrag und lässt sich schwerer überwässern.',
        ],
        [
          'Lampe aufhängen',
          'Lass die Höhe der Lampe auf Automatik, dann hält sie selbst Abstand. Stellst du sie von Hand ein, geh nie näher als 15–28 cm heran, je nach Modell. Unter 300 µmol Licht wird die Pflanze lang und schlaff.',
        ],
        [
          'Gießen, wenn es nötig ist',
          'Gieße, wenn die Erde nur noch etwa 35% Feuchte hat. Bei 22% steht das Wachstum fast still. Tagelang nasse Erde schadet genauso, also lass sie zwischendurch abtrocknen.',
        ],
        [
          'Maßvoll düngen',
          'Ziel ist ein EC-Wert von 1,4 im Wachstum und 1,8 in der Blüte. Bis Tag 21 bekommt die Pflanze automatisch die halbe Dosis. Leitungswasser hat pH 7,4: Schalte in der Zone die pH-Regelung ein und stelle etwa 6,4 ein. Sonst nehmen die Wurzeln mit der Zeit keinen Dünger mehr auf.',
        ],
        [
          'In Form bringen',
          'Ein einzelner hoher Trieb nimmt allen anderen das Licht. Kappe photoperiodischen Pflanzen die Spitze über dem fünften Knoten, Autoflowers biegst du nur sanft. Wie das geht, steht unter Pflanzentraining.',
        ],
        [
          'Auf 12 Stunden umstellen',
          'Eine photoperiodische Pflanze blüht nach 8 Tagen mit langer Nacht, sobald sie mindestens 21 Tage alt ist. Stelle die Zone auf 12 Stunden Licht, wenn sie halb so hoch ist, wie du Platz hast. Autoflowers bleiben bei 18 Stunden.',
        ],
        [
          'Blätter ansehen',
          'Ab Tag 10 können Schädlinge kommen. Wer alle paar Tage nachsieht, erwischt sie, bevor sie im Nachbartopf sitzen. Die Lupe für 40 zł zeigt alles, was dem bloßen Auge entgeht.',
        ],
        [
          'Ernten, trocknen, reifen lassen',
          'Schneide, wenn die Pflanze als erntereif markiert ist. Bei 20 °C und 60% Luftfeuchte trocknet sie etwa 10 Tage, bis die Stängel brechen. Dann trimmen, in Gläser füllen und zwei Wochen lang täglich lüften.',
        ],
      ],
      bledy: [
        'Jeden Tag ein Schlückchen Wasser, zur Sicherheit.',
        'Volle Düngerdosis für einen Sämling.',
        'Zu früh ernten: unter 80% Reife sinkt die Qualität um 40%.',
        'Feuchte Blüten ins Glas sperren. Über 70% Feuchte beginnt der Schimmel.',
      ],
      wiecej:
        'Läuft der Hanf von allein, probier etwas daneben. Pilze in ihren Boxen mögen 80–95% Feuchte, frische Luft und saubere Hände, und ein Block trägt bis zu viermal. Kakteen wollen das Gegenteil: erst gießen, wenn die Erde völlig trocken ist, und im Winter kühl und trocken stehen.',
      uwaga_prawna:
        'Valtrop ist ein Spiel für Erwachsene, und dieses Handbuch erklärt seine Regeln. In vielen Ländern, auch in Polen, ist der Anbau von THC-haltigem Hanf, Psilocybin-Pilzen und manchen Kakteen strafbar.',
    },
    'cykl-zycia': {
      tytul: 'Lebenszyklus',
      jednym_zdaniem:
        'Sechs Phasen von der ersten Wurzel bis zu bernsteinfarbenen Trichomen, und was die Pflanze jeweils will.',
      sekcje: [
        [
          'Keimung',
          'Der Samen platzt, eine Wurzel wächst nach unten, und zwei runde Keimblätter schieben sich ans Licht. Vom Teller dauert das nach dem Einpflanzen etwa 2 Tage, direkt in der Erde 4–7. Dünger braucht es keinen: Der Samen bringt seinen Proviant mit.',
        ],
        [
          'Sämling',
          'Bis Tag 16 entstehen Wurzeln und die ersten gezackten Blätter. Der Sämling mag feuchte Luft (VPD etwa 0,7 kPa) und schwachen Dünger, EC 0,6. Er wächst langsam, und das ist in Ordnung.',
        ],
        [
          'Wachstum',
          'Alle 2–3 Tage kommt ein Knoten dazu, und in den Blattachseln erwachen Seitentriebe. Jetzt ist die Zeit für Training und Stecklinge. Gib 18 Stunden Licht, rund 25 °C und EC 1,4. Photoperiodische Pflanzen bleiben in dieser Phase, solange du willst.',
        ],
        [
          'Stretch',
          'In den ersten drei Wochen der Blüte schießen die Triebe in die Höhe, bei Sativas am stärksten. Lass Platz unter der Lampe. Topping und FIM gehen nur bis Tag 10, LST bis Tag 21.',
        ],
        [
          'Blüte',
          'Um Tag 34 entstehen keine neuen Knoten mehr, alle Kraft geht in die Blüten. Erhöhe EC auf 1,8, ersetze Grow durch Bloom und achte auf die Luftfeuchte, denn jetzt droht Mehltau. Ein Männchen in derselben Zone bestäubt die Weibchen schnell.',
        ],
        [
          'Ausreifen',
          'Die Trichome werden milchig, dann bernsteinfarben, und die unteren Blätter vergilben, wie es sein soll. Ernte zwischen 90 und 125% Reife. Danach zerfällt THC, und überreife Pflanzen bilden eher Bananen.',
        ],
      ],
      zaawansowane:
        'Photoperiodische Pflanzen blühen zwischen 53 Tagen (reine Indica) und 81 (reine Sativa), Autoflowers immer 52. Unter 19,5 °C färben sich Sorten mit vielen Anthocyanen in der Blüte doppelt so schnell violett. Bleib trotzdem über 17 °C, sonst wächst kaum noch etwas.',
    },
    'budowa-rosliny': {
      tytul: 'Aufbau der Pflanze',
      jednym_zdaniem:
        'Was ein Knoten ist, was in der Blattachsel schläft und warum die Spitze das Sagen hat.',
      sekcje: [
        [
          'Wurzeln',
          'Sie trinken, nehmen Nährstoffe auf und atmen. Darum bringt ein luftiger Topf mehr Ertrag, und darum erstickt die Pflanze nach mehr als 3 Tagen in nasser Erde. Im Air-Pot stutzt die Luft die Wurzelspitzen, sodass sie sich verzweigen, statt an der Wand zu kreisen: +15% Ertrag.',
        ],
        [
          'Stängel und Knoten',
          'Am Knoten wachsen die Blätter. Das Stück zwischen zwei Knoten heißt Internodium. Kurze zeigen, dass das Licht reicht, lange wünschen sich eine stärkere Lampe. Vor jedem Training zählst du die Knoten.',
        ],
        [
          'Fächerblätter',
          'Solarzelle und Stickstoffspeicher zugleich. Fehlt Stickstoff, holt ihn sich die Pflanze aus den untersten Blättern, deshalb vergilben sie zuerst. Große Blätter ernähren, werfen aber auch Schatten: Mehr dazu unter Entlauben.',
        ],
        [
          'Achselknospen',
          'Im Winkel zwischen Blatt und Stängel schläft eine Knospe, aus der ein Ast werden kann. Auxin, ein Hormon aus der Spitze, hält sie im Schlaf. Kappe die Spitze oder biege sie tiefer, und die Knospen erwachen.',
        ],
        [
          'Blüten',
          'Der Blütenstand eines Weibchens besteht aus Hunderten Kelchen mit je zwei Härchen. Junge Härchen sind hell, später werden sie dunkel und rollen sich ein. Männchen tragen runde Pollensäcke. Das Geschlecht erkennst du bei der Blattkontrolle ab Tag 28, bei Autoflowers ab Tag 20.',
        ],
        [
          'Trichome',
          'Klebrige Harzköpfchen, in denen THC und Terpene entstehen. Klar heißt zu früh, milchig heißt jetzt, bernsteinfarben heißt: Worauf wartest du? Mit einer Juwelierlupe siehst du sie unter dem Mikroskop.',
        ],
      ],
      zaawansowane:
        'Nach unten wird das Licht schwächer, und eine Blüte wächst mit dem Quadrat dessen, was sie erreicht. Halbes Licht bedeutet ein Viertel Zuwachs. Ein ebenes Blätterdach wiegt deshalb mehr als ein hoher Weihnachtsbaum mit ebenso vielen Blüten.',
    },
    'atlas-problemow': {
      tytul: 'Problematlas',
      jednym_zdaniem: 'Zwölf Sorgenfälle: woran du sie erkennst, woher sie kommen und was hilft.',
    },
    'trening-lst': {
      tytul: 'LST: Biegen',
      jednym_zdaniem: 'Leg die Spitze zur Seite, und die Seitentriebe holen auf. Ganz ohne Schnitt.',
      dlaczego:
        'Der höchste Trieb schickt Auxin nach unten und bremst damit die anderen. Liegt er tiefer, bekommen die Seitentriebe mehr Licht und Kraft. Statt einer großen Spitze hast du mehrere gleich starke.',
      kiedy:
        'Ab drei Knoten bis Tag 21 der Blüte. Am leichtesten geht es mit Trieben unter 12 Tagen, die sind biegsam wie Schnur.',
      potrzebujesz: [
        'weicher Draht, Pflanzenclips oder Topfhaken (Haken verbrauchen sich nicht)',
        'Gartenband, falls etwas knackt',
      ],
      kroki: [
        [
          'Knoten zählen',
          'Ein Stängel mit weniger als drei Knoten ist zu kurz. Warte ein paar Tage, du verlierst nichts.',
        ],
        [
          'Zustand prüfen',
          'Biege keine durstige oder überwässerte Pflanze. Bring erst das Wasser in Ordnung und komm wieder, wenn die Blätter stehen.',
        ],
        [
          'Langsam biegen',
          'Starte im Tab Training das LST von Hand, greif einen Ast und zieh ihn zur Seite. Ein junger lässt sich fast flach legen. Ein verholzter, über 30 Tage alt, verträgt höchstens 40 Grad.',
        ],
        [
          'Festbinden',
          'Lässt du los, halten ihn Haken, Clip oder Draht aus dem Lager. Ohne sie federt er zurück.',
        ],
        [
          'Wiederholen',
          'Die Spitze dreht sich wieder nach oben. Biege immer, was über die anderen hinausragt.',
        ],
      ],
      po_zabiegu: {
        '3': 'Volles Tempo, die Spitze dreht sich zur Lampe.',
        '7': 'Die Seitentriebe legen sichtbar zu.',
        '14': 'Mehrere Spitzen stehen auf gleicher Höhe.',
      },
      bledy: [
        'Alte, verholzte Triebe mit Gewalt biegen.',
        'Einen gebrochenen Ast ohne Band lassen: Er bringt nur 40% seiner Blüten.',
        'Einmal biegen und auf ein Wunder warten.',
      ],
      zaawansowane:
        'Biege den Stängel gleich über dem zweiten Knoten und führe ihn um den Topf. Jeder Knoten auf dem Bogen treibt senkrecht aus. Dasselbe nach dem Topping ergibt das ebenste Blätterdach, das ohne Netz möglich ist.',
    },
    'trening-topping': {
      tytul: 'Topping: Spitze kappen',
      jednym_zdaniem: 'Ein Schnitt macht aus einer Spitze zwei.',
      dlaczego:
        'Ohne Spitze fehlt das Hormon, das die Knospen schlafen ließ. Die zwei direkt unter dem Schnitt werden zu neuen Spitzen, und auch tiefere Triebe bekommen ihre Chance. Die Pflanze wächst in die Breite statt in die Lampe.',
      kiedy: 'Im Wachstum, ab fünf Knoten. Tag 10 der Blüte ist der letzte Termin.',
      potrzebujesz: ['eine gesunde Pflanze mit fünf Knoten', 'zwei Tage Geduld'],
      kroki: [
        [
          'Bis fünf zählen',
          'Die runden Keimblätter zählen nicht mit. Fünf Knoten gibt es meist in der vierten oder fünften Woche.',
        ],
        [
          'Spitze kappen',
          'Wähle im Tab Training das Topping. Die Schere nimmt jede Spitze, die 86% der höchsten erreicht.',
        ],
        [
          'In Ruhe lassen',
          '2 Tage lang wächst die Pflanze nur mit einem Drittel des Tempos. Halte die Temperatur stabil und mute ihr nichts anderes zu.',
        ],
        [
          'Wiederholen oder spreizen',
          'Haben die neuen Spitzen je vier Knoten, kannst du erneut schneiden: 2, 4, 8. Oder du biegst sie auseinander.',
        ],
      ],
      po_zabiegu: {
        '3': 'Die Wunde ist trocken, darunter zeigen sich zwei helle Triebe.',
        '7': 'Beide wachsen gleich schnell und überholen die alten Blätter.',
        '14': 'Die Pflanze ist niedriger und deutlich breiter.',
      },
      bledy: [
        'Autoflowers kappen: Sie haben 24–32 Tage Wachstum, und jeder zählt.',
        'Topping, FIM und Entlauben am selben Tag.',
        'Kurz vor der Umstellung auf 12/12 schneiden, sodass die neuen Triebe nicht mehr aufholen.',
      ],
      zaawansowane:
        'Jeder weitere Schnitt kostet wieder zwei Tage und bringt mehr, aber kleinere Spitzen. Bei vier Töpfen unter einer Lampe lohnt sich meist einer, höchstens zwei. In der Blüte ist eine Pause von über einem Tag Stress und macht Zwitter wahrscheinlicher.',
    },
    'trening-fim': {
      tytul: 'FIM: Zwicken',
      jednym_zdaniem: 'Du nimmst drei Viertel der Spitze, und aus dem Rest wachsen gleich mehrere.',
      dlaczego:
        'Eine nicht ganz entfernte Spitze teilt sich in 2–4 neue Triebe, und die zwei Knospen darunter erwachen wie beim Topping. Das Wachstum stockt nur 1,2 Tage statt zwei.',
      kiedy: 'Im Wachstum, ab vier Knoten, spätestens an Tag 10 der Blüte.',
      potrzebujesz: [
        'eine Pflanze mit vier Knoten',
        'saubere Fingernägel oder eine kleine Schere',
        'Platz an den Seiten',
      ],
      kroki: [
        [
          'Jüngste Spitze finden',
          'Das ist das enge Büschel Blättchen ganz oben. Greif nicht tiefer, zu den offenen Blättern.',
        ],
        [
          'Drei Viertel nehmen',
          'Wähle im Tab Training FIM. Es wirkt auf höchstens zwei der obersten Spitzen.',
        ],
        [
          'Nicht nachbessern',
          'Der Rest sieht zerrupft aus, und das soll er. Auch die ersten Blätter daraus wirken oft gestutzt.',
        ],
        [
          'Spitzen spreizen',
          'Die neuen Triebe stehen dicht an dicht. Biege sie nach einer Woche auseinander, damit keiner im Schatten bleibt.',
        ],
      ],
      po_zabiegu: {
        '3': 'Es geht weiter, aus dem Rest kommen fransige Blättchen.',
        '7': 'Mehrere Spitzen sind zu erkennen, noch ungleich.',
        '14': 'Eine dichte Krone, bereit zum Spreizen.',
      },
      bledy: [
        'Die ganze Spitze nehmen. Das geht auch, heißt aber Topping.',
        'Immer dasselbe Ergebnis erwarten: Die Zahl der Spitzen ist Glückssache.',
        'Das dichte Büschel so stehen lassen.',
      ],
      zaawansowane:
        'Triebe nach einem FIM werden weniger gebremst als nach dem Topping und holen schneller auf. Ein guter Plan für wenig Platz: FIM bei vier Knoten, eine Woche Pause, dann LST für alle neuen Spitzen.',
    },
    'trening-scrog': {
      tytul: 'SCROG: das Netz',
      jednym_zdaniem:
        'Spann ein Netz 30 cm über der Erde und mach aus dem Weihnachtsbaum einen Blütenteppich.',
      dlaczego:
        'Unter dem Netz breiten sich die Triebe aus, und die Blätter beschatten einander nur noch halb so stark. Alle Spitzen sind gleich weit von der Lampe entfernt.',
      kiedy:
        'Bring das Netz im Wachstum an. Bis Tag 21 der Blüte legen sich die Triebe darunter, danach lass sie in Ruhe.',
      potrzebujesz: [
        'ein SCROG-Netz (90 zł, eines für die ganze Zone)',
        'eine photoperiodische Sorte',
        'eine Tropfbewässerung, denn unter dem Netz gießt es sich schlecht',
      ],
      kroki: [
        [
          'Netz anbringen',
          'Du findest es im Shop unter Ausrüstung und baust es in der Zone ein. Es hängt 30 cm über der Erde und deckt alle vier Töpfe ab.',
        ],
        ['Spitze kappen', 'Ein Topping bei fünf Knoten gibt dem Netz mehr Triebe zum Verteilen.'],
        [
          'Triebe wandern lassen',
          'Was über das Netz hinauswächst, legt sich darunter und wächst seitwärts weiter. Das geht von selbst, du kümmerst dich um Wasser und Dünger.',
        ],
        [
          'Auf 12/12 umstellen',
          'Der richtige Moment ist, wenn zwei Drittel der Maschen belegt sind. Den Rest füllt der Stretch.',
        ],
        [
          'Unten aufräumen',
          'Was im Schatten unter dem Netz bleibt, entfernst du mit Lollipopping. Die kleinen Blüten dort wiegen wenig und locken Mehltau an.',
        ],
      ],
      po_zabiegu: {
        '3': 'Die ersten Spitzen liegen unter dem Netz und drehen sich zum Licht.',
        '7': 'Seitentriebe wachsen durch die Maschen.',
        '14': 'Ein ebenes Blätterdach, in dem niemand mehr die Hauptspitze findet.',
      },
      bledy: [
        'Ein Netz über Autoflowers, die blühen, bevor sie es füllen.',
        'Bei leerem Netz in die Blüte schicken.',
        'Unten ein dichtes Gewirr ohne Luft lassen.',
      ],
      zaawansowane:
        'Setz Sorten unter ein Netz, die sich ähnlich strecken. Sonst überragt eine die anderen, und die Lampe richtet sich nach ihr. Über einem ebenen Blätterdach kann die Lampe gefahrlos tiefer hängen und erreicht auch die unteren Maschen.',
    },
    'trening-defoliacja': {
      tytul: 'Entlauben',
      jednym_zdaniem: 'Oben weniger große Blätter, innen mehr Licht für die Blüten.',
      dlaczego:
        'Fächerblätter ernähren die Pflanze, aber in einer dichten Krone beschatten sie alles darunter. Sind die größten weg, bekommen die unteren Blüten Licht und wachsen schneller.',
      kiedy:
        'Gegen Ende des Wachstums und noch einmal um Tag 21 der Blüte. Nur bei gesunden, dichten Pflanzen.',
      potrzebujesz: [
        'eine Pflanze mit dichter Krone',
        'eine scharfe Schere',
        'mindestens eine Woche ohne andere Eingriffe',
      ],
      kroki: [
        [
          'Lohnt es sich?',
          'Siehst du den Stängel durch die Krone, lass es. An einer lichten Pflanze wird jedes Blatt gebraucht.',
        ],
        [
          'Die größten nehmen',
          'Wähle im Tab Training das Entlauben. Rund 35% der großen Blätter fallen, die größten zuerst.',
        ],
        [
          'Abwarten',
          'Anderthalb Tage geht es langsamer. Bleibt weniger als die Hälfte der früheren Blattfläche, kommen zwei Tage dazu.',
        ],
        [
          'Noch einmal in der Blüte',
          'Um Tag 21 endet der Stretch, und die Krone ist wieder dicht. Zweimal genügt.',
        ],
      ],
      po_zabiegu: {
        '3': 'Es wächst wieder, die unteren Triebe heben sich zum Licht.',
        '7': 'Neue Blätter füllen einen Teil der Lücken.',
        '14': 'Die Blüten im Inneren haben sichtbar aufgeholt.',
      },
      bledy: [
        'Zweimal hintereinander, „weil es noch dicht ist“.',
        'Sämlinge oder kranke Pflanzen kahl schneiden.',
        'Blätter entfernen, die vor der Ernte vergilben: Sie geben ihre Vorräte gerade an die Blüten ab.',
      ],
      zaawansowane:
        'Verbinde es zu Beginn der Blüte mit Lollipopping: Das eine lässt von oben Licht herein, das andere räumt die unteren 38% weg, die es ohnehin nie sähen. Autoflowers brauchen es höchstens einmal, früh in der Blüte.',
    },
  },
  problemy: {
    azot: {
      tytul: 'Stickstoffmangel',
      objawy: 'Erst vergilben die untersten Blätter, dann die darüber. Das Wachstum lässt nach.',
      przyczyna: 'Zu schwacher Dünger. Die Pflanze holt Stickstoff aus alten Blättern für die jungen.',
      co_zrobic:
        'Gieße mit mehr Grow, im Wachstum bis EC 1,4. Kurz vor der Ernte tust du nichts, dann ist Vergilben natürlich.',
    },
    przenawozenie: {
      tytul: 'Überdüngung',
      objawy: 'Sehr dunkle Blätter mit braunen, trockenen Spitzen.',
      przyczyna: 'Tagelang zu hoher EC-Wert. Über 2,6 verbrennt es sofort.',
      co_zrobic: 'Spüle die Erde mit klarem Wasser, lass sie abtrocknen und mach mit kleinerer Dosis weiter.',
    },
    ph: {
      tytul: 'pH-Blockade',
      objawy: 'Die Blätter werden zwischen den Adern hell, obwohl genug Dünger da ist.',
      przyczyna:
        'Der pH-Wert der Erde liegt außerhalb von 6,0–6,8. Leitungswasser hat 7,4 und zieht ihn mit jedem Gießen nach oben.',
      co_zrobic:
        'Schalte die pH-Regelung der Zone ein und halte pH Down vorrätig. Die Erde erholt sich langsam, über mehrere Wassergaben. Ein EC/pH-Messgerät zeigt den Fortschritt.',
    },
    susza: {
      tytul: 'Trockenheit',
      objawy: 'Dünne, hängende Blätter und ein leichter Topf.',
      przyczyna:
        'Die Erde hat weniger als 22% Feuchte. Große Pflanzen unter starken Lampen trinken am schnellsten.',
      co_zrobic:
        'Gieße gründlich. Nach ein, zwei Tagen stehen die Blätter wieder. Passiert es öfter, kauf eine Tropfbewässerung.',
    },
    przelanie: {
      tytul: 'Staunässe',
      objawy: 'Die Blätter hängen schwer, obwohl die Erde nass ist.',
      przyczyna: 'Mehr als 3 Tage in durchnässter Erde. Die Wurzeln bekommen keine Luft.',
      co_zrobic:
        'Gießkanne weg, bis die Erde abgetrocknet ist. Nimm beim nächsten Mal Light Mix mit Perlit und einen luftigen Topf.',
    },
    lampa: {
      tytul: 'Lampe zu tief',
      objawy: 'Die oberen Blätter rollen sich zur Rinne, die Spitzen bleichen aus.',
      przyczyna: 'Weniger als 15–28 cm Abstand, je nach Modell, oder über 30 °C im Zelt.',
      co_zrobic:
        'Häng die Lampe höher oder stell sie auf Automatik. Gegen Hitze hilft ein Lüfter mit Filter.',
    },
    przedziorki: {
      tytul: 'Spinnmilben',
      objawy: 'Hunderte helle Punkte auf den Blättern, darunter feine Gespinste.',
      przyczyna: 'Winzige Milben saugen die Zellen aus. Ab Tag 10 können sie in jedem Topf auftauchen.',
      co_zrobic: 'Sprüh Neemöl oder Kaliseife. Das wirkt 6 Tage, bei starkem Befall wiederholen.',
    },
    mszyce: {
      tytul: 'Blattläuse',
      objawy: 'Grüne Insekten in Gruppen an den Adern, dazu ein klebriger Film.',
      przyczyna:
        'Sie vermehren sich an jungen Trieben und trinken Saft. Von stark befallenen Pflanzen ziehen sie weiter.',
      co_zrobic: 'Kaliseife oder Neemöl. Sieh dir alle Töpfe der Zone an.',
    },
    wciornastki: {
      tytul: 'Thripse',
      objawy: 'Silbrige Streifen und schwarze Pünktchen auf der Blattoberseite.',
      przyczyna: 'Schmale Insekten, die die Blatthaut abschaben. Am Anfang leicht zu übersehen.',
      co_zrobic: 'Neemöl auf die Pflanze oder Gelbtafeln. Die Tafeln wirken in der ganzen Zone.',
    },
    gasienice: {
      tytul: 'Raupen',
      objawy: 'Fraßlöcher und dunkler Kot, später auch in den Blüten.',
      przyczyna: 'Ein Nachtfalter hat Eier gelegt. Ein seltener Gast mit großem Appetit.',
      co_zrobic: 'Sprüh Bacillus (BT). Neem und Seife richten hier nichts aus.',
    },
    ziemiorki: {
      tytul: 'Trauermücken',
      objawy: 'Kleine schwarze Fliegen über der Erde, und die Pflanze kümmert.',
      przyczyna:
        'Sie vermehren sich nur in Erde mit über 70% Feuchte, und ihre Larven fressen an den Wurzeln.',
      co_zrobic: 'Gelbtafeln und seltener gießen. Trockene Erde lockt keine neuen an.',
    },
    maczniak: {
      tytul: 'Mehltau',
      objawy: 'Weißer, mehliger Belag auf den Blättern blühender Pflanzen.',
      przyczyna: 'Feuchte, stehende Luft. Über 60% Luftfeuchte steigt das Risiko schnell.',
      co_zrobic:
        'Sofort Natronspray, auf Dauer Entfeuchter und Lüfter. Unbehandelt kostet Mehltau bis zur Hälfte der Qualität.',
    },
  },
  kat: {
    roslina: 'Aufbau der Pflanze',
    cykl: 'Lebenszyklus',
    genetyka: 'Genetik',
    chemia: 'Chemie',
    srodowisko: 'Klima',
    sprzet: 'Ausrüstung',
    podloze: 'Erde und Dünger',
    treningi: 'Training',
    problemy: 'Probleme',
    uprawa: 'Anbau',
    zbior: 'Ernte',
  },
  hasla: {
    roslina: {
      korzen: [
        'Wurzel',
        'Trinkt, nimmt Nährstoffe auf und atmet. Mag Erde, die zwischen dem Gießen abtrocknet.',
      ],
      lodyga: [
        'Stängel',
        'Trägt Blätter und Blüten und leitet Wasser. Jung biegsam, nach einem Monat verholzt.',
      ],
      wezel: ['Knoten', 'Stelle am Stängel, an der Blätter und Seitentriebe wachsen.'],
      miedzywezle: ['Internodium', 'Das Stück zwischen zwei Knoten. Bei Lichtmangel wird es länger.'],
      'lisc-wachlarzowy': [
        'Fächerblatt',
        'Großes Blatt mit mehreren Fingern. Macht aus Licht Zucker und speichert Stickstoff.',
      ],
      'lisc-cukrowy': [
        'Zuckerblatt',
        'Kleines Blatt in der Blüte, dicht mit Trichomen besetzt. Landet beim Trimmen in den Schnittresten.',
      ],
      ogonek: ['Blattstiel', 'Verbindet Blatt und Trieb und dreht das Blatt ins Licht.'],
      wierzcholek: [
        'Triebspitze',
        'Ende eines Triebs, an dem neue Knoten entstehen. Schickt Auxin nach unten.',
      ],
      'pak-pachwinowy': [
        'Achselknospe',
        'Schlafende Knospe zwischen Blatt und Stängel. Erwacht, wenn die Spitze ihren Vorsprung verliert.',
      ],
      'pedy-boczne': ['Seitentriebe', 'Äste aus Achselknospen. Jeder kann eine eigene Blütenspitze tragen.'],
      szczyt: ['Blütenstand (Cola)', 'Die Blüten am Ende eines Triebs. Je mehr Licht, desto schwerer.'],
      kielich: [
        'Kelch',
        'Kleine, tropfenförmige Hülle der Blüte. Nach der Bestäubung wächst darin ein Samen.',
      ],
      slupek: [
        'Stempel',
        'Weiblicher Teil der Blüte. Seine Härchen, die Narben, fangen Pollen und werden mit der Zeit dunkel.',
      ],
      'woreczek-pylkowy': ['Pollensack', 'Runde Blüte des Männchens. Platzt um Tag 14 der Blüte.'],
      trichomy: [
        'Trichome',
        'Klebrige Harzdrüsen auf Blüten und Blättchen. Ihre Farbe verrät die Erntezeit.',
      ],
    },
    cykl: {
      kielkowanie: [
        'Keimung',
        'Der Samen saugt Wasser auf und treibt eine Wurzel. Auf dem Teller dauert das 1–3 Tage.',
      ],
      liscienie: [
        'Keimblätter',
        'Die ersten zwei, runden Blättchen. Sie ernähren den Sämling und fallen dann ab.',
      ],
      siewka: ['Sämling', 'Eine Pflanze bis Tag 16. Will feuchte Luft, schwachen Dünger und Ruhe.'],
      wegetacja: [
        'Wachstumsphase',
        'Die Zeit der Blätter und Äste vor der Blüte. Gut für Training und Stecklinge.',
      ],
      fotoperiod: [
        'Photoperiode',
        'Die Tageslänge. Photoperiodische Sorten blühen nach 8 Tagen mit höchstens 12,5 Stunden Licht.',
      ],
      'dwanascie-na-dwanascie': [
        '12/12',
        'Zwölf Stunden Licht, zwölf Stunden Dunkelheit: Damit beginnt die Blüte.',
      ],
      stretch: ['Stretch (Streckung)', 'Der Höhenschub zu Beginn der Blüte. Bei Sativas am stärksten.'],
      kwitnienie: ['Blüte', 'Die Zeit der Blüten: bei Autoflowers 52 Tage, bei den anderen 53 bis 81.'],
      dojrzewanie: [
        'Ausreifen',
        'Die letzten Wochen: Trichome werden milchig, Blätter geben ihre Vorräte ab und vergilben.',
      ],
      'okno-zbioru': ['Erntefenster', 'Die beste Zeit zum Schneiden, von 90 bis 125% Reife.'],
      starzenie: ['Blattalterung', 'Natürliches Vergilben vor der Ernte. Braucht keinen Dünger.'],
    },
    genetyka: {
      genotyp: ['Genotyp', 'Alle Gene einer Pflanze: je ein Allel von Mutter und Vater.'],
      fenotyp: [
        'Phänotyp',
        'Was man von den Genen sieht: Höhe, Farbe, Duft. Schwestern aus einer Packung können sich unterscheiden.',
      ],
      allel: ['Allel', 'Eine der zwei Fassungen eines Gens. Bei den meisten Merkmalen zählt der Mittelwert.'],
      'gen-recesywny': [
        'Rezessives Gen',
        'Zeigt sich erst bei zwei Kopien. So vererben sich Autoflowering und Mutationen.',
      ],
      indica: ['Indica', 'Klein und stämmig, mit breiten Blattfingern und kurzer Blüte.'],
      sativa: ['Sativa', 'Hoch, mit schmalen Blattfingern. Streckt sich stark und blüht lange.'],
      hybryda: ['Hybride', 'Mischung aus Indica und Sativa, wie die meisten Sorten im Shop.'],
      automat: ['Autoflower', 'Blüht nach Alter, mit 24–32 Tagen, gleich wie lang der Tag ist.'],
      feminizowane: ['Feminisierte Samen', 'Werden fast immer Weibchen. Etwa 4 von 1000 sind Männchen.'],
      regularne: ['Reguläre Samen', 'Halb Weibchen, halb Männchen. Billiger und nützlich für die Zucht.'],
      hermafrodyta: [
        'Zwitter',
        'Ein Weibchen, das unter Stress Staubblätter bildet, sogenannte Bananen. Es kann sich und die Nachbarinnen bestäuben.',
      ],
      krzyzowka: [
        'Kreuzung',
        'Nachkommen zweier Pflanzen. F1 ist die erste Generation, S1 entsteht durch Selbstbestäubung.',
      ],
      klon: ['Klon', 'Steckling mit genau den Genen der Pflanze, von der er stammt.'],
      mutacja: [
        'Mutation',
        'Seltenes Merkmal, etwa Entenfuß oder panaschierte Blätter. Kreuze zwei Träger, um es zu festigen.',
      ],
    },
    chemia: {
      kannabinoidy: [
        'Cannabinoide',
        'Typische Stoffe des Hanfs, gebildet in den Trichomen. In diesem Spiel zählt vor allem THC.',
      ],
      thc: ['THC', 'Der Stoff hinter der Stärke. Hängt von Genen, Lampe und Erntezeitpunkt ab.'],
      cbn: ['CBN', 'Entsteht, wenn THC altert. Viel Bernstein bedeutet mehr davon.'],
      terpeny: ['Terpene', 'Flüchtige Duftstoffe. Sie entweichen bei Wärme und aus zu trockenen Blüten.'],
      zywica: ['Harz', 'Der klebrige Inhalt der Trichome: Cannabinoide und Terpene zusammen.'],
      chlorofil: [
        'Chlorophyll',
        'Der grüne Farbstoff, der Licht einfängt. Beim Trocknen und Reifen zerfällt er, und mit ihm der grasige Geschmack.',
      ],
      antocyjany: [
        'Anthocyane',
        'Violette Farbstoffe. Zeigen sich bei Kälte und am Ende der Blüte, wenn die Gene mitspielen.',
      ],
      auksyna: ['Auxin', 'Wachstumshormon aus der Triebspitze. Hält die Knospen darunter im Schlaf.'],
      ph: ['pH-Wert', 'Maß für Säure. Wurzeln nehmen zwischen 6,0 und 6,8 am besten auf.'],
      ec: ['EC-Wert', 'Stärke des Düngers: Salze im Wasser, in mS/cm. Reines Leitungswasser hat 0,3.'],
    },
    srodowisko: {
      ppfd: ['PPFD', 'Das Licht auf den Blättern, in µmol je m² und Sekunde. Gut sind 300 bis 950.'],
      dli: [
        'DLI',
        'Alles Licht eines Tages. Eine starke Lampe kann in 12 Stunden so viel geben wie eine schwache in 18.',
      ],
      temperatura: [
        'Temperatur',
        'Am schnellsten wachsen Pflanzen bei 25 °C. Unter 17 und über 30 geht es spürbar langsamer.',
      ],
      wilgotnosc: [
        'Luftfeuchte',
        'Wie viel Dampf in der Luft ist, in Prozent. Sämlinge mögen mehr, Blüten weniger.',
      ],
      vpd: [
        'VPD',
        'Wie stark die Luft die Blätter austrocknet, in kPa. Ziel: Sämling 0,7, Wachstum 1,0, Blüte 1,3.',
      ],
      przewiew: ['Luftbewegung', 'Kühlt das Zelt und macht Schimmel das Leben schwer.'],
      'dwutlenek-wegla': [
        'Kohlendioxid',
        'Gas, aus dem Pflanzen Zucker bauen. Ohne zusätzliches CO₂ schadet Licht über 1050 µmol nur.',
      ],
    },
    sprzet: {
      namiot: ['Growzelt', 'Wirft Licht zurück und hält Wärme. Fasst vier Töpfe.'],
      'lampa-led': [
        'LED-Lampe',
        'Die Sonne deiner Pflanzen. Bessere Modelle geben mehr Licht je Watt und heben den THC-Wert.',
      ],
      'filtr-weglowy': [
        'Lüfter mit Aktivkohlefilter',
        'Kühlt das Zelt und senkt das Risiko von Schädlingen und Schimmel.',
      ],
      osuszacz: ['Luftentfeuchter', 'Senkt die Luftfeuchte um 12 Punkte. Der beste Freund der Blüte.'],
      kroplownik: ['Tropfbewässerung', 'Gießt von selbst, wenn die Erde trocken wird.'],
      dozownik: ['Düngerdosierer', 'Mischt deinen Dünger ins Wasser der Tropfbewässerung.'],
      lupa: ['Juwelierlupe', 'Vergrößert 60-fach. Zeigt Trichome und Schädlinge, die man sonst nicht sieht.'],
      miernik: ['EC/pH-Messgerät', 'Verrät, was in der Erde wirklich los ist.'],
      inkubator: ['Anzuchtbox', 'Schale mit Deckel für sechs Stecklinge.'],
    },
    podloze: {
      ziemia: ['Erde', 'Hält Wasser, Luft und die ersten Nährstoffe. Ein Sack füllt einen Topf.'],
      perlit: [
        'Perlit',
        'Leichte weiße Kügelchen, die die Erde lockern. Nasse Wurzeln atmen so schneller auf.',
      ],
      'doniczka-materialowa': ['Stofftopf', 'Lässt Luft durch die Wand: +8% Ertrag und weniger Staunässe.'],
      'air-pot': [
        'Air-Pot',
        'Topf mit Löchern, in denen die Luft die Wurzeln stutzt. +15% Ertrag, trocknet aber schneller.',
      ],
      azot: ['Stickstoff (N)', 'Baut Blätter und Stängel auf. Vor der Blüte am wichtigsten.'],
      fosfor: ['Phosphor (P)', 'Fördert Wurzeln und Blüten. Steckt in Bloom.'],
      potas: ['Kalium (K)', 'Regelt den Wasserhaushalt und hilft den Blüten, schwer zu werden.'],
      calmag: [
        'CalMag',
        'Kalzium und Magnesium. Ist der Vorrat der Erde aufgebraucht, wächst die Pflanze ohne sie 12% langsamer.',
      ],
      'ph-down': ['pH Down', 'Säure, die den pH-Wert des Wassers senkt. Jedes Gießen verbraucht etwas.'],
      plukanie: [
        'Spülen',
        'Überschüssige Salze mit viel klarem Wasser auswaschen. Danach abtrocknen lassen.',
      ],
      'paski-npk': [
        'NPK-Streifen',
        'Schnelltest: zu wenig, genug oder zu viel Stickstoff, Phosphor und Kalium.',
      ],
    },
    treningi: {
      lst: ['LST', 'Training mit wenig Stress: Triebe biegen statt schneiden.'],
      topping: ['Topping', 'Die Spitze kappen. Die zwei Knospen darunter werden zu neuen Spitzen.'],
      fim: ['FIM', 'Drei Viertel der Spitze abzwicken. Aus dem Rest wachsen mehrere.'],
      scrog: ['SCROG', 'Triebe unter einem waagrechten Netz führen, damit alle gleich viel Licht haben.'],
      defoliacja: ['Entlauben', 'Einen Teil der großen Blätter entfernen, um Blüten freizulegen.'],
      lollipopping: [
        'Lollipopping',
        'Die unteren 38% der Pflanze freiräumen. Die Kraft geht in die Spitzen.',
      ],
      baldach: [
        'Blätterdach',
        'Die Oberseite deiner Pflanzen, wie die Lampe sie sieht. Je ebener, desto besser.',
      ],
      dominacja: [
        'Apikaldominanz',
        'Vorsprung des höchsten Triebs vor den anderen. Jedes Training verringert ihn.',
      ],
      regeneracja: [
        'Erholung',
        'Tage mit langsamerem Wachstum nach einem Eingriff: ein halber nach LST, zwei nach Topping.',
      ],
      drut: ['Weicher Draht', 'Die billigste Art, einen Ast zu binden. Wird verbraucht.'],
      spinacz: ['Pflanzenclip', 'Hält immer wieder. Nach der Ernte liegt er wieder im Lager.'],
      haczyk: ['Topfhaken', 'Einmal kaufen, beliebig oft binden.'],
      tasma: ['Gartenband', 'Rettet einen gebrochenen Ast. Ohne Band wächst er nicht weiter.'],
    },
    problemy: {
      przedziorki: ['Spinnmilben', 'Hinterlassen helle Punkte und Gespinste. Neem oder Kaliseife.'],
      mszyce: ['Blattläuse', 'Grüne Safttrinker. Kaliseife oder Neem.'],
      wciornastki: ['Thripse', 'Silbrige Streifen auf Blättern. Neem oder Gelbtafeln.'],
      gasienice: ['Raupen', 'Löcher in Blättern und Blüten. Nur Bacillus (BT) hilft.'],
      ziemiorki: ['Trauermücken', 'Fliegen aus nasser Erde. Gelbtafeln und weniger Wasser.'],
      maczniak: ['Mehltau', 'Weißer Belag in der Blüte. Natronspray und trockenere Luft.'],
      'szara-plesn': [
        'Grauschimmel',
        'Verdirbt Blüten am Trockengestell über 65% Feuchte und im Glas über 70%.',
      ],
      przelanie: ['Staunässe', 'Mehr als 3 Tage zu nasse Erde. Dagegen hilft nur warten.'],
      przenawozenie: ['Überdüngung', 'Zu viel Salz verbrennt die Blattspitzen. Spülen, dann weniger düngen.'],
      'blokada-ph': [
        'Nährstoffblockade',
        'Beim falschen pH-Wert nehmen Wurzeln nichts auf, egal wie viel da ist.',
      ],
    },
    uprawa: {
      podlewanie: ['Gießen', 'Reichlich, aber selten: wenn die Erde nur noch etwa 35% Feuchte hat.'],
      inspekcja: [
        'Blattkontrolle',
        'Genauer Blick auf Blätter und Knoten. Findet Schädlinge, Geschlecht und Bananen.',
      ],
      ukorzenianie: [
        'Bewurzelung',
        'Mit Gel und in der Anzuchtbox treibt ein Steckling nach etwa 10 Tagen Wurzeln.',
      ],
      zapylanie: [
        'Bestäubung',
        'Pollen auf ein Weibchen bringen, ab Tag 7 der Blüte. Samen reifen 5 Wochen.',
      ],
      sts: ['STS', 'Kolloidales Silber. Ein damit besprühtes Weibchen gibt Pollen für feminisierte Samen.'],
      pylek: ['Pollenbank', 'Pollen von Männchen, im Kühlschrank aufgehoben für spätere Kreuzungen.'],
      rzut: [
        'Erntewelle (Pilze)',
        'Eine Ernte aus einem Block. Nach einer Pause kommt die nächste, höchstens vier.',
      ],
      spoczynek: [
        'Winterruhe (Kakteen)',
        'Mindestens anderthalb Monate bei 3–15 °C und ganz trocken. Ohne sie blüht kein Peyote.',
      ],
      szczepienie: [
        'Pfropfen (Kakteen)',
        'Auf fremden Wurzeln wächst ein Sämling bis zu 5-mal schneller, doch Sammler zahlen weniger dafür.',
      ],
    },
    zbior: {
      suszenie: ['Trocknen', 'Etwa 10 Tage bei 20 °C und 60% Luftfeuchte, bis die Stängel brechen.'],
      trymowanie: [
        'Trimmen',
        'Blättchen von den Blüten schneiden. Sorgfalt hebt die Qualität, Eile senkt sie und kostet Ernte.',
      ],
      lezakowanie: [
        'Reifen im Glas',
        '24 Tage bei 55–66% Feuchte. Hebt den Preis und deine Punkte beim Cup.',
      ],
    },
  },
};
