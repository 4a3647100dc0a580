/*
 * Renders one row of the month's summary: a title with an info button, then either an action for
 * an empty kind or the amount with its progress. Two conditions steer it. `isEmpty` swaps the
 * figures for the button, and a state in which all statements are pending hides the progress and
 * adds a note about the awaited balance. The info button opens the education modal with that same
 * note appended.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelPlusIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelProgress } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import type { RecurringTotalFieldsFragment } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { RECURRING } from '@common/copy/recurring';
import { getPendingStatementsLabel, getStatementsPendingInfo } from '../amounts';
import type { EducationContent } from '../education/contents';
import { EducationModalRoute } from '../routes';

/**
 * Drops the sign, so a completed amount of -900 reads as 900 beside its text.
 */
const formatSize = (amount: number) => formatCurrency(Math.abs(amount));

function Progress({ completedText, summary }: { completedText: string; summary: Totals }) {
  return (
    <View className="flex-row flex-wrap justify-between gap-x-sm">
      <QelText size="xs" className="grow basis-36 tabular-nums">
        {`${formatSize(summary.completed)} ${completedText}`}
      </QelText>
      <QelText
        size="xs"
        color="secondary"
        className="tabular-nums"
      >{`${formatSize(summary.remaining)} remaining`}</QelText>
    </View>
  );
}

/**
 * Only the three amounts are required. The other fields, such as the counts, may be left out, and
 * the component fills in zeros where a helper needs them.
 */
type Totals = Partial<Omit<RecurringTotalFieldsFragment, '__typename'>> &
  Pick<RecurringTotalFieldsFragment, 'total' | 'completed' | 'remaining'>;

interface Props {
  title: string;
  /** Names the part that is done. */
  completedText?: string;
  /**
   * Null is allowed: the row then shows its title without an amount or a bar.
   */
  aggregatedSummary: Maybe<Totals>;
  education: EducationContent;
  /** Nothing of the kind recurs yet. */
  isEmpty: boolean;
  emptyText: string;
  onEmptyAction: () => void;
}

/**
 * One kind of a month's recurring money: how much, how much of it is done, and what remains. It is low, since the list
 * that people come for begins below it.
 */
export function AggregateSummaryItem(props: Props) {
  const { title, completedText = 'paid', aggregatedSummary: summary, education, isEmpty } = props;
  const { showModal } = useNavigation();
  // The spread comes last so that real counts replace the zeros. A null summary spreads to nothing
  // and leaves them standing.
  const isAwaited = getStatementsPendingInfo({ count: 0, pendingAmountCount: 0, total: 0, ...summary }).isAllPending;
  // Holds the summary itself and not just a flag, so the checks below also narrow its type. For a
  // total of 1500 with 900 completed the bar stands at 60 percent, and two negative amounts give
  // the same since their signs cancel. A total of zero is caught there, as 0 / 0 would be NaN.
  const progress = !isEmpty && !isAwaited && summary;
  // Builds a new array so that the shared education content isn't changed. On a phone the note in
  // the row is hidden, which leaves the modal as the place to read it.
  const description = isAwaited
    ? [...(education.description ?? []), RECURRING.AWAITING_BALANCE]
    : education.description;

  return (
    <View className="justify-center px-default py-1 lg:py-sm">
      <View className="flex-row flex-wrap items-center justify-between gap-x-sm">
        {/* Broad enough that in three columns every figure goes below its title, and not only the longest. */}
        <View className="grow flex-row items-center gap-2xs lg:basis-44">
          <QelText size="sm" weight="medium">
            {title}
          </QelText>
          <QelPressable
            useMinimumArea
            aria-label={`About ${title.toLowerCase()}`}
            onPress={() => showModal(EducationModalRoute, { ...education, description })}
            className="rounded-round active:opacity-60"
          >
            <Icon name="info" size={14} color="content.secondary" />
          </QelPressable>
        </View>
        {isEmpty ? (
          <QelButton size="sm" icon={<QelPlusIcon />} onPress={props.onEmptyAction}>
            {props.emptyText}
          </QelButton>
        ) : (
          summary && (
            <QelText size="sm" weight="medium" className="tabular-nums">
              {getPendingStatementsLabel({ count: 0, pendingAmountCount: 0, ...summary })}
            </QelText>
          )
        )}
      </View>
      {!isEmpty && isAwaited && (
        // A phone has no room for it above the list.
        <QelText size="xs" color="secondary" className="hidden lg:flex">
          {RECURRING.AWAITING_BALANCE}
        </QelText>
      )}
      {progress && <Progress completedText={completedText} summary={progress} />}
      {progress && (
        <QelProgress
          size="xs"
          className="mt-3xs"
          color="content.success"
          accessibilityLabel={`${title} ${completedText}`}
          value={progress.total === 0 ? 0 : (progress.completed / progress.total) * 100}
        />
      )}
    </View>
  );
}
