/*
 * Fills the institution status screen with the notice for the preferred provider and connects its
 * buttons to navigation and the link flow. The main button goes on to linking, or back when the
 * institution takes no new connections. The other choices lead to a provider selection modal or to
 * adding an account by hand.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { ManualAccountTypeListRoute } from '@/screens/accounts/routes';
import { InstitutionStatusScreen } from '@/screens/institutions/InstitutionStatusScreen';
import { LinkAccountDataProviderSelectionModalRoute } from '@/screens/institutions/routes';
import { useInstitutionNotices } from '@/screens/institutions/useInstitutionNotices';
import type { LinkableInstitution } from '@/screens/linking/linkableInstitution';
import { useLinkInstitution } from '@/screens/linking/useLinkInstitution';
import { ACCOUNTS } from '@common/copy/accounts';
import type { Institution } from '@common/generated/graphql';

type Props = {
  /**
   * Callers may leave out the logo, the url and the flag; only what LinkableInstitution demands
   * must be there.
   */
  institution: LinkableInstitution & Partial<Pick<Institution, 'logo' | 'url' | 'newConnectionsDisabled'>>;
};

/** Stands between choosing an institution that has trouble, and linking it. */
export function InstitutionStatusContainer({ institution }: Props) {
  const { goBack, push, showModal } = useNavigation();
  const { getNoticeForInstitution } = useInstitutionNotices();
  const { openLinkFlowForInstitution, loadingInstitutionId } = useLinkInstitution();
  const { id, name, logo, preferredDataProvider } = institution;
  // A missing or null flag counts as false, so the main button then reads "Continue" and starts
  // linking.
  const newConnectionsDisabled = !!institution.newConnectionsDisabled;
  // Shared by the screen and the modal, so both lead to the same list.
  const addManualAccount = () => push(ManualAccountTypeListRoute);

  return (
    <InstitutionStatusScreen
      institutionLogo={logo}
      title={ACCOUNTS.SELECT_DATA_PROVIDER.ISSUES_REPORTED_DEFAULT_TITLE(name)}
      message={getNoticeForInstitution(id, preferredDataProvider)?.publicMessage ?? ''}
      loading={loadingInstitutionId === id}
      ctaLabel={newConnectionsDisabled ? 'Cancel' : 'Continue'}
      onPressCTA={() => (newConnectionsDisabled ? goBack() : void openLinkFlowForInstitution(institution))}
      onPressOtherOptions={() =>
        showModal(LinkAccountDataProviderSelectionModalRoute, {
          institution,
          // Passes the chosen provider along, whereas the main button names none.
          onPressDataProvider: (dataProvider) => void openLinkFlowForInstitution(institution, dataProvider),
          onPressAddManualAccount: addManualAccount,
        })
      }
      onPressAddManualAccount={addManualAccount}
      newConnectionsDisabled={newConnectionsDisabled}
    />
  );
}
