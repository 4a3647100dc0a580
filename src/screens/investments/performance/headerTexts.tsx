/*
 * Two single-line text presets for a header. Props are spread last, so a caller's value wins, and
 * a className replaces the preset's classes whole.
 */
import { QelText, type QelTextProps } from '@/components/qel/QelText';

export const Title = (props: QelTextProps) => (
  <QelText
    size="xs"
    weight="bold"
    color="secondary"
    numberOfLines={1}
    className="mb-2xs uppercase tracking-[1px]"
    {...props}
  />
);

export const Subtitle = (props: QelTextProps) => (
  <QelText size="xl" weight="medium" numberOfLines={1} className="mb-2xs tabular-nums" {...props} />
);
