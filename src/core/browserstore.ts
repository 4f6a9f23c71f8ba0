// Settings that stay with the browser and not with the saved game. A browser that keeps nothing forgets them; the game
// goes on.

export function recall(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

export function remember(key: string, value: string): void {
  try {
    localStorage.setItem(key, value);
  } catch {
    // The choice holds until the page closes.
  }
}
