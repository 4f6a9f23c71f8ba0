// The game's German texts, keyed by the Polish text as it is shown: made by "npm run content dictionary".
// biome-ignore-all format: one pair a line, in JSON
export default {
  "ZIEMIA": "ERDE",
  "LPM": "LMT",
  "Nasiona": "Samen",
  "szt.": "Stk.",
  "{0} szt.": "{0} Stk.",
  "Słoiki": "Gläser",
  "kółko": "Mausrad",
  "Automatycznie": "Automatisch",
  "przytrzymaj: rzuć": "halten: werfen",
  "PPM": "RMT",
  "chodzenie": "gehen",
  "dzień": "Tag",
  "dni": "Tage",
  "dnia": "Tag",
  "tydzień": "Woche",
  "tygodnie": "Wochen",
  "tygodni": "Wochen",
  "paczka": "Packung",
  "paczki": "Packungen",
  "paczek": "Packungen",
  "worek": "Sack",
  "worki": "Säcke",
  "worków": "Säcke",
  "zapisano": "gespeichert"
}
