// A garden goes on as a career.
import { resetAcc } from '../core/clock';
import { toast } from '../core/ledger';
import { save } from '../core/save';
import { G } from '../core/state';
import { resetDay } from './daytime';
import { renderAll } from './panels';

/** Calendar days until the bills, the loan and the orders that are under way are due. */
const BILLS = 7;
const LOAN = 14;
const ORDERS = 1.5;

export function toCareer() {
  G.mode = 'kariera';
  G.speed = 1;
  G.clk = G.day;
  const today = Math.floor(G.clk);
  G.fin.rentDue = today + BILLS;
  G.fin.powerDue = today + BILLS;
  if (G.loan) G.loan.due = today + LOAN;
  for (const order of G.orders) order.eta = Math.min(order.eta, today + ORDERS);
  resetAcc();
  resetDay();
  toast(
    '🏪 Kariera: czas ×1 / ×2 / ×3. Lokal otwierasz i zamykasz plakietką na oknie przy drzwiach. O północy zamknij lokal, żeby ruszył kolejny dzień.',
  );
  void save();
  renderAll();
}
