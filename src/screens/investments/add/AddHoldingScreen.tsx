/*
 * A form that adds a holding of one security by hand to an account. The security is fixed by the
 * caller; the account is either given too, and then shown as a disabled row, or picked on another
 * screen. Both ways it ends up in the form's values, from which the summary, the validation and
 * the submission read. After submitting, the screen calls `onAdded` and goes back.
 */
import type { ComponentProps } from 'react';
import { string } from 'yup';
import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { NumericField } from '@/components/forms/NumericField';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountPicker } from '@/screens/accounts/shared/AccountPicker';
import { SelectAccountScreenRoute } from '@/screens/accounts/routes';
import { useGetAccount } from '@/screens/accounts/shared/useGetAccount';
import { supportsManualHoldings } from '@common/lib/accounts/accountKinds';
import { Common_CreateManualHoldingDocument } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { parseNumber } from '@common/lib/numbers';
import { GET_HOLDING_SUMMARY_SECURITY_DETAILS_QUERY } from '../documents';
import { HoldingSummary } from '../holdings/HoldingSummary';
import { editHoldingFormValidationSchema } from '../holdingSchemas';
import { INVESTMENT_ACCOUNT_FILTERS } from '../investmentAccounts';

/**
 * The quantity follows the same rule as when a holding is edited. The account starts as an empty
 * string, which `required` rejects, so the form can't pass without one.
 */
const SCHEMA = editHoldingFormValidationSchema
  .pick(['quantity'])
  .shape({ accountId: string().required('Choose an account') });

interface Values {
  accountId: string;
  /**
   * Kept as typed and parsed where a number is needed, in the summary and on submission.
   */
  quantity: string;
}

interface Props {
  securityId: string;
  accountId?: Maybe<string>;
  accountName?: Maybe<string>;
  accountSubtype?: Maybe<string>;
  onAdded?: () => void;
}

/**
 * A component of its own because the form's context exists just below `EditorForm`. It renders
 * again as the user types, so the summary follows the quantity.
 */
function TypedSummary(security: ComponentProps<typeof HoldingSummary>) {
  const { values } = useFormContext<Values>();
  return <HoldingSummary {...security} quantity={parseNumber(values.quantity)} />;
}

/**
 * The picked account comes back through `onSelect`, which writes it to the form's `accountId`.
 */
function AccountChoice() {
  const { push } = useNavigation();
  const { values, errors, handleChangeField } = useFormContext<Values>();
  return (
    <AccountPicker
      accountId={values.accountId}
      error={errors.accountId}
      alwaysShowChevron
      showDivider
      onPress={() =>
        push(SelectAccountScreenRoute, {
          accountId: values.accountId,
          accountFilters: INVESTMENT_ACCOUNT_FILTERS,
          // Leaves out closed accounts and those that can't hold manual holdings.
          accountFilterFunc: (options) =>
            options.filter(({ fields }) => !fields.deactivatedAt && supportsManualHoldings(fields)),
          onSelect: handleChangeField('accountId'),
        })
      }
    />
  );
}

function GivenAccount({ id, name }: { id: string; name: Maybe<string> }) {
  const { account } = useGetAccount(id);
  // The name passed by the caller bridges the time until the account is loaded.
  return <InputRow.Button disabled hideChevron showDivider title="Account" value={account?.displayName ?? name} />;
}

export function AddHoldingScreen({ securityId, accountId, accountName, onAdded }: Props) {
  const { goBack } = useNavigation();
  const createHolding = useWrite(Common_CreateManualHoldingDocument);
  const { data, error, refetch } = useQuery(GET_HOLDING_SUMMARY_SECURITY_DETAILS_QUERY, {
    variables: { id: securityId },
  });
  // An error takes over the screen just when there is no data. If a later fetch fails, the form
  // and what was typed stay.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  async function add(values: Values) {
    // The account is read from the form and not from the prop. A given account gets there through
    // `initialValues`, so both ways meet here.
    const input = { securityId, accountId: values.accountId, quantity: parseNumber(values.quantity) };
    await createHolding({ input }).catch(alertUnlessRefused);
    onAdded?.();
    goBack();
  }

  // The form is there before the security has loaded, with a skeleton in place of the summary.
  // With a given account the quantity is the one thing left to fill in, so it takes the focus at
  // once; otherwise the user is left to choose the account first.
  return (
    <Screen screenError={screenError}>
      <EditorForm
        submitTitle="Add holding"
        initialValues={{ accountId: accountId ?? '', quantity: '' }}
        overrideValidationSchema={SCHEMA}
        onSubmit={add}
      >
        <RowGroup>{data?.security ? <TypedSummary {...data.security} /> : <QelSkeleton className="h-20" />}</RowGroup>
        <RowGroup>
          {accountId ? <GivenAccount id={accountId} name={accountName} /> : <AccountChoice />}
          <NumericField autoFocus={!!accountId} name="quantity" label="Quantity" placeholder="0.00" />
        </RowGroup>
      </EditorForm>
    </Screen>
  );
}
