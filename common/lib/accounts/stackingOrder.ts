/** Outwards from the zero line: assets, then debts, each with the most liquid first. */
const STACKING_ORDER: readonly string[] = [
  'depository',
  'brokerage',
  'equity',
  'real_estate',
  'vehicle',
  'valuables',
  'other_asset',
  'credit',
  'credit_card',
  'loan',
  'mortgage',
  'other_liability',
  'other',
];

/** The record's account types in the order in which charts stack them. Unknown types come last. */
export function getSortedKeysByAccountType(byType: Readonly<Record<string, unknown>>): string[] {
  const rank = (name: string) => (STACKING_ORDER.includes(name) ? STACKING_ORDER.indexOf(name) : STACKING_ORDER.length);
  return Object.keys(byType).sort((a, b) => rank(a) - rank(b));
}
