/*
 * Lists the household's rules under a search field and opens the editor for a new rule or a
 * pressed one. The search text lives here and goes to useRules, whose filtered result feeds the
 * rows, the count in the heading and the empty state. Whether `data` is there separates the
 * skeleton from the list, so a reload keeps the rows in place.
 */
import { useState } from 'react';
import { RefreshControl } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { SectionList } from '@/components/kit/lists/SectionList';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelText } from '@/components/qel/QelText';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import type { TransactionRule as Rule } from '@common/lib/rules/openRule';
import { CreateEditRuleScreenRoute } from '../routes';
import { TransactionRule } from './TransactionRule';
import { useRules } from './useRules';

const GOALS_NOTICE = 'Rules that include goals won’t currently run. We will be adding improved goal automations soon.';

export function RulesSettingsScreen() {
  const { showModal } = useNavigation();
  const { isOn: hasGoals, isTransactionLinkingEnabled } = useSavingsGoalsFeatureStatus();
  const [search, setSearch] = useState('');
  // The field keeps the text as it was typed and the filter gets it trimmed, so " coffee " finds
  // the same rules as "coffee".
  const { rules, data, error, refetch } = useRules(search.trim());
  // The error takes over the screen when nothing has loaded yet. Once there is data, a failed
  // reload does not replace the list.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Rows show names of merchants, categories, tags and accounts, so a change to one of those makes
  // the list stale just as a change to a rule does.
  useReloadOn(['rules', 'merchants', 'categories', 'tags', 'accounts'], refetch);

  // A failed reload leaves the list as it was.
  const reload = async () => void (await Promise.allSettled([refetch()]));
  // The spinner belongs to the pull gesture: useReloadOn calls `refetch` directly and leaves
  // `isRefreshing` alone.
  const [isRefreshing, refresh] = useLoading(reload);

  // Without an `editingRule` the editor is opened for a new rule; a pressed row passes its own.
  const create = () => showModal(CreateEditRuleScreenRoute);

  // A search gets its one section even when nothing matches, because the heading with the count
  // belongs to the section. With no search and no rules there is no section, so "0 transaction
  // rules" doesn't appear above the invitation to create one. The empty state sits in the footer
  // so that it can follow the heading in the first case and stand alone in the second.
  return (
    <Screen screenError={screenError}>
      <NavBar title="Rules" right={{ icon: 'plus', accessibilityLabel: 'Create a new rule', onPress: create }} />
      <SearchHeader placeholder="Search" value={search} onChangeText={setSearch} />
      {hasGoals && !isTransactionLinkingEnabled && (
        <QelText size="sm" color="secondary" className="bg-background-primary p-default">
          {GOALS_NOTICE}
        </QelText>
      )}
      {!data && <PageSkeleton shape="list" />}
      {data && (
        <SectionList<Rule>
          sections={rules.length > 0 || search ? [{ data: rules }] : []}
          keyExtractor={({ id }) => id}
          keyboardDismissMode="on-drag"
          stickySectionHeadersEnabled={false}
          refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={refresh} />}
          renderSectionHeader={() => (
            <ListBand title={pluralize('rule', rules.length, { inclusive: true, modifier: 'transaction' })} />
          )}
          renderItem={({ item }) => (
            <TransactionRule rule={item} onPress={() => showModal(CreateEditRuleScreenRoute, { editingRule: item })} />
          )}
          ListFooterComponent={
            rules.length === 0 ? (
              <Empty
                icon={search ? 'search' : 'zap'}
                title={search ? 'No rules found' : 'Let rules sort your transactions'}
                subtitle={search ? undefined : 'Say once what belongs where, and new transactions follow.'}
                buttonTitle="Create a new rule"
                onPressButton={create}
              />
            ) : undefined
          }
        />
      )}
    </Screen>
  );
}
