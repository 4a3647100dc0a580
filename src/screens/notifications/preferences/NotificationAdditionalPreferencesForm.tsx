/*
 * Draws one currency field for each entry of a preference's metadata and saves all the amounts
 * together when one of them changes. The form holds what is typed; `save` fills emptied fields,
 * writes, and puts the earlier amounts back if the write fails.
 */
import { isEqual, mapValues } from 'es-toolkit';
import { useRef } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Field } from '@/components/forms/Field';
import { Form, type FormHandle } from '@/components/forms/Form';
import type { NotificationPreference } from './groupAndSortNotifications';
import { useUpdateNotificationPreference } from './useUpdateNotificationPreference';

type Amounts = Record<string, number | null>;
type AmountsMeta = Record<string, { title: string; default: number }>;

type Props = { preference: NotificationPreference; rowStyle?: StyleProp<ViewStyle> };

/** The amounts that tune a type, each saved as its field is left. One that was emptied goes back to its default. */
export function NotificationAdditionalPreferencesForm({ preference, rowStyle }: Props) {
  const form = useRef<FormHandle<Amounts>>(null);
  const update = useUpdateNotificationPreference(preference, 'notification_settings');
  const meta = (preference.additionalPreferencesMeta ?? {}) as AmountsMeta;
  const stored = (preference.additionalPreferences ?? {}) as Amounts;
  // The names come from `meta`, so a stored amount without an entry there is left out. A stored 0
  // is kept; null gives way to the default.
  const amounts: Amounts = mapValues(meta, (entry, name) => stored[name] ?? entry.default);

  async function save(values: Amounts, opened: Amounts) {
    const filled = mapValues(values, (amount, name) => amount ?? meta[name]?.default ?? null);
    for (const name of Object.keys(filled)) {
      if (values[name] === null) void form.current?.setFieldValue(name, filled[name]);
    }
    // Emptying a field that already stood at its default of 100 gives 100 again, and nothing is
    // written.
    if (isEqual(filled, opened)) return;
    if (await update({ additionalPreferences: filled })) return;
    // The stored amounts come back, but for what has been typed since.
    for (const [name, amount] of Object.entries(filled)) {
      // If 200 fails to save, the field returns to its earlier 100, unless it reads 300 by now.
      if (form.current?.values[name] === amount) void form.current.setFieldValue(name, opened[name]);
    }
  }

  return (
    <Form ref={form} initialValues={amounts} submitOnBlur onSubmit={save}>
      {Object.entries(meta).map(([name, { title }]) => (
        <Field.Currency
          key={name}
          name={name}
          label={title}
          allowNullableValues
          hideDivider
          touchableStyle={rowStyle}
        />
      ))}
    </Form>
  );
}
