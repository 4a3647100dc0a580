/*
 * Lets a person drag the category groups of one type into a new order and save it. The outer
 * screen loads the categories, files the groups by type and mounts the draggable list once data is
 * there. A drop changes only a draft held by useCategoryGroupOrder, which also remembers which
 * groups were dragged. Saving writes the draft as a series of moves and leaves the screen when
 * they have all succeeded.
 */
import { FormHold } from '@/components/forms/FormHold';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { DraggableList } from '@/components/kit/lists/DraggableList';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { manageCategoriesAdapter } from '../shared/categoryOrder';
import { useCategories, type CategoryGroup } from '../shared/useCategories';
import type { CategoryGroupType } from '@common/generated/graphql';
import { isNotNil } from '@common/lib/guards';
import { CategoryListItem } from './CategoryListItem';
import { useCategoryGroupOrder } from './useCategoryGroupOrder';

/**
 * Must not mount before the data is there: the hook takes its draft from the groups of the first
 * render, so an empty list at that point would leave nothing to drag.
 */
function GroupOrder({ groups }: { groups: readonly CategoryGroup[] }) {
  const { goBack } = useNavigation();
  // goBack runs only after a successful save. After a failure the screen stays open with the draft
  // as it was.
  const { ids, setOrder, save, isSaving } = useCategoryGroupOrder(groups, goBack);

  return (
    <>
      <FormHold value={isSaving}>
        <DraggableList
          // A group that has gone meanwhile drops out.
          data={ids.map((id) => groups.find((group) => group.id === id)).filter(isNotNil)}
          keyExtractor={({ id }) => id}
          activationDistance={5}
          onDragEnd={({ data, to }) =>
            setOrder(
              data.map(({ id }) => id),
              data[to]!.id,
            )
          }
          renderItem={({ item: group, drag, isActive }) => (
            <CategoryListItem
              row={{ group }}
              count={group.categories.length}
              isDragging={isActive}
              onLongPress={drag}
            />
          )}
        />
      </FormHold>
      <PageFooter>
        <QelButton variant="primary" size="lg" isLoading={isSaving} disabled={isSaving} onPress={() => void save()}>
          Save
        </QelButton>
      </PageFooter>
    </>
  );
}

/** Puts the groups of one type into a new order, which is saved as a whole. */
export function CategoryGroupOrderScreen({ type }: { type: CategoryGroupType }) {
  const { data, error, refetch } = useCategories();
  // An error counts only while there is no data, so a failed reload doesn't take away a list that
  // is already shown.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Copes with undefined data while loading. A type without groups has no entry here, hence the
  // empty list further down.
  const [groupsByType] = manageCategoriesAdapter(data);

  return (
    <>
      <CloseBar title="Reorder groups" />
      <Screen screenError={screenError}>
        {data ? <GroupOrder groups={groupsByType[type] ?? []} /> : <LoadingArea />}
      </Screen>
    </>
  );
}
