/*
 * Puts the ratings of a connection into words. getMetricValue takes a metric's number out of the
 * metrics, and getMetricTooltipContent uses such a number as an index into that metric's list of
 * texts.
 */
import { clamp } from 'es-toolkit';
import type { ConnectionMetrics } from '@/screens/institutions/institutionsApi';
import type { Maybe } from '@common/lib/guards';

type Metric = 'success' | 'longevity' | 'updates';

const KEYS = {
  success: 'first_connection_success',
  longevity: 'connection_longevity',
  updates: 'average_update_time',
} as const satisfies Record<Metric, keyof ConnectionMetrics>;

/**
 * Stands at index 0 of the three lists and also answers for NaN, which finds no entry. Other
 * values are floored, then clamped: 2.7 reads entry 2, and 6 reads entry 4.
 */
const UNRATED = 'Not enough data to provide a rating';

/** By rating, from 0 to 4. */
const TEXTS: Record<Metric, readonly string[]> = {
  success: [
    UNRATED,
    'Connection attempts are frequently unsuccessful',
    '25-50% of people who attempt to connect are successful',
    '50-75% of people who attempt to connect are successful',
    '75-100% of people who attempt to connect are successful',
  ],
  longevity: [
    UNRATED,
    'Disconnects frequently',
    'Usually stays connected for 3–4 months',
    'Usually stays connected for 5–12 months',
    'Usually stays connected for more than a year',
  ],
  updates: [
    UNRATED,
    'Updates are very infrequent',
    'Typically updates every 48-72 hours',
    'Typically updates every 24-48 hours',
    'Typically updates every 24 hours or less',
  ],
};

/**
 * Missing metrics or a missing pill_value count as 0, which the texts treat as unrated.
 */
export const getMetricValue = (metric: Metric, metrics: Maybe<ConnectionMetrics>) =>
  metrics?.[KEYS[metric]]?.pill_value || 0;

/** What a rating means, in words. */
export const getMetricTooltipContent = (metric: Metric, value: number) =>
  TEXTS[metric][clamp(Math.floor(value), 0, 4)] ?? UNRATED;
