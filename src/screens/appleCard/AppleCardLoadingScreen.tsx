/*
 * Uploads a statement file and shows its progress, a choice of account or a failure. An intent
 * that leaves no doubt starts the upload by itself; otherwise the person picks the target first.
 * Both ways go through the same function, which remembers the target, clears the last failure and
 * sends the file. The upload's callbacks then push the success screen or set the failure to show.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { RowGroup } from '@/components/forms/RowGroup';
import { Empty } from '@/components/kit/feedback/Empty';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLinkV2 } from '@/components/kit/lists/SegwayLinkV2';
import { CloseBar } from '@/components/pages/CloseBar';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { getErrorMessage, getRefusalText, isOutcomeUnknown } from '@/lib/errors/errors';
import { announceChanges } from '@/lib/graphQl/changes';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import type { AppleCardIntent } from '@/state/statements/slice';
import { APPLE_CARD_DATA_PROVIDER } from '@common/constants/accounts';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { isUseAccountIntent } from './appleCardIntent';
import { chooseStatement, type StatementFile } from './chooseStatement';
import { AppleCardSuccessScreenRoute } from './routes';
import { convertRestResponseToStatement, type StatementResponse } from './statement';
import { useUploadFiles } from './useUploadFiles';

export const GET_STATEMENT_ACCOUNTS = gql(`
  query Mobile_GetStatementAccounts {
    accounts {
      id
      displayName
      dataProvider
    }
  }
`);

const NEW_ACCOUNT: AppleCardIntent = { createAccount: true };

interface ChoiceProps {
  accounts: { id: string; displayName: string }[];
  onChoose: (intent: AppleCardIntent) => void;
}

const AccountChoice = ({ accounts, onChoose }: ChoiceProps) => (
  <PageBody>
    <View className="py-default">
      <OnboardingHeader
        centered
        title="Where does this statement belong?"
        subtitle="Its transactions are added to the account that you choose."
      />
    </View>
    <RowGroup>
      {accounts.map(({ id, displayName }) => (
        <SegwayLinkV2 key={id} icon="credit-card" title={displayName} onPress={() => onChoose({ accountId: id })} />
      ))}
      <SegwayLinkV2 isLastInSection icon="plus" title="New Apple Card account" onPress={() => onChoose(NEW_ACCOUNT)} />
    </RowGroup>
  </PageBody>
);

type Failure = { title: string; subtitle?: string; isRefusal?: boolean };

interface Props extends StatementFile {
  /** Without one anybody may have sent the file here, so the person is asked first. */
  intent?: AppleCardIntent;
}

/** Reads a statement file into an Apple Card account. */
export function AppleCardLoadingScreen({ filepath, filename, intent }: Props) {
  const { push } = useNavigation();
  const { data, error, refetch } = useQuery(GET_STATEMENT_ACCOUNTS);
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // Stays undefined until the query has data, which differs from an empty list: only a list known
  // to be empty lets an intent for a new account go ahead unasked.
  const accounts = data?.accounts.filter(({ dataProvider }) => dataProvider === APPLE_CARD_DATA_PROVIDER);
  // A household that has such an account may have meant that one.
  const isSettled = isUseAccountIntent(intent) || (!!intent && accounts?.length === 0);
  // The target of the latest attempt. It is undefined until an upload has started, which also
  // tells the effect below whether it may start one.
  const [chosen, setChosen] = useState<AppleCardIntent>();
  const [failure, setFailure] = useState<Failure>();

  const { uploadFiles } = useUploadFiles<StatementResponse>({
    toPath: 'statements/apple-card/',
    onSuccess(response) {
      // An import can add transactions and create an account, so both are announced.
      announceChanges('accounts', 'transactions');
      push(AppleCardSuccessScreenRoute, { statement: convertRestResponseToStatement(response) });
    },
    onError(reason) {
      // The server may have done the import even so, which is why this title doesn't say that it
      // failed.
      if (isOutcomeUnknown(reason)) return setFailure({ title: OUTCOME_UNKNOWN_MESSAGE });
      // Undefined means that the server gave no refusal. The difference decides the button: a
      // refusal asks for another file, anything else offers a new try.
      const refusal = getRefusalText(reason);
      setFailure({
        title: "The statement wasn't imported",
        subtitle: refusal ?? getErrorMessage(reason) ?? 'Please try again.',
        isRefusal: refusal !== undefined,
      });
    },
  });

  function importInto(target: AppleCardIntent, file: StatementFile = { filepath, filename }) {
    setChosen(target);
    setFailure(undefined);
    // Only an existing account is named to the server: a target with accountId '1' sends
    // account_id '1', and one for a new account sends no fields.
    void uploadFiles([file], isUseAccountIntent(target) ? { account_id: target.accountId } : {});
  }

  /** The same file would be refused again. */
  async function importAnother(target: AppleCardIntent) {
    const file = await chooseStatement();
    // Without a new file the failure stays on screen, with its button.
    if (file) importInto(target, file);
  }

  // An effect event reads the latest intent and target without making them dependencies of the
  // effect. The check of the target keeps a later change of isSettled from uploading a second
  // time.
  const start = useEffectEvent(() => {
    if (intent && !chosen) importInto(intent);
  });
  useEffect(() => {
    // With an account intent this holds from the first render, so the upload doesn't wait for the
    // accounts query.
    if (isSettled) start();
  }, [isSettled]);

  // The order matters: a failure comes first, then the choice. The progress view is what remains,
  // so it also covers the time before the accounts are known.
  function renderContent() {
    if (failure && chosen) {
      // The flag only steers the button; the remaining texts are spread as props.
      const { isRefusal, ...texts } = failure;
      return (
        <Empty
          icon="alert-triangle"
          {...texts}
          buttonTitle={isRefusal ? 'Choose another file' : 'Try again'}
          onPressButton={() => (isRefusal ? void importAnother(chosen) : importInto(chosen))}
        />
      );
    }
    if (accounts && !isSettled && !chosen) return <AccountChoice accounts={accounts} onChoose={importInto} />;
    return (
      <View className="flex-1 items-center justify-center gap-default">
        <LoadingArea className="flex-none" />
        <QelText color="secondary">Importing your statement</QelText>
      </View>
    );
  }

  // An upload into a named account doesn't need the accounts query, so an error of that query must
  // not cover it.
  return (
    <Screen screenError={isUseAccountIntent(intent) ? undefined : screenError}>
      <CloseBar title="Import a statement" />
      {renderContent()}
    </Screen>
  );
}
