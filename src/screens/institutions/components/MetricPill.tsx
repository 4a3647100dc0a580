import { clamp } from 'es-toolkit';
import { QelMeter } from '@/components/qel/QelProgress';
import type { ColorName } from '@/theme/colors';

/** The worst first. */
const METRIC_HEALTH_COLORS = [
  'institutionStatus.poor',
  'institutionStatus.fair',
  'institutionStatus.good',
  'institutionStatus.great',
] as const satisfies ColorName[];

/** The colour of a value between 0 and `max`, on a scale that rises in equal steps. */
export function getMetricScaleColor<T>(value: number, max: number, colors: readonly [T, ...T[]]): T {
  const fraction = max > 0 ? clamp(value / max, 0, 1) : 0;
  return colors[Math.floor(fraction * (colors.length - 1))] ?? colors[0];
}

const CURVE = 2;
const LEFT = { borderTopLeftRadius: CURVE, borderBottomLeftRadius: CURVE };
const RIGHT = { borderTopRightRadius: CURVE, borderBottomRightRadius: CURVE };
const MAX = METRIC_HEALTH_COLORS.length;

/** A rating from 1 to 4 as a small meter; 0, which means no rating, leaves it empty. */
export function MetricPill({ value, label = 'Rating' }: { value: number; label?: string }) {
  return (
    <QelMeter
      accessibilityLabel={label}
      max={MAX}
      value={value}
      color={getMetricScaleColor(value, MAX, METRIC_HEALTH_COLORS)}
      animated={false}
      className="w-auto"
    >
      {METRIC_HEALTH_COLORS.map((key, from) => {
        const isFirst = from === 0;
        const isLast = from === MAX - 1;
        return (
          <QelMeter.Segment
            key={key}
            from={from}
            to={from + 1}
            className={isFirst || isLast ? 'w-2.25 basis-auto' : 'w-2 basis-auto'}
            style={{ flexGrow: 0 }}
          >
            <QelMeter.Track style={[!isFirst && LEFT, !isLast && RIGHT]}>
              <QelMeter.Fill />
            </QelMeter.Track>
          </QelMeter.Segment>
        );
      })}
    </QelMeter>
  );
}
