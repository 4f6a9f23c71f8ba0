/**
 * Types for the launch arguments and for the browser search, which gives undefined when it finds
 * nothing runnable.
 */
export const SOFTWARE_GL: string[];
export function findChromium(): string | undefined;
