import { panelStyle } from '../../player/panelstyle';

/** The panel's looks; colours and buttons are the page's own. */
export const STYLE = /* css */ `
${panelStyle('mdry', 680)}
#mdry h3 {
  margin: 20px 0 2px;
  color: var(--muted);
  font: 600 12px var(--sans);
  letter-spacing: 0.06em;
  text-transform: uppercase;
}
/* On one line where there is room for it. */
#mdry .set {
  gap: 8px;
}
#mdry .set > span {
  display: flex;
  align-items: center;
  gap: 4px;
}
#mdry .set i {
  color: var(--muted);
  font-size: 13px;
  font-style: normal;
}
#mdry .set b {
  min-width: 47px;
  font-variant-numeric: tabular-nums;
  text-align: center;
}
#mdry .btn.step {
  width: 32px;
  padding: 0;
  font-size: 17px;
}
/* The sign is drawn: many phones have none in their fonts. */
#mdry .power {
  position: relative;
  width: 13px;
  height: 13px;
  border: 2px solid currentcolor;
  border-top-color: transparent;
  border-radius: 50%;
  font-size: 0;
}
#mdry .power::after {
  content: "";
  position: absolute;
  top: -3px;
  left: 3.5px;
  width: 2px;
  height: 7px;
  background: currentcolor;
}
#mdry .btn.run {
  border-color: var(--moss);
  background: var(--moss);
  color: #171d0c;
}
#mdry .it {
  display: grid;
  /* Where words are long the buttons take two lines, not the words five. */
  grid-template-columns: 56px minmax(min(240px, 40vw), 1fr) auto;
  align-items: center;
  gap: 4px 12px;
  padding: 10px 0;
  border-top: 1px solid var(--line);
}
#mdry h3 + .it {
  border: 0;
}
#mdry .it > i {
  font-size: 25px;
  font-style: normal;
  text-align: center;
}
/* The mushrooms that wait for a tray are below: five empty ones must not hide them. */
#mdry .tray:has(> span:empty) {
  padding-block: 4px;
}
#mdry .tray > i {
  line-height: 1.2;
  color: var(--muted);
  font-size: 13px;
  text-align: left;
}
#mdry .it small {
  display: block;
  color: var(--muted);
  line-height: 1.45;
}
#mdry .it small.num {
  display: inline;
  font-variant-numeric: tabular-nums;
}
#mdry .it small b:not(.rust) {
  color: var(--ink);
}
#mdry .it > span {
  display: flex;
  flex-wrap: wrap;
  justify-content: end;
  gap: 6px;
}
#mdry .bar {
  height: 5px;
  margin-top: 6px;
  border-radius: 3px;
  background: var(--deep);
  overflow: hidden;
}
#mdry .bar i {
  display: block;
  height: 100%;
}
@media (max-width: 560px) {
  #mdry > div {
    padding-inline: 16px;
  }
  #mdry header {
    margin-inline: -16px;
    padding-left: 16px;
  }
  #mdry h2 {
    font-size: 17px;
  }
  #mdry .it > span {
    grid-column: 2 / -1;
    justify-content: start;
  }
  #mdry .it > span:empty {
    display: none;
  }
}
`;
