/*
 * Lets the user set a date range in two ways: a quick range is submitted as soon as it is pressed,
 * while custom dates wait for Apply. The dates are local state that starts from the props, and the
 * patch is worked out from them on each render. That patch feeds the label, the state of "Clear
 * all" and what Apply submits.
 */
import { pick } from 'es-toolkit';
import { useState } from 'react';
import { View } from 'react-native';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { Screen } from '@/components/kit/layout/Screen';
import { Icon } from '@/components/kit/media/Icon';
import { FilterPage } from '@/components/pages/FilterPage';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { ALL_TIME_INDEX, getDefaultShortcuts } from '@common/lib/transactionFilters/dateRangeShortcuts';
import { getDateRangeFilterCount } from '@common/lib/transactionFilters/filtersCount';
import { DATE_RANGE_KEYS, type DateRangePatch } from '@common/lib/transactionFilters/formValues';
import { ClearableDate } from './ClearableDate';
import {
  getEffectivePatch,
  getShortcutPatch,
  isShortcutActive,
  resolvePatchLabel,
} from '@common/lib/transactionFilters/dateRangePatch';

export type DateRangeSelectorScreenProps = DateRangePatch & {
  /** What "Clear all" restores; all time unless given. */
  defaultPatch?: DateRangePatch;
  /**
   * Receives the patch from Apply, from "Clear all" and from a quick range alike.
   */
  onSubmit: (patch: DateRangePatch) => void;
};

const ROW =
  'h-14 flex-row items-center justify-between border-t border-divider-primary bg-background-primary px-xl active:bg-background-primary-hover web:hover:bg-background-primary-hover';

export function DateRangeSelectorScreen({ defaultPatch, onSubmit, ...props }: DateRangeSelectorScreenProps) {
  // Keeps just the range keys, so that other props that came along do not reach the patch helpers.
  const incoming = pick(props, DATE_RANGE_KEYS);
  // An empty string stands for a missing date. The props are read for the first render alone, so
  // later changes to them do not overwrite what is being edited.
  const [start, setStart] = useState(incoming.startDate ?? '');
  const [end, setEnd] = useState(incoming.endDate ?? '');
  // The section starts open if a date came in. Clearing both dates later does not fold it, as this
  // is a starting value.
  const [isExpanded, setIsExpanded] = useState(Boolean(start || end));

  const clearPatch = defaultPatch ?? getShortcutPatch(ALL_TIME_INDEX);
  // Combines what came in with the dates as they are now. A range of 2024-01-01 to 2024-01-31 with
  // both dates emptied gives clearPatch, and a shortcut with a start of 2024-02-01 typed in gives
  // the all time shortcut plus that start.
  const patch = getEffectivePatch(incoming, { start, end }, clearPatch);
  // ISO dates sort as text in calendar order, so a plain comparison will do: '2024-02-01' >
  // '2024-01-01' is an error. Equal dates pass, and so does a range with one end open. While there
  // is an error, Apply is disabled.
  const error = start && end && start > end ? 'Start date must be before end date' : undefined;

  return (
    <Screen backgroundColor="background.page">
      <FilterPage
        canClear={getDateRangeFilterCount(patch, clearPatch) > 0}
        onClear={() => onSubmit(clearPatch)}
        canApply={!error}
        onApply={() => onSubmit(patch)}
      >
        <View className="h-14 justify-center bg-background-primary px-xl">
          <QelText aria-live="polite" numberOfLines={1}>
            {resolvePatchLabel(patch)}
          </QelText>
        </View>
        <QelPressable aria-expanded={isExpanded} onPress={() => setIsExpanded(!isExpanded)} className={ROW}>
          <QelText>Custom range</QelText>
          <Icon name={isExpanded ? 'chevron-up' : 'chevron-down'} color="content.secondary" />
        </QelPressable>
        {isExpanded && (
          <View className="gap-sm border-t border-divider-primary bg-background-primary px-xl py-default">
            <ClearableDate label="Start date" placeholder="Earliest" value={start} onChange={setStart} error={error} />
            <ClearableDate label="End date" placeholder="Latest" value={end} onChange={setEnd} />
          </View>
        )}
        <FilterSectionHeader title="Quick ranges" />
        <View role="radiogroup" aria-label="Quick ranges">
          {getDefaultShortcuts().map((shortcut, index) => {
            // Compared with what came in, not with the edited patch, so the check mark stays put
            // while custom dates are being changed.
            const isActive = isShortcutActive(incoming, shortcut, index);
            return (
              <QelPressable
                key={shortcut.title}
                role="radio"
                aria-checked={isActive}
                onPress={() => onSubmit(getShortcutPatch(index))}
                className={ROW}
              >
                <QelText>{shortcut.title}</QelText>
                {isActive && <Icon name="check" size={18} color="content.brand" />}
              </QelPressable>
            );
          })}
        </View>
      </FilterPage>
    </Screen>
  );
}
