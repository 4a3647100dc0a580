/*
 * Lists the household's tags with their counts and lets the member search, add, edit, delete and
 * reorder them. One query feeds the list, and the search text filters it on the device. Adding,
 * deleting and moving are left to their own hooks; the screen passes them the tag, count or
 * positions. A row opens the editor, which is handed the same delete function that the row's own
 * delete uses.
 */
import { useState } from 'react';
import { RefreshControl } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { DraggableTitleRow } from '@/components/kit/lists/DraggableTitleRow';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { Screen } from '@/components/kit/layout/Screen';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { NavBar } from '@/navigation/bars/NavBar';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { includesIgnoreCase } from '@common/lib/strings';
import { EmptyTagSearch } from './EmptyTagSearch';
import { UpsertTagScreenRoute } from './routes';
import { useAddTag } from './useAddTag';
import { useDeleteTag } from './useDeleteTag';
import { useMoveTag } from './useMoveTag';
import { useTransactionTags } from './useTransactionTags';

export function TagSettingsScreen() {
  const { showModal } = useNavigation();
  const bottom = useBottomInset();
  // Also the name that a new tag starts with when the plus button is pressed.
  const [search, setSearch] = useState('');
  // A count from the cache may be old, and a tag that seems unused is deleted without a question.
  const { tags, isLoadingInitialData, hasFailed, refetch } = useTransactionTags(
    { includeTransactionCount: true },
    'cache-and-network',
  );

  // A failed reload leaves the list as it was.
  const reload = async () => void (await Promise.allSettled([refetch()]));
  // The pull spinner has a flag of its own, while the skeleton depends on `isLoadingInitialData`.
  // `reload` never rejects, so a failed refresh simply ends the spinner.
  const [isRefreshing, refresh] = useLoading(reload);
  const { screenError } = useScreenRetry({ error: hasFailed, retryFn: refetch });

  const addTag = useAddTag();
  const deleteTag = useDeleteTag();
  // Works with positions in the full list. Under a search, row 0 could be the fifth tag, and a
  // drag would move the wrong one, so dragging is off then: `canDrag` says no, the long press is
  // gone and the dots are hidden. Keep these three in step.
  const moveTag = useMoveTag(tags);

  // When the filter leaves nothing, the list offers to create the searched name, then clears the
  // search so that all tags are back behind the editor.
  return (
    <Screen screenError={screenError}>
      <NavBar title="Tags" right={{ icon: 'plus', accessibilityLabel: 'Add tag', onPress: () => addTag(search) }} />
      <SearchHeader placeholder="Search" value={search} onChangeText={setSearch} />
      {isLoadingInitialData ? (
        <PageSkeleton shape="list" />
      ) : (
        <DraggableList
          data={tags.filter(({ name }) => includesIgnoreCase(name, search))}
          keyExtractor={({ id }) => id}
          canDrag={() => !search}
          activationDistance={5}
          contentContainerStyle={[LIST_COLUMN, { paddingBottom: bottom }]}
          refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={refresh} />}
          onDragEnd={({ from, to }) => moveTag(from, to)}
          ListEmptyComponent={<EmptyTagSearch searchValue={search} resetSearch={() => setSearch('')} />}
          renderItem={({ item: tag, drag, isActive }) => (
            <DraggableTitleRow
              title={tag.name}
              icon={<Dot size={14} color={tag.color} />}
              right={pluralize('transaction', tag.transactionCount ?? 0, { inclusive: true })}
              hideDots={!!search}
              isDragging={isActive}
              onPress={() => showModal(UpsertTagScreenRoute, { item: tag, onPressDelete: deleteTag })}
              onLongPress={search ? undefined : drag}
              onDelete={() => deleteTag(tag.id, tag.transactionCount ?? 0)}
            />
          )}
        />
      )}
    </Screen>
  );
}
