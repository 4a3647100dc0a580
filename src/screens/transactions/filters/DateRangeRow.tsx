/*
 * Shows the current date range as a link row and offers one of two ways to change it. With the
 * feature flag on, a press pushes the selector screen, which answers with a patch through
 * onSubmit. With it off, a press opens a sheet of shortcuts, which answers with the index of the
 * chosen one through onChange.
 */
import { useRef } from 'react';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { ActionSheet, type ActionSheetHandle } from '@/components/kit/overlays/ActionSheet';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { getDefaultShortcuts } from '@common/lib/transactionFilters/dateRangeShortcuts';
import { getDateRangeTitle } from '@common/lib/transactionFilters/dateRangeTitle';
import { DateRangeSelectorScreenRoute } from '../routes';
import type { DateRangeSelectorScreenProps } from './DateRangeSelectorScreen';

type Props = DateRangeSelectorScreenProps & {
  /** A shortcut was chosen in the sheet that stands in for the selector. */
  onChange: (index: number) => void;
};

/**
 * Taking onChange out leaves selectorProps with just what the pushed screen expects. The row's
 * title is made from the same props.
 */
export function DateRangeRow({ onChange, ...selectorProps }: Props) {
  const { push } = useNavigation();
  const sheet = useRef<ActionSheetHandle>(null);
  const hasSelector = useIsFeatureFlagOn('feat-custom-date-range-filters-mobile', 'off');

  return (
    <ActionSheet
      ref={sheet}
      options={getDefaultShortcuts().map(({ title }, index) => ({ title, onPress: () => onChange(index) }))}
    >
      <SegwayLink
        title={getDateRangeTitle(selectorProps)}
        arrowColor="content.secondary"
        onPress={() => (hasSelector ? push(DateRangeSelectorScreenRoute, selectorProps) : sheet.current?.show())}
      />
    </ActionSheet>
  );
}
