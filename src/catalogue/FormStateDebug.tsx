/*
 * Prints the form's values, errors and touched marks as indented JSON. It takes no props, so it
 * must stand inside the form's context.
 */
import { View } from 'react-native';
import { useFormContext } from '@/components/forms/hook/FormContext';
import { QelText } from '@/components/qel/QelText';
import { isIOS } from '@/platform/device';

/** The live state of the enclosing field-hook form. */
export function FormStateDebug() {
  // `JSON.stringify` leaves out members that are undefined, so a field without a value may not
  // show.
  const { values, errors, touched } = useFormContext();
  return (
    <View className="rounded-sm border border-divider-primary bg-background-secondary p-default">
      <QelText size="2xs" weight="medium" color="secondary" className="mb-xs">
        Form state
      </QelText>
      <QelText size="xs" color="primary" style={{ fontFamily: isIOS ? 'Courier' : 'monospace' }}>
        {JSON.stringify({ values, errors, touched }, null, 2)}
      </QelText>
    </View>
  );
}
