/*
 * Draws the accounts as a scrolling list of cards. Each group becomes a section, and each section
 * a card with a header that folds it, its account rows and a footer that reveals the hidden ones.
 * Folding and revealing are kept here as two maps of flags under the section's key, while
 * accounts, amounts and refresh state come in through props. The first render limits the rows of
 * each card, and a deferred one lifts the limit.
 */
import { useDeferredValue, useMemo, useRef, useState, type ComponentRef, type ReactElement } from 'react';
import { FlatList, RefreshControl, View, type StyleProp, type ViewStyle } from 'react-native';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { CardSkeleton } from '@/components/pages/PageSkeleton';
import { useKeptPlace } from '@/navigation/useKeptPlace';
import { useScrollToTop } from '@/navigation/useScrollToTop';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { useTheme } from '@/theme/useTheme';
import type { AccountFieldsFragment } from '@common/generated/graphql';
import { isAccountHidden } from '../shared/accountFlags';
import { accountGroupToSection, type AccountListSection } from '../shared/accountGroups';
import { AccountListItemNew } from '../shared/AccountListItemNew';
import { PlaceholderCard } from '../components/PlaceholderCard';
import type { AccountGroupOverview } from '../shared/useAccountGroups';
import { AccountListHeaderNew } from './AccountListHeaderNew';
import { AccountSectionListFooter } from './AccountSectionListFooter';

type Section = AccountListSection<AccountFieldsFragment>;

interface Props {
  header: ReactElement;
  groups: readonly AccountGroupOverview[];
  /** Each type's amount at the start of the period; without it the groups show no change. */
  previousAmountsByAccountType?: Partial<Record<string, number>>;
  timeframeDisplay: string;
  isLoading?: boolean;
  isRefreshing: boolean;
  onPressAccount?: (accountId: string) => void;
  onPressShare: () => void;
  onPressAddAccount: () => void;
  onRefresh: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Of each card. Under the chart, a phone's window holds no more, and the others come a moment later. */
const ROWS_AT_FIRST = 4;

/** "Other" can stand on both sides. */
const getSectionKey = ({ key, isAsset }: Section) => `${isAsset ? 'asset' : 'liability'}:${key}`;

/**
 * A key that was never toggled is missing and reads as false, so cards start unfolded and without
 * their hidden accounts. The updater builds on the current map, so several toggles before a render
 * all count.
 */
function useSectionFlags() {
  const [flags, setFlags] = useState<Partial<Record<string, boolean>>>({});
  return [flags, (key: string) => setFlags((current) => ({ ...current, [key]: !current[key] }))] as const;
}

/** One card for each group of accounts, under a header that scrolls with them. */
export function AccountsListNew(props: Props) {
  const { header, groups, previousAmountsByAccountType: startAmounts, isLoading, isRefreshing, onRefresh } = props;
  const { color } = useTheme().variables;
  // Rebuilt only when the groups change, so toggling a card leaves the sections as they are.
  const sections = useMemo(() => groups.map(accountGroupToSection), [groups]);
  // The first render gets 4 and a later one Infinity, with which slice keeps every row. A card
  // with ten accounts shows 4 rows, then 10.
  const rowLimit = useDeferredValue(Infinity, ROWS_AT_FIRST);
  // Kept here, since a card that scrolls far away is unmounted.
  const [collapsed, toggleCollapsed] = useSectionFlags();
  // Separate from the folding, so a card that is folded and opened again still shows the accounts
  // that were revealed.
  const [revealed, toggleRevealed] = useSectionFlags();

  // This function carries the flags, the row limit and the start amounts. The sections don't
  // change on a toggle, so it is the new function that makes the list redraw; if it were memoized,
  // it would need all of these as dependencies.
  const renderSection = ({ item: section }: { item: Section }) => {
    const key = getSectionKey(section);
    // Of 7 accounts with 2 hidden, 5 show at first and all 7 once revealed, in the section's own
    // order. The footer's count is taken from this list and not from the visible rows, so it stays
    // 2 either way.
    const openAccounts = section.data.filter((account) => !isAccountHidden(account));
    const rows = revealed[key] ? section.data : openAccounts;
    // An unknown start differs from a start of zero. Without startAmounts the header gets
    // undefined and shows no change; when they are there but lack this type, it gets 0, as for a
    // group that had nothing at the start of the period.
    return (
      <View className="mx-gutter mb-default overflow-hidden rounded-lg bg-background-primary shadow-sm">
        <AccountListHeaderNew
          title={section.title}
          isAsset={section.isAsset}
          currentAmount={section.amount}
          startAmount={startAmounts && (startAmounts[section.type] ?? 0)}
          percentage={section.percentage}
          timeframeDisplay={props.timeframeDisplay}
          isExpanded={!collapsed[key]}
          onPress={() => toggleCollapsed(key)}
          onPressShare={props.onPressShare}
        />
        <ExpandableView expanded={!collapsed[key]}>
          {rows.slice(0, rowLimit).map((account) => (
            <AccountListItemNew key={account.id} account={account} onPress={props.onPressAccount} />
          ))}
          <AccountSectionListFooter
            hiddenCount={section.data.length - openAccounts.length}
            isOpen={!!revealed[key]}
            onPress={() => toggleRevealed(key)}
          />
        </ExpandableView>
      </View>
    );
  };

  // Both hooks below take a function instead of the list itself, since the ref is still null
  // during the first render.
  const list = useRef<ComponentRef<typeof FlatList<Section>>>(null);
  useScrollToTop(() => list.current);
  useKeptPlace(() => list.current);

  function renderFooter() {
    // The skeleton takes the place of the invitation while loading, so nobody is asked to add an
    // account before the groups are known.
    if (isLoading) {
      return (
        <View className="mx-gutter">
          <CardSkeleton />
        </View>
      );
    }
    return (
      <View className="mx-gutter">
        <PlaceholderCard title="Add an account" onPress={props.onPressAddAccount} />
      </View>
    );
  }

  return (
    <FlatList
      ref={list}
      style={props.style}
      contentContainerClassName="pb-2xl"
      contentContainerStyle={PAGE_COLUMN}
      data={sections}
      keyExtractor={getSectionKey}
      renderItem={renderSection}
      // Under the chart, the first screen has room for no more.
      initialNumToRender={2}
      ListHeaderComponent={header}
      ListFooterComponent={renderFooter()}
      refreshControl={
        <RefreshControl refreshing={isRefreshing} onRefresh={onRefresh} tintColor={color.content.primary} />
      }
    />
  );
}
