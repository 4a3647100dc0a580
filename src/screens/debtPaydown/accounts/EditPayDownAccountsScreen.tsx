/*
 * Lists the household's debts with a switch for each, which decides whether the plan includes it.
 * The accounts come from a query of their own, and the screen shows a loading area until they
 * arrive, or an error if they can't be had. Changes are sent by the switches themselves.
 */
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { InfoCard } from '@/components/kit/layout/InfoCard';
import { Screen } from '@/components/kit/layout/Screen';
import { PageBody } from '@/components/pages/PageBody';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { PayDownAccountSwitches } from '../components/PayDownAccountSwitches';
import { DEBT_PAYDOWN_ACCOUNTS_QUERY } from '../documents';

const { PROMPT, DESCRIPTION } = SAVINGS_GOALS.EDIT_PAY_DOWN_ACCOUNTS_MODAL;

/** Chooses which debts the plan pays down. */
export function EditPayDownAccountsScreen() {
  const { dismissModal } = useNavigation();
  // An answer already in the cache is shown at once, without a request.
  const { data, error, refetch } = useQuery(DEBT_PAYDOWN_ACCOUNTS_QUERY, { fetchPolicy: 'cache-first' });
  // An error counts just as long as there is nothing to show. If a refetch fails with accounts on
  // screen, the switches stay.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  // Done merely closes the modal. There is nothing left to save at that point, as a switch sends
  // its update when it is pressed.
  return (
    <Screen screenError={screenError}>
      <NavBar left={null} right={{ text: 'Done', color: 'content.link', onPress: () => dismissModal() }} />
      {data ? (
        <PageBody>
          <InfoCard title={PROMPT} subtitle={DESCRIPTION} />
          <PayDownAccountSwitches accounts={data.debtAccounts ?? []} />
        </PageBody>
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
