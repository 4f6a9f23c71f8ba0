import { coversHints } from '../../player/panelstyle';

/** The looks of the grafting game; colours and buttons are the page's own. */
export const STYLE = /* css */ `
#graft {
  position: fixed;
  inset: 0;
  z-index: 45;
  display: flex;
  flex-direction: column;
  align-items: center;
  justify-content: center;
  gap: 18px;
  padding: calc(14px + var(--sat)) calc(18px + var(--sar)) calc(14px + var(--sab)) calc(18px + var(--sal));
  background: rgb(12 9 6 / 82%);
  text-align: center;
  cursor: none;
}
#graft > div {
  max-width: 520px;
}
#graft h2 {
  margin-bottom: 8px;
  font-size: 21px;
}
#graft p {
  color: var(--muted);
  font-size: 15px;
  text-wrap: balance;
}
#graft .btn {
  display: none;
}
#graft canvas {
  flex: none;
  width: min(420px, 100%, 100dvh - 190px);
  aspect-ratio: 1;
  border-radius: 18px;
  background: #20251f;
  box-shadow: var(--shadow);
  touch-action: none;
}
${coversHints('#graft')}
/* Beside what is to be aimed at. */
body:has(#graft) #toast {
  top: 12px;
  bottom: auto;
  left: 12px;
  width: min(230px, 26vw);
  transform: none;
}
@media (pointer: coarse) {
  #graft .btn {
    display: inline-block;
    margin-top: 14px;
  }
}
@media (max-height: 560px) {
  #graft {
    flex-direction: row;
    gap: 32px;
  }
  #graft > div {
    flex: 0 1 320px;
  }
  #graft canvas {
    width: min(420px, 100dvh - 28px);
  }
}
`;
