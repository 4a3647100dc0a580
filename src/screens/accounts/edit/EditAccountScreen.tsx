/*
 * Fetches an account, fills a form with it and saves what was changed. The screen shows a skeleton
 * until data arrives, then the form, or a notice when the answer holds no account. The form's
 * values are taken once when it mounts, and saving compares the submitted values with the opened
 * ones to build the update.
 */
import { useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { EditorForm } from '@/components/pages/EditorForm';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import type { Mobile_GetEditAccountScreenQuery } from '@common/generated/graphql';
import { AccountNotFound } from '../components/AccountNotFound';
import {
  editAccountValidationSchema,
  getEditAccountValues,
  getUpdateAccountInput,
  type EditAccountValues,
} from './editAccountForm';
import { EditAccountInnerForm } from './EditAccountInnerForm';
import { useUpdateAccount } from './useUpdateAccount';

/**
 * EditAccountFormFields is the fragment that the form's values are made from, so a field that is
 * new to the form has to be added there.
 */
const GET_EDIT_ACCOUNT_SCREEN = gql(`
  query Mobile_GetEditAccountScreen($id: UUID!) {
    account(id: $id) {
      id
      displayLastUpdatedAt
      ...EditAccountFormFields
      ...NewAccountLogoFields
    }
  }
`);

function EditAccountForm({ account }: { account: NonNullable<Mobile_GetEditAccountScreenQuery['account']> }) {
  const { goBack } = useNavigation();
  const updateAccount = useUpdateAccount();
  // Kept in state so that a later change of the account, such as a refetch, doesn't replace the
  // values that the user started from.
  const [initialValues] = useState(() => getEditAccountValues(account));

  async function save(values: EditAccountValues, opened: EditAccountValues) {
    const input = getUpdateAccountInput(account.id, values, opened);
    // The input always has its id, so one key means that nothing changed. Renaming Wallet to "
    // Wallet " is trimmed away and leaves { id }, so the screen goes back without a request, while
    // a new name gives { id, name } and is sent.
    const hasChanges = Object.keys(input).length > 1;
    if (hasChanges) await updateAccount(input).catch(alertUnlessRefused);
    goBack();
  }

  return (
    <EditorForm
      submitTitle="Save"
      initialValues={initialValues}
      overrideValidationSchema={editAccountValidationSchema}
      onSubmit={save}
    >
      <EditAccountInnerForm account={account} />
      <RelativeDateLabel
        prefix="Last updated:"
        date={account.displayLastUpdatedAt}
        size="small"
        color="content.secondary"
        className="text-center"
      />
    </EditorForm>
  );
}

export function EditAccountScreen({ accountId }: { accountId: string }) {
  // The form takes its values once, so they must not be the cache's old ones.
  const { data, error, refetch } = useQuery(GET_EDIT_ACCOUNT_SCREEN, {
    variables: { id: accountId },
    fetchPolicy: 'network-only',
  });
  // An error counts only while there is no data. If a refetch fails later, the form stays with its
  // unsaved edits.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  function renderContent() {
    // Also what is rendered under a screen error, since there is no data then either.
    if (!data) return <PageSkeleton shape="groups" />;
    return data.account ? <EditAccountForm account={data.account} /> : <AccountNotFound />;
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
