/*
 * Draws the form shared by the screens that delete old history. It holds no state of its own: the
 * date, the count and the busy flag come from the caller, and choices go back through callbacks. A
 * load error goes through useScreenRetry to the Screen, together with the way to try again.
 */
import { DateTime } from 'luxon';
import type { ReactNode } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { DemoHouseholdOverlay } from '@/components/privacy/DemoHouseholdOverlay';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import type { Maybe } from '@common/lib/guards';

type Props = {
  explanation: string;
  dateTitle: string;
  dateLabel: string;
  datePlaceholder: string;
  /**
   * A day such as 2024-01-05, or the empty string while none is chosen.
   */
  date: string;
  onChangeDate: (date: string) => void;
  oldestDate?: Maybe<string>;
  /** Under the date. */
  children?: ReactNode;
  /** How many would go; undefined while nobody knows. */
  count?: number;
  /** That number in words, where the button has fixed ones. */
  summary?: string;
  /** Set where the oldest date or the count failed to load. */
  error?: unknown;
  /**
   * Should load again whatever can set the error, or trying again would change nothing.
   */
  onRetry: () => unknown;
  buttonTitle: string;
  isBusy: boolean;
  onPressDelete: () => void;
};

/** Chooses the day before which something is deleted, and says how much that would be. */
export function HistoryDeletionPage({ date, count, children, ...props }: Props) {
  // The latest day that can be chosen, and also the earliest while the oldest date is unknown or
  // null, which leaves today alone.
  const today = DateTime.now().toISODate();
  const { screenError } = useScreenRetry({ error: props.error, retryFn: props.onRetry });
  // The button needs a date and a count above 0, so it stays disabled for 0 and for undefined. A
  // count of 0 explains itself in the line above. A count of 12 shows the summary if there is one,
  // and otherwise no line, as the button names the number. While busy the line is hidden, so it
  // can't show a number that is about to change.
  return (
    <Screen screenError={screenError}>
      <DemoHouseholdOverlay>
        <PageBody>
          <QelText size="sm" color="secondary" className="px-xl">
            {props.explanation}
          </QelText>
          <RowGroup title={props.dateTitle}>
            <InputRow.Date
              title={props.dateLabel}
              placeholder={props.datePlaceholder}
              dateFormat="DD"
              value={date || undefined}
              minDate={props.oldestDate ?? today}
              maxDate={today}
              onChange={(day) => props.onChangeDate(day ?? '')}
              showDivider
            />
          </RowGroup>
          {children}
        </PageBody>
        <PageFooter>
          {!!date && !props.isBusy && (count === 0 || (!!count && !!props.summary)) && (
            <QelText size="sm" color="secondary" className="text-center">
              {count === 0 ? 'There is nothing to delete before this date.' : props.summary}
            </QelText>
          )}
          <QelButton
            variant="primary"
            size="lg"
            isLoading={props.isBusy}
            disabled={!date || !count}
            onPress={props.onPressDelete}
          >
            {props.buttonTitle}
          </QelButton>
        </PageFooter>
      </DemoHouseholdOverlay>
    </Screen>
  );
}
