/*
 * Turns a milestone event into the words of its card. A value of unknown shape is first parsed
 * into a record whose type is known but whose figures are not, and each figure is then converted
 * where it is used, with a wording to fall back on when it is unusable. Hiding the amounts goes
 * through the same fallbacks.
 */
import { isPlainObject } from 'es-toolkit';
import { formatCurrencyNoCents } from '@common/lib/money';

/**
 * Serves both as the runtime list that isMilestone checks against and as the source of the
 * MilestoneType union.
 */
const MILESTONE_TYPES = ['dollar', 'percentage', 'zero_crossing'] as const;

export type MilestoneType = (typeof MILESTONE_TYPES)[number];

/** Its figures come as numbers or as numeric text. */
export interface MilestoneEventData {
  type: MilestoneType;
  threshold?: unknown;
  growth_pct?: unknown;
  avg_monthly_growth?: unknown;
  growth_since_last_year?: unknown;
}

export interface MilestoneContent {
  eyebrow: string;
  headline: string;
  /** Follows the headline, in italics. */
  headlineEmphasis?: string;
  subheader: string;
}

const EYEBROW = 'NET WORTH MILESTONE';
const NO_AMOUNT_SUBHEADER = "The best part? You're just getting started.";

/**
 * Vouches for `type` alone, matched exactly, so 'DOLLAR' is refused. The figures stay `unknown`
 * and have to pass through toNumber.
 */
const isMilestone = (value: unknown): value is MilestoneEventData =>
  isPlainObject(value) && MILESTONE_TYPES.some((type) => type === value.type);

/** Takes the record or its JSON text; null for anything that isn't a milestone. */
export function parseMilestoneEventData(value: unknown): MilestoneEventData | null {
  // JSON.parse throws on text such as 'not JSON'. The text 'null' parses, but then fails the check
  // for a plain object.
  try {
    const record: unknown = typeof value === 'string' ? JSON.parse(value) : value;
    return isMilestone(record) ? record : null;
  } catch {
    return null;
  }
}

function toNumber(value: unknown) {
  // Null would become 0 through Number, so it is turned into NaN first and counts as missing, like
  // 'n/a'.
  const number = Number(value ?? NaN);
  return Number.isFinite(number) ? number : undefined;
}

/**
 * A line is `false` unless its figure is above zero, which lets the callers chain the two with
 * `||` in their own order of preference.
 */
function getGrowthLines(eventData: MilestoneEventData) {
  const monthly = toNumber(eventData.avg_monthly_growth) ?? 0;
  const yearly = toNumber(eventData.growth_since_last_year) ?? 0;
  return {
    monthly:
      monthly > 0 &&
      `You've averaged ${formatCurrencyNoCents(monthly)} in net worth growth every month since joining Quorvan.`,
    yearly: yearly > 0 && `You've added ${formatCurrencyNoCents(yearly)} to your net worth since this time last year.`,
  };
}

/** Privacy mode doesn't mask these amounts: the card has its own switch for them. */
export function getNetWorthMilestoneCardContent(
  eventData: MilestoneEventData,
  { dollarAmountsHidden = false } = {},
): MilestoneContent {
  // With only the type left, both growth figures are missing and the subheader falls back to the
  // one without amounts.
  const shown = dollarAmountsHidden ? { type: eventData.type } : eventData;
  const { monthly, yearly } = getGrowthLines(shown);

  switch (eventData.type) {
    case 'dollar': {
      // Read from the full event, so hiding has to be applied here separately.
      const threshold = dollarAmountsHidden ? undefined : toNumber(eventData.threshold);
      const headline =
        threshold === undefined
          ? { headline: 'Your net worth just hit an \n', headlineEmphasis: 'all time high' }
          : { headline: `Your net worth just crossed ${formatCurrencyNoCents(threshold)}` };
      // Monthly growth goes first here and yearly first for a percentage: the same sample gives
      // $1,850 in one and $21,500 in the other.
      return { eyebrow: EYEBROW, ...headline, subheader: monthly || yearly || NO_AMOUNT_SUBHEADER };
    }
    case 'percentage': {
      // A percentage isn't a dollar amount and stays visible when those are hidden. '32.5' shows
      // as 33%; without a figure the headline just says "is up since".
      const growth = toNumber(eventData.growth_pct);
      return {
        eyebrow: EYEBROW,
        headline: `Your net worth is up ${growth === undefined ? '' : `${Math.round(growth)}% `}since joining Quorvan`,
        subheader: yearly || monthly || NO_AMOUNT_SUBHEADER,
      };
    }
    case 'zero_crossing':
      return {
        eyebrow: EYEBROW,
        headline: "You've crossed into positive net worth in Quorvan",
        subheader: "You're in the green! It only gets better from here 🎉",
      };
  }
}

/** Whether there is any amount to hide. */
export function supportsDollarAmountToggle(eventData: MilestoneEventData) {
  // Builds the unhidden texts and looks for a dollar sign, so the answer follows the wording by
  // itself: a dollar milestone without threshold or growth has nothing to hide.
  const { headline, headlineEmphasis, subheader } = getNetWorthMilestoneCardContent(eventData);
  return [headline, headlineEmphasis, subheader].some((text) => text?.includes('$'));
}

export const buildMilestoneShareMessage = (link: string) =>
  `I've been tracking my net worth in Quorvan and just hit a new milestone. Join me: ${link}`;
