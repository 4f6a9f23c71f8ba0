// The renderer has one shader for plain and for physical materials. A third of its text is for clear coats, sheen and other
// things that only physical ones have, of which the game has a handful. All others are spared that text here: it would be
// read, cut and handed on anew for each of a hundred shaders.
import { MeshPhysicalMaterial, ShaderChunk } from 'three';

/** What the shader of a plain material never defines. */
const PHYSICAL =
  /^#(ifdef|if defined\() *(PHYSICAL|IOR|USE_(TRANSMISSION|THICKNESS|IRIDESCENCE|CLEARCOAT|SHEEN|SPECULAR|ANISOTROPY|DISPERSION)\w*)[ )]*$/;
const WHOLE = 'whole_';

const chunks = ShaderChunk as Record<string, string>;

/** To be called before the first shader is made. */
export function plainShaders() {
  const shorter = new Map<string, string>();
  for (const [name, text] of Object.entries(chunks)) {
    const plain = withoutPhysical(text);
    if (plain !== text) shorter.set(name, plain);
  }
  const whole = (text: string) =>
    text.replace(/#include <(\w+)>/g, (line, name) =>
      shorter.has(name) ? `#include <${WHOLE}${name}>` : line,
    );
  for (const [name, plain] of shorter) {
    chunks[WHOLE + name] = whole(chunks[name]);
    chunks[name] = plain;
  }
  MeshPhysicalMaterial.prototype.onBeforeCompile = (shader) => {
    shader.vertexShader = whole(shader.vertexShader);
    shader.fragmentShader = whole(shader.fragmentShader);
  };
}

/** The text as it reads where nothing physical is defined. */
export function withoutPhysical(text: string): string {
  const kept: string[] = [];
  /** The conditions that hold a line: known ones are never true, and what they hold is off. */
  const open: { known: boolean; off: boolean }[] = [];
  for (const line of text.split('\n')) {
    const word = line.trimStart();
    const at = open.at(-1);
    let written = line;
    if (word.startsWith('#if')) {
      const known = PHYSICAL.test(word);
      open.push({ known, off: known });
      if (known) written = '';
    } else if (word.startsWith('#endif')) {
      open.pop();
      if (at?.known) written = '';
    } else if (at?.known && word.startsWith('#el')) {
      at.off = false;
      at.known = word.startsWith('#else');
      // The condition after one that is never true is the first.
      written = at.known ? '' : line.replace('#elif', '#if');
    }
    if (written && !open.some(({ off }) => off)) kept.push(written);
  }
  return kept.join('\n');
}
