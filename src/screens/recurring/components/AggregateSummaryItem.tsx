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

const formatSize = (amount: number) => formatCurrency(Math.abs(amount));

function Progress({ title, completedText, summary }: { title: string; completedText: string; summary: Totals }) {
  const { total, completed, remaining } = summary;
  return (
    <>
      <QelProgress
        size="sm"
        color="content.success"
        accessibilityLabel={`${title} ${completedText}`}
        value={total === 0 ? 0 : (completed / total) * 100}
      />
      <View className="flex-row flex-wrap justify-between gap-x-sm">
        <QelText size="sm" className="grow basis-36 tabular-nums">
          {`${formatSize(completed)} ${completedText}`}
        </QelText>
        <QelText size="sm" color="secondary" className="tabular-nums">{`${formatSize(remaining)} remaining`}</QelText>
      </View>
    </>
  );
}

type Totals = Partial<Omit<RecurringTotalFieldsFragment, '__typename'>> &
  Pick<RecurringTotalFieldsFragment, 'total' | 'completed' | 'remaining'>;

interface Props {
  title: string;
  /** Names the part that is done. */
  completedText?: string;
  aggregatedSummary: Maybe<Totals>;
  education: EducationContent;
  /** Nothing of the kind recurs yet. */
  isEmpty: boolean;
  emptyText: string;
  onEmptyAction: () => void;
}

/** One kind of a month's recurring money: how much, how much of it is done, and what remains. */
export function AggregateSummaryItem(props: Props) {
  const { title, completedText = 'paid', aggregatedSummary: summary, education, isEmpty } = props;
  const { showModal } = useNavigation();

  return (
    <View className="gap-xs">
      <View className="min-h-6 flex-row flex-wrap items-center justify-between gap-x-sm">
        {/* Broad enough that in three columns every figure goes below its title, and not only the longest. */}
        <View className="grow basis-44 flex-row items-center gap-2xs">
          <QelText weight="medium">{title}</QelText>
          <QelPressable
            useMinimumArea
            aria-label={`About ${title.toLowerCase()}`}
            onPress={() => showModal(EducationModalRoute, education)}
            className="rounded-round active:opacity-60"
          >
            <Icon name="info" size={16} color="content.secondary" />
          </QelPressable>
        </View>
        {!isEmpty && summary && (
          <QelText size="sm" weight="medium" className="tabular-nums">
            {getPendingStatementsLabel({ count: 0, pendingAmountCount: 0, ...summary })}
          </QelText>
        )}
      </View>
      {isEmpty ? (
        <QelButton size="sm" icon={<QelPlusIcon />} className="self-start" onPress={props.onEmptyAction}>
          {props.emptyText}
        </QelButton>
      ) : getStatementsPendingInfo({ count: 0, pendingAmountCount: 0, total: 0, ...summary }).isAllPending ? (
        <QelText size="sm" color="secondary">
          {RECURRING.AWAITING_BALANCE}
        </QelText>
      ) : (
        summary && <Progress title={title} completedText={completedText} summary={summary} />
      )}
    </View>
  );
}
