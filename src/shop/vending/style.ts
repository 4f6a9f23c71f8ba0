import { panelStyle } from '../../player/panelstyle';

/** The panel's looks; colours and buttons are the page's own. */
export const STYLE = /* css */ `
${panelStyle('vend', 640)}
#vend h3 {
  margin: 18px 0 4px;
}
#vend .note .warn {
  color: var(--ochre);
}
#vend .vd {
  display: grid;
  grid-template-columns: 26px 1fr auto;
  align-items: center;
  gap: 14px;
  padding: 11px 0;
  border-top: 1px solid var(--line);
}
#vend h3 + .vd {
  border: 0;
}
#vend .can {
  height: 46px;
  border: solid #c7cbd0;
  border-width: 3px 0;
  border-radius: 5px;
  background:
    linear-gradient(90deg, rgb(0 0 0 / 35%), rgb(255 255 255 / 28%) 35%, rgb(0 0 0 / 40%)),
    linear-gradient(var(--c) 62%, var(--b) 62% 76%, var(--c) 76%);
}
#vend .vd small {
  display: block;
  margin: 2px 0 7px;
  color: var(--muted);
  line-height: 1.4;
}
#vend .lvl {
  height: 5px;
  border-radius: 3px;
  background: var(--deep);
  overflow: hidden;
}
#vend .lvl i {
  display: block;
  height: 100%;
  background: var(--c);
}
#vend .vd > span {
  display: flex;
  align-items: center;
  gap: 6px;
}
#vend .vd > span > b {
  min-width: 66px;
  font-size: 15px;
  font-variant-numeric: tabular-nums;
  text-align: center;
}
#vend .vd .btn {
  width: 38px;
  padding: 0;
  font-size: 17px;
}
@media (max-width: 480px) {
  #vend > div {
    padding-inline: 16px;
  }
  #vend header {
    margin-inline: -16px;
    padding-left: 16px;
  }
  #vend h2 {
    font-size: 17px;
  }
  #vend .vd {
    grid-template-columns: 26px 1fr;
    gap: 8px 14px;
  }
  #vend .vd > span {
    grid-column: 2;
  }
}
`;
