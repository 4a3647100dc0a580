import { number, object, string } from 'yup';
import type { CreateTransactionMutationInput } from '@common/generated/graphql';
import { roundToNearestCent } from '@common/lib/money';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { applyAmountUnit, type AmountUnit } from '../transactionAmounts';

export type AddTransactionValues = Pick<
  CreateTransactionMutationInput,
  'goalId' | 'notes' | 'retailTransactionId' | 'retailUserAttachmentId'
> & {
  /** Without a sign: `amountUnit` gives the direction. */
  amount: number;
  amountUnit: AmountUnit;
  date: string;
  shouldUpdateBalance: boolean;
  accountId?: string;
  merchantName?: string;
  categoryId?: string;
  /** A member's id or `OWNERSHIP_SHARED_VALUE`. Unset, the account's owner is taken. */
  ownerUserId?: string;
  tagIds?: string[];
};

export const validationSchema = object({
  // The form begins with 0, which is no amount yet.
  amount: number()
    .transform((amount: number) => amount || undefined)
    .required()
    .label('Amount'),
  merchantName: string().trim().required().label('Merchant'),
  categoryId: string().required().label('Category'),
  accountId: string().required().label('Account'),
  date: string().required().label('Date'),
  notes: string().nullable().label('Notes'),
});

export function toCreateInput(values: Omit<AddTransactionValues, 'tagIds'>): CreateTransactionMutationInput {
  const { amount, amountUnit, ownerUserId, ...fields } = values;
  return {
    ...fields,
    amount: applyAmountUnit(amount, amountUnit),
    ownerUserId: ownerUserId === OWNERSHIP_SHARED_VALUE ? null : ownerUserId,
  };
}

/** An expense lowers what an asset holds and raises what a liability owes. */
export function getNewBalance(
  { displayBalance, isLiability }: { displayBalance?: number | null; isLiability: boolean },
  { amount, amountUnit }: Pick<AddTransactionValues, 'amount' | 'amountUnit'>,
) {
  const change = applyAmountUnit(amount, amountUnit);
  return roundToNearestCent((displayBalance ?? 0) + (isLiability ? -change : change));
}
