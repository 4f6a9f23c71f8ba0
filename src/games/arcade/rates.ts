/** Share of a machine's profit that the city takes when the cash box is emptied. */
export const TAX = 0.35;
/** zł for one game on the cabinet. */
export const CREDIT = 5;
/** zł; a cash box that holds this much takes no more coins. */
export const BOX_CAP = 2500;
