/*
 * Shows the money side of an insight in one card: the saving, the yearly cost, and the next charge
 * and payment account where they are known. The status decides the wording and colour, and a
 * dismissed insight gets a button to reopen it. Apart from that button, everything is read from
 * the insight passed in.
 */
import { View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { InsightStatusEnum } from '@common/generated/graphql';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import { getDaysUntilCharge, getSavingsForInsight } from '../insights';
import { useUpdateInsightStatus } from '../useUpdateInsightStatus';
import type { InsightDetail } from './InsightDetailScreen';

const COPY = FOUND_MONEY_ADVICE.DETAIL_PAGE;

/**
 * The line is on top, so a row sets itself off from whatever precedes it and the card's end stays
 * plain.
 */
function Row({ label, value }: { label: string; value: string }) {
  return (
    <View className="flex-row items-center justify-between gap-default border-t border-divider-primary px-default py-sm">
      <QelText size="sm" color="secondary">
        {label}
      </QelText>
      <QelText size="sm" className="shrink text-right tabular-nums">
        {value}
      </QelText>
    </View>
  );
}

/** A dismissed insight says so, and can come back from here. */
function Dismissed({ id }: { id: string }) {
  // REOPENED is among the active statuses, so the insight counts as open again. This block is
  // drawn for DENIED alone and goes away once the new status comes in.
  const update = useUpdateInsightStatus(id);
  return (
    <View className="items-start gap-sm border-t border-divider-primary p-default">
      <QelText size="sm" color="secondary">
        {COPY.DISMISSED}
      </QelText>
      <QelButton onPress={() => void update(InsightStatusEnum.REOPENED)}>
        {FOUND_MONEY_ADVICE.INSIGHT_MENU_UNDO_NOT_INTERESTED}
      </QelButton>
    </View>
  );
}

/** What it is worth, and what is paid now. */
export function InsightFigures({ insight }: { insight: InsightDetail }) {
  const { id, status, currentAnnualCost, nextChargeDate, paymentAccount } = insight;
  // Completion changes both labels and the colour, and also the amount: with 12 captured of an
  // estimated 50, a completed insight shows 12 and one in progress shows 50.
  const isCompleted = status === InsightStatusEnum.COMPLETED;
  const perYear = (amount: number) => COPY.PER_YEAR(formatCurrencyNoCents(amount));
  // The next charge needs a date that days can be counted to, and the account needs a label.
  // Without them the rows are left out, not shown empty.
  return (
    <View className="overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <View className="gap-3xs p-default">
        <QelText size="sm" color="secondary">
          {isCompleted ? COPY.SAVED_LABEL : COPY.SAVING_LABEL}
        </QelText>
        <QelText size="xl" weight="medium" color={isCompleted ? 'success' : 'info'} className="tabular-nums">
          {perYear(getSavingsForInsight(insight))}
        </QelText>
      </View>
      <Row label={isCompleted ? COPY.COST_BEFORE : COPY.COST} value={perYear(currentAnnualCost)} />
      {getDaysUntilCharge(nextChargeDate) !== undefined && (
        <Row label={COPY.NEXT_CHARGE} value={isoDateToMonthDayAndYear(nextChargeDate ?? '')} />
      )}
      {!!paymentAccount?.label && <Row label={COPY.PAID_FROM} value={paymentAccount.label} />}
      {status === InsightStatusEnum.DENIED && <Dismissed id={id} />}
    </View>
  );
}
