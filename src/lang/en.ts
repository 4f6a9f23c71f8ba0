// The game's English texts, keyed by the Polish text as it is shown. Both dictionaries hold the same keys in the same order.
// biome-ignore-all format: one pair a line, in JSON
export default {
  "Słoiki": "Jars",
  "Nasiona": "Seeds",
  "chodzenie ·": "walk ·",
  "Automatycznie": "Automatic",
  "ZIEMIA": "SOIL",
  "PPM": "RMB",
  "LPM": "LMB",
  "kółko": "wheel",
  "przytrzymaj: rzuć": "hold: throw",
  "dzień": "day",
  "szt.": "pcs",
  "{0} szt.": "{0} pcs"
}
