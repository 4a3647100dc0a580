/*
 * Turns a flat list of insights into the groups that the list shows as cards. Active insights are
 * spread over time ranges by their next charge and summed per range; completed and denied ones
 * follow as one group each. The completed total comes from the caller and not from the insights
 * given. Groups without insights are left out, so an empty list gives an empty array.
 */
import { groupBy } from 'es-toolkit';
import { AgenticRecommendationSection } from '@common/constants/analytics';
import { FOUND_MONEY_ADVICE } from '@common/copy/foundMoneyAdvice';
import { InsightStatusEnum } from '@common/generated/graphql';
import { sumCurrencyAmounts } from '@common/lib/money';
import { isActive } from '../constants';
import {
  getDaysUntilCharge,
  getSavingsForInsight,
  sortInsightsByNextChargeDate,
  type FinancialInsight,
} from '../insights';

export interface AdviceGroup {
  /**
   * The kind of group, not the status of an insight: AdviceGroupSection reads its starting fold
   * and its total from it.
   */
  status: 'active' | 'completed' | 'denied';
  label: string;
  subtitle?: string;
  section: AgenticRecommendationSection;
  /** What it saves in a year. */
  total: number;
  insights: FinancialInsight[];
}

interface TimeRange {
  title: string;
  subtitle: string;
  /** The latest next charge that it takes, in days from today. */
  days: number;
  section: AgenticRecommendationSection;
}

const COPY = FOUND_MONEY_ADVICE;

/**
 * Must run from the smallest limit to the largest, because an insight goes to the first range that
 * fits. The last limit has to be Infinity, or an insight beyond it would match no range and drop
 * out of the list.
 */
const DEFAULT_TIME_RANGES: TimeRange[] = [
  {
    title: COPY.UPCOMING_CHARGES,
    subtitle: COPY.OVER_THE_NEXT_WEEK,
    days: 7,
    section: AgenticRecommendationSection.UpcomingCharges,
  },
  {
    title: COPY.MORE_OPPORTUNITIES,
    subtitle: COPY.OVER_THE_NEXT_MONTH,
    days: 30,
    section: AgenticRecommendationSection.NextMonth,
  },
  {
    title: COPY.MORE_OPPORTUNITIES,
    subtitle: COPY.BEYOND_THE_NEXT_MONTH,
    days: Infinity,
    section: AgenticRecommendationSection.MoreOpportunities,
  },
];

/** A group's words depend on what stands before it. */
function getWords({ title, subtitle, days }: TimeRange, index: number, count: number) {
  // The index and count are those of the filled ranges. With only the 30-day range filled, it
  // stands first and is called upcoming charges, with its own subtitle. With only the open-ended
  // one filled, it gets the general label and no subtitle; after another group it holds all other
  // opportunities.
  const isLastRange = days === Infinity;
  if (isLastRange && count === 1) return { label: COPY.OPPORTUNITIES };
  if (index === 0) return { label: COPY.UPCOMING_CHARGES, subtitle };
  return isLastRange ? { label: COPY.ALL_OTHER_OPPORTUNITIES } : { label: title, subtitle };
}

function groupByRange(insights: FinancialInsight[], ranges: readonly TimeRange[]): AdviceGroup[] {
  const inRange = groupBy(insights, ({ nextChargeDate }) => {
    // Without a known date an insight lands in the open-ended range. With the default limits 7
    // days falls in the first range, 8 in the second and 31 in the third.
    const days = getDaysUntilCharge(nextChargeDate) ?? Infinity;
    return ranges.findIndex((range) => days <= range.days);
  });
  const filled = ranges.filter((_, index) => inRange[index]);
  return filled.map((range, index) => {
    // Looked up by the place in the full list, since index counts only filled ranges: if the
    // middle one is empty, the third has index 1 here but key 2.
    const ofRange = inRange[ranges.indexOf(range)] ?? [];
    return {
      status: 'active',
      section: range.section,
      total: sumCurrencyAmounts(ofRange.map(getSavingsForInsight)),
      insights: sortInsightsByNextChargeDate(ofRange),
      ...getWords(range, index, filled.length),
    };
  });
}

interface Options {
  insights: readonly FinancialInsight[];
  totalCapturedSavings: number;
  ranges?: readonly TimeRange[];
}

/** Open ones by their next charge, then what is completed, then what was dismissed. */
export function groupInsights({ insights, totalCapturedSavings, ranges = DEFAULT_TIME_RANGES }: Options) {
  const section = AgenticRecommendationSection.MoreOpportunities;
  // An insight that is neither active, completed nor denied ends up in no group.
  const having = (status: InsightStatusEnum) => insights.filter((insight) => insight.status === status);
  const groups: AdviceGroup[] = [
    ...groupByRange(insights.filter(isActive), ranges),
    {
      status: 'completed',
      label: COPY.COMPLETED_SECTION_TITLE,
      subtitle: COPY.COMPLETED_SECTION_TIME_LABEL,
      section,
      total: totalCapturedSavings,
      insights: having(InsightStatusEnum.COMPLETED),
    },
    {
      status: 'denied',
      label: COPY.NOT_INTERESTED_SECTION_TITLE,
      section,
      total: 0,
      insights: having(InsightStatusEnum.DENIED),
    },
  ];
  return groups.filter((group) => group.insights.length > 0);
}
