const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** The value as text that can stand in markup and in double-quoted attributes. */
export function esc(value: unknown): string {
  return String(value).replace(/[&<>"]/g, (sign) => ENTITIES[sign]);
}
