import { useState } from 'react';
import { Keyboard } from 'react-native';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { Icon } from '@/components/kit/media/Icon';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import {
  getTransactionCategorySections,
  type CategoryRow,
  type CategorySection,
} from '@/screens/categories/categorySections';
import { GET_CATEGORY_GROUPS_WITH_CATEGORIES } from '@/screens/categories/documents';
import { CategoryGroupType } from '@common/generated/graphql';

type Props = {
  onSelect: (category: CategoryRow) => void;
  currentCategoryId?: string;
  /** What the category is for. */
  subtitle: string;
};

/** Chooses the category of one thing that was bought, which is never an income. */
export function MagicImportSelectCategoryScreen({ onSelect, currentCategoryId, subtitle }: Props) {
  const { goBack, showModalByName } = useNavigation();
  const [search, setSearch] = useState('');
  const { data, isLoadingInitialData, refetch } = useQuery(GET_CATEGORY_GROUPS_WITH_CATEGORIES);
  useReloadOn(['categories'], refetch);

  const groups = data?.categoryGroups.filter(({ type }) => type !== CategoryGroupType.INCOME) ?? [];

  function choose(category: CategoryRow) {
    Keyboard.dismiss();
    goBack();
    onSelect(category);
  }

  function renderFooter() {
    if (data) return undefined;
    return isLoadingInitialData ? <LoadingArea /> : <ErrorScreen screenError={{ onRetry: refetch }} />;
  }

  return (
    <ChooserPage
      title="Change category"
      subject={subtitle}
      search={search}
      searchPlaceholder="Search"
      onChangeSearch={setSearch}
    >
      <SectionList<CategoryRow, CategorySection>
        sections={getTransactionCategorySections(groups, [], search)}
        keyExtractor={({ id }) => id}
        initialNumToRender={24}
        ListHeaderComponent={
          <ChooserRow
            variant="action"
            title="New Category"
            icon={<Icon name="plus" color="content.link" />}
            onPress={() =>
              showModalByName('AddEditCategoryScreen', {
                initialValues: { name: search, type: CategoryGroupType.EXPENSE },
                afterSubmit: () => void refetch(),
              })
            }
          />
        }
        ListFooterComponent={renderFooter()}
        renderSectionHeader={({ section }) => <ListBand title={section.name} />}
        renderItem={({ item }) => (
          <ChooserRow
            title={item.name}
            icon={item.icon}
            variant={item.id === currentCategoryId ? 'current' : 'default'}
            onPress={() => choose(item)}
          />
        )}
      />
    </ChooserPage>
  );
}
