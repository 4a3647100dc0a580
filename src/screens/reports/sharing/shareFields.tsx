/*
 * Holds the inputs and the submit button for sharing a chart. The fields bind by name to the form
 * around them, and the button submits that same form, so each must be rendered inside its
 * provider. The names `title` and `hideAmounts` have to match the keys of `ChartShareValues`.
 */
import { View } from 'react-native';
import { FormField, useFieldBinding } from '@/components/forms/hook/FormField';
import { InputPressArea } from '@/components/forms/InputPressArea';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { Switch } from '@/components/kit/inputs/Switch';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { QelButton } from '@/components/qel/QelButton';
import { QelShareIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';

export type ChartShareValues = { title: string; background: string; hideAmounts: boolean };

const HIDE_AMOUNTS_TITLE = 'Hide dollar amounts';
const HIDE_AMOUNTS_HINT = 'Hide actual values so you can share the trends without sharing the numbers.';

export const ChartNameField = () => <FormField.Text name="title" label="Chart name" returnKeyType="done" />;

export function HideAmountsField() {
  // An unset value counts as off, so the switch has a boolean from the first render and the first
  // press turns it on.
  const { value = false, onChange } = useFieldBinding<boolean>('hideAmounts');
  // A press anywhere on the row flips the value, while the switch passes on its own new value.
  // Both write to the same field.
  return (
    <InputPressArea className="flex-row items-center gap-default" onPress={() => onChange(!value)}>
      <View className="flex-1 gap-3xs">
        <QelText weight="medium">{HIDE_AMOUNTS_TITLE}</QelText>
        <QelText size="sm" color="secondary">
          {HIDE_AMOUNTS_HINT}
        </QelText>
      </View>
      <Switch
        aria-label={HIDE_AMOUNTS_TITLE}
        accessibilityHint={HIDE_AMOUNTS_HINT}
        value={value}
        onValueChange={onChange}
      />
    </InputPressArea>
  );
}

export function ShareFooterButton({ isReady }: { isReady: boolean }) {
  // The form knows nothing of `isReady`, which comes from the caller. Blocking while submitting
  // keeps a second press from starting a second share.
  const { isValid, isSubmitting, handleSubmit } = useFormContext();
  return (
    <ScreenFooter className="border-t-0" innerClassName="p-default">
      <QelButton
        variant="primary"
        size="lg"
        icon={<QelShareIcon />}
        isLoading={isSubmitting}
        disabled={!isValid || isSubmitting || !isReady}
        onPress={handleSubmit}
      >
        Share
      </QelButton>
    </ScreenFooter>
  );
}
