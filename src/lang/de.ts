// The game's German texts, keyed by the Polish text as it is shown. Both dictionaries hold the same keys in the same order.
// biome-ignore-all format: one pair a line, in JSON
export default {
  "Słoiki": "Gläser",
  "Nasiona": "Samen",
  "chodzenie ·": "gehen ·",
  "Automatycznie": "Automatisch",
  "ZIEMIA": "ERDE",
  "PPM": "RMT",
  "LPM": "LMT",
  "kółko": "Mausrad",
  "przytrzymaj: rzuć": "halten: werfen",
  "dzień": "Tag",
  "szt.": "Stk.",
  "{0} szt.": "{0} Stk."
}
