/*
 * Lets a person choose among the household's tags and hands the chosen ids to `onChange`. Tags
 * from the query become options for a generic list screen, which gives the chosen ones back to
 * `confirm`. There they are checked against a fresh list before the caller hears of them. Until
 * the tags are known, a loading or error page stands in for the list.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { ChooserRow } from '@/components/chooser/ChooserRow';
import { ListSelectScreen, type ListSelectScreenProps } from '@/components/forms/listSelect/ListSelectScreen';
import type { ListOption } from '@/components/forms/listSelect/options';
import { Dot } from '@/components/kit/feedback/Dot';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Icon } from '@/components/kit/media/Icon';
import { ChooserPage } from '@/components/pages/ChooserPage';
import { EmptyTagSearch } from './EmptyTagSearch';
import { DOT_SIZE_PT } from './tags';
import { useAddTag } from './useAddTag';
import { useTransactionTags } from './useTransactionTags';

type TransactionTagsListSelectScreenProps = Omit<ListSelectScreenProps, 'options' | 'selected'> & {
  selectedIds: readonly string[];
  /** Awaited before the screen closes. */
  onChange: (tagIds: string[]) => unknown;
};

export function TransactionTagsListSelectScreen(props: TransactionTagsListSelectScreenProps) {
  const { selectedIds, onChange, ...listProps } = props;
  // Shows cached tags at once and still asks the server. `hasFailed` needs missing data as well as
  // an error, so a failed refresh over cached tags keeps the list.
  const { tags, isLoadingInitialData, hasFailed, refetch } = useTransactionTags({}, 'cache-and-network');
  const addTag = useAddTag();

  const options = useMemo(
    () =>
      tags.map(({ id, name, color }) => ({ title: name, value: id, icon: <Dot size={DOT_SIZE_PT} color={color} /> })),
    [tags],
  );

  async function confirm(chosen: ListOption[]) {
    // Another member may have deleted one of them. If there is no telling, the server will.
    const latest = await refetch().catch(() => undefined);
    // A failed refetch leaves `latest` undefined, and the tags already on screen serve instead. If
    // tags 1 and 3 were chosen and the answer holds 1 and 2, `onChange` gets just 1.
    const existing = latest?.data?.householdTransactionTags ?? tags;
    await onChange(chosen.map(({ value }) => value).filter((value) => existing.some(({ id }) => id === value)));
  }

  // Without the tags, "Done" would read as "remove them all".
  if (isLoadingInitialData || hasFailed) {
    return (
      <ChooserPage title={listProps.title} screenError={hasFailed && { onRetry: () => refetch() }}>
        <LoadingArea />
      </ChooserPage>
    );
  }

  // The footer row goes away when a search matches nothing, but stays when the household has no
  // tags at all. `listProps` comes last, so a prop from the caller wins over one of the same name
  // set here.
  return (
    <ListSelectScreen
      options={options}
      selected={options.filter(({ value }) => selectedIds.includes(value))}
      onPressDone={confirm}
      renderEmptySearch={({ searchValue, resetSearch }) => (
        <EmptyTagSearch searchValue={searchValue} resetSearch={resetSearch} />
      )}
      ListFooterComponent={(listed) =>
        (listed.length > 0 || options.length === 0) && (
          <ChooserRow
            variant="action"
            title="Create new tag"
            icon={
              // As wide as where the tags have their dots.
              <View className="w-8 items-center">
                <Icon name="plus" color="content.link" />
              </View>
            }
            onPress={() => addTag()}
          />
        )
      }
      {...listProps}
    />
  );
}
