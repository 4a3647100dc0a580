/*
 * Shows how much of a transaction is still to be split, above the form's submit button. The sums
 * are done by the caller; here the amount only decides the colour and the check mark, and the
 * number of splits decides the button's words.
 */
import { View } from 'react-native';
import { CapsHeading } from '@/components/forms/CapsHeading';
import { FormSubmitButton } from '@/components/forms/hook/FormSubmitButton';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { QelText } from '@/components/qel/QelText';
import { countTransactions } from '@common/copy/transactions';
import type { SplitAmountType } from '@common/generated/graphql';
import { PageFooter } from '@/components/pages/PageBody';
import { formatSplitAmount } from '../split/formatSplitAmount';

/**
 * The check mark needs exactly 0, so a remainder such as 0.000001 from unrounded sums would hide
 * it. Below 0 too much has been split.
 */
type Props = { amountLeftToSplit: number; amountType: SplitAmountType; splitQuantity: number };

/**
 * With no splits the button reads "Save", so a form whose splits were all removed can still be
 * submitted.
 */
export function SplitTransactionFormFooter({ amountLeftToSplit, amountType, splitQuantity }: Props) {
  return (
    <PageFooter>
      <View role="status" className="flex-row items-center gap-xs">
        <CapsHeading role="none" style={{ flex: 1 }}>
          Left to split
        </CapsHeading>
        {amountLeftToSplit === 0 && <CheckCircle size={20} iconSize={12} />}
        <QelText
          size="lg"
          weight="medium"
          color={amountLeftToSplit < 0 ? 'danger' : 'primary'}
          className="tabular-nums"
        >
          {formatSplitAmount(amountLeftToSplit, amountType)}
        </QelText>
      </View>
      <FormSubmitButton>
        {splitQuantity > 0 ? `Split into ${countTransactions(splitQuantity)}` : 'Save'}
      </FormSubmitButton>
    </PageFooter>
  );
}
