/*
 * Fills the credit score card: the member's own area on top, and below it a fold with the other
 * household members' scores. The own area shows one of four things, tried in order: an offer to
 * enable tracking, a paused notice, a waiting notice, or the progress and chart. Both halves split
 * the same answer with partitionSnapshotData, one taking the member's history and the other the
 * household's entries. The fold's state and the tracking toggle come from the parent through the
 * props.
 */
import { View } from 'react-native';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelEmpty } from '@/components/qel/QelEmpty';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { CreditScoreDashboardChart } from '@/screens/creditScore/CreditScoreDashboardChart';
import { CreditScoresDashboardCardProgress } from '@/screens/creditScore/CreditScoresDashboardCardProgress';
import {
  isLatestSnapshotSignificantlyOverdue,
  partitionSnapshotData,
  type CreditScoreAnswer,
} from '@/screens/creditScore/snapshots';
import { cn } from '@/theme/classNames';
import { CREDIT_SCORE } from '@common/copy/creditScore';
import { CreditScoreTrackingStatus } from '@common/generated/graphql';
import { CreditScoreOutdatedBanner } from './CreditScoreOutdatedBanner';

interface Props {
  data: CreditScoreAnswer;
  /** Whether the other members' scores are shown. */
  isOpen: boolean;
  setIsOpen: (isOpen: boolean) => void;
  /**
   * Called here only with true, both to enable tracking and to resume it.
   */
  toggleCreditScoreTracking: (isEnabled: boolean) => unknown;
  /**
   * While this holds, the button shows its loading state and takes no press, so a second request
   * can't start from it.
   */
  isToggling: boolean;
  /** The first score should have been there by now. */
  hasReachedPollTimeout: boolean;
}

/**
 * The fold belongs to the lower half alone, so the own area doesn't receive it.
 */
type MainAreaProps = Omit<Props, 'isOpen' | 'setIsOpen'>;

function MainArea({ data, toggleCreditScoreTracking, isToggling, hasReachedPollTimeout }: MainAreaProps) {
  // A missing myHistory means that there is no score of the member's own yet, even if the answer
  // holds scores of others.
  const { myHistory, householdMap } = partitionSnapshotData(data);
  // An answer without a spinwheelUser counts as tracking that is off, so such a member gets the
  // offer to enable it.
  const status = data.spinwheelUser?.creditScoreTrackingStatus ?? CreditScoreTrackingStatus.DISABLED;
  const icon = <Icon name="trending-up" size={24} color="content.secondary" />;

  // Shared by the disabled and paused views, which differ in title and variant. Without a variant
  // the button falls back to its own default.
  const drawSwitch = (title: string, variant?: 'primary') => (
    <QelEmpty.Actions>
      <QelButton
        size="md"
        variant={variant}
        isLoading={isToggling}
        disabled={isToggling}
        onPress={() => toggleCreditScoreTracking(true)}
      >
        {title}
      </QelButton>
    </QelEmpty.Actions>
  );

  // The status is tested before the history. A member who has snapshots but whose tracking is off
  // still gets this offer and no chart.
  if (status === CreditScoreTrackingStatus.DISABLED) {
    return (
      <QelEmpty
        icon={icon}
        title="Turn on credit score tracking"
        description="Keep track of your credit score right in your dashboard."
      >
        {drawSwitch('Enable credit score', 'primary')}
      </QelEmpty>
    );
  }
  // Paused hides the chart in the same way: with status PAUSED and a filled myHistory, the
  // function returns here.
  if (status === CreditScoreTrackingStatus.PAUSED) {
    return (
      <QelEmpty
        icon={icon}
        title="Credit score tracking paused"
        description="Your credit score is not currently being tracked within Quorvan."
      >
        {drawSwitch('Resume credit score tracking')}
      </QelEmpty>
    );
  }
  // Tracking is on but the first score hasn't arrived. Until the poll times out there is a
  // spinner; afterwards the text changes and the spinner goes, as nothing is being waited for at
  // that pace any more.
  if (!myHistory) {
    return (
      <QelEmpty
        icon={icon}
        title="We're preparing your credit data"
        description={
          hasReachedPollTimeout
            ? 'This is taking longer than usual. Your score will appear here once it has arrived.'
            : 'Your credit score tracking will begin shortly.'
        }
      >
        {!hasReachedPollTimeout && <QelSpinner className="mt-sm" />}
      </QelEmpty>
    );
  }
  // From here on myHistory is present, which the overdue check, the progress and the chart rely
  // on.
  return (
    <View className="gap-default px-default pt-default">
      {isLatestSnapshotSignificantlyOverdue(myHistory) && <CreditScoreOutdatedBanner />}
      <CreditScoresDashboardCardProgress creditScoreSnapshots={myHistory} user={householdMap[data.me.id]} />
      <View className="-mx-default -mt-sm">
        <CreditScoreDashboardChart creditScoreSnapshots={myHistory} />
      </View>
    </View>
  );
}

/** The member's own score over those of the others, which unfold. */
export function CreditScoresDashboardCardContent({ isOpen, setIsOpen, ...props }: Props) {
  // The others' entries don't depend on the member's own status, so the fold can appear beneath
  // the offer to enable tracking. With no entries, neither the fold nor its button is drawn.
  const { householdEntries, householdMap } = partitionSnapshotData(props.data);
  return (
    <View className="grow justify-between">
      <MainArea {...props} />
      <QelText size="xs" color="secondary" className="px-default pb-default pt-2xs text-center">
        {CREDIT_SCORE.STAND_IN}
      </QelText>
      {householdEntries.length > 0 && (
        <>
          <QelPressable
            role="button"
            aria-expanded={isOpen}
            onPress={() => setIsOpen(!isOpen)}
            className={cn(
              'min-h-11 flex-row items-center justify-between bg-background-secondary px-default py-sm active:bg-background-secondary-hover web:hover:bg-background-secondary-hover',
              !isOpen && 'rounded-b-lg',
            )}
          >
            <QelText size="sm" weight="medium" color="secondary">
              Other household members
            </QelText>
            <Icon name={isOpen ? 'chevron-down' : 'chevron-up'} size={16} color="content.secondary" />
          </QelPressable>
          <ExpandableView expanded={isOpen}>
            <View className="gap-lg p-default">
              {householdEntries.map(([userId, snapshots]) => (
                <CreditScoresDashboardCardProgress
                  key={userId}
                  creditScoreSnapshots={snapshots}
                  user={householdMap[userId]}
                />
              ))}
            </View>
          </ExpandableView>
        </>
      )}
    </View>
  );
}
