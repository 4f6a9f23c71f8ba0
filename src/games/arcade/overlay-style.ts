import { coversHints } from '../../player/panelstyle';

/** The overlay's looks; colours and buttons are the page's own. */
export const STYLE = /* css */ `
${coversHints('#arcov:not([hidden])')}
#arcov {
  --pad: 14px;
  position: fixed;
  inset: 0;
  /* Over the game and its cards, under the messages: a refused coin says why. */
  z-index: 45;
  display: flex;
  align-items: center;
  justify-content: center;
  gap: 22px;
  padding: calc(var(--pad) + var(--sat)) calc(var(--pad) + var(--sar)) calc(var(--pad) + var(--sab))
    calc(var(--pad) + var(--sal));
  background: rgb(8 6 4 / 82%);
}
#arcov .scr {
  flex: none;
  display: grid;
  border: 3px solid #39302a;
  border-radius: 12px;
  background: #000;
  box-shadow: var(--shadow);
  overflow: hidden;
}
#arcov[data-k="arcade"] canvas {
  height: min(72vh, 620px);
  image-rendering: pixelated;
}
#arcov[data-k="slot"] canvas {
  width: min(560px, 92vw);
  max-width: 100%;
}
#arcov .side {
  flex: 1 1 320px;
  min-width: 260px;
  max-width: 380px;
  max-height: 100%;
  padding: 16px 18px 18px;
  border-radius: 16px;
}
#arcov h3 {
  margin: 14px 0 4px;
}
#arcov .how {
  line-height: 1.9;
}
#arcov .how span {
  white-space: nowrap;
}
#arcov .pad,
#arcov .acts {
  display: flex;
  flex-wrap: wrap;
  gap: 8px;
  margin: 10px 0;
}
#arcov .pad .btn {
  flex: 1;
  min-height: 52px;
  font-size: 20px;
  touch-action: none;
}
#arcov .acts .btn {
  flex: 1 1 auto;
}
#arcov .btn.spin {
  min-width: 140px;
  min-height: 48px;
  flex-basis: 100%;
  font-size: 18px;
}
#arcov .now {
  margin-top: 12px;
  font-size: 15px;
}
#arcov dl,
#arcov ol {
  margin: 0;
  padding: 0;
  font-variant-numeric: tabular-nums;
}
#arcov dl {
  display: grid;
  grid-template-columns: 1fr auto;
  gap: 3px 14px;
}
#arcov dt {
  color: var(--muted);
}
#arcov dd {
  margin: 0;
  text-align: right;
}
#arcov li {
  display: grid;
  grid-template-columns: 24px 1fr auto;
  padding: 3px 0;
}

/* A thumb has no use for the names of keys. */
@media (pointer: coarse) {
  #arcov .how,
  #arcov .how + .pad + .acts {
    margin-top: 0;
  }
  #arcov .how {
    display: none;
  }
  /* The way out is in sight, whatever lies below the fold. */
  #arcov .side {
    position: relative;
  }
  #arcov h2 {
    min-height: 42px;
    padding-right: 108px;
  }
  #arcov .btn[data-a="x"] {
    position: absolute;
    top: 10px;
    right: 12px;
  }
}

/* Upright phone: screen, words, and the controls under both thumbs. */
@media (orientation: portrait) and (max-width: 700px) {
  #arcov {
    --pad: 10px;
    flex-direction: column;
    gap: 10px;
  }
  #arcov[data-k="arcade"] {
    padding-bottom: calc(98px + var(--sab));
  }
  #arcov[data-k="arcade"] canvas {
    height: min(54vh, 120vw);
  }
  #arcov .side {
    flex: 1 1 0;
    width: 100%;
    max-width: none;
    min-height: 0;
    padding: 12px 14px;
  }
  #arcov .pad {
    position: fixed;
    right: calc(10px + var(--sar));
    bottom: calc(10px + var(--sab));
    left: calc(10px + var(--sal));
    margin: 0;
  }
  #arcov .pad .btn {
    min-height: 78px;
    font-size: 28px;
  }
}

/* Phone on its side: steering under the left thumb, the root hairs right of the screen. */
@media (orientation: landscape) and (max-height: 500px) {
  #arcov {
    --pad: 10px;
    gap: 12px;
  }
  #arcov .side {
    min-width: 0;
    padding: 12px 14px;
  }
  #arcov[data-k="slot"] canvas {
    width: min(52vw, 115vh);
  }
  #arcov[data-k="arcade"] {
    --tall: calc(100vh - 26px);
    justify-content: start;
    padding-left: calc(170px + var(--sal));
  }
  #arcov[data-k="arcade"] canvas {
    height: var(--tall);
  }
  #arcov[data-k="arcade"] .side {
    margin-left: 86px;
  }
  #arcov .pad .btn {
    position: fixed;
    bottom: calc(16px + var(--sab));
    width: 74px;
    min-height: 110px;
    font-size: 26px;
  }
  #arcov .pad [data-h="l"] {
    left: calc(6px + var(--sal));
  }
  #arcov .pad [data-h="r"] {
    left: calc(86px + var(--sal));
  }
  #arcov .pad [data-h="fire"] {
    left: calc(188px + var(--sal) + 0.75 * var(--tall));
  }
}

/*
 * A small phone has room for the words only above the root hairs. The machine's screen says what is played and what for:
 * the cash box comes right under the buttons that play.
 */
@media (pointer: coarse) and (orientation: landscape) and (max-width: 740px) and (max-height: 500px) {
  #arcov :is(.now, .now + h3) {
    display: none;
  }
  #arcov[data-k="arcade"] {
    align-items: start;
  }
  #arcov[data-k="arcade"] .side {
    max-height: calc(100% - 128px);
    margin-left: 0;
  }
  #arcov[data-k="arcade"] :is(h2, h2 + h3) {
    display: none;
  }
  #arcov[data-k="arcade"] .pad + .acts {
    margin-top: 46px;
  }
  /* Too narrow for a figure beside its name. */
  #arcov[data-k="arcade"] dl {
    display: block;
  }
  #arcov[data-k="arcade"] dd {
    margin-bottom: 5px;
    text-align: left;
  }
}
`;
