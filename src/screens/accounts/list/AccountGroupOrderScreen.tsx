/*
 * Lists the account groups by title and lets the user drag them into another order. The groups
 * arrive sorted from useAccountGroups and are merged by title before they become rows. A drop that
 * changes a row's position passes the new list of titles to saveOrder, which completes it with the
 * saved titles that have no row and sends the whole order. Until there is data, the screen shows
 * either a loading area or an error with a retry.
 */
import { groupBy, sumBy } from 'es-toolkit';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { DraggableTitleRow } from '@/components/kit/lists/DraggableTitleRow';
import { Icon } from '@/components/kit/media/Icon';
import { CloseBar } from '@/components/pages/CloseBar';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import { getIcon } from '../shared/accountLook';
import { useAccountGroups } from '../shared/useAccountGroups';
import { useAccountGroupOrder } from './useAccountGroupOrder';

/** Puts the groups of the accounts list into the household's own order. Each drop is saved. */
export function AccountGroupOrderScreen() {
  // The filters that useAccountsOverview passes aren't passed here, so a filter chosen on the list
  // doesn't carry over to this screen.
  const { sortedGroupedAccounts, isLoadingInitialData, isDataAvailable, refetch } = useAccountGroups();
  const { householdPreferences } = useHouseholdPreferences();
  const [savedOrder, updateOrder] = useAccountGroupOrder(householdPreferences);

  // The order knows a group by its title alone, so groups of both sides with one title move together.
  const groups = Object.entries(groupBy(sortedGroupedAccounts, ({ title }) => title));

  // With the saved order A, B, C and no accounts in B, dragging C above A sends C, A, B: absent
  // titles go to the end, in their saved order. Without a saved order just the visible titles are
  // sent.
  function saveOrder(titles: string[]) {
    // Groups without accounts keep a place for when they have some again.
    const absent = savedOrder?.filter((title) => !titles.includes(title)) ?? [];
    // Nothing awaits the save, so a rejection has to be caught here, where it becomes an alert.
    updateOrder([...titles, ...absent]).catch(alertFailedWrite);
  }

  // Each row is a title with its groups. The icon comes from the first group, while the count
  // covers them all: 3 accounts among the assets and 2 among the liabilities read as 5.
  return (
    <>
      <CloseBar title="Reorder groups" />
      <Screen>
        {isLoadingInitialData && <LoadingArea />}
        {!isLoadingInitialData && !isDataAvailable && <ErrorScreen screenError={{ onRetry: refetch }} />}
        {isDataAvailable && (
          <DraggableList
            data={groups}
            keyExtractor={([title]) => title}
            activationDistance={5}
            onDragEnd={({ data, from, to }) => from !== to && saveOrder(data.map(([title]) => title))}
            renderItem={({ item: [title, sides], drag, isActive }) => (
              <DraggableTitleRow
                title={title}
                icon={<Icon name={getIcon(sides[0]?.type) ?? 'dollar-sign'} size={18} color="content.primary" />}
                right={pluralize(
                  'account',
                  sumBy(sides, ({ accounts }) => accounts.length),
                  { inclusive: true },
                )}
                isDragging={isActive}
                onLongPress={drag}
              />
            )}
          />
        )}
      </Screen>
    </>
  );
}
