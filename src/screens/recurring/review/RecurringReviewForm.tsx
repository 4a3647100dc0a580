/*
 * Shows one detected stream with the fields that can be corrected and its recent history. A stream
 * without a merchant is treated as a bill and offers an account and a due date; the others offer
 * amount, frequency and type. Every correction goes through change, which writes it both to the
 * form's state, for drawing, and to the edits map shared with the screen, where it is read when
 * the decision is made.
 */
import { memo, useState } from 'react';
import { ScrollView } from 'react-native';
import { RECURRING } from '@common/copy/recurring';
import { countTransactions } from '@common/copy/transactions';
import { RECURRING_ACCOUNT_FILTERS } from '@common/lib/recurring/creditReport';
import { formatDueDate, getLastStatementDueDateDay } from '@common/lib/recurring/dueDates';
import { getFrequencyOptions } from '@common/lib/recurring/frequencies';
import { RECURRING_TYPE_OPTIONS } from '@common/lib/recurring/streams';
import { InputRow } from '@/components/forms/InputRow';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { SelectAccountScreenRoute } from '@/screens/accounts/routes';
import { useGetAccount } from '@/screens/accounts/shared/useGetAccount';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import { SelectDueDateScreenRoute } from '../routes';
import { getReviewValues, isSyncedBill, type ReviewedStream, type ReviewValues } from './reviewValues';
import { BillHistory, MerchantHistory } from './StreamHistory';
import { useRecurringMerchantLastTransactions } from './useRecurringMerchantLastTransactions';

type FieldsProps = { values: ReviewValues; onChange: (change: Partial<ReviewValues>) => void };

/**
 * Built once when the module loads and shared by the cards.
 */
const FREQUENCY_OPTIONS = getFrequencyOptions();

/**
 * The amount is shown without its sign, which the chosen type gives back when the input for the
 * server is built. Clearing the field is allowed: an empty or zero amount is then left out of the
 * request. The pickers' values pass through String because ReviewValues holds plain strings.
 */
function MerchantInnerForm({ values, onChange }: FieldsProps) {
  return (
    <>
      <InputRow.Currency
        showDivider
        allowCents
        allowNullableValues
        title="Recurring amount"
        placeholder="$0.00"
        value={values.amount}
        onChange={(amount) => onChange({ amount })}
      />
      <InputRow.Picker
        showDivider
        title="Frequency"
        options={FREQUENCY_OPTIONS}
        value={values.frequency}
        onChange={(frequency) => onChange({ frequency: String(frequency) })}
      />
      <InputRow.Picker
        showDivider
        title="Type"
        options={RECURRING_TYPE_OPTIONS}
        value={values.type}
        onChange={(type) => onChange({ type: String(type) })}
      />
    </>
  );
}

type BillFieldsProps = FieldsProps & { lastStatementDueDateDay?: number };

/**
 * Both rows open a modal and get the answer through its onSelect. The due date is either a day of
 * the month or the value that means following the statement, so the day of the last statement goes
 * along to the label and to the modal.
 */
function AccountInnerForm({ values, onChange, lastStatementDueDateDay }: BillFieldsProps) {
  const { showModal } = useNavigation();
  const { account, isLoading } = useGetAccount(values.accountId);

  return (
    <>
      <InputRow.Button
        showDivider
        labelOnTop
        chevronPlacement="right"
        title="Link to Quorvan Account"
        placeholder="Select"
        value={isLoading ? 'Loading...' : account?.displayName}
        onPress={() =>
          showModal(SelectAccountScreenRoute, {
            accountId: values.accountId,
            accountFilters: RECURRING_ACCOUNT_FILTERS,
            // May be called long after the render that made it, with other corrections made since;
            // change copes by starting from the map.
            onSelect: (accountId) => onChange({ accountId }),
          })
        }
      />
      <InputRow.Button
        showDivider
        labelOnTop
        chevronPlacement="right"
        title="Payment due date"
        value={formatDueDate(values.dayOfTheMonth, lastStatementDueDateDay)}
        onPress={() =>
          showModal(SelectDueDateScreenRoute, {
            value: values.dayOfTheMonth,
            lastStatementDueDateDay,
            onSelect: (dayOfTheMonth) => onChange({ dayOfTheMonth }),
          })
        }
      />
    </>
  );
}

export type ReviewEdits = Map<string, ReviewValues>;

type Props = {
  stream: ReviewedStream;
  /** Keeps what was corrected on the card, also while the card is off the stack. */
  edits: ReviewEdits;
};

/** One detected stream, to be corrected before the decision. */
function RecurringReviewForm({ stream, edits }: Props) {
  // The initializer runs on mount alone: a card that comes back takes its corrections from the
  // map, a new one starts from the stream. A mounted form therefore has to stay with one stream,
  // as another id wouldn't reload the values.
  const [values, setValues] = useState(() => edits.get(stream.id) ?? getReviewValues(stream));
  const transactions = useRecurringMerchantLastTransactions(stream.merchant?.id);
  const liability = stream.creditReportLiabilityAccount;
  const { totalCount } = transactions;

  // Starts from the map rather than from values, which may be stale in an older closure. If the
  // amount is set to 70 and the frequency changes before the next render, the second call still
  // finds the 70 and keeps it. The map is written at once, so a decision made right after an edit
  // already sees it.
  function change(changes: Partial<ReviewValues>) {
    const next = { ...(edits.get(stream.id) ?? values), ...changes };
    edits.set(stream.id, next);
    setValues(next);
  }

  const isBill = isSyncedBill(stream);
  // Until the count is known a single space holds the line, so the heading doesn't jump when it
  // arrives. A count of 0 is a known count and gets its words.
  const merchantSubtitle = totalCount === undefined ? ' ' : countTransactions(totalCount);

  return (
    // Sideways drags are the card's: a browser would otherwise take them for scrolling.
    // The margin keeps blank the strip that shows of a card behind.
    <ScrollView
      className="mb-default web:touch-pan-y"
      alwaysBounceVertical={false}
      keyboardShouldPersistTaps="handled"
      automaticallyAdjustKeyboardInsets
    >
      <QelView className="flex-row items-center gap-default border-b border-divider-primary p-xl">
        <MerchantLogo url={stream.logoUrl} size={56} />
        <QelView className="flex-1 gap-3xs">
          <QelText role="heading" aria-level={2} size="lg" weight="medium" numberOfLines={2}>
            {stream.name}
          </QelText>
          <QelText size="sm" color="secondary">
            {isBill ? RECURRING.LIABILITY_ACCOUNT_SUBTITLE : merchantSubtitle}
          </QelText>
        </QelView>
      </QelView>
      {isBill ? (
        <>
          <AccountInnerForm
            values={values}
            onChange={change}
            lastStatementDueDateDay={getLastStatementDueDateDay(liability?.lastStatement)}
          />
          <BillHistory creditReportLiabilityAccountId={liability?.id} />
        </>
      ) : (
        <>
          <MerchantInnerForm values={values} onChange={change} />
          <MerchantHistory {...transactions} />
        </>
      )}
    </ScrollView>
  );
}

export const RecurringReviewFormConnected = memo(RecurringReviewForm);
