import type { PlaidFocus } from '@common/rules/signals';
import { showAlert } from '@/platform/alert';

/** Opens Plaid anew, to look for one kind of account alone where that is named. */
export type OpenAgain = (focus?: PlaidFocus) => void;

/** Plaid can't link a login that hasn't what it looks for, so whoever returns without a connection is offered these. */
export const NOTHING_CONNECTED = {
  title: 'Nothing was connected',
  hint: 'If you have nothing but investments or loans there, Plaid can look for those alone.',
  choices: [
    { text: 'Only investments', focus: 'investments' },
    { text: 'Only loans', focus: 'loans' },
  ] satisfies { text: string; focus: PlaidFocus }[],
};

export function offerToLookAgain(openAgain: OpenAgain, onCancel?: () => void) {
  const { title, hint, choices } = NOTHING_CONNECTED;
  showAlert(title, hint, [
    ...choices.map(({ text, focus }) => ({ text, onPress: () => openAgain(focus) })),
    { text: 'Cancel', style: 'cancel', onPress: onCancel },
  ]);
}
