/*
 * Shows the groups and categories of one type at a time and lets a person search, add, edit,
 * delete, restore and reorder them. The loaded data, the chosen type and the search text are
 * turned into flat rows, each a group or a category, and taps and swipes branch on which of the
 * two a row is. Editing and deleting happen in modals, while moving and restoring are written from
 * here. A drop that makes no valid move is undone by briefly handing the list the refused order.
 */
import { useEffect, useMemo, useState } from 'react';
import { Empty } from '@/components/kit/feedback/Empty';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { Screen } from '@/components/kit/layout/Screen';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { EmptyCategorySearch } from '../shared/EmptyCategorySearch';
import { useCategories } from '../shared/useCategories';
import { LIST_COLUMN, PAGE_COLUMN } from '@/theme/pageColumn';
import { CATEGORY_GROUP_TYPE_TO_TITLE } from '@common/constants/categoryGroups';
import { CategoryGroupType } from '@common/generated/graphql';
import { useRestoreCategory } from '../editor/useRestoreCategory';
import {
  AddEditCategoryGroupScreenRoute,
  AddEditCategoryScreenRoute,
  CategoryDeleteModalScreenRoute,
  CategoryGroupDeleteModalScreenRoute,
  CategoryGroupOrderScreenRoute,
} from '../routes';
import { CategoryListItem } from './CategoryListItem';
import { getCategoryListRows, getCategoryMove, getRowId, type CategoryListRow } from './categoryListRows';
import { useMoveCategory } from './useMoveCategory';

/**
 * Object.entries types its keys as plain strings, hence the cast. The segments follow the order of
 * the title map.
 */
const TYPES = Object.entries(CATEGORY_GROUP_TYPE_TO_TITLE).map(([value, title]) => ({
  title,
  value: value as CategoryGroupType,
}));

/** Where a household shapes its categories and their groups. */
export function CategoriesListScreen() {
  const { showModal } = useNavigation();
  const bottom = useBottomInset();
  const [type, setType] = useState<CategoryGroupType>(CategoryGroupType.INCOME);
  const [search, setSearch] = useState('');
  // Disabled system categories are asked for as well, since this list is where they can be
  // restored.
  const { data, error, refetch } = useCategories({ variables: { includeSystemDisabledCategories: true } });
  // An error takes over the screen only while there is no data. If a later reload fails, the list
  // stays up.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useReloadOn(['categories'], refetch);

  const moveCategory = useMoveCategory();
  const restoreCategory = useRestoreCategory();

  // Opens the editor with the type that is chosen in the list. The callback keeps its identity,
  // and so do the two below.
  const addCategory = useStableCallback(() => showModal(AddEditCategoryScreenRoute, { initialValues: { type } }));
  const addGroup = useStableCallback(() => showModal(AddEditCategoryGroupScreenRoute, { initialValues: { type } }));
  const reorderGroups = useStableCallback(() => showModal(CategoryGroupOrderScreenRoute, { type }));
  // Memoised because it makes a component. A new one on each render would make React unmount and
  // remount the button.
  const menu = useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        accessibilityLabel: 'Add or reorder',
        actions: [
          { title: 'Add category', icon: 'plus', onPress: addCategory },
          { title: 'Add group', icon: 'folder', onPress: addGroup },
          { title: 'Reorder groups', icon: 'arrow-up-down', onPress: reorderGroups },
        ],
      }),
    [addCategory, addGroup, reorderGroups],
  );

  function edit({ group, category }: CategoryListRow) {
    if (group) showModal(AddEditCategoryGroupScreenRoute, { categoryGroupId: group.id });
    else showModal(AddEditCategoryScreenRoute, { categoryId: category.id });
  }

  // A swipe has three outcomes: a group or an enabled category opens its delete modal, while a
  // disabled category is restored at once, with an alert if that fails.
  function act({ group, category }: CategoryListRow) {
    if (group) showModal(CategoryGroupDeleteModalScreenRoute, { categoryGroup: group });
    else if (category.isDisabled) restoreCategory(category.id).catch(alertFailedWrite);
    else showModal(CategoryDeleteModalScreenRoute, { categoryId: category.id });
  }

  // The list goes back only from an order that it was given.
  const [refusedRows, setRefusedRows] = useState<CategoryListRow[]>();
  // Runs after the render that gave the list the refused order, and clears it. The next render
  // then passes the real order, which the list sees as a change and goes back to. Clearing an
  // undefined value changes nothing, so this does not loop.
  useEffect(() => setRefusedRows(undefined), [refusedRows]);

  // Takes the rows as they lie after the drop. A row let go where it was picked up needs neither a
  // write nor a reset.
  function drop(rows: CategoryListRow[], from: number, to: number) {
    if (from === to) return;
    const move = getCategoryMove(rows, to);
    // No move means that the row landed where it cannot stay, so the list is put back.
    if (move) void moveCategory(move);
    else setRefusedRows(rows);
  }

  // A search hides the type control and turns dragging off, as the rows then need not be the full
  // order. Groups and disabled categories cannot be dragged at any time. The key on the list
  // remounts it for each type, which resets the scroll position.
  return (
    <Screen screenError={screenError}>
      <NavBar title="Categories" right={data && { component: menu }} />
      <SearchHeader placeholder="Search" value={search} onChangeText={setSearch} />
      {data && !search && (
        <QelView className="border-b border-divider-primary bg-background-primary">
          <SegmentedControl
            options={TYPES}
            value={type}
            onChange={setType}
            style={[PAGE_COLUMN, { paddingHorizontal: 16, paddingVertical: 8 }]}
          />
        </QelView>
      )}
      {data ? (
        <DraggableList
          // Each type starts at its top.
          key={type}
          data={refusedRows ?? getCategoryListRows(data, type, search)}
          keyExtractor={getRowId}
          canDrag={({ category }) => !search && !!category && !category.isDisabled}
          activationDistance={5}
          contentContainerStyle={[LIST_COLUMN, { paddingBottom: bottom }]}
          onDragEnd={({ data: rows, from, to }) => drop(rows, from, to)}
          ListEmptyComponent={
            search ? (
              <EmptyCategorySearch search={search} />
            ) : (
              <Empty
                icon="folder"
                title="No groups yet"
                subtitle="A group holds your categories."
                buttonTitle="Add group"
                onPressButton={addGroup}
              />
            )
          }
          renderItem={({ item, drag, isActive }) => (
            <CategoryListItem
              row={item}
              isDragging={isActive}
              onLongPress={search || item.group || item.category.isDisabled ? undefined : drag}
              onPress={() => edit(item)}
              onSwipeAction={() => act(item)}
            />
          )}
        />
      ) : (
        <PageSkeleton shape="list" />
      )}
    </Screen>
  );
}
