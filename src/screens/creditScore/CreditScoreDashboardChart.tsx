/*
 * Draws a member's score history as a line chart. Snapshots become points, and points become the
 * chart's option; the two steps are memoized apart, so a change of theme or size rebuilds the
 * option and keeps the points.
 */
import { useMemo } from 'react';
import { EChart } from '@/components/charts/EChart';
import { maskScore } from '@/lib/privacy/maskLabels';
import { useTheme } from '@/theme/useTheme';
import { getChartData } from './chartData';
import { getScoreChartOption } from './chartOption';
import type { CreditScoreSnapshot } from './snapshots';

interface Props {
  creditScoreSnapshots: readonly CreditScoreSnapshot[];
  compact?: boolean;
}

/** One member's scores over the last months. With too few of them it takes no room. */
export function CreditScoreDashboardChart({ creditScoreSnapshots, compact = false }: Props) {
  const theme = useTheme();
  const points = useMemo(() => getChartData(creditScoreSnapshots), [creditScoreSnapshots]);
  const option = useMemo(() => getScoreChartOption(points, compact, theme), [points, compact, theme]);
  const [first, last] = [points[0], points.at(-1)];
  // No points come back for fewer than three snapshots, or when none falls within the charted
  // months. The hooks stay above this return because React needs them called in the same order on
  // each render.
  if (!first || !last) return null;

  const describe = ({ score, formattedDate }: typeof first) => `${maskScore(score)} in ${formattedDate}`;
  return (
    <EChart
      option={option}
      height={compact ? 90 : 190}
      aria-label={`Credit score, from ${describe(first)} to ${describe(last)}`}
    />
  );
}
