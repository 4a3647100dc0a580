/** The kinds of account that most files are of. Any other can be chosen afterwards, in the account's settings. */
export const NEW_ACCOUNTS = [
  {
    value: 'new depository checking',
    title: 'New checking account',
    type: 'depository',
    subtype: 'checking',
    isAsset: true,
  },
  {
    value: 'new depository savings',
    title: 'New savings account',
    type: 'depository',
    subtype: 'savings',
    isAsset: true,
  },
  { value: 'new credit credit_card', title: 'New credit card', type: 'credit', subtype: 'credit_card', isAsset: false },
  { value: 'new loan loan', title: 'New loan', type: 'loan', subtype: 'loan', isAsset: false },
  {
    value: 'new brokerage brokerage',
    title: 'New investment account',
    type: 'brokerage',
    subtype: 'brokerage',
    isAsset: true,
  },
];

export const isNewAccount = (value: string | undefined) => NEW_ACCOUNTS.some((account) => account.value === value);

export const isAsset = (value: string | undefined) =>
  NEW_ACCOUNTS.some((account) => account.value === value && account.isAsset);

/** Until somebody has chosen, an account counts as a bank's. */
export const findType = (value: string | undefined) =>
  NEW_ACCOUNTS.find((account) => account.value === value)?.type ?? 'depository';
