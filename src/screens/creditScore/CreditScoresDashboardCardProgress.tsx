/*
 * Renders one member's row, with avatar, name, band, latest score and change, above a meter of the
 * bands. The main component draws its figures from the snapshot helpers, which sort for
 * themselves, so the snapshots may come in any order. In privacy mode the texts go through the
 * mask helpers and the colours turn neutral, because a band's colour would give away the range of
 * the score.
 */
import { View } from 'react-native';
import { CREDIT_SCORE_SEGMENTS } from '@common/rules/creditScores';
import { Dot } from '@/components/kit/feedback/Dot';
import { QelMeter } from '@/components/qel/QelProgress';
import { QelText } from '@/components/qel/QelText';
import { shouldMaskValues } from '@/lib/privacy/formatMasks';
import { maskPointsChange, maskScore, maskSegmentLabel } from '@/lib/privacy/maskLabels';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { useTheme } from '@/theme/useTheme';
import {
  categorizeScore,
  CREDIT_SCORE_SEGMENT_VALUE_MAX,
  CREDIT_SCORE_SEGMENT_VALUE_MIN,
  CREDIT_SCORE_SEGMENT_VALUES,
} from './scoreBands';
import {
  getLatestTrend,
  getSnapshotSegments,
  shouldHideScoreShiftForLargeGap,
  type CreditScoreSnapshot,
  type CreditScoreUser,
} from './snapshots';

/** The bands from poor to excellent, filled up to the score. In privacy mode it stays empty. */
function BandMeter({ score }: { score: number }) {
  const isMasked = shouldMaskValues();
  // The fallback is there for the types: categorizeScore returns null for a missing score alone,
  // and here the score is a number.
  const band = categorizeScore(score) ?? 'poor';
  // The list of values has one more entry than the segments, ending with the maximum of 850, so
  // index + 1 closes the last segment as well. The label at the maximum is aligned to its end, the
  // others to their start.
  return (
    <View aria-hidden className="pb-lg">
      <QelMeter
        min={CREDIT_SCORE_SEGMENT_VALUE_MIN}
        max={CREDIT_SCORE_SEGMENT_VALUE_MAX}
        value={isMasked ? null : score}
        color={`creditScore.line.${band}`}
      >
        {CREDIT_SCORE_SEGMENTS.map(({ key, value }, index) => (
          <QelMeter.Segment key={key} from={value} to={CREDIT_SCORE_SEGMENT_VALUES[index + 1] ?? value} />
        ))}
        <QelMeter.AxisLabels gap={6}>
          {CREDIT_SCORE_SEGMENT_VALUES.map((value) => (
            <QelMeter.AxisLabel
              key={value}
              value={value}
              align={value === CREDIT_SCORE_SEGMENT_VALUE_MAX ? 'end' : 'start'}
            >
              <QelText size="2xs" color="secondary">
                {value}
              </QelText>
            </QelMeter.AxisLabel>
          ))}
        </QelMeter.AxisLabels>
      </QelMeter>
    </View>
  );
}

/**
 * Masked changes look like no change at all, since green or red would still tell the direction.
 * Otherwise 5 gives success and -8 gives danger.
 */
function getChangeColor(diff: number) {
  if (diff === 0 || shouldMaskValues()) return 'secondary';
  return diff > 0 ? 'success' : 'danger';
}

interface Props {
  creditScoreSnapshots: readonly CreditScoreSnapshot[];
  /** Missing for somebody who isn't of the household. */
  user?: CreditScoreUser;
}

/** One member with their latest score, its band, and how it has changed. */
export function CreditScoresDashboardCardProgress({ creditScoreSnapshots, user }: Props) {
  const { color } = useTheme().variables;
  // Undefined when there are no snapshots. The row then says "No score yet" and leaves out both
  // the score and the meter.
  const [latest] = getSnapshotSegments(creditScoreSnapshots);
  const trend = getLatestTrend(creditScoreSnapshots);
  // Undefined leaves the change out, be it for want of an earlier snapshot or because the two lie
  // too far apart. A change of 0 is still shown, which is why the check below is against undefined
  // and not for truthiness.
  const diff = shouldHideScoreShiftForLargeGap(creditScoreSnapshots) ? undefined : trend?.diff;
  const name = user?.displayName ?? user?.name ?? 'Former member';
  // May be missing even when there is a score: 250 lies below the lowest band. The dot and the
  // label are then left out and the date stands alone, while the meter still counts the score as
  // poor.
  const segment = latest?.segment;

  return (
    <View className="gap-sm">
      <View className="flex-row items-center gap-sm">
        <OwnershipAvatar
          userId={user?.id}
          userName={name}
          userProfilePictureUrl={user?.profilePictureUrl}
          avatarSize={36}
          showLabel={false}
        />
        <View className="flex-1">
          <QelText weight="medium" numberOfLines={1}>
            {name}
          </QelText>
          <View className="flex-row items-center gap-2xs">
            {segment && (
              <Dot
                size={8}
                color={shouldMaskValues() ? color.content.secondary : color.creditScore.line[segment.key]}
              />
            )}
            <QelText size="sm" color="secondary" className="shrink">
              {latest
                ? [segment && maskSegmentLabel(segment.label), trend?.end].filter(Boolean).join(' · ')
                : 'No score yet'}
            </QelText>
          </View>
        </View>
        {latest && (
          <View className="items-end">
            <QelText size="xl" weight="medium" className="tabular-nums">
              {maskScore(latest.score)}
            </QelText>
            {diff !== undefined && (
              <QelText size="sm" weight="medium" color={getChangeColor(diff)} className="tabular-nums">
                {maskPointsChange(diff)}
              </QelText>
            )}
          </View>
        )}
      </View>
      {latest && <BandMeter score={latest.score ?? 0} />}
    </View>
  );
}
