import { useRef } from 'react';
import { ActionSheet, type ActionSheetHandle } from '@/components/kit/overlays/ActionSheet';
import { ChartSelectPill } from '../ChartSelectPill';

type Props<Value> = {
  label: string;
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
};

/** A pill with its choices, which open in a sheet. */
export function ChoicePill<Value>({ label, options, value, onChange }: Props<Value>) {
  const sheet = useRef<ActionSheetHandle>(null);
  return (
    <ActionSheet
      ref={sheet}
      title={label}
      options={options.map((option) => ({ title: option.label, onPress: () => onChange(option.value) }))}
    >
      <ChartSelectPill
        label={label}
        value={options.find((option) => option.value === value)?.label ?? ''}
        onPress={() => sheet.current?.show()}
      />
    </ActionSheet>
  );
}
