import { messagesBelow } from '../../player/panelstyle';

/** The overlay's looks; colours and buttons are the page's own. */
export const STYLE = /* css */ `
${messagesBelow('#roll:not([hidden])')}
#roll {
  position: fixed;
  inset: 0;
  /* Over the game and its cards, under the messages: a jar that is too empty says so. */
  z-index: 45;
  display: flex;
  flex-direction: column;
  padding: var(--sat) var(--sar) 0 var(--sal);
  background: #14110d;
  touch-action: none;
  user-select: none;
}
#roll > header {
  display: flex;
  align-items: center;
  gap: 4px 16px;
  min-height: 56px;
  padding: 6px 12px 6px 18px;
}
#rlT {
  flex: none;
  font-size: 16px;
}
#rlS {
  flex: 1;
  color: var(--muted);
  line-height: 1.35;
}
/* What to do now. */
#roll:has(#rlP[hidden]) #rlS {
  color: var(--ink);
  font-size: 15px;
}
#rlX {
  flex: none;
}
#rlC {
  flex: 1;
  width: 100%;
  min-height: 0;
  cursor: crosshair;
  touch-action: none;
}
#rlP {
  position: absolute;
  inset: calc(56px + var(--sat)) 0 0;
  container-type: size;
  display: flex;
  padding: 2px calc(12px + var(--sar)) calc(12px + var(--sab)) calc(12px + var(--sal));
  overflow: hidden auto;
  overscroll-behavior: contain;
  scrollbar-width: thin;
  scrollbar-color: #463c2e transparent;
  touch-action: pan-y;
}
#rlP > div {
  width: 100%;
  max-width: 640px;
  height: fit-content;
  margin: auto;
  padding: 14px 20px 16px;
  border: 1px solid #463b2d;
  border-radius: 18px;
  background: linear-gradient(#26201a, #1c1712 420px);
  box-shadow: var(--shadow);
}
/* The finished joint lies above it. */
#rlP.result > div {
  max-width: 460px;
  margin-bottom: 0;
  text-align: center;
}
#rlP h3 {
  margin: 13px 0 6px;
  color: var(--muted);
  font: 600 12px var(--sans);
  letter-spacing: 0.06em;
  text-transform: uppercase;
}
#rlP .stock h3 {
  margin-top: 0;
}
#rlP .row {
  gap: 7px;
  margin: 0;
}
/* A hundred jars scroll by themselves: paper, tip and weight stay near. They get what those leave, three rows at least. */
#rlP .jars {
  max-height: max(157px, 100cqh - 516px);
  overflow: hidden auto;
  scrollbar-width: thin;
  scrollbar-color: #463c2e transparent;
  touch-action: pan-y;
}
#rlP .btn {
  min-height: 40px;
}
#rlP .btn.on {
  background: #4d3c1d;
}
#rlP .btn i {
  flex: none;
  width: 12px;
  height: 12px;
  border-radius: 50%;
  box-shadow: 0 0 0 1px rgb(255 255 255 / 22%);
}
#rlP .btn:disabled {
  pointer-events: none;
}
#rlP footer,
#rlP .job {
  display: flex;
  align-items: center;
  justify-content: space-between;
  gap: 16px;
}
/* The way on is in sight, whatever lies below the fold. */
#rlP footer {
  position: sticky;
  bottom: -12px;
  margin: 6px -20px -16px;
  padding: 10px 20px 16px;
  border-radius: 0 0 17px 17px;
  background: #1c1712;
  box-shadow: 0 -8px 10px #1c1712;
  font-size: 13px;
}
#rlP footer .btn {
  flex: none;
  min-height: 46px;
  padding-inline: 22px;
  font-size: 15px;
}
#rlP .job {
  margin-bottom: 16px;
  padding: 8px 8px 8px 14px;
  border: 1px solid var(--ochre);
  border-radius: 12px;
  color: var(--gold);
}
#rlP .stars {
  margin: 6px 0;
  color: var(--gold);
  font-size: 38px;
  line-height: 1.2;
  letter-spacing: 4px;
}
#rlP.result p {
  margin-bottom: 10px;
  text-wrap: balance;
}
#rlP.result .row {
  justify-content: center;
}
/* Upright phone and narrow window. */
@media (max-width: 640px) and (min-height: 501px), (max-width: 640px) and (orientation: portrait) {
  #roll > header {
    flex-wrap: wrap;
    min-height: 98px;
    padding: 4px 8px 8px 14px;
  }
  #rlT {
    flex: 1;
  }
  #rlS {
    flex: 1 0 100%;
    order: 1;
    min-height: 38px;
  }
  #rlP {
    top: calc(98px + var(--sat));
  }
  #rlP > div {
    padding: 14px 14px 16px;
  }
  #rlP footer {
    flex-direction: column;
    align-items: stretch;
    gap: 8px;
    margin-inline: -14px;
    padding-inline: 14px;
  }
}
/* Phone on its side: the jars beside all else, which scrolls with the panel. */
@media (orientation: landscape) and (max-height: 500px) {
  #roll > header {
    padding: 3px 8px 3px 14px;
  }
  #roll:has(#rlP[hidden]) #rlT {
    display: none;
  }
  /* Three lines fit: the table stays where it is from one task to the next. */
  #roll #rlS {
    font-size: 13.5px;
    line-height: 16px;
  }
  #rlP > div {
    max-width: 800px;
    padding: 10px 14px 12px;
  }
  #rlP .pick {
    display: grid;
    grid-template-columns: 1fr 1fr;
    align-items: start;
    gap: 14px;
  }
  #rlP .pick h3:first-child {
    margin-top: 0;
  }
  #rlP .stock {
    position: sticky;
    top: 0;
  }
  #rlP .jars {
    max-height: calc(100cqh - 94px);
  }
  #rlP footer {
    margin: 6px -14px -12px;
    padding: 8px 14px 12px;
    font-size: 12px;
    line-height: 1.3;
  }
}
`;
