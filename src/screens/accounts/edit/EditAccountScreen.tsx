import { useState } from 'react';
import { Form } from '@/components/forms/Form';
import { useFormContext } from '@/components/forms/FormContext';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { NavBar } from '@/navigation/bars/NavBar';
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

function SaveBar() {
  const { goBack } = useNavigation();
  const { dirty, isSubmitting, handleSubmit } = useFormContext();
  return (
    <NavBar
      title="Edit Account"
      left={{ text: 'Cancel', onPress: goBack }}
      right={{ text: 'Save', fontWeight: 'medium', enabled: dirty, pending: isSubmitting, onPress: handleSubmit }}
    />
  );
}

function EditAccountForm({ account }: { account: NonNullable<Mobile_GetEditAccountScreenQuery['account']> }) {
  const { goBack } = useNavigation();
  const updateAccount = useUpdateAccount();
  const [initialValues] = useState(() => getEditAccountValues(account));

  async function save(values: EditAccountValues) {
    await updateAccount(getUpdateAccountInput(account.id, values, initialValues)).catch(alertUnlessRefused);
    goBack();
  }

  return (
    <ScrollView contentContainerClassName="w-full max-w-form gap-xl self-center px-gutter py-xl">
      <Form initialValues={initialValues} overrideValidationSchema={editAccountValidationSchema} onSubmit={save}>
        <SaveBar />
        <EditAccountInnerForm account={account} />
      </Form>
      <RelativeDateLabel
        prefix="Last updated:"
        date={account.displayLastUpdatedAt}
        size="small"
        color="textLight"
        className="text-center"
      />
    </ScrollView>
  );
}

export function EditAccountScreen({ accountId }: { accountId: string }) {
  // The form takes its values once, so they must not be the cache's old ones.
  const { data, error, refetch } = useQuery(GET_EDIT_ACCOUNT_SCREEN, {
    variables: { id: accountId },
    fetchPolicy: 'network-only',
  });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  function renderContent() {
    if (!data) return <LoadingArea />;
    return data.account ? <EditAccountForm account={data.account} /> : <AccountNotFound />;
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
