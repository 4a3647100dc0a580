/*
 * Shows the title and dates of a report as a button that opens a menu of date ranges. A quick
 * range is turned into a patch and given to `onChange`, while the last entry opens the filters. No
 * choice is kept here: the mark in the menu follows `range`, so the parent has to pass the new one
 * back.
 */
import { View } from 'react-native';
import { ContextMenu, type ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { getShortcutPatch, isShortcutActive } from '@common/lib/transactionFilters/dateRangePatch';
import { getDefaultShortcuts } from '@common/lib/transactionFilters/dateRangeShortcuts';
import type { DateRangePatch } from '@common/lib/transactionFilters/formValues';

/**
 * Compared with the shortcuts' titles as exact text. A shortcut whose title changes drops out of
 * the menu without an error.
 */
const QUICK_RANGES = ['This month', 'Last month', 'This year', 'Last year', 'Last 12 months', 'All time'];

interface Props {
  /** The report's name, or its range's. */
  title: string;
  /** In days, unless the title says them. */
  dates?: string;
  range: DateRangePatch;
  onChange: (range: DateRangePatch) => void;
  /** Leads to every other range. */
  openFilters: () => void;
  disabled: boolean;
}

/** What the report covers. A press offers the ranges that people ask for most. */
export function RangeMenu({ title, dates, range, onChange, openFilters, disabled }: Props) {
  // The filter has to come after the map. `index` is the shortcut's place in the full list of
  // defaults, and filtering first would renumber the rest, so that a press could apply another
  // shortcut's range.
  const actions = getDefaultShortcuts()
    .map((shortcut, index): ContextMenuAction => ({
      title: shortcut.title,
      state: isShortcutActive(range, shortcut, index) ? 'on' : 'off',
      onPress: () => onChange(getShortcutPatch(index)),
    }))
    .filter((action) => QUICK_RANGES.includes(action.title));

  return (
    <ContextMenu title="Dates" actions={[...actions, { title: 'Other dates...', onPress: openFilters }]}>
      <QelPressable
        aria-label={dates ? `Dates: ${title}, ${dates}` : `Dates: ${title}`}
        disabled={disabled}
        className="min-h-11 flex-row flex-wrap content-center items-center justify-between gap-x-default rounded-md active:opacity-60"
      >
        <View className="shrink flex-row items-center gap-2xs">
          <QelText weight="medium" numberOfLines={1} className="shrink">
            {title}
          </QelText>
          {!disabled && <Icon name="chevron-down" color="content.secondary" />}
        </View>
        {dates && (
          <QelText size="sm" color="secondary">
            {dates}
          </QelText>
        )}
      </QelPressable>
    </ContextMenu>
  );
}
