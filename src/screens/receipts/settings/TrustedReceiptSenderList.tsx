/*
 * Shows where receipts can be forwarded to, who may forward them, and a form to add another
 * address. TrustedReceiptSenderList gathers the senders, the forwarding address and the mailbox,
 * waits for all three, and hands each row its actions. Failed writes are told here by toast;
 * verify and resend then throw again, because the row has to know the outcome as well. AddSender
 * keeps its own entry and gets from the list the known addresses and the write.
 */
import { useState } from 'react';
import { RowGroup } from '@/components/forms/RowGroup';
import { TextInput } from '@/components/forms/TextInput';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Icon } from '@/components/kit/media/Icon';
import { MailboxLink, useMailbox } from '@/components/pages/MailboxLink';
import { QelButton } from '@/components/qel/QelButton';
import { QelIconButton } from '@/components/qel/QelIconButton';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { QelView } from '@/components/qel/QelView';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useBackHandler } from '@/navigation/layer/back';
import { showAlert } from '@/platform/alert';
import { copyToClipboard } from '@/platform/clipboard';
import { SENDER_KNOWN_MESSAGE } from '@common/rules/texts';
import { GET_FORWARDING_ADDRESS } from '../documents';
import { TrustedReceiptSenderListItem } from './TrustedReceiptSenderListItem';
import { useTrustedReceiptSenders } from './useTrustedReceiptSenders';

function ForwardingAddress({ address }: { address: string }) {
  const { open } = useToast(QelToast, { timeout: 2000 });
  // Both outcomes are handled in one then, so a refused copy is told as well and doesn't end as an
  // unhandled rejection.
  const copy = () =>
    copyToClipboard(address).then(
      () => open({ variant: 'success', title: 'Address copied' }),
      () => open({ variant: 'error', title: 'The address could not be copied' }),
    );
  return (
    <QelView className="flex-row items-center gap-default px-xl py-default">
      <QelView className="flex-1 gap-3xs">
        <QelText weight="medium" selectable>
          {address}
        </QelText>
        <QelText size="sm" color="secondary">
          Forward a receipt there from an address below, and it joins your receipts.
        </QelText>
      </QelView>
      <QelIconButton accessibilityLabel="Copy address" onPress={() => void copy()}>
        <Icon name="copy" />
      </QelIconButton>
    </QelView>
  );
}

/** Takes the place of the address on a server that no forwarded receipt reaches. */
function NoForwardingNote() {
  // The list renders this note once the mailbox is known, so an empty value means here that there
  // is none, not that the answer is still on its way.
  const hasMailbox = !!useMailbox();
  return (
    <QelView className="gap-xs px-xl py-default">
      <QelText size="sm" color="secondary">
        This server receives no mail.{' '}
        {hasMailbox ? 'A form on its mailbox page takes the place of forwarding.' : 'Scan your receipts instead.'}
      </QelText>
      {hasMailbox && (
        <QelView className="flex-row">
          <MailboxLink />
        </QelView>
      )}
    </QelView>
  );
}

type AddProps = {
  /**
   * In lower case, because submit lowers the entry before it looks it up.
   */
  knownEmails: ReadonlySet<string>;
  onAdd: (variables: { email: string }) => Promise<{ trustedReceiptSender?: unknown }>;
};

/**
 * Starts as a button and becomes a form when pressed. Cancel, going back and a successful write
 * all return it to the button.
 */
function AddSender({ knownEmails, onAdd }: AddProps) {
  const toast = useToast(QelToast);
  // Undefined means closed, an empty email means open with nothing typed. As text and progress
  // live in one value, closing drops both together.
  const [entry, setEntry] = useState<{ email: string; isSubmitting: boolean }>();
  const submission = useSubmission<{ email: string }>();
  // Takes effect just while the form is open, so that going back closes the form first.
  useBackHandler(!!entry, () => setEntry(undefined));

  async function submit() {
    const email = entry?.email.trim();
    // The done key of the keyboard calls submit too and knows nothing of the disabled button, so
    // an empty entry and a second submit have to be stopped here.
    if (!email || entry?.isSubmitting) return;
    if (knownEmails.has(email.toLowerCase()) && !submission.isInDoubt({ email })) {
      return toast.open({ variant: 'error', title: SENDER_KNOWN_MESSAGE });
    }
    // Puts the trimmed text into the field and locks it until the write has ended.
    setEntry({ email, isSubmitting: true });
    try {
      await submission.run({ email }, () => onAdd({ email }));
      setEntry(undefined);
      toast.open({
        variant: 'success',
        title: 'Verification code sent',
        description: `Enter the code we emailed to ${email}.`,
      });
    } catch (error) {
      // Unlocks the form with the address still in it, so that it can be sent again without
      // typing.
      setEntry({ email, isSubmitting: false });
      alertFailedWrite(error, { toast, text: 'Failed to add email. Please try again.' });
    }
  }

  // Past this point entry is known to be set, which the form below relies on.
  if (!entry) {
    return (
      <QelButton size="md" onPress={() => setEntry({ email: '', isSubmitting: false })}>
        Add email address
      </QelButton>
    );
  }
  return (
    <RowGroup>
      <QelView className="gap-sm px-xl py-default">
        <TextInput
          autoFocus
          aria-label="Email address"
          placeholder="name@example.com"
          value={entry.email}
          editable={!entry.isSubmitting}
          keyboardType="email-address"
          autoCapitalize="none"
          autoCorrect={false}
          returnKeyType="done"
          onChangeText={(email) => setEntry({ email, isSubmitting: false })}
          onSubmitEditing={() => void submit()}
          className="min-h-11"
        />
        <QelView className="flex-row gap-xs">
          <QelButton size="md" className="flex-1" onPress={() => setEntry(undefined)}>
            Cancel
          </QelButton>
          <QelButton
            size="md"
            variant="primary"
            className="flex-1"
            isLoading={entry.isSubmitting}
            disabled={entry.isSubmitting || !entry.email.trim()}
            onPress={() => void submit()}
          >
            Add
          </QelButton>
        </QelView>
      </QelView>
    </RowGroup>
  );
}

/** Where receipts are forwarded to, and from which addresses they are taken. */
export function TrustedReceiptSenderList() {
  const toast = useToast(QelToast);
  // What stays in senders are the loading and error flags, the refetch and the four writes.
  const { trustedReceiptSenders, householdMemberEmails, ...senders } = useTrustedReceiptSenders();
  const forwarding = useQuery(GET_FORWARDING_ADDRESS, { fetchPolicy: 'cache-first' });
  // Undefined stands for not yet known. Any other value counts as an answer, even one that says
  // there is no mailbox.
  const isMailboxKnown = useMailbox() !== undefined;
  // A sender without a value for isVerified counts as pending too.
  const hasPending = trustedReceiptSenders.some(({ isVerified }) => !isVerified);
  // Members are included, so that their addresses can't be added a second time. A missing email
  // becomes an empty string, which no entry can match, since submit leaves early on an empty one.
  const emails = [...householdMemberEmails, ...trustedReceiptSenders.map(({ email }) => email ?? '')];

  // Throws again after the toast, because the row clears its code field when the promise rejects.
  // Swallowing the error would leave the wrong code standing.
  async function verify(trustedReceiptSenderId: string, code: string) {
    try {
      await senders.verifyTrustedReceiptSender({ trustedReceiptSenderId, code });
      toast.open({ variant: 'success', title: 'Email verified' });
    } catch (error) {
      alertFailedWrite(error, { toast, text: 'The code could not be checked. Please try again.' });
      throw error;
    }
  }

  // Success needs no toast, as the button in the row then reads "Sent". The second throw keeps it
  // from saying so after a failure.
  async function resend(trustedReceiptSenderId: string) {
    try {
      await senders.resendVerification({ trustedReceiptSenderId });
    } catch (error) {
      alertFailedWrite(error, { toast, text: 'Failed to resend verification' });
      throw error;
    }
  }

  const remove = (id: string, email: string) =>
    showAlert('Remove email address?', `Receipts from ${email} will no longer be taken.`, [
      { text: 'Cancel', style: 'cancel' },
      {
        text: 'Remove',
        style: 'destructive',
        // Nothing is written until Remove is pressed. No one awaits the promise, so the failure
        // has to be caught and told right here.
        onPress: () =>
          void senders
            .deleteTrustedReceiptSender({ id })
            .catch((error: unknown) => alertFailedWrite(error, { toast, text: 'Failed to remove email' })),
      },
    ]);

  // All at once: what came later would push the rest down.
  if (senders.isLoadingInitialData || forwarding.isLoadingInitialData || !isMailboxKnown) return <LoadingArea />;
  // hasFailed is set just while there are no senders at all, so a failed refetch keeps the loaded
  // list on screen. The address must be there as well, since it is read right below.
  if (senders.hasFailed || !forwarding.data) {
    // Asks for both again, whichever of them failed.
    const retry = () => Promise.all([senders.refetch(), forwarding.refetch()]);
    return <InlineError message="We couldn't load your trusted senders." onRetry={retry} />;
  }
  const { receivesForwardedReceipts, receiptForwardingAddress } = forwarding.data;
  return (
    <>
      <RowGroup title="Forward receipts by email">
        {receivesForwardedReceipts ? <ForwardingAddress address={receiptForwardingAddress} /> : <NoForwardingNote />}
      </RowGroup>
      <RowGroup title="Trusted senders">
        {householdMemberEmails.map((email) => (
          <TrustedReceiptSenderListItem key={email} readOnly isVerified email={email} />
        ))}
        {trustedReceiptSenders.map(({ id, email, isVerified }) => (
          <TrustedReceiptSenderListItem
            key={id}
            email={email ?? ''}
            isVerified={Boolean(isVerified)}
            onDelete={() => remove(id, email ?? '')}
            onVerify={(code) => verify(id, code)}
            onResend={() => resend(id)}
          />
        ))}
      </RowGroup>
      {/* For the code. Without forwarding, the link is above. */}
      {receivesForwardedReceipts && hasPending && <MailboxLink />}
      <AddSender
        knownEmails={new Set(emails.map((email) => email.toLowerCase()))}
        onAdd={senders.createTrustedReceiptSender}
      />
    </>
  );
}
