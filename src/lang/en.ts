// The game's English texts, keyed by the Polish text as it is shown: made by "npm run content dictionary".
// biome-ignore-all format: one pair a line, in JSON
export default {
  "ZIEMIA": "SOIL",
  "LPM": "LMB",
  "Nasiona": "Seeds",
  "szt.": "pcs",
  "{0} szt.": "{0} pcs",
  "Słoiki": "Jars",
  "kółko": "wheel",
  "Automatycznie": "Automatic",
  "przytrzymaj: rzuć": "hold: throw",
  "PPM": "RMB",
  "chodzenie": "walk",
  "dzień": "day",
  "dni": "days",
  "dnia": "day",
  "tydzień": "week",
  "tygodnie": "weeks",
  "tygodni": "weeks",
  "paczka": "pack",
  "paczki": "packs",
  "paczek": "packs",
  "worek": "bag",
  "worki": "bags",
  "worków": "bags",
  "zapisano": "saved"
}
