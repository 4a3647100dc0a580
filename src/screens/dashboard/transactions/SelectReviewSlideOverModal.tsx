/*
 * Lets a member choose whose transactions the card shows: all, those that need review by anyone,
 * or those waiting for one household member. The caller passes the current filter and a callback;
 * a tap on a row reports the new filter and closes the modal. Beside each review choice stands the
 * number of transactions waiting, looked up by the same id that serves as the filter.
 */
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ToggleRow } from '@/components/forms/ToggleRow';
import { Icon } from '@/components/kit/media/Icon';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelText } from '@/components/qel/QelText';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { NEEDS_REVIEW_BY } from '@common/copy/needsReviewBy';
import { ANYONE_VALUE, TransactionsDropdownFilter } from '@common/lib/transactionFilters/reviewStatus';
import type { ReviewFilter } from './reviewFilter';
import { useReviewSummaryByUser } from './useReviewSummaryByUser';

/**
 * Shows what the cache holds at once and still asks the server, since counts may have changed
 * since they were last loaded.
 */
const FRESH = { fetchPolicy: 'cache-and-network' } as const;

interface Props {
  title: string;
  value: ReviewFilter;
  onChange: (filter: ReviewFilter) => void;
}

/**
 * The default covers both counts that haven't loaded and a member without an entry in the summary,
 * so either shows 0. The minimum width and equal-width digits keep the icons in line from row to
 * row.
 */
function Count({ children = 0 }: { children?: number }) {
  return (
    <View className="flex-row items-center gap-xs">
      <Icon name="credit-card" color="content.secondary" />
      <QelText color="secondary" className="min-w-5 text-right tabular-nums">
        {children}
      </QelText>
    </View>
  );
}

export function SelectReviewSlideOverModal({ title, value, onChange }: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const [{ users }] = useHouseholdUsers(FRESH);
  const { reviewSummaryByUser: counts } = useReviewSummaryByUser(FRESH);
  // `value` is only the starting point. The modal keeps its own copy so that the mark moves to the
  // tapped row at once, without waiting for new props.
  const [selection, setSelection] = useState(value);

  // Spread into each row, so that exactly the row whose filter equals the selection is checked.
  const choice = (filter: ReviewFilter) => ({
    isChecked: filter === selection,
    // A tap takes effect immediately, which is why the Done button only closes and has nothing to
    // save.
    onPress: () => {
      setSelection(filter);
      onChange(filter);
      dismissModal();
    },
  });

  return (
    <SlideOverModal
      title={title}
      headerRight={
        <QelButton variant="text" onPress={dismissModal}>
          Done
        </QelButton>
      }
    >
      <ScrollView role="radiogroup" aria-label={title} contentContainerStyle={{ paddingBottom: bottom }}>
        <ToggleRow title="All transactions" {...choice(TransactionsDropdownFilter.All)} />
        <QelText size="sm" weight="medium" color="secondary" className="bg-background-page px-default pb-xs pt-default">
          Needs review by...
        </QelText>
        <ToggleRow
          title={NEEDS_REVIEW_BY.ANYONE_OPTION}
          right={<Count>{counts?.[ANYONE_VALUE]}</Count>}
          {...choice(TransactionsDropdownFilter.NeedsReview)}
        />
        {users.map(({ id, displayName }) => (
          <ToggleRow key={id} title={displayName} right={<Count>{counts?.[id]}</Count>} {...choice(id)} />
        ))}
      </ScrollView>
    </SlideOverModal>
  );
}
