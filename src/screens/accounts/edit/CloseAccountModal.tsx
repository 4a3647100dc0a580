/*
 * Closes an account in two steps: the first asks for the date, the second lists what will change
 * and offers the button that sends the update. The date and the step are local state, so
 * cancelling leaves the account and the form behind the modal as they were. The caller's input is
 * sent with the date added, and the answer decides whether onClosed runs or an error is shown.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { ACCOUNTS } from '@common/copy/accounts';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import type { UpdateAccountMutationInput } from '@common/generated/graphql';
import { getTodayISODate } from '@common/lib/dates';
import { InputRow } from '@/components/forms/InputRow';
import { Icon } from '@/components/kit/media/Icon';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { useUpdateAccount } from './useUpdateAccount';

interface Props {
  /** An input of the update, never the fetched account: all of it is sent. */
  account: UpdateAccountMutationInput;
  /** When it seems to have closed; today unless it is given. */
  day?: string;
  /**
   * Runs after the modal is dismissed, and only when the answer carries a closing date. The edit
   * form passes its goBack here.
   */
  onClosed?: () => void;
}

function Consequences() {
  const { WHAT_WILL_CHANGE, WHAT_WILL_CHANGE_PRE_SAVINGS_GOALS } = ACCOUNTS.CLOSE_ACCOUNT;
  // The wording depends on whether savings goals are on. The lines also serve as keys below, so no
  // two lines of a list may be the same.
  const lines = useSavingsGoalsFeatureStatus().isOn ? WHAT_WILL_CHANGE : WHAT_WILL_CHANGE_PRE_SAVINGS_GOALS;
  return (
    <View role="list" className="gap-default p-xl">
      {lines.map((line) => (
        <View key={line} role="listitem" className="flex-row items-center gap-sm">
          <Icon name="x-circle" size={22} color="content.secondary" />
          <QelText className="flex-1">{line}</QelText>
        </View>
      ))}
    </View>
  );
}

export function CloseAccountModal({ account, day, onClosed }: Props) {
  const { dismissModal } = useNavigation();
  const updateAccount = useUpdateAccount();
  // Without a day, useState gets the function itself and calls it on the first render, so the date
  // isn't worked out again on later ones.
  const [date, setDate] = useState(day ?? getTodayISODate);
  // Goes from false to true and never back: to change the date after Next, the user has to cancel
  // and open the modal again.
  const [isDateChosen, setIsDateChosen] = useState(false);

  const [isClosing, close] = useLoading(async () => {
    try {
      // The date comes after the spread so that it wins over a deactivatedAt in the input, which
      // may be null.
      const { deactivatedAt } = await updateAccount({ ...account, deactivatedAt: date });
      dismissModal();
      // An update that succeeds without a closing date in its answer has not closed the account,
      // so it counts as a failure. The modal is dismissed before onClosed, which may navigate too.
      if (deactivatedAt) onClosed?.();
      else showAlert(GENERAL_ERROR_MESSAGE);
    } catch (error) {
      // Asking again can help a lost request, but not a refusal.
      if (error instanceof GraphQlMutationError) dismissModal();
      // Runs for both kinds of failure. After a lost request the modal is still open behind the
      // alert, with the chosen date kept for another press on Close.
      alertFailedWrite(error, { title: GENERAL_ERROR_MESSAGE });
    }
  });

  return (
    <SlideOverModal
      title="Close account"
      headerLeft={
        <QelButton variant="text" colorScheme="secondary" onPress={() => dismissModal()}>
          Cancel
        </QelButton>
      }
      headerRight={
        isDateChosen ? (
          <QelButton variant="danger" disabled={isClosing} onPress={() => void close()}>
            Close
          </QelButton>
        ) : (
          <QelButton variant="primary" onPress={() => setIsDateChosen(true)}>
            Next
          </QelButton>
        )
      }
    >
      <QelText role="heading" size="lg" weight="medium" className="px-xl pt-xl">
        {isDateChosen ? 'What will change:' : 'When did the account close?'}
      </QelText>
      {isDateChosen ? (
        <Consequences />
      ) : (
        <InputRow.Date
          title="Date closed"
          placeholder="Date..."
          dateFormat="DD"
          value={date}
          maxDate={getTodayISODate()}
          onChange={setDate}
        />
      )}
    </SlideOverModal>
  );
}
