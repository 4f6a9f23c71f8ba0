// The file of recorded clips. Its character stands on y 0 in metres and faces +Z with its left side at +X.

/** Frames per second of every clip. */
export const FPS = 24;

export interface LibraryClip {
  /** Seconds. */
  dur: number;
  /** Frames. */
  n: number;
  /** Of every bone, a rotation in model space for each frame: 4 numbers. */
  q: Record<string, number[]>;
  /** The hips' place in model space for each frame: 3 numbers. */
  hips: number[];
}

export interface AnimLibraryFile {
  fps: number;
  /** Canonical names, each parent before its children. */
  bones: string[];
  /** Of every bone in the T-pose, its rotation and place in model space: 4 and 3 numbers. */
  rest: Record<string, number[]>;
  clips: Record<string, LibraryClip>;
}

/** Answers what it was given, or throws when that is no library that can be played. */
export function checkLibrary(file: unknown): AnimLibraryFile {
  const { bones, rest, clips } = (file ?? {}) as Partial<AnimLibraryFile>;
  if (!Array.isArray(bones) || !rest || !clips) throw new Error('This is no library of clips.');
  for (const bone of bones) expect(rest[bone], 7, `rest of ${bone}`);
  for (const [name, { n, q, hips }] of Object.entries(clips)) {
    expect(hips, n * 3, `hips of ${name}`);
    for (const bone of bones) expect(q?.[bone], n * 4, `${bone} of ${name}`);
  }
  return file as AnimLibraryFile;
}

function expect(numbers: unknown, count: number, what: string) {
  if (!Array.isArray(numbers) || numbers.length !== count) throw new Error(`Not ${count} numbers: ${what}`);
}
