// What the sources alone do not tell: which small words are shown, and which texts need no translation.

const words = (list: string) => new Set(list.trim().split(/\s+/));

/** Shown on the screen, though they look like names in the code. */
export const SHOWN = words(`
  akcesoria atak auto bezpiecznie brudno bursztynowe chrupkie cone czerwiec czysto dni dni. dnia. dobry dobrze dojrzewanie
  drogo drutem duszno dzień foto fotoperiod fotoperiodyczna gnicie gnije gratis gumowate haczykiem hurtownia inne joint
  jutro karton kartony klient kolekcjoner kupione kwitnienie lampa lipiec listopad luty maj marzec masz mies. mleczne
  mocno mokre mokro napoje nasiona nawozy niski noc oddajesz otwarte partia partie pedant pracuje przepraszamy przerwano
  przesuszone przesycha przezroczyste punktualny pusto puszek puszki razem: rozpakuj schowaj spinaczem spokojny
  sucho szt. szt sztuka szybki tanio temp. tyg. wegetacja wietrz wilgotne wolny wstaw wyjmij: wysoki wystawione: zagadaj
  zamach zamknij zamontowany zamontuj: zebrana zrealizowane zrosz zwolnij siewka
  gotowe szczep kasjer ogrodnik magazynier kelner postaw suszarnia prawie magazyn lata lat roku powietrze dwukierunkowa Objawy: Przyczyna:
`);

/** The same in every language: a text of nothing but these is left out. Units, names, and what the trade calls things. */
export const SAME = words(`
  cm mm ml min mol kPa kWh km µmol mol px LED EC pH STS THC CBD DLI VPD NPK PK LST FIM SCROG Ca Mg Air Pot PPFD
  Indica Sativa Topping Lollipopping Boveda CalMag Grow Bloom Booster Bacillus BT Boombox Down Super Soil Quantum Board
  Full Spectrum PRO Fem Reg Auto Seedbank Locus
  zł ZŁ Valtrop COFFEE SHOP Coffee shop COFFEESHOP coffeeshop since OPEN CLOSED CHILL ZONE ARCADE Arcade MENU BAR START MAX
  KIEZ VALTROP SOLI ZIOMY GRÜN LUZ MOSK TAG TE HUUR NE tel Valtropa Konopton Ice Tea ICE TEA Bonga Cola ORIGINAL Red Bud
  ENERGY Spliffanta ORANGE Cup Laptop laptop Polski English Deutsch Język Language Sprache OFF Esc Shift nr doctype html
  Golden Teacher Ecuador Cambodian Mazatapec Treasure Coast Tidal Wave Albino Jack Frost Blue Meanie Penis Envy Enigma
  Lophophora williamsii var caespitosa Trichocereus pachanoi San Pedro diffusa Jourdaniana peruvianus Peruvian Torch
  bridgesii Bolivian fricii koehresii alberto vojtechii monstrosa Kikko cristata variegata Pereskiopsis
  Kush Master Haze Brothers
  Ania Kuba Lena Jonas Ola Mehmet Zosia Tim Marta Emre Kasia Felix Nina Bartek Leyla Mia Igor Hanna Deniz Wiktor Selin Max
  Julka Paweł ANKA BOLO MAKS ZUZA KUBA OLA RYSIEK JOLA TOMEK NINA GUCIO IGA FRANEK MILA STEFAN KASIA
  Escape Interact Consume Yes Digit Spine Head Chest Hips Neck Left Right Lights Windows YXZ Aą digit pri spin main void
  OSTREL SEEDS NATURA CONES KING SIZE GROW BLOOM CALMAG BOOSTER DOWN HUMI PAK LIGHT MIX SUPER SOIL PREMIUM TEST
  aa I IA SA HA border roof hb Surf Retro Neon side dialog
`);

/** Patterns so vague that they would tear other texts apart. pieces.json has them with more text, one for each use. */
export const VAGUE: ReadonlySet<string> = new Set(['{0} {1} · {2} szt.', 'Gotowe: {0} {1} {2} g']);
