import { useRef } from 'react';
import { useWindowDimensions } from 'react-native';
import { ActionSheet, type ActionSheetHandle } from '@/components/kit/overlays/ActionSheet';
import { ContextMenu } from '@/components/kit/overlays/ContextMenu';
import { wideWindowPx } from '@/theme/tokens';
import { ChartSelectPill } from '../ChartSelectPill';

type Props<Value> = {
  label: string;
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
};

/** A pill with its choices, which open in a sheet, or in a wide window beside it. */
export function ChoicePill<Value>({ label, options, value, onChange }: Props<Value>) {
  const sheet = useRef<ActionSheetHandle>(null);
  // There, a sheet at the bottom would open far from its pill.
  const isWide = useWindowDimensions().width >= wideWindowPx;
  const chosen = options.find((option) => option.value === value)?.label ?? '';
  const actions = options.map((option) => ({ title: option.label, onPress: () => onChange(option.value) }));

  if (isWide) {
    return (
      <ContextMenu
        title={label}
        actions={actions.map((action) => ({ ...action, state: action.title === chosen ? 'on' : 'off' }))}
        style={{ flexGrow: 1, flexShrink: 1, minWidth: 0 }}
      >
        <ChartSelectPill label={label} value={chosen} />
      </ContextMenu>
    );
  }
  return (
    <ActionSheet ref={sheet} title={label} options={actions}>
      <ChartSelectPill label={label} value={chosen} onPress={() => sheet.current?.show()} />
    </ActionSheet>
  );
}
