/*
 * Lets a caller ask for a day through a handle, with a platform dialog where `dateDialog` exists
 * and otherwise with a calendar in a bottom sheet. Both ways start from `shownDay`, which is
 * derived on each render from the draft, the `date` prop or today, held within the bounds. A
 * choice goes out through `report`, and closing ends in `handleClosed`, which resets the state for
 * the next opening. The draft matters only in the sheet, where a pick may wait for the confirm
 * button.
 */
import { DateTime } from 'luxon';
import { useImperativeHandle, useRef, useState, type Ref } from 'react';
import { QelBottomSheet, type QelBottomSheetHandle } from '@/components/qel/QelBottomSheet';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { DateCalendar, dateDialog, isPickFinal } from '@/platform/dateChooser';
import { useTheme } from '@/theme/useTheme';

type DateLike = Date | DateTime | string | null | undefined;

export type DatePickerHandle = { open: () => void; close: () => void };

export type DatePickerProps = {
  ref?: Ref<DatePickerHandle>;
  /** The preselected day, as an ISO date. */
  date?: string | null;
  minDate?: DateLike;
  maxDate?: DateLike;
  disabled?: boolean;
  title?: string;
  /** Gets the chosen day as "yyyy-MM-dd". */
  onChange?: (date: string) => void;
  /** Called whenever the chooser has closed, with or without a choice. */
  onCloseModal?: () => void;
};

/** Midnight of that day where the user is. `new Date('2024-01-15')` would be UTC, and a day early in America. */
function toLocalDay(value: DateLike): Date | undefined {
  // A string that isn't a valid ISO date gives an invalid DateTime, hence undefined, so an
  // unreadable bound counts as no bound.
  const dateTime =
    typeof value === 'string' ? DateTime.fromISO(value) : value instanceof Date ? DateTime.fromJSDate(value) : value;
  // Luxon counts months from 1 and `Date` from 0, so January goes in as 1 - 1 = 0.
  return dateTime?.isValid ? new Date(dateTime.year, dateTime.month - 1, dateTime.day) : undefined;
}

/**
 * With bounds of 10 and 20 January, the 25th becomes the 20th and the 3rd becomes the 10th. A
 * missing bound leaves its side open.
 */
function keepWithin(day: Date, min: Date | undefined, max: Date | undefined) {
  if (min && day < min) return min;
  return max && day > max ? max : day;
}

/** The date chooser. It draws nothing until `open()` is called on its reference. */
export function DatePicker({
  ref,
  date,
  minDate,
  maxDate,
  disabled,
  title = 'Select a date',
  onChange,
  onCloseModal,
}: DatePickerProps) {
  const sheet = useRef<QelBottomSheetHandle>(null);
  // A ref, not state: a second `open()` must see it at once, without waiting for a render.
  const isDialogOpen = useRef(false);
  const { uiTheme, variables } = useTheme();
  const [draft, setDraft] = useState<Date>();

  const bounds = { min: toLocalDay(minDate), max: toLocalDay(maxDate) };
  const selected = draft ?? toLocalDay(date);
  // Confirming without a pick reports this day, so it has to lie within the bounds even when
  // `date` or today does not.
  const shownDay = keepWithin(selected ?? new Date(), bounds.min, bounds.max);

  const close = useStableCallback(() => {
    if (isDialogOpen.current) dateDialog?.close();
    void sheet.current?.dismiss();
  });
  const report = useStableCallback((day: Date) => onChange?.(DateTime.fromJSDate(day).toFormat('yyyy-MM-dd')));
  const handleClosed = useStableCallback(() => {
    isDialogOpen.current = false;
    setDraft(undefined);
    onCloseModal?.();
  });
  const choose = (day: Date) => {
    // Reported before closing, since `handleClosed` clears the draft and tells the caller that all
    // is over.
    report(day);
    close();
  };

  const open = useStableCallback(() => {
    if (disabled || isDialogOpen.current) return;
    if (!dateDialog) return void sheet.current?.present();

    isDialogOpen.current = true;
    dateDialog.open({ shownDay, ...bounds }, (day) => {
      // No day means the dialog closed without a choice; only the closing is then passed on.
      if (day) report(day);
      handleClosed();
    });
  });
  useImperativeHandle(ref, () => ({ open, close }), [open, close]);

  // The handle above still works when nothing is drawn, because the dialog is not part of this
  // tree.
  if (dateDialog) return null;

  return (
    <QelBottomSheet
      ref={sheet}
      title={title}
      pageSizing={false}
      centered
      headerLeft={<QelBottomSheet.HeaderButton icon="x" accessibilityLabel="Close" onPress={close} />}
      headerRight={
        !isPickFinal && (
          <QelBottomSheet.HeaderButton
            icon="check"
            variant="primary"
            accessibilityLabel="Confirm"
            onPress={() => choose(shownDay)}
          />
        )
      }
      onDismiss={handleClosed}
    >
      <DateCalendar
        {...bounds}
        selected={selected}
        shownDay={shownDay}
        appearance={uiTheme}
        accentColor={variables.color.background.brand}
        onPick={isPickFinal ? choose : setDraft}
      />
    </QelBottomSheet>
  );
}
