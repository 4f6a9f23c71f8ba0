/*
 * Holds the English wording of a growing manual as one constant object, with no functions and no
 * state that changes. Short labels come first, then full articles under `arts`, a symptom, cause
 * and remedy table under `problemy`, and a glossary split between `kat` and `hasla`. The parts
 * meet through shared keys: a category key in `kat` gives the heading for the group of entries
 * under the same key in `hasla`. The `atlas-problemow` article carries just a title and a summary
 * line, while the twelve troubles it announces are the entries of `problemy`. The import is
 * type-only, so it is erased and adds no runtime dependency.
 */
import type { Words } from './words';

/**
 * The `Words` annotation has the compiler check this literal's shape, but not its prose. Keys are
 * identifiers, so translate values and leave keys alone. Order matters inside the arrays: a
 * `kroki` or `sekcje` pair is heading then text, a `hasla` pair is term then definition, and steps
 * read in sequence. `po_zabiegu` is keyed by days after the training. Numbers are typed into the
 * sentences, not computed, so a changed rule must be edited wherever it is repeated: the
 * autoflower's 24–32 days stands in `pierwsza-roslina`, `trening-topping` and
 * `hasla.genetyka.automat`, and lollipopping's 38% in `trening-defoliacja` and `hasla.treningi`.
 */
export const en: Words = {
  czas: 'about 130 plant days',
  stres: { niski: 'low', sredni: 'medium' },
  etykiety: { objawy: 'Signs', przyczyna: 'Cause', co_zrobic: 'What to do' },
  arts: {
    'pierwsza-roslina': {
      tytul: 'Your first plant',
      jednym_zdaniem: 'From seed to jar in ten steps, without expensive gear and without panic.',
      potrzebujesz: [
        'a feminised seed (an autoflower is the easiest start)',
        'a pot and a bag of All-purpose soil Plus',
        'a lamp; the 150 W LED will do',
        'Grow and Bloom nutrients, a little CalMag and pH Down',
        'empty jars, one for every 50 g of dried bud',
      ],
      kroki: [
        [
          'Pick a seed',
          'Buy feminised. Half of all regular seeds turn into males, and males give no bud. An autoflower blooms on its own after 24–32 days and forgives a badly set timer. A photoperiod strain waits for your signal, which gives it time to grow bigger.',
        ],
        [
          'Sprout it on a plate',
          'In the Germinator the root shows within 1–3 days, and you know at once whether the seed is alive. Then you have 3 days to plant it before it dries out. A seed pushed straight into the soil comes up too, but takes 4–7 days and fails a little more often.',
        ],
        [
          'Fill the pot',
          'One bag of soil fills one pot. All-purpose soil Plus starts at a healthy pH of 6.5 and carries enough food for the first weeks. A fabric pot costs more than plastic, but yields 8% more and is harder to overwater.',
        ],
        [
          'Hang the lamp',
          'Leave the lamp on automatic height and it keeps its own distance from the tops. If you set it by hand, never go closer than 15–28 cm, depending on the model. Below 300 µmol of light a plant grows long and floppy.',
        ],
        [
          'Water when it needs it',
          'Water when soil moisture drops to about 35%. At 22% growth all but stops. Soil that stays soaked for days is just as bad, so let it dry out in between.',
        ],
        [
          'Feed with restraint',
          'Aim for an EC of 1.4 while the plant grows leaves and 1.8 while it flowers. Until day 21 it gets half doses by itself. Tap water has a pH of 7.4, so turn on pH control in the zone and set it to about 6.4. Otherwise the roots will slowly stop taking up food.',
        ],
        [
          'Give it a shape',
          'One tall stem steals the light from everything below. Cut the tip of a photoperiod plant above its fifth node; only bend an autoflower, gently. The Plant training articles show how.',
        ],
        [
          'Switch to 12 hours',
          'A photoperiod plant flowers after 8 days of long nights, once it is at least 21 days old. Set the zone to 12 hours of light when the plant has reached half the height you have room for. Leave autoflowers on 18.',
        ],
        [
          'Look at the leaves',
          'Pests can turn up from day 10. An inspection every few days catches them before they reach the next pot. The 40 zł loupe shows everything the naked eye misses.',
        ],
        [
          'Cut, dry, cure',
          'Harvest when the plant is marked as ready. Drying at 20°C and 60% humidity takes about 10 days, until the stems snap. Then trim, fill the jars and air them daily for two weeks.',
        ],
      ],
      bledy: [
        'A little water every day, just in case.',
        'Full-strength feed for a seedling.',
        'Cutting too early: below 80% ripeness, quality drops by 40%.',
        'Sealing damp bud in a jar. Above 70% humidity, mould sets in.',
      ],
      wiecej:
        'Once cannabis runs itself, grow something on the side. Mushrooms in their tubs want 80–95% humidity, fresh air and clean hands, and one block gives up to four flushes. Cacti want the opposite: water only when the soil is bone dry, and leave them cool and dry in winter.',
      uwaga_prawna:
        'Valtrop is a game for adults, and this manual describes its rules. In many countries, Poland included, growing THC cannabis, psilocybin mushrooms or certain cacti is a crime.',
    },
    'cykl-zycia': {
      tytul: 'Life cycle',
      jednym_zdaniem: 'Six stages, from the first root to amber trichomes, and what the plant wants in each.',
      sekcje: [
        [
          'Germination',
          'The seed splits, a root heads down and two round seed leaves push up. From the plate this takes about 2 days after planting, straight from soil 4–7. No feed yet: the seed packs its own lunch.',
        ],
        [
          'Seedling',
          'Until day 16 the plant builds roots and its first toothed leaves. It likes moist air (a VPD of about 0.7 kPa) and weak feed, EC 0.6. It grows slowly, and that is fine.',
        ],
        [
          'Vegetative stage',
          'A new node every 2–3 days, and side shoots waking up at the leaf joints. This is the time for training and cuttings. Give 18 hours of light, about 25°C and EC 1.4. A photoperiod plant stays in this stage for as long as you like.',
        ],
        [
          'The stretch',
          'For the first three weeks of flowering the stems shoot up, sativas most of all. Leave headroom under the lamp. Topping and FIM are off the table after day 10, LST after day 21.',
        ],
        [
          'Flowering',
          'Around day 34 the plant stops making nodes and puts everything into its flowers. Raise EC to 1.8, swap Grow for Bloom and watch the humidity, because this is when mildew strikes. A male left in the same zone will soon pollinate the females.',
        ],
        [
          'Ripening',
          'Trichomes turn milky, then amber, and the lower leaves yellow, as they should. Harvest between 90 and 125% ripeness. After that THC breaks down, and an overdue plant is more likely to grow bananas.',
        ],
      ],
      zaawansowane:
        'Photoperiod plants flower for anything from 53 days (pure indica) to 81 (pure sativa); autoflowers always take 52. Below 19.5°C, strains rich in anthocyanins colour twice as fast in flower. Stay above 17°C all the same, or growth slows to a crawl.',
    },
    'budowa-rosliny': {
      tytul: 'Parts of the plant',
      jednym_zdaniem: 'What a node is, what sleeps in a leaf joint, and why the tip runs the show.',
      sekcje: [
        [
          'Roots',
          'They drink, feed and breathe. That is why an airy pot yields more, and why soil that stays soaked for over 3 days smothers the plant. In an Air-Pot, air prunes the root tips, so they branch instead of circling the wall: +15% yield.',
        ],
        [
          'Stem and nodes',
          'A node is where leaves grow from the stem. The stretch between two nodes is an internode. Short ones mean enough light; long ones ask for a stronger lamp. Nodes are what you count before any training.',
        ],
        [
          'Fan leaves',
          'Solar panels and nitrogen store in one. When nitrogen runs short, the plant takes it back from the lowest leaves, so those yellow first. Big leaves feed the plant, but they also shade it; see the article on defoliation.',
        ],
        [
          'Axillary buds',
          'In the corner between leaf and stem sleeps a bud that can become a branch. Auxin, a hormone flowing down from the tip, keeps it asleep. Cut the tip or bend it low, and the buds wake up.',
        ],
        [
          'Flowers',
          'A female top is made of hundreds of calyxes, each with a pair of hairs. Young hairs are pale; later they darken and curl. Males grow round pollen sacs instead. An inspection tells the sex from day 28, in autoflowers from day 20.',
        ],
        [
          'Trichomes',
          'Sticky little mushrooms of resin, where THC and terpenes are made. Clear means too early, milky means now, amber means what are you waiting for. With a jeweller’s loupe you can see them under the microscope.',
        ],
      ],
      zaawansowane:
        'Light fades with depth, and a flower grows with the square of what reaches it. Half the light means a quarter of the growth. So an even canopy outweighs a tall Christmas tree with just as many flowers.',
    },
    'atlas-problemow': {
      tytul: 'Problem atlas',
      jednym_zdaniem: 'Twelve troubles: how to spot them, where they come from and what works.',
    },
    'trening-lst': {
      tytul: 'LST: bending',
      jednym_zdaniem: 'Lay the tip on its side and let the side shoots catch up. Not a single cut.',
      dlaczego:
        'The highest shoot sends down auxin, which holds the others back. Once it lies low, the side shoots get more light and more strength. Instead of one big top you get several equal ones.',
      kiedy:
        'From three nodes until day 21 of flowering. Shoots younger than 12 days are easiest, as they bend like string.',
      potrzebujesz: [
        'soft wire, plant clips or pot hooks (hooks never run out)',
        'garden tape, in case something snaps',
      ],
      kroki: [
        [
          'Count the nodes',
          'A stem with fewer than three is too short. Give it a few days; you lose nothing.',
        ],
        [
          'Check its mood',
          'Don’t bend a thirsty or waterlogged plant. Sort out the water first and come back when the leaves stand up.',
        ],
        [
          'Bend slowly',
          'Start manual LST on the training tab, grab a branch and pull it sideways. A young one goes almost flat. A woody one, over 30 days old, takes 40 degrees at most.',
        ],
        [
          'Tie it down',
          'Let go, and the branch is held by a hook, a clip or wire from your storage. With none of these it springs back.',
        ],
        [
          'Do it again',
          'The tip will turn up towards the light. Keep bending whatever rises above the rest.',
        ],
      ],
      po_zabiegu: {
        '3': 'Back to full speed, with the tip turning towards the lamp.',
        '7': 'The side shoots have clearly picked up.',
        '14': 'Several tops stand at the same height.',
      },
      bledy: [
        'Forcing an old, woody shoot.',
        'Leaving a snapped branch untaped: it gives only 40% of its flowers.',
        'Bending once and waiting for a miracle.',
      ],
      zaawansowane:
        'Bend the stem just above the second node and lead it around the pot. Every node along the curve sends up a shoot of its own. Do the same after topping for the flattest canopy you can get without a net.',
    },
    'trening-topping': {
      tytul: 'Topping: cutting the tip',
      jednym_zdaniem: 'One cut turns one top into two.',
      dlaczego:
        'Without the tip, the hormone that kept the buds asleep is gone. The two right below the cut become the new tops, and lower shoots get their chance too. The plant grows wide instead of into the lamp.',
      kiedy: 'While it grows leaves, from five nodes on. Day 10 of flowering is the last call.',
      potrzebujesz: ['a healthy plant with five nodes', 'two days of patience'],
      kroki: [
        ['Count to five', 'Leave out the round seed leaves. Five nodes usually means week four or five.'],
        [
          'Cut the tip',
          'Choose topping on the training tab. The scissors take every top that reaches 86% of the highest one.',
        ],
        [
          'Leave it alone',
          'For 2 days growth drops to a third. Keep the temperature steady and add no other work.',
        ],
        [
          'Repeat or spread',
          'Once the new tops have four nodes each, you can cut again: 2, 4, 8. Or bend them apart.',
        ],
      ],
      po_zabiegu: {
        '3': 'The cut has dried and two pale shoots show below it.',
        '7': 'Both shoots grow evenly and outrun the old leaves.',
        '14': 'The plant is shorter and clearly wider.',
      },
      bledy: [
        'Topping an autoflower: it has 24–32 days to grow, and every one counts.',
        'Topping, FIM and defoliation on the same day.',
        'Cutting right before the switch to 12/12, so the new shoots never catch up.',
      ],
      zaawansowane:
        'Every further cut costs another two days and gives more, but smaller tops. With four pots under a lamp, one cut usually pays, two at most. In flower, a pause of more than a day counts as stress and makes a hermaphrodite more likely.',
    },
    'trening-fim': {
      tytul: 'FIM: the pinch',
      jednym_zdaniem: 'Take three quarters of the tip, and several tops grow from what is left.',
      dlaczego:
        'A tip that is not quite gone splits into 2–4 new shoots, and the two buds below wake up as they do after topping. Growth pauses for 1.2 days instead of two.',
      kiedy: 'While it grows leaves, from four nodes on, and no later than day 10 of flowering.',
      potrzebujesz: ['a plant with four nodes', 'clean fingernails or small scissors', 'room at the sides'],
      kroki: [
        [
          'Find the youngest tip',
          'It is the tight bundle of leaflets at the very top. Don’t reach down to the open leaves.',
        ],
        ['Take three quarters', 'Choose FIM on the training tab. It works on the two highest tops at most.'],
        [
          'Don’t tidy up',
          'The stump looks torn, and so it should. The first leaves out of it may look clipped as well.',
        ],
        [
          'Spread the tops',
          'The new shoots stand shoulder to shoulder. After a week bend them apart, so that none is left in the shade.',
        ],
      ],
      po_zabiegu: {
        '3': 'Growth is back, and ragged little leaves come out of the stump.',
        '7': 'You can tell several tops apart, not yet equal.',
        '14': 'A dense crown, ready to be spread.',
      },
      bledy: [
        'Taking the whole tip. That works too, but it is called topping.',
        'Expecting the same result every time: the number of tops is down to luck.',
        'Leaving the dense tuft as it is.',
      ],
      zaawansowane:
        'Shoots that grow after a FIM are held back less than those after topping, so they catch up sooner. A good plan for small spaces: FIM at four nodes, a week off, then LST on every new top.',
    },
    'trening-scrog': {
      tytul: 'SCROG: the net',
      jednym_zdaniem:
        'Stretch a net 30 cm above the soil and turn a Christmas tree into a carpet of flowers.',
      dlaczego:
        'Spread out under a net, the leaves cast half as much shade on one another. Every top ends up equally far from the lamp.',
      kiedy:
        'Put the net up while the plants grow leaves. Shoots settle under it until day 21 of flowering; then leave them be.',
      potrzebujesz: [
        'a SCROG net (90 zł, one for the whole zone)',
        'a photoperiod strain',
        'a drip system, as watering under a net is awkward',
      ],
      kroki: [
        [
          'Put up the net',
          'Buy it with the equipment and install it in the zone settings. It hangs 30 cm above the soil and covers all four pots.',
        ],
        ['Top the plant', 'Topping at five nodes gives the net more shoots to spread.'],
        [
          'Let the shoots wander',
          'A tip that grows past the net is tucked under it and carries on sideways. That happens by itself; you look after water and feed.',
        ],
        ['Switch to 12/12', 'Do it when two thirds of the squares are taken. The stretch fills the rest.'],
        [
          'Clear the bottom',
          'Lollipop whatever is left in the shade below. Popcorn buds weigh little and invite mildew.',
        ],
      ],
      po_zabiegu: {
        '3': 'The first tips lie under the net and turn towards the light.',
        '7': 'Side shoots come up through the squares.',
        '14': 'An even canopy, where you can’t tell which top was the main one.',
      },
      bledy: [
        'A net over an autoflower, which blooms before it can fill it.',
        'Switching to flower under an empty net.',
        'Leaving a dense, airless tangle below.',
      ],
      zaawansowane:
        'Share a net between strains that stretch alike. Otherwise one outgrows the rest and the lamp rises to suit it. Over an even canopy you can safely hang the lamp lower and give the lower squares more light.',
    },
    'trening-defoliacja': {
      tytul: 'Defoliation: thinning leaves',
      jednym_zdaniem: 'Fewer big leaves on top, more light for the flowers inside.',
      dlaczego:
        'Fan leaves feed the plant, but in a dense crown they shade everything below. With the largest gone, the lower flowers get light and grow faster.',
      kiedy: 'Late in leaf growth, and once more around day 21 of flowering. Only on a healthy, dense plant.',
      potrzebujesz: ['a plant with a dense crown', 'sharp scissors', 'at least a week without other work'],
      kroki: [
        [
          'Is it worth it?',
          'If you can see the stem through the crown, hands off. On a thin plant every leaf earns its keep.',
        ],
        [
          'Take the largest',
          'Choose defoliation on the training tab. About 35% of the big leaves go, the largest first.',
        ],
        [
          'Wait',
          'Growth slows for a day and a half. If less than half of the former leaf area is left, add two more days.',
        ],
        [
          'Once more in flower',
          'Around day 21 the stretch ends and the crown has closed again. Twice is enough.',
        ],
      ],
      po_zabiegu: {
        '3': 'Growth is back, and the lower shoots lift towards the light.',
        '7': 'New leaves have filled some of the gaps.',
        '14': 'The flowers inside have clearly caught up.',
      },
      bledy: [
        'Two rounds in a row because “it still looks dense”.',
        'Stripping a seedling or a sick plant.',
        'Removing leaves that yellow before harvest: they are handing their stores to the flowers.',
      ],
      zaawansowane:
        'Pair it with lollipopping at the start of flowering: one lets light in from above, the other clears the bottom 38%, which would never see it anyway. An autoflower needs it once at most, early in flower.',
    },
  },
  problemy: {
    azot: {
      tytul: 'Nitrogen deficiency',
      objawy: 'The lowest leaves yellow, then those above. Growth slows.',
      przyczyna: 'Feed too weak. The plant moves nitrogen from old leaves to young ones.',
      co_zrobic:
        'Water with more Grow in the mix, up to EC 1.4 while it grows leaves. Just before harvest do nothing: yellowing is natural then.',
    },
    przenawozenie: {
      tytul: 'Overfeeding',
      objawy: 'Very dark leaves with brown, crisp tips.',
      przyczyna: 'EC too high for many days. Above 2.6 it burns at once.',
      co_zrobic: 'Flush the soil with plain water, let it dry out and go on with a smaller dose.',
    },
    ph: {
      tytul: 'pH lockout',
      objawy: 'Leaves pale between the veins although there is plenty of feed.',
      przyczyna:
        'Soil pH has left the range of 6.0–6.8. Tap water is at 7.4 and pulls it up with every watering.',
      co_zrobic:
        'Turn on pH control for the zone’s water and keep pH Down in stock. Soil recovers slowly, over several waterings. An EC/pH meter shows how far it has come.',
    },
    susza: {
      tytul: 'Underwatering',
      objawy: 'Thin, hanging leaves and a light pot.',
      przyczyna: 'Soil moisture has fallen below 22%. Large plants under strong lamps drink fastest.',
      co_zrobic:
        'Water thoroughly. The leaves lift again in a day or two. If it keeps happening, get a drip system.',
    },
    przelanie: {
      tytul: 'Overwatering',
      objawy: 'Leaves hang heavily although the soil is wet.',
      przyczyna: 'More than 3 days in soaked soil. The roots can’t breathe.',
      co_zrobic:
        'Put the watering can away until the soil has dried. Next time use Light Mix with perlite and an airy pot.',
    },
    lampa: {
      tytul: 'Lamp too low',
      objawy: 'Leaves near the top fold up like a taco, and the tips bleach.',
      przyczyna: 'Less than 15–28 cm to the lamp, depending on the model, or more than 30°C in the tent.',
      co_zrobic: 'Raise the lamp or set it to automatic height. Against heat, add a fan with a filter.',
    },
    przedziorki: {
      tytul: 'Spider mites',
      objawy: 'Hundreds of pale dots on the leaves, fine webs underneath.',
      przyczyna: 'Tiny mites suck the cells dry. They can turn up in any pot from day 10.',
      co_zrobic: 'Spray neem oil or potassium soap. It works for 6 days; repeat after a heavy attack.',
    },
    mszyce: {
      tytul: 'Aphids',
      objawy: 'Clusters of green insects along the veins, and a sticky film.',
      przyczyna:
        'They breed on young shoots and drink sap. From a badly hit plant they move to its neighbours.',
      co_zrobic: 'Potassium soap or neem oil. Check every pot in the zone.',
    },
    wciornastki: {
      tytul: 'Thrips',
      objawy: 'Silvery streaks and black specks on top of the leaves.',
      przyczyna: 'Narrow insects that scrape off the leaf’s skin. Easy to miss at first.',
      co_zrobic: 'Neem oil on the plant or yellow sticky traps. Traps work for the whole zone.',
    },
    gasienice: {
      tytul: 'Caterpillars',
      objawy: 'Chewed holes and dark droppings, later in the tops as well.',
      przyczyna: 'A moth has laid its eggs. A rare guest with a huge appetite.',
      co_zrobic: 'Spray Bacillus (BT). Neem and soap do nothing here.',
    },
    ziemiorki: {
      tytul: 'Fungus gnats',
      objawy: 'Small black flies above the soil, and a plant that lags behind.',
      przyczyna: 'They breed only in soil wetter than 70%, and their larvae nibble the roots.',
      co_zrobic: 'Yellow sticky traps, and water less often. Dry topsoil attracts no new ones.',
    },
    maczniak: {
      tytul: 'Powdery mildew',
      objawy: 'A white, floury coat on the leaves of a flowering plant.',
      przyczyna: 'Damp, still air. Above 60% humidity the risk climbs quickly.',
      co_zrobic:
        'Baking soda spray now, a dehumidifier and a fan for good. Left alone, mildew takes up to half of the harvest’s quality.',
    },
  },
  kat: {
    roslina: 'Parts of the plant',
    cykl: 'Life cycle',
    genetyka: 'Genetics',
    chemia: 'Chemistry',
    srodowisko: 'Climate',
    sprzet: 'Equipment',
    podloze: 'Soil and feed',
    treningi: 'Training',
    problemy: 'Problems',
    uprawa: 'Growing',
    zbior: 'Harvest',
  },
  hasla: {
    roslina: {
      korzen: ['Root', 'Drinks, feeds and breathes. Likes soil that dries out between waterings.'],
      lodyga: ['Stem', 'Carries leaves and flowers and moves water. Supple when young, woody after a month.'],
      wezel: ['Node', 'The point on a stem where leaves and side shoots grow.'],
      miedzywezle: ['Internode', 'The stretch between two nodes. It gets longer when light is short.'],
      'lisc-wachlarzowy': [
        'Fan leaf',
        'A large leaf with several fingers. Turns light into sugar and stores nitrogen.',
      ],
      'lisc-cukrowy': [
        'Sugar leaf',
        'A small leaf growing out of a flower, frosted with trichomes. Ends up among the trimmings.',
      ],
      ogonek: ['Petiole', 'The thin stalk between leaf and stem. It turns the leaf towards the light.'],
      wierzcholek: [
        'Growing tip',
        'The end of a shoot, where new nodes are made. Sends auxin down the stem.',
      ],
      'pak-pachwinowy': [
        'Axillary bud',
        'A sleeping bud between leaf and stem. Wakes up when the tip loses its lead.',
      ],
      'pedy-boczne': ['Side shoots', 'Branches grown from axillary buds. Each can end in a top of its own.'],
      szczyt: ['Top (cola)', 'The cluster of flowers at the end of a shoot. The more light, the heavier.'],
      kielich: ['Calyx', 'A small tear-shaped husk of the flower. After pollination a seed grows inside.'],
      slupek: [
        'Pistil',
        'The female part of the flower. Its hairs, the stigmas, catch pollen and darken with age.',
      ],
      'woreczek-pylkowy': ['Pollen sac', 'The round flower of a male. Bursts around day 14 of flowering.'],
      trichomy: [
        'Trichomes',
        'Sticky resin glands on flowers and small leaves. Their colour says when to cut.',
      ],
    },
    cykl: {
      kielkowanie: [
        'Germination',
        'The seed takes up water and sends out a root. On a plate this takes 1–3 days.',
      ],
      liscienie: [
        'Seed leaves',
        'The first two leaves, small and round. They feed the seedling, then drop off.',
      ],
      siewka: ['Seedling', 'A plant up to day 16. Wants moist air, weak feed and peace.'],
      wegetacja: [
        'Vegetative stage',
        'The time of leaves and branches, before flowers. Good for training and cuttings.',
      ],
      fotoperiod: [
        'Photoperiod',
        'The length of the day. Photoperiod strains flower after 8 days with at most 12.5 hours of light.',
      ],
      'dwanascie-na-dwanascie': [
        '12/12',
        'Twelve hours of light and twelve of darkness: the setting that starts flowering.',
      ],
      stretch: ['Stretch', 'The burst of height at the start of flowering. Strongest in sativas.'],
      kwitnienie: ['Flowering', 'The time of flowers: 52 days for autoflowers, 53 to 81 for the others.'],
      dojrzewanie: [
        'Ripening',
        'The last weeks. Trichomes turn milky; leaves give up their stores and yellow.',
      ],
      'okno-zbioru': ['Harvest window', 'The best time to cut, from 90 to 125% ripeness.'],
      starzenie: ['Leaf ageing', 'Natural yellowing before harvest. It doesn’t call for feed.'],
    },
    genetyka: {
      genotyp: ['Genotype', 'All the genes of a plant: one allele from the mother, one from the father.'],
      fenotyp: [
        'Phenotype',
        'What you see of the genes: height, colour, smell. Sisters from one pack may differ.',
      ],
      allel: ['Allele', 'One of the two versions of a gene. Most traits are the average of both.'],
      'gen-recesywny': [
        'Recessive gene',
        'Shows only when there are two copies. Autoflowering and mutations are inherited this way.',
      ],
      indica: ['Indica', 'Short and stocky, with broad leaflets and a quick flowering.'],
      sativa: ['Sativa', 'Tall, with narrow leaflets. Stretches a lot and takes its time to flower.'],
      hybryda: ['Hybrid', 'A mix of indica and sativa, like most strains in the shop.'],
      automat: [
        'Autoflower',
        'A strain that flowers by age, after 24–32 days, whatever the length of the day.',
      ],
      feminizowane: ['Feminised seeds', 'Almost all grow into females. About 4 in 1000 turn out male.'],
      regularne: ['Regular seeds', 'Half females, half males. Cheaper, and useful for breeding.'],
      hermafrodyta: [
        'Hermaphrodite',
        'A female that grows stamens, called bananas, under stress. It can pollinate itself and its neighbours.',
      ],
      krzyzowka: [
        'Cross',
        'The offspring of two plants. F1 is the first generation; S1 comes from self-pollination.',
      ],
      klon: ['Clone', 'A cutting with exactly the genes of the plant that it was taken from.'],
      mutacja: [
        'Mutation',
        'A rare trait such as duck-foot or variegated leaves. Cross two carriers to fix it.',
      ],
    },
    chemia: {
      kannabinoidy: [
        'Cannabinoids',
        'Compounds typical of cannabis, made in the trichomes. The one that counts in this game is THC.',
      ],
      thc: ['THC', 'The compound behind the strength. It depends on genes, lamp and the moment of harvest.'],
      cbn: ['CBN', 'What ageing THC turns into. A lot of amber means more of it.'],
      terpeny: [
        'Terpenes',
        'The volatile compounds of the aroma. They escape in heat and from bud that is too dry.',
      ],
      zywica: ['Resin', 'The sticky content of trichomes: cannabinoids and terpenes together.'],
      chlorofil: [
        'Chlorophyll',
        'The green pigment that catches light. It breaks down in drying and curing, and the grassy taste goes with it.',
      ],
      antocyjany: [
        'Anthocyanins',
        'The purple pigments. They show in the cold and late in flower, if the genes allow.',
      ],
      auksyna: ['Auxin', 'A growth hormone from the tip of the shoot. Keeps the buds below asleep.'],
      ph: ['pH', 'How acidic something is. Roots feed best between 6.0 and 6.8.'],
      ec: ['EC', 'The strength of the feed: salts in the water, in mS/cm. Plain tap water has 0.3.'],
    },
    srodowisko: {
      ppfd: ['PPFD', 'The light that reaches the leaves, in µmol per m² and second. 300 to 950 is good.'],
      dli: ['DLI', 'All the light of a day. A strong lamp for 12 hours can match a weak one for 18.'],
      temperatura: ['Temperature', 'Growth is fastest at 25°C. Below 17 and above 30 it drops noticeably.'],
      wilgotnosc: [
        'Relative humidity',
        'How much vapour the air holds, in per cent. Seedlings like more, flowers less.',
      ],
      vpd: [
        'VPD',
        'How hard the air dries the leaves, in kPa. Aim for 0.7 with seedlings, 1.0 in leaf growth, 1.3 in flower.',
      ],
      przewiew: ['Airflow', 'Moving air. Cools the tent and makes life hard for mould.'],
      'dwutlenek-wegla': [
        'Carbon dioxide',
        'The gas that plants build sugar from. Without extra CO₂, light above 1050 µmol only does harm.',
      ],
    },
    sprzet: {
      namiot: ['Grow tent', 'Reflects light and keeps warmth in. Holds four pots.'],
      'lampa-led': ['LED lamp', 'The plants’ sun. Better models give more light per watt and raise THC.'],
      'filtr-weglowy': ['Fan with carbon filter', 'Cools the tent and lowers the risk of pests and mould.'],
      osuszacz: ['Dehumidifier', 'Takes 12 points off the humidity. A flowering plant’s best friend.'],
      kroplownik: ['Drip system', 'Waters on its own when the soil gets dry.'],
      dozownik: ['Fertiliser doser', 'Adds your mix to the water of the drip system.'],
      lupa: ['Jeweller’s loupe', 'Magnifies 60 times. Shows trichomes, and pests the naked eye misses.'],
      miernik: ['EC/pH meter', 'Tells what is really going on in the soil.'],
      inkubator: ['Propagator', 'A covered tray for six cuttings.'],
    },
    podloze: {
      ziemia: ['Soil', 'Holds water, air and the first food. One bag fills one pot.'],
      perlit: ['Perlite', 'Light white beads that loosen the soil, so that wet roots breathe sooner.'],
      'doniczka-materialowa': [
        'Fabric pot',
        'Lets air through its walls: +8% yield and less risk of overwatering.',
      ],
      'air-pot': ['Air-Pot', 'A pot with holes where air prunes the roots. +15% yield, but it dries faster.'],
      azot: ['Nitrogen (N)', 'Builds leaves and stems. Needed most before flowering.'],
      fosfor: ['Phosphorus (P)', 'Supports roots and flowers. Found in Bloom.'],
      potas: ['Potassium (K)', 'Controls the water inside the plant and helps flowers gain weight.'],
      calmag: [
        'CalMag',
        'Calcium and magnesium. Once the soil’s own supply is gone, growth drops by 12% without them.',
      ],
      'ph-down': ['pH Down', 'An acid that lowers the pH of water. Every watering uses some.'],
      plukanie: [
        'Flushing',
        'Washing out excess salts with plenty of plain water. Let the soil dry afterwards.',
      ],
      'paski-npk': [
        'NPK strips',
        'A quick test for too little, enough or too much nitrogen, phosphorus and potassium.',
      ],
    },
    treningi: {
      lst: ['LST', 'Low-stress training: bending shoots instead of cutting them.'],
      topping: ['Topping', 'Cutting off the tip. The two buds below the cut become tops.'],
      fim: ['FIM', 'Pinching off three quarters of the tip. Several tops grow from the rest.'],
      scrog: ['SCROG', 'Leading shoots under a level net, so that all get the same light.'],
      defoliacja: ['Defoliation', 'Taking some of the big leaves to uncover the flowers.'],
      lollipopping: [
        'Lollipopping',
        'Clearing the bottom 38% of the plant. Its strength goes into the tops.',
      ],
      baldach: ['Canopy', 'The top surface of your plants, as the lamp sees it. The flatter, the better.'],
      dominacja: [
        'Apical dominance',
        'The lead of the highest shoot over the others. All training weakens it.',
      ],
      regeneracja: ['Recovery', 'Days of slower growth after training: half a day for LST, two for topping.'],
      drut: ['Soft wire', 'The cheapest way to tie a branch. Used up as you go.'],
      spinacz: ['Plant clip', 'A tie that lasts. It returns to your storage after harvest.'],
      haczyk: ['Pot hook', 'Buy once, tie as much as you like.'],
      tasma: ['Garden tape', 'Saves a snapped branch, which won’t grow without it.'],
    },
    problemy: {
      przedziorki: ['Spider mites', 'Mites that leave pale dots and webs. Neem or potassium soap.'],
      mszyce: ['Aphids', 'Green sap-drinkers. Potassium soap or neem.'],
      wciornastki: ['Thrips', 'Silvery streaks on leaves. Neem or sticky traps.'],
      gasienice: ['Caterpillars', 'Holes in leaves and tops. Only Bacillus (BT) helps.'],
      ziemiorki: ['Fungus gnats', 'Flies from wet soil. Sticky traps and less water.'],
      maczniak: ['Powdery mildew', 'A white coat in flower. Baking soda spray and drier air.'],
      'szara-plesn': [
        'Grey mould',
        'Ruins bud on the drying rack above 65% humidity, and in the jar above 70%.',
      ],
      przelanie: ['Overwatering', 'Soaked soil for more than 3 days. The cure is to wait.'],
      przenawozenie: ['Overfeeding', 'Too much salt burns the leaf tips. Flush, then feed less.'],
      'blokada-ph': ['Nutrient lockout', 'At the wrong pH roots can’t take up feed, however much there is.'],
    },
    uprawa: {
      podlewanie: ['Watering', 'Plenty, but seldom: when soil moisture drops to about 35%.'],
      inspekcja: ['Inspection', 'A close look at leaves and nodes. Finds pests, sex and bananas.'],
      ukorzenianie: [
        'Rooting',
        'Dipped in gel and kept in a propagator, a cutting grows roots in about 10 days.',
      ],
      zapylanie: [
        'Pollination',
        'Bringing pollen to a female, from day 7 of flowering. Seeds take 5 weeks to ripen.',
      ],
      sts: ['STS', 'Colloidal silver. A female sprayed with it gives pollen that makes feminised seeds.'],
      pylek: ['Pollen bank', 'Pollen collected from males, kept in the fridge for later crosses.'],
      rzut: ['Flush (mushrooms)', 'One crop from a block. After a rest comes the next, four at most.'],
      spoczynek: [
        'Cactus rest',
        'At least a month and a half of winter at 3–15°C, bone dry. Without it, peyote won’t bloom.',
      ],
      szczepienie: [
        'Cactus grafting',
        'On another cactus’s roots a seedling grows up to 5 times faster, but collectors pay less for it.',
      ],
    },
    zbior: {
      suszenie: ['Drying', 'About 10 days at 20°C and 60% humidity, until the stems snap.'],
      trymowanie: [
        'Trimming',
        'Cutting the leaves off the flowers. Careful work raises quality; a rush lowers it and wastes bud.',
      ],
      lezakowanie: [
        'Curing',
        '24 days in a jar at 55–66% humidity. Raises the price, and your score at the cup.',
      ],
    },
  },
};
