/*
 * Shows a single institution group, found by its type in the same query that fills the group list,
 * and passes the grid's presses to useAddAccount. Until the group is there, the title is empty and
 * a loading area takes the grid's place. allowManualAccount governs the shortcuts and the manual
 * button, and is passed on to the request modal.
 */
import { TopInstitutionGroupType } from '@common/generated/graphql';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { RequestNewInstitutionRoute } from '../routes';
import { useSupportedDataProviders } from '../useSupportedDataProviders';
import { TOP_INSTITUTION_GROUPS_QUERY } from './documents';
import { TopInstitutionsGrid } from './TopInstitutionsGrid';
import { useAddAccount } from './useAddAccount';

interface Props {
  type: TopInstitutionGroupType;
  allowManualAccount?: boolean;
}

/** One group of institutions. */
export function TopInstitutionGroupScreen({ type, allowManualAccount }: Props) {
  const { showModal } = useNavigation();
  // These must match the variables the group list used, or the cached answer won't be found under
  // them.
  const dataProviders = useSupportedDataProviders();
  const { data, error, refetch } = useQuery(TOP_INSTITUTION_GROUPS_QUERY, {
    variables: { dataProviders },
    // The screen below has just asked.
    fetchPolicy: 'cache-first',
  });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Only the investments and loans group sets a focus. For banks and credit cards, for example, it
  // is undefined and the link flow opens without one.
  const actions = useAddAccount(type === TopInstitutionGroupType.INVESTMENTS_LOANS ? 'investments' : undefined);
  const group = data?.topInstitutionGroups?.find((other) => other.type === type);

  // The arrow around selectInstitution passes the institution alone. Without a provider, one in
  // trouble can show its status screen before the link flow.
  return (
    <Screen screenError={screenError}>
      <NavBar title={group?.shortTitle ?? group?.title ?? ''} />
      {group ? (
        <TopInstitutionsGrid
          institutions={group.institutions ?? []}
          onSelectInstitution={(institution) => actions.selectInstitution(institution)}
          manualAccountShortcuts={allowManualAccount ? group.manualAccountShortcuts : undefined}
          onSelectManualAccountShortcut={actions.selectManualAccountShortcut}
          loadingInstitutionId={actions.loadingInstitutionId}
          onPressMoreButton={actions.showProviders}
          onPressAddManualAccount={allowManualAccount ? actions.addManualAccount : undefined}
          onPressRequestNewConnection={() =>
            showModal(RequestNewInstitutionRoute, {
              institutionName: '',
              allowManualAccount: allowManualAccount ?? false,
              onFinished: () => {},
            })
          }
        />
      ) : (
        <LoadingArea />
      )}
    </Screen>
  );
}
