/*
 * Draws a yes-or-no row in which a press on the frame and a press on the switch run the same
 * toggle. The state stays with the parent: toggle only reports the opposite of the value given,
 * and the parent has to hand the new value back.
 */
import { useImperativeHandle, useRef, type ComponentRef } from 'react';
import type { View } from 'react-native';
import { Switch } from '@/components/kit/inputs/Switch';
import { isWeb } from '@/platform/device';
import { RowFrame } from './RowFrame';
import { getRowName } from './RowLabel';
import type { RowProps } from './types';

// The switch is taller than a line of text, and must not make its row taller than the others.
const SWITCH_STYLE = { marginVertical: -7 };

export function SwitchRow(row: RowProps<boolean>) {
  const control = useRef<ComponentRef<typeof View>>(null);
  // A missing value counts as off, so the first toggle reports true.
  const isOn = Boolean(row.value);

  useImperativeHandle(row.ref, () => ({
    focus() {
      if (isWeb && !row.disabled) control.current?.focus();
    },
    blur() {},
  }));
  // onBlur follows each change, as a switch has no later moment at which its editing ends.
  function toggle() {
    row.onChange?.(!isOn);
    row.onBlur?.();
  }

  return (
    <RowFrame row={row} isControlSmall onPress={toggle}>
      <Switch
        ref={control}
        aria-label={getRowName(row)}
        value={isOn}
        disabled={row.disabled}
        onValueChange={toggle}
        style={SWITCH_STYLE}
      />
    </RowFrame>
  );
}
