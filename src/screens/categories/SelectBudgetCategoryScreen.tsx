/*
 * Lets the user pick a category from a searchable list in sections. One query loads the groups,
 * and the sections are worked out on each render from those groups, the search text and the
 * caller's choices, so typing changes nothing in the query. Choosing a row closes the screen first
 * and then reports the id.
 */
import { useRef, useState } from 'react';
import type { SectionList as NativeSectionList } from 'react-native';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { isNotNil } from '@common/lib/guards';
import { Category } from './Category';
import {
  getBudgetCategorySections,
  type BudgetCategoryChoices,
  type CategoryRow,
  type CategorySection,
} from './shared/categorySections';
import { EmptyCategorySearch } from './shared/EmptyCategorySearch';

/**
 * The list takes this as the height of a row, so it has to change together with the fixed height
 * class in `Category`.
 */
const ROW_HEIGHT = 60;

export const SELECT_BUDGET_CATEGORY_QUERY = gql(`
  query SelectBudgetCategoryScreenQuery {
    categoryGroups {
      id
      name
      order
      type
      groupLevelBudgetingEnabled
      categories {
        id
        name
        order
        icon
      }
    }
  }
`);

type SelectBudgetCategoryScreenProps = BudgetCategoryChoices & {
  title?: string;
  onSelectCategory: (id: string) => void;
  /** Called when the picker closes through its own controls, before `onSelectCategory`. */
  onDismiss?: () => void;
};

/** Hands the chosen category to its caller, and saves nothing itself. */
export function SelectBudgetCategoryScreen(props: SelectBudgetCategoryScreenProps) {
  // Whatever isn't named here lands in `choices` and goes to `getBudgetCategorySections`, so a new
  // prop meant for the screen itself has to be taken out on this line.
  const { title = 'Select category', onSelectCategory, onDismiss, ...choices } = props;
  const { goBack } = useNavigation();
  const { data, isLoadingInitialData, refetch } = useQuery(SELECT_BUDGET_CATEGORY_QUERY);
  const [search, setSearch] = useState('');
  const list = useRef<NativeSectionList<CategoryRow, CategorySection>>(null);

  const close = () => {
    goBack();
    onDismiss?.();
  };

  // The order matters to callers: `goBack`, then `onDismiss`, then `onSelectCategory`. A caller
  // that navigates in `onSelectCategory` does so after the picker's own `goBack`, which could
  // otherwise undo that step. `onDismiss` is therefore no sign that nothing was chosen.
  const select = (id: string) => {
    close();
    onSelectCategory(id);
  };

  // Until the data arrives there is no list to refer to, and the call does nothing.
  const scrollToTop = () => list.current?.getScrollResponder()?.scrollTo({ y: 0, animated: false });

  // The error needs both the end of loading and no data, so the list stays as long as there is
  // data to show. Labels depend on `choices.remaining` as a whole: without it rows have none. With
  // it, a row with 0 left reads "remaining", and one without a value reads "No budget".
  return (
    <ChooserPage
      title={title}
      search={search}
      onChangeSearch={setSearch}
      onClearSearch={scrollToTop}
      onClose={close}
      screenError={!isLoadingInitialData && !data && { onRetry: () => refetch() }}
    >
      {isLoadingInitialData && <LoadingArea />}
      {data && (
        <SectionList<CategoryRow, CategorySection>
          ref={list}
          sections={getBudgetCategorySections(data.categoryGroups, search, choices)}
          keyExtractor={({ id }) => id}
          itemHeight={ROW_HEIGHT}
          sectionHeaderHeight={ListBand.heightPx}
          initialNumToRender={20}
          contentInsetAdjustmentBehavior="automatic"
          renderSectionHeader={({ section }) => <ListBand title={section.name} />}
          renderItem={({ item }) => (
            <Category
              name={item.name}
              icon={item.icon}
              amount={item.remaining}
              amountLabel={choices.remaining && (isNotNil(item.remaining) ? 'remaining' : 'No budget')}
              isMuted={choices.remaining && !isNotNil(item.remaining)}
              onPress={() => select(item.id)}
            />
          )}
          ListEmptyComponent={<EmptyCategorySearch search={search} />}
        />
      )}
    </ChooserPage>
  );
}
