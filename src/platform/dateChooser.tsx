import DateTimePicker, { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { isAndroid } from './device';

/** All days are local. `shownDay` is where the chooser opens; it lies within the bounds. */
type DateChoice = { shownDay: Date; min?: Date; max?: Date };

export type DateCalendarProps = DateChoice & {
  selected?: Date;
  appearance: 'light' | 'dark';
  accentColor: string;
  onPick: (day: Date) => void;
};

export type DateDialog = {
  /** `onClose` gets the chosen day, or nothing after a cancel. */
  open(choice: DateChoice, onClose: (day?: Date) => void): void;
  close(): void;
};

/** The system's own dialog, where there is one. Elsewhere the app shows `DateCalendar` in a sheet. */
export const dateDialog: DateDialog | undefined = isAndroid
  ? {
      open: ({ shownDay, min, max }, onClose) =>
        DateTimePickerAndroid.open({
          mode: 'date',
          value: shownDay,
          minimumDate: min,
          maximumDate: max,
          onValueChange: (_event, day) => onClose(day),
          onDismiss: () => onClose(),
        }),
      close: () => void DateTimePickerAndroid.dismiss('date'),
    }
  : undefined;

/** The iOS calendar also reports a pick while its month wheel turns, so the user confirms. */
export const isPickFinal: boolean = false;

export function DateCalendar({ shownDay, min, max, appearance, accentColor, onPick }: DateCalendarProps) {
  return (
    <DateTimePicker
      testID="date-calendar"
      mode="date"
      display="inline"
      value={shownDay}
      minimumDate={min}
      maximumDate={max}
      themeVariant={appearance}
      accentColor={accentColor}
      style={{ alignSelf: 'center' }}
      onValueChange={(_event, day) => onPick(day)}
    />
  );
}
