/*
 * Shows the outcome of an institution search as exactly one of four things: a loading area, an
 * error, the ways on when nothing matched, or the list. It holds no state and leaves the look of a
 * row to the caller's renderItem. The props from WaysOut are only passed through to
 * NoMatchingInstitution.
 */
import type { ComponentProps, ReactNode } from 'react';
import { FlatList } from 'react-native';
import type { Mobile_InstitutionRowFieldsFragment } from '@common/generated/graphql';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useBottomInset } from '@/navigation/useBottomInset';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { MadeUpBanksNote } from './MadeUpBanksNote';
import { NoMatchingInstitution, type WaysOut } from './NoMatchingInstitution';

type Institution = Mobile_InstitutionRowFieldsFragment;

interface Props extends WaysOut {
  institutions: readonly Institution[];
  search: string;
  isLoading: boolean;
  screenError?: ComponentProps<typeof ErrorScreen>['screenError'];
  renderItem: (institution: Institution) => ReactNode;
}

/** What a search for institutions found, or how to go on without. */
export function InstitutionSearchResults({
  institutions,
  search,
  isLoading,
  screenError,
  renderItem,
  ...waysOut
}: Props) {
  // Called before the early returns, since a hook may not be skipped on some renders.
  const paddingBottom = useBottomInset();

  // The order matters: while loading or after an error the list may be empty too, and checking its
  // length first would claim that nothing matches.
  if (isLoading) return <LoadingArea />;
  if (screenError) return <ErrorScreen screenError={screenError} />;
  if (institutions.length === 0) return <NoMatchingInstitution search={search} {...waysOut} />;
  return (
    <FlatList
      data={institutions}
      ListHeaderComponent={<MadeUpBanksNote institutions={institutions} className="py-sm" />}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <>{renderItem(item)}</>}
      keyboardDismissMode="on-drag"
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[LIST_COLUMN, { paddingBottom }]}
    />
  );
}
