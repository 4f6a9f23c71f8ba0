// While Cmd is held, macOS tells of no other key that is let go: whoever walks, steers or aims would go on for ever. With
// Cmd they all are let go; one that is still down soon repeats.

export function installCmdKey() {
  /** By their codes, the keys that are down. */
  const down = new Map<string, string>();
  addEventListener('keydown', ({ code, key }) => down.set(code, key), true);
  addEventListener(
    'keyup',
    (e) => {
      down.delete(e.code);
      if (e.key !== 'Meta') return;
      const all = [...down];
      down.clear();
      for (const [code, key] of all)
        document.body.dispatchEvent(new KeyboardEvent('keyup', { code, key, bubbles: true }));
    },
    true,
  );
}
