import type { ComponentProps } from 'react';
import { View } from 'react-native';
import { string } from 'yup';
import { Form } from '@/components/forms/Form';
import { useFormContext } from '@/components/forms/FormContext';
import { InputRow } from '@/components/forms/InputRow';
import { NumericField } from '@/components/forms/NumericField';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountPicker } from '@/screens/accounts/components/AccountPicker';
import { SelectAccountScreenRoute } from '@/screens/accounts/routes';
import { useGetAccount } from '@/screens/accounts/useGetAccount';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { supportsManualHoldings } from '@common/lib/accounts/accountKinds';
import type { Maybe } from '@common/lib/guards';
import { parseNumber } from '@common/lib/numbers';
import { GET_HOLDING_SUMMARY_SECURITY_DETAILS_QUERY } from '../documents';
import { HoldingSummary } from '../holdings/HoldingSummary';
import { editHoldingFormValidationSchema } from '../holdingSchemas';
import { INVESTMENT_ACCOUNT_FILTERS } from '../investmentAccounts';
import { useCreateHolding } from './useCreateHolding';

const SCHEMA = editHoldingFormValidationSchema.pick(['quantity']).shape({ accountId: string().required() });

interface Values {
  accountId: string;
  quantity: string;
}

interface Props {
  securityId: string;
  accountId?: Maybe<string>;
  accountName?: Maybe<string>;
  accountSubtype?: Maybe<string>;
  onAdded?: () => void;
}

function TypedSummary(security: ComponentProps<typeof HoldingSummary>) {
  const { values } = useFormContext<Values>();
  return <HoldingSummary {...security} quantity={parseNumber(values.quantity)} />;
}

function AccountChoice() {
  const { push } = useNavigation();
  const { values, setFieldValue } = useFormContext<Values>();
  return (
    <AccountPicker
      accountId={values.accountId}
      alwaysShowChevron
      onPress={() =>
        push(SelectAccountScreenRoute, {
          accountId: values.accountId,
          accountFilters: INVESTMENT_ACCOUNT_FILTERS,
          accountFilterFunc: (options) => options.filter(({ fields }) => supportsManualHoldings(fields)),
          onSelect: (id) => setFieldValue('accountId', id),
        })
      }
    />
  );
}

function GivenAccount({ id, name }: { id: string; name: Maybe<string> }) {
  const { account } = useGetAccount(id);
  return <InputRow.Button disabled hideChevron title="Account" value={account?.displayName ?? name} />;
}

export function AddHoldingScreen({ securityId, accountId, accountName, onAdded }: Props) {
  const { goBack } = useNavigation();
  const createHolding = useCreateHolding();
  const { data, error, refetch } = useQuery(GET_HOLDING_SUMMARY_SECURITY_DETAILS_QUERY, {
    variables: { id: securityId },
  });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });

  async function add(values: Values) {
    const input = { securityId, accountId: values.accountId, quantity: parseNumber(values.quantity) };
    await createHolding(input).catch(alertUnlessRefused);
    onAdded?.();
    goBack();
  }

  return (
    <Screen screenError={screenError}>
      <Form
        className="flex-1"
        initialValues={{ accountId: accountId ?? '', quantity: '' }}
        overrideValidationSchema={SCHEMA}
        onSubmit={add}
      >
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerClassName="gap-xs"
          contentContainerStyle={PAGE_COLUMN}
        >
          {data?.security ? <TypedSummary {...data.security} /> : <QelSkeleton className="h-20" />}
          <View>
            <View className="border-b border-divider-primary">
              {accountId ? <GivenAccount id={accountId} name={accountName} /> : <AccountChoice />}
            </View>
            <NumericField autoFocus={!!accountId} name="quantity" label="Quantity" placeholder="0.00" />
          </View>
        </ScrollView>
        <ScreenFooter>
          <Form.Button title="Add holding" />
        </ScreenFooter>
      </Form>
    </Screen>
  );
}
