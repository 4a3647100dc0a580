/*
 * Asks how much of a connection to delete, has the person type the institution's name, and then
 * sends one of two writes. The inner form reads the choice and the typed name from the form
 * context, shows what will follow and holds the button back until both are in order. The outer
 * component submits, reports a failure in a toast, and on success swaps the form for a closing
 * view. A connection that has already stopped syncing skips the choice, since only deletion is
 * left.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { useFormContext } from '@/components/forms/FormContext';
import { RadioList } from '@/components/forms/RadioList';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import type { IconName } from '@/components/kit/media/Icon';
import { InformationItem, InformationList } from '@/components/kit/lists/InformationList';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useForgetHasAccounts } from '@/lib/hooks/useHasAccounts';
import { useLoading } from '@/lib/hooks/useLoading';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import type { LogoValue } from '@/screens/institutions/InstitutionLogo';
import { describeGoalLosses } from '@/screens/savingsGoals/shared/describeGoalLosses';
import { CredentialDeleteOrDisableEventNames } from '@common/constants/analytics';
import type { Maybe } from '@common/lib/guards';
import {
  DELETE_CREDENTIAL_MUTATION,
  DISABLE_CREDENTIAL_AND_DELETE_FROM_DATA_PROVIDER_MUTATION,
  GET_CONNECTED_GOAL_SHARES,
} from '../documents';
import { validateInstitutionNameConfirmation } from './confirmation';
import { ConnectionBreakGraphic } from './ConnectionBreakGraphic';

const TOAST_MS = 3000;

/**
 * The same value picks the radio option, the list of consequences and the write, and is sent to
 * analytics as the action.
 */
type Choice = 'disable' | 'delete';

const DELETE_OR_DISABLE_OPTIONS: { value: Choice; label: string; legend: string }[] = [
  {
    value: 'disable',
    label: 'Connection only',
    legend:
      'This will preserve the accounts, balances, and transactions history, but they will stop syncing and updating',
  },
  {
    value: 'delete',
    label: 'Connection, accounts, and transactions',
    legend: 'This will delete the connection and all accounts, balances, and transactions linked to this connection',
  },
];

/**
 * Each text is also the React key of its row, so texts must differ within one choice.
 */
const CONSEQUENCES: Record<Choice, [text: string, icon: IconName][]> = {
  disable: [
    ['Accounts will stop syncing and updating', 'x-circle'],
    ['Accounts still show in the list / net worth', 'check-circle'],
    ['Balances and transactions remain', 'check-circle'],
  ],
  delete: [
    ['Accounts won’t show in list or net worth', 'x-circle'],
    ['All transactions will be deleted', 'x-circle'],
    ['All balances will be deleted', 'x-circle'],
  ],
};

interface EndedCredential {
  id: string;
  /**
   * When set, the connection has already been ended: the form shows fixed text instead of the
   * radio list and starts with "delete" chosen.
   */
  syncDisabledAt?: Maybe<string>;
  institution?: Maybe<{ name: string; logo?: Maybe<LogoValue> }>;
}
interface Values {
  /**
   * Undefined until something is picked; until then no consequences are shown and the button stays
   * disabled.
   */
  deleteOrDisableChoice?: Choice;
  institutionNameConfirmDeletion: string;
}

/**
 * A component of its own because useFormContext needs the Form above it, which the outer component
 * renders.
 */
function DeleteOrDisableCredentialConfirmationInnerForm({
  credential,
  disabled,
}: {
  credential: EndedCredential;
  /** An answer is on its way. */
  disabled: boolean;
}) {
  const { values, setFieldValue } = useFormContext<Values>();
  const { deleteOrDisableChoice: choice, institutionNameConfirmDeletion: typed } = values;
  const name = credential.institution?.name ?? '';
  const { id: credentialId } = credential;
  // Goes to the server instead of the cache, so the goals named as losses come from a fresh
  // answer.
  const { data } = useQuery(GET_CONNECTED_GOAL_SHARES, { fetchPolicy: 'network-only' });
  // The query returns accounts of other connections too. With accounts on credentials "a" and "b"
  // and credentialId "a", only the first stays; an account without a credential drops out. Until
  // the answer arrives the list is empty.
  const accounts = data?.accounts.filter((account) => account.credential?.id === credentialId) ?? [];
  // Joins the shares of all the kept accounts before describing them. The result is shown only for
  // "delete", as disabling keeps the accounts.
  const goalLosses = describeGoalLosses(accounts.flatMap(({ goalShares }) => goalShares));
  // Depends on the id alone, so typing or choosing, which renders the form again, doesn't count as
  // another opening.
  useEffect(() => {
    track(CredentialDeleteOrDisableEventNames.DeleteOrDisableCredentialConfirmationOpened, { credentialId });
  }, [credentialId]);

  return (
    <>
      <PageBody>
        <ConnectionBreakGraphic institutionLogo={credential.institution?.logo} />
        {credential.syncDisabledAt ? (
          <View className="gap-2xs">
            <QelText>This action is final and cannot be undone.</QelText>
            <QelText>Delete all accounts, balances, and transactions linked to this connection.</QelText>
          </View>
        ) : (
          <View className="gap-xs">
            <QelText>This action is final and cannot be undone. Choose specifically what you’d like to delete:</QelText>
            <RadioList
              aria-label="What to delete"
              options={DELETE_OR_DISABLE_OPTIONS}
              value={choice}
              onChange={(value) => void setFieldValue('deleteOrDisableChoice', value)}
              labelsStyle={{ fontWeight: '500' }}
            />
          </View>
        )}
        {choice && (
          <InformationList title="What will happen:">
            {CONSEQUENCES[choice].map(([text, icon]) => (
              <InformationItem key={text} iconName={icon}>
                {text}
              </InformationItem>
            ))}
            {choice === 'delete' &&
              goalLosses.map((loss) => (
                <InformationItem key={loss} iconName="x-circle">
                  {loss}
                </InformationItem>
              ))}
          </InformationList>
        )}
        <View className="gap-xs">
          <QelText size="sm" weight="bold">
            {`Type "${name}" to confirm deletion:`}
          </QelText>
          <RowGroup>
            <Field.Text
              name="institutionNameConfirmDeletion"
              label={name}
              hideLabel
              labelOnTop
              placeholder={name}
              autoCorrect={false}
              required
            />
          </RowGroup>
        </View>
      </PageBody>
      <PageFooter>
        <Form.Button
          title="Delete permanently"
          disabled={disabled || !choice || !validateInstitutionNameConfirmation(typed, name)}
        />
      </PageFooter>
    </>
  );
}

/**
 * Takes the form's place on the same screen, so "Done" has only the modal to dismiss.
 */
function Success() {
  const { dismissModal } = useNavigation();
  return (
    <View className="w-full max-w-form flex-1 items-center justify-center gap-xl self-center p-xl">
      {/* Without the X, which would do the same as "Done". */}
      <NavBar title="Delete connection" left={null} />
      <CheckAnimation size={80} />
      <QelText role="heading" size="xl" weight="medium" className="text-center">
        Your connection was successfully deleted
      </QelText>
      <QelButton variant="primary" size="lg" className="self-stretch" onPress={() => dismissModal()}>
        Done
      </QelButton>
    </View>
  );
}

interface Props {
  credential: EndedCredential;
  onCompleted?: () => void;
}

/** Ends a connection, with or without what it has brought. */
export function DeleteOrDisableCredentialConfirmation({ credential, onCompleted }: Props) {
  // Only ever goes from false to true: once the connection has ended, there is no way back to the
  // form.
  const [isDone, setIsDone] = useState(false);
  const toast = useToast(QelToast, { timeout: TOAST_MS });
  const forgetHasAccounts = useForgetHasAccounts();
  const deleteCredential = useWrite(DELETE_CREDENTIAL_MUTATION);
  const disableCredential = useWrite(DISABLE_CREDENTIAL_AND_DELETE_FROM_DATA_PROVIDER_MUTATION);

  // Runs on submit with the form's values. While it runs, isEnding keeps the button disabled, so
  // it can't start a second write.
  const [isEnding, end] = useLoading(async ({ deleteOrDisableChoice: action }: Values) => {
    const variables = { input: { credentialId: credential.id } };
    try {
      // Anything but "disable" takes the deleting write, so a choice must have been made before
      // this runs; the button sees to that.
      await (action === 'disable' ? disableCredential(variables) : deleteCredential(variables));
    } catch (error) {
      const verb = action === 'disable' ? 'disabling' : 'deleting';
      // Returning here skips everything below: the form stays with what was typed, onCompleted
      // isn't called and no submission is tracked, so the person can try again.
      return alertFailedWrite(error, {
        toast,
        title: `An error occurred while ${verb} this credential. Please try again.`,
      });
    }
    // Deleting may take away the last account, so the remembered answer to whether there are any
    // has to go. Disabling keeps the accounts, and the answer with them.
    if (action !== 'disable') forgetHasAccounts();
    setIsDone(true);
    // Runs as soon as the write has succeeded, not when "Done" is pressed, so it shouldn't count
    // on the modal being closed.
    onCompleted?.();
    track(CredentialDeleteOrDisableEventNames.DeleteOrDisableCredentialConfirmationSubmitted, {
      credentialId: credential.id,
      action,
    });
  });

  // For a connection that has already ended, "delete" is set from the start: its consequences show
  // at once, and only the name is still to be typed. Otherwise both the choice and the name are
  // needed.
  const initialValues: Values = {
    deleteOrDisableChoice: credential.syncDisabledAt ? 'delete' : undefined,
    institutionNameConfirmDeletion: '',
  };
  return (
    <Screen backgroundColor="background.page">
      {isDone ? (
        <Success />
      ) : (
        <>
          <CloseBar title="Delete connection" />
          <Form<Values> initialValues={initialValues} onSubmit={end} className="flex-1">
            <DeleteOrDisableCredentialConfirmationInnerForm credential={credential} disabled={isEnding} />
          </Form>
        </>
      )}
    </Screen>
  );
}
