/*
 * Lists the accounts that can hold goal money, grouped under section titles, with one card for
 * each account. The query result is turned into sections on every render, and the cards do their
 * own writing, so this screen only reads and reloads. Until data arrives it shows a loading area,
 * and an empty state appears only once data is there and yields no sections.
 */
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { InfoCard } from '@/components/kit/layout/InfoCard';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { GET_SAVINGS_GOAL_EDIT_ACCOUNTS } from '../shared/documents';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { getGoalAccountSections, getSavingsGoalsAccountFilters } from '@common/lib/savingsGoals/goalAccounts';
import { GoalAccountCard } from './GoalAccountCard';

const { PROMPT, DESCRIPTION_MOBILE, EMPTY } = SAVINGS_GOALS.EDIT_ACCOUNTS_MODAL;

/** Which accounts hold money for goals, and which belong to one goal whole. */
export function EditGoalAccountsScreen() {
  const { goBack } = useNavigation();
  // The flag feeds the query variables, so a change of it asks for a different set of accounts.
  const enableCrypto = useIsFeatureFlagOn('feat-savings-goals-enable-crypto-accounts', 'on');
  const { data, error, refetch } = useQuery(GET_SAVINGS_GOAL_EDIT_ACCOUNTS, {
    variables: { filters: getSavingsGoalsAccountFilters(enableCrypto) },
  });
  // An error takes over the screen only while there is nothing to show. If a later reload fails,
  // the list already loaded stays in place.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Changes to goals or accounts made elsewhere, such as money withdrawn in the confirmation
  // modal, can alter what the cards show.
  useReloadOn(['goals', 'accounts'], refetch);
  // Missing data counts as no accounts, which is why the empty state below also checks data.
  const sections = getGoalAccountSections(data?.accounts ?? []);

  return (
    <Screen backgroundColor="background.page" screenError={screenError}>
      <NavBar left={null} right={{ text: 'Done', color: 'content.link', onPress: goBack }} />
      <PageBody>
        <InfoCard title={PROMPT} subtitle={DESCRIPTION_MOBILE} />
        {!data && <LoadingArea />}
        {data && sections.length === 0 && <Empty icon="landmark" title={EMPTY.TITLE} subtitle={EMPTY.SUBTITLE} />}
        {sections.map(({ title, accounts }) => (
          <View key={title} className="gap-xs">
            <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary" className="px-default">
              {title}
            </QelText>
            <View className="gap-sm">
              {accounts.map((account) => (
                <GoalAccountCard key={account.id} account={account} />
              ))}
            </View>
          </View>
        ))}
      </PageBody>
    </Screen>
  );
}
