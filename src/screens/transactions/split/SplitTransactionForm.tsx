/*
 * Shows the form that divides a transaction into parts given as absolute amounts.
 * SplitTransactionForm sets up the surrounding form and its validation, and Body fills it with the
 * original transaction, the list of parts and a footer with what is left to split. The parts come
 * from useSplitTransactionForm, and its result feeds both the list and the footer, so the two
 * agree. Loading, saving and leaving are up to the caller, through the props passed on to Form.
 */
import { useMemo } from 'react';
import { Form, type FormProps } from '@/components/forms/hook/Form';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { SPLIT_TRANSACTION_DESCRIPTION } from '@common/copy/transactions';
import { SplitAmountType } from '@common/generated/graphql';
import { validateFormValues } from '@common/lib/splitMath';
import { Transaction } from '../components/Transaction';
import { PageBody } from '@/components/pages/PageBody';
import { SplitTransactionFormFooter } from '../components/SplitTransactionFormFooter';
import { SplitTransactionFormList } from '../components/SplitTransactionFormList';
import { getDefaultSplitDataValues, type ParentTransaction, type Split, type SplitFormValues } from './splitValues';
import { useSplitTransactionForm } from '../components/useSplitTransactionForm';

type BodyProps = { transaction: ParentTransaction; initialSplitData?: Split };

/**
 * Validation isn't among the props that a caller can pass, as it is derived from the transaction
 * here.
 */
type Props<Input, Answer> = BodyProps &
  Pick<
    FormProps<SplitFormValues, Input, Answer>,
    'initialValues' | 'mutation' | 'transformValuesBeforeSubmit' | 'onSubmitSuccess' | 'style'
  >;

/**
 * Validation, the hook and the footer must share one type, or the same numbers would be checked by
 * one measure and shown by another.
 */
const amountType = SplitAmountType.ABSOLUTE;

function Body({ transaction, initialSplitData }: BodyProps) {
  const { merchant, amount } = transaction;
  const operations = useSplitTransactionForm({ originalTransaction: transaction, amountType });

  return (
    <>
      <PageBody>
        <QelText size="sm" color="secondary" className="px-default">
          {SPLIT_TRANSACTION_DESCRIPTION}
        </QelText>
        <RowGroup isList title="Original">
          <Transaction name={merchant.name} amount={amount} icon={<MerchantLogo url={merchant.logoUrl} size={20} />} />
        </RowGroup>
        <SplitTransactionFormList
          {...operations}
          merchantLogoUrl={merchant.logoUrl}
          parentValues={getDefaultSplitDataValues(transaction)}
          original={transaction}
          initialSplitData={initialSplitData}
        />
      </PageBody>
      <SplitTransactionFormFooter
        amountLeftToSplit={operations.amountLeftToSplit}
        amountType={amountType}
        splitQuantity={operations.splits.length}
      />
    </>
  );
}

export function SplitTransactionForm<Input, Answer>({ transaction, initialSplitData, ...form }: Props<Input, Answer>) {
  // The form holds the parts of an expense as positive numbers, so the total has to be positive as
  // well: for -100, parts of 40 and 60 are checked against 100.
  const validate = useMemo(() => validateFormValues(Math.abs(transaction.amount), amountType), [transaction.amount]);
  // The form starts out as invalid, whatever its initial parts add up to.
  return (
    <Form {...form} className="flex-1" validate={validate} isInitialValid={false}>
      <Body transaction={transaction} initialSplitData={initialSplitData} />
    </Form>
  );
}
