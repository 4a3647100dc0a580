/*
 * Turns presses on the add-account screens into navigation or a link flow. Selecting an
 * institution first asks for confirmation where the institution wants it, then goes to its status
 * screen or opens the flow. The provider menu leads back into the same selection with a provider
 * chosen, so the confirmation applies there too. Manual shortcuts skip linking and go to a
 * creation form, with vehicles passing through a search first. The loading id comes from
 * useLinkInstitution and is returned for the rows to share.
 */
import { AccountTypeName } from '@common/constants/accounts';
import { ConnectEventNames } from '@common/constants/linkingAnalytics';
import type {
  DataProviderLegacy,
  Mobile_GetTopInstitutionGroupsQuery,
  Mobile_InstitutionRowFieldsFragment,
} from '@common/generated/graphql';
import type { PlaidFocus } from '@common/rules/signals';
import { track } from '@/lib/analytics/analytics';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { ManualAccountCreationScreenRoute, ManualAccountTypeListRoute } from '@/screens/accounts/routes';
import { isDataProvider } from '@/screens/institutions/institutionStatus';
import { LinkAccountDataProviderSelectionModalRoute } from '@/screens/institutions/routes';
import { useInstitutionNotices } from '@/screens/institutions/useInstitutionNotices';
import { VehicleSearchScreenRoute } from '@/screens/linkedValues/routes';
import { useFallbackDataProvider } from '../fallback/useFallbackDataProvider';
import { useLinkInstitution } from '../useLinkInstitution';

type Institution = Mobile_InstitutionRowFieldsFragment;
type TopInstitutionGroup = NonNullable<Mobile_GetTopInstitutionGroupsQuery['topInstitutionGroups']>[number];
/**
 * Derived from the query, so it follows the fields that are asked for. NonNullable strips the null
 * at each level before indexing.
 */
export type ManualAccountShortcut = NonNullable<TopInstitutionGroup['manualAccountShortcuts']>[number];

/** The person is asked first where the institution wants it. */
function askWhetherToConnect(institution: Institution, connect: () => void) {
  const { linkFlowWarnBeforeConnecting, linkFlowWarningTitle, linkFlowWarningMessage, name } = institution;
  if (!linkFlowWarnBeforeConnecting) return connect();
  // Cancel has no handler, so the attempt ends there. An empty title also gets the default,
  // because of `||`, while the message is dropped only when it is null or undefined.
  showAlert(linkFlowWarningTitle || `Before you connect ${name}`, linkFlowWarningMessage ?? undefined, [
    { text: 'Cancel', style: 'cancel' },
    { text: 'Continue', onPress: connect },
  ]);
}

/** What the screens on which an account is added do with a press. With a focus, Plaid looks for such accounts first. */
export function useAddAccount(focus?: PlaidFocus) {
  const { push, showModal, navigateToRouteName } = useNavigation();
  const { blockActionForDemoHousehold } = useDemoHousehold();
  const { notices } = useInstitutionNotices();
  const { offerFallbackDataProvider, getOpenConnectionFlowPayload } = useFallbackDataProvider();
  // The callback uses openLinkFlowForInstitution, which this very call returns, so it must not run
  // before the call has finished. An exit without a fallback provider offers nothing further.
  const { openLinkFlowForInstitution, loadingInstitutionId } = useLinkInstitution({
    onExitWithMetadata(metadata) {
      if (!metadata.fallbackInstitutionDataProvider) return;
      offerFallbackDataProvider(metadata, {
        onPressFallback: () => void openLinkFlowForInstitution(getOpenConnectionFlowPayload(metadata)),
      });
    },
  });

  // A notice without a provider covers the whole institution; one with a provider counts only if
  // that is the preferred one. So a notice about provider A doesn't warn for an institution that
  // prefers B. Until notices are there, the answer is false.
  const hasWarning = ({ id, preferredDataProvider }: Institution) =>
    !!notices?.some(
      ({ institutionId, dataProvider, showAsWarnBeforeConnecting }) =>
        institutionId === id &&
        showAsWarnBeforeConnecting &&
        (!dataProvider || isDataProvider(dataProvider, preferredDataProvider)),
    );

  /** Without a provider, an institution in trouble shows its state before anything is opened. */
  const selectInstitution = (institution: Institution, dataProvider?: DataProviderLegacy) =>
    askWhetherToConnect(institution, () => {
      // With new connections disabled, a plain press opens the status screen, but a press that
      // names a provider goes on to the link flow.
      if (!dataProvider && (institution.newConnectionsDisabled || hasWarning(institution))) {
        navigateToRouteName('InstitutionStatus', { institution });
      } else {
        void openLinkFlowForInstitution(institution, dataProvider, focus);
      }
    });

  const addManualAccount = () => push(ManualAccountTypeListRoute);

  const showProviders = (institution: Institution) =>
    blockActionForDemoHousehold(() => {
      // Tracked inside the guarded callback, so the event is sent only if the action really runs.
      track(ConnectEventNames.DataProviderSelectionMenuClicked, {
        institution_id: institution.id,
        institution_name: institution.name,
        preferred_data_provider: institution.preferredDataProvider,
      });
      showModal(LinkAccountDataProviderSelectionModalRoute, {
        institution,
        onPressDataProvider: (dataProvider) => selectInstitution(institution, dataProvider),
        onPressAddManualAccount: addManualAccount,
      });
    });

  function selectManualAccountShortcut({ accountType, accountSubtype }: ManualAccountShortcut) {
    // A shortcut without a type is created as an other asset, with an empty header title.
    const type = accountType?.name ?? AccountTypeName.OTHER_ASSET;
    // Shared by two paths: directly for types other than vehicle, and from the vehicle search when
    // the person prefers to enter the value by hand.
    const addByHand = () =>
      push(ManualAccountCreationScreenRoute, {
        accountType: type,
        accountSubtype: accountSubtype?.name,
        headerTitle: accountType?.display ?? '',
      });
    if (type !== AccountTypeName.VEHICLE) return addByHand();
    // A vehicle that was found fills in the form's vin, name and balance. Its subtype is passed as
    // a default, whereas addByHand passes the shortcut's own.
    push(VehicleSearchScreenRoute, {
      onVehiclePressed: ({ vin, name, value }) =>
        push(ManualAccountCreationScreenRoute, {
          vin,
          accountName: name,
          accountBalance: value,
          accountType: type,
          defaultAccountSubtype: 'car',
          headerTitle: 'a vehicle',
        }),
      onTrackVehicleValueManuallyButtonPressed: addByHand,
    });
  }

  return { selectInstitution, showProviders, selectManualAccountShortcut, addManualAccount, loadingInstitutionId };
}
