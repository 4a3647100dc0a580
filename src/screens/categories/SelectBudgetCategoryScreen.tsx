import { useRef, useState } from 'react';
import type { SectionList as NativeSectionList } from 'react-native';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { CHOOSER_SECTION_HEADER_HEIGHT, ChooserSectionHeader } from '@/components/chooser/ChooserSectionHeader';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { SearchBar } from '@/components/kit/inputs/SearchBar';
import { Screen } from '@/components/kit/layout/Screen';
import { SectionList } from '@/components/kit/lists/SectionList';
import { QelView } from '@/components/qel/QelView';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import {
  getBudgetCategorySections,
  type BudgetCategoryChoices,
  type CategoryRow,
  type CategorySection,
} from './categorySections';
import { EmptyCategorySearch } from './EmptyCategorySearch';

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
  const { title = 'Select category', onSelectCategory, onDismiss, ...choices } = props;
  const { goBack } = useNavigation();
  const { data, isLoadingInitialData, refetch } = useQuery(SELECT_BUDGET_CATEGORY_QUERY);
  const [search, setSearch] = useState('');
  const list = useRef<NativeSectionList<CategoryRow, CategorySection>>(null);

  const close = () => {
    goBack();
    onDismiss?.();
  };

  const select = (id: string) => {
    close();
    onSelectCategory(id);
  };

  const scrollToTop = () => list.current?.getScrollResponder()?.scrollTo({ y: 0, animated: false });

  return (
    <Screen>
      <NavBar title={title} right={{ icon: 'x', onPress: close }} />
      <QelView className="border-b border-divider-primary bg-background-primary px-default pb-sm pt-2xs">
        <SearchBar
          theme="light"
          placeholder="Search..."
          value={search}
          onChangeText={setSearch}
          onClear={scrollToTop}
        />
      </QelView>
      {isLoadingInitialData && <LoadingArea />}
      {!isLoadingInitialData && !data && <ErrorScreen screenError={{ onRetry: () => refetch() }} />}
      {data && (
        <SectionList<CategoryRow, CategorySection>
          ref={list}
          sections={getBudgetCategorySections(data.categoryGroups, search, choices)}
          keyExtractor={({ id }) => id}
          itemHeight={ROW_HEIGHT}
          sectionHeaderHeight={CHOOSER_SECTION_HEADER_HEIGHT}
          initialNumToRender={20}
          automaticallyAdjustKeyboardInsets
          contentInsetAdjustmentBehavior="automatic"
          renderSectionHeader={({ section }) => <ChooserSectionHeader title={section.name} />}
          renderItem={({ item }) => (
            <ChooserRow title={item.name} icon={item.icon} className="h-15" onPress={() => select(item.id)} />
          )}
          ListEmptyComponent={<EmptyCategorySearch search={search} />}
        />
      )}
    </Screen>
  );
}
