/*
 * Draws a boolean form field as one row: a label, with a help icon when there is a tooltip, and a
 * switch. A press on the row and the switch itself both end in `toggle`, which writes the value to
 * the form through `useMobileField`. Errors for the field appear below the row.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Switch } from '@/components/kit/inputs/Switch';
import { Icon } from '@/components/kit/media/Icon';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { useNavigation } from '@/navigation/useNavigation';
import { TooltipModalRoute } from '../../routes';
import { InputPressArea } from '../InputPressArea';
import { FieldErrors, Label, NonFocusedBorder } from './GenericFormControl';
import { useMobileField, type MobileFieldProps } from './useMobileField';

export type SwitchFieldProps = MobileFieldProps<boolean> & { tooltip?: TooltipModalProps; disabled?: boolean };

/**
 * `tooltip` and `disabled` are taken out here, so `useMobileField` never sees them and `disabled`
 * has to be passed to both the press area and the switch.
 */
export function SwitchField({ tooltip, disabled, ...props }: SwitchFieldProps) {
  const { showModal } = useNavigation();
  const { label, value, displayErrors, inputProps } = useMobileField(props);
  const labelText = <Label className="shrink">{label}</Label>;
  // A switch has no moment of being left, so each change also counts as a blur. The value goes
  // first, then the blur. The row passes `!value`, so an unset value turns to true at the first
  // press.
  function toggle(isOn: boolean) {
    inputProps.onChange(isOn);
    inputProps.onBlur();
  }

  return (
    <View style={props.style}>
      <InputPressArea
        className="min-h-13 flex-row items-center justify-between gap-sm rounded-xs bg-background-primary px-sm py-xs shadow-sm"
        disabled={disabled}
        onPress={() => toggle(!value)}
      >
        <NonFocusedBorder />
        {tooltip ? (
          <Touchable
            useMinimumArea
            className="shrink flex-row items-center gap-2xs"
            onPress={() => showModal(TooltipModalRoute, { ...tooltip })}
          >
            {labelText}
            <Icon name="help-circle" color="content.secondary" />
          </Touchable>
        ) : (
          labelText
        )}
        <Switch
          aria-label={inputProps['aria-label']}
          value={Boolean(value)}
          disabled={disabled}
          onFocus={inputProps.onFocus}
          onValueChange={toggle}
        />
      </InputPressArea>
      <FieldErrors errors={displayErrors} />
    </View>
  );
}
