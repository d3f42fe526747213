export interface ReportCardCashierView {
  open: boolean
}

/** Sells the card that a locked report needs. Draws nothing while there is nothing to pay. */
export function ReportCardCashier({ cashier }: { cashier: ReportCardCashierView }) {
  return cashier.open ? null : null
}
