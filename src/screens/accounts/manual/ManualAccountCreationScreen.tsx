/*
 * Takes the user from a chosen account type to a saved manual account. The account types come from
 * the day-long cache, and the form is mounted once they are loaded, with starting values drawn
 * from the route's props or from the type. Submitting creates the account, closes the modal, and
 * then opens the security search for an account with holdings or shows a toast for another one.
 */
import { ManualInvestmentAccountTrackingMode } from '@common/constants/accounts';
import { isManualHoldingsAccount } from '@common/lib/accounts/accountKinds';
import { Form } from '@/components/forms/Form';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { isWeb } from '@/platform/device';
import { SelectSecurityScreenRoute } from '@/screens/investments/routes';
import { AddManualAccountInnerForm } from './AddManualAccountInnerForm';
import { addManualAccountFormSchema, type ManualAccountFormValues } from './manualAccountForm';
import { useCachedAccountTypeOptions } from './useCachedAccountTypeOptions';
import { useCreateManualAccount } from './useCreateManualAccount';

/** How one account is spoken of, by the name of its type: in the title, and in the example of a name. */
const ONE_ACCOUNT: Partial<Record<string, { title: string; label: string }>> = {
  Cash: { title: 'a cash account', label: 'Cash' },
  Investments: { title: 'an investment account', label: 'Investment' },
  'Real Estate': { title: 'real estate', label: 'Real Estate' },
  Vehicles: { title: 'a vehicle', label: 'Vehicle' },
  Valuables: { title: 'valuables', label: 'Valuables' },
  'Credit Cards': { title: 'a credit card', label: 'Credit Card' },
  Loans: { title: 'a loan', label: 'Loan' },
  Other: { title: 'another account', label: 'Other' },
};

interface ManualAccountCreationScreenProps {
  /**
   * The name of a type, such as 'depository', and not its display text. It is matched against the
   * loaded types and passed on when the account is created.
   */
  accountType: string;
  accountSubtype?: string | null;
  /**
   * Used when accountSubtype is null or absent; without either, the type's first subtype is taken.
   */
  defaultAccountSubtype?: string;
  /** What follows "Add" in the title. */
  headerTitle: string;
  accountName?: string;
  accountBalance?: number;
  zpid?: string;
  vin?: string;
}

export function ManualAccountCreationScreen({ accountType, headerTitle, ...props }: ManualAccountCreationScreenProps) {
  const { dismissModal, showModal } = useNavigation();
  const toast = useToast(QelToast);
  const createAccount = useCreateManualAccount();
  const { accountTypes, getSubtypeOptions, isLoadingInitialData, error, refetch } = useCachedAccountTypeOptions();
  const { screenError } = useScreenRetry({ error, retryFn: refetch });
  // Undefined while the types load, and for a name that the server doesn't list.
  const type = accountTypes.find(({ name }) => name === accountType);
  // The title is looked up by headerTitle, the name's example by this. For 'Investments' the two
  // give "Add an investment account" and "My Investment Account"; a text without an entry is shown
  // as it stands.
  const typeName = type?.display ?? headerTitle;

  // The subtype may depend on the loaded types, which is why the form must not mount before they
  // are there. The first subtype is the first in the server's order, while the picker sorts by
  // label: with Checking, Savings and CD, the form starts on Checking although CD heads the list.
  // A balance of 0 in the props is kept, since ?? replaces just null and undefined.
  const initialValues: ManualAccountFormValues = {
    name: props.accountName ?? '',
    subtype: props.accountSubtype ?? props.defaultAccountSubtype ?? type?.possibleSubtypes[0]?.name,
    investmentsTrackingMethod: ManualInvestmentAccountTrackingMode.HOLDINGS,
    value: props.accountBalance ?? 0,
  };

  async function submit(values: ManualAccountFormValues) {
    const accountId = await createAccount(accountType, values, props).catch(alertUnlessRefused);
    // The search gets a modal of its own: going back to this form would only make the account twice.
    dismissModal();
    // The same test as in the form, with the submitted values. The new account's id goes along so
    // that the search knows which account the holding is for.
    if (isManualHoldingsAccount(accountType, values.investmentsTrackingMethod)) {
      showModal(SelectSecurityScreenRoute, { accountId });
    } else {
      toast.open({ variant: 'success', title: 'Account added' });
    }
  }

  return (
    <Screen screenError={screenError}>
      <NavBar title={`Add ${ONE_ACCOUNT[headerTitle]?.title ?? headerTitle}`} />
      {isLoadingInitialData ? (
        <LoadingArea />
      ) : (
        <ScrollView contentContainerClassName="w-full max-w-form self-center p-gutter">
          <Form
            initialValues={initialValues}
            overrideValidationSchema={addManualAccountFormSchema}
            // A phone finds no fields here, and would take the first one for the last.
            submitOnLastFieldReturn={isWeb}
            onSubmit={submit}
          >
            <AddManualAccountInnerForm
              accountTypeOption={{ value: accountType, label: ONE_ACCOUNT[typeName]?.label ?? typeName }}
              subtypeChoices={getSubtypeOptions(accountType)}
              zpid={props.zpid}
              vin={props.vin}
            />
          </Form>
        </ScrollView>
      )}
    </Screen>
  );
}
