/** Halves go away from zero, so a debit and its refund round alike. Never gives -0. */
export function roundHalfAway(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value)) + 0;
}

/** Drops the binary noise of the multiplication: 1.1 * 100 is 110.00000000000001. */
export function toFractionalCents(dollars: number): number {
  return Number((dollars * 100).toPrecision(15));
}

/** The whole cents of an amount in dollars: 1.005 gives 101. */
export function roundToCents(dollars: number): number {
  return roundHalfAway(toFractionalCents(dollars));
}
