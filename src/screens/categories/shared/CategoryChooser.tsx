/*
 * Offers the categories in a searchable list, with recommendations on top and an entry for adding
 * a new one. The query's groups are filtered for purchases and then turned into sections together
 * with the recommendations and the search text. Choosing a row is handed to the caller, which
 * marks the current and the saving row through props. Adding opens the editor as a modal, and its
 * result reloads the list.
 */
import { useState } from 'react';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { Icon } from '@/components/kit/media/Icon';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { useQuery } from '@/lib/graphQl/useQuery';
import { deepMemo } from '@/lib/hooks/deepMemo';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { CategoryGroupType } from '@common/generated/graphql';
import {
  getTransactionCategorySections,
  type CategoryRow,
  type CategorySection,
  type Recommendation,
} from './categorySections';
import { GET_CATEGORY_GROUPS_WITH_CATEGORIES } from './documents';
import { EmptyCategorySearch } from './EmptyCategorySearch';

interface Props {
  title: string;
  /** What the category is for. */
  subject: string;
  currentCategoryId?: string;
  /**
   * The row with this id shows that it is being saved; null or undefined marks none.
   */
  savingCategoryId?: string | null;
  recommendations?: readonly Recommendation[];
  /** For what was bought, which is never an income. */
  isPurchase?: boolean;
  onChoose: (category: CategoryRow) => void;
  /**
   * Gets only the new category's name, not its id.
   */
  onCreated?: (name: string) => void;
}

/**
 * Takes flags rather than the current and saving ids, so a press changes the props of just the
 * rows concerned.
 */
interface ChoiceProps {
  category: CategoryRow;
  isCurrent: boolean;
  isSaving: boolean;
  onChoose: (category: CategoryRow) => void;
}

/** A press draws its own row alone, so that it shows at once. */
const Choice = deepMemo(function Choice({ category, isCurrent, isSaving, onChoose }: ChoiceProps) {
  return (
    <ChooserRow
      title={category.name}
      icon={category.icon}
      transactionCount={category.occurrences}
      variant={isCurrent ? 'current' : 'default'}
      isSaving={isSaving}
      onPress={() => onChoose(category)}
    />
  );
});

/** The household's categories in their groups, to search, to choose from and to add to. */
export function CategoryChooser({
  title,
  subject,
  currentCategoryId,
  savingCategoryId,
  recommendations = [],
  isPurchase = false,
  onChoose,
  onCreated,
}: Props) {
  const { showModalByName } = useNavigation();
  const [search, setSearch] = useState('');
  // Keeps one identity across renders; otherwise a caller's inline function would be a new prop
  // for each row every time.
  const choose = useStableCallback(onChoose);
  const { data, isLoadingInitialData, refetch } = useQuery(GET_CATEGORY_GROUPS_WITH_CATEGORIES);
  useReloadOn(['categories'], refetch);

  // Drops only income for a purchase, so transfers stay. Before the data arrives the list is
  // empty.
  const groups = data?.categoryGroups.filter(({ type }) => !isPurchase || type !== CategoryGroupType.INCOME) ?? [];
  const sections = getTransactionCategorySections(groups, recommendations, search);

  function addCategory() {
    // A new category starts with the type of the current one's group: with an income category
    // chosen, it is income. Without a current category it is an expense, and for a purchase it is
    // an expense in any case.
    const currentGroup = groups.find(({ categories }) => categories.some(({ id }) => id === currentCategoryId));
    showModalByName('AddEditCategoryScreen', {
      initialValues: {
        name: search,
        type: (!isPurchase && currentGroup?.type) || CategoryGroupType.EXPENSE,
      },
      // Closing the editor without a new name changes nothing. The reload isn't awaited, so
      // onCreated may run before the list holds the new category.
      afterSubmit(result?: { newCategoryName?: string }) {
        if (!result?.newCategoryName) return;
        void refetch();
        onCreated?.(result.newCategoryName);
      },
    });
  }

  // Loading is tested first, because data is missing then too and the error would show instead.
  // The note about an empty search needs data, or it would claim that nothing matches before
  // anything was looked through.
  function renderFooter() {
    if (isLoadingInitialData) return <LoadingArea />;
    if (!data) return <ErrorScreen screenError={{ onRetry: refetch }} />;
    return sections.length === 0 ? <EmptyCategorySearch search={search} /> : undefined;
  }

  return (
    <ChooserPage title={title} subject={subject} search={search} searchPlaceholder="Search" onChangeSearch={setSearch}>
      <SectionList<CategoryRow, CategorySection>
        sections={sections}
        keyExtractor={({ id }) => id}
        initialNumToRender={24}
        ListHeaderComponent={
          <ChooserRow
            variant="action"
            title="New Category"
            icon={<Icon name="plus" color="content.link" />}
            onPress={addCategory}
          />
        }
        ListFooterComponent={renderFooter()}
        renderSectionHeader={({ section }) => <ListBand title={section.name} />}
        renderItem={({ item }) => (
          <Choice
            category={item}
            isCurrent={item.id === currentCategoryId}
            isSaving={item.id === savingCategoryId}
            onChoose={choose}
          />
        )}
      />
    </ChooserPage>
  );
}
