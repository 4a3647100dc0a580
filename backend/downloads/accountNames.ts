import { ACCOUNT_TYPES } from '../accounts/accountTypes.ts';
import type { Account } from '../accounts/accounts.ts';

const SEPARATOR = ' / ';

/** An account's type in words, such as "Cash / Checking". */
export function typeLabelOf({ type, subtype }: Pick<Account, 'type' | 'subtype'>) {
  const info = ACCOUNT_TYPES.find(({ name }) => name === type);
  const display = info?.possibleSubtypes.find(({ name }) => name === subtype)?.display;
  return [info?.display, display].filter(Boolean).join(SEPARATOR);
}

/** The type that such words name. */
export function readTypeLabel(label: string) {
  const labels = ACCOUNT_TYPES.flatMap(({ name: type, possibleSubtypes }) =>
    possibleSubtypes.map(({ name: subtype }) => ({ type, subtype })),
  );
  return labels.find((each) => typeLabelOf(each) === label);
}
