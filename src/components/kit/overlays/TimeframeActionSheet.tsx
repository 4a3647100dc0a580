/*
 * Offers the shared timeframe options as an action sheet, which the parent opens through `ref` and
 * which reports the pressed option's value, not its label.
 */
import type { Ref } from 'react';
import { TIMEFRAME_OPTIONS } from '@common/constants/timeframes';
import { ActionSheet, type ActionSheetHandle } from './ActionSheet';

type Props = {
  onChange: (timeframe: (typeof TIMEFRAME_OPTIONS)[number]['value']) => void;
  ref?: Ref<ActionSheetHandle>;
};

export function TimeframeActionSheet({ onChange, ref }: Props) {
  const options = TIMEFRAME_OPTIONS.map(({ label, value }) => ({ title: label, onPress: () => onChange(value) }));
  return <ActionSheet ref={ref} options={options} />;
}
