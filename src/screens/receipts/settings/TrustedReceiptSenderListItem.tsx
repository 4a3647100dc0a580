/*
 * Renders one address of the sender list, with its state, a button to remove it and, while it is
 * unproved, the form for its verification code. The writes belong to the parent: they come in as
 * onVerify and onResend, and this code reacts to whether their promises resolve or reject.
 * Failures are not shown here, so a parent has to tell them itself before it rejects.
 */
import { noop } from 'es-toolkit';
import { useState } from 'react';
import { TextInput } from '@/components/forms/TextInput';
import { Icon } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelCheckCircleIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { useLoading } from '@/lib/hooks/useLoading';
import { cn } from '@/theme/classNames';

/**
 * Serves both as the limit of the field and as the test for a complete code, so the two can't
 * drift apart.
 */
const CODE_LENGTH = 6;

type VerificationProps = {
  email: string;
  /** Rejects when the code is wrong. */
  onVerify: (code: string) => Promise<unknown>;
  /**
   * Has to reject on failure, or the button would claim that the mail was sent.
   */
  onResend: () => Promise<unknown>;
};

function Verification({ email, onVerify, onResend }: VerificationProps) {
  // Holds digits alone, cut to the length of a code: a pasted "12-34 567" is stored as "123456".
  const [code, setCode] = useState('');
  // Is not set back, so after one successful resend the button stays disabled for as long as this
  // form is mounted.
  const [isSent, setIsSent] = useState(false);
  // The wrapped functions still return the promise, which submit and sendAgain build on, while the
  // flags tell whether a call is under way.
  const [isVerifying, verify] = useLoading(onVerify);
  const [isSending, resend] = useLoading(onResend);
  const isComplete = code.length === CODE_LENGTH;

  const submit = () => {
    // The done key gets here without passing the disabled button, hence both conditions. A
    // rejected code is cleared to make room for the next try. Success needs no step, since the
    // form goes away once the parent passes isVerified as true.
    if (isComplete && !isVerifying) verify(code).catch(() => setCode(''));
  };
  // The second argument of then swallows the rejection, which the parent has already told. The
  // button stays usable, so the resend can be tried again.
  const sendAgain = () =>
    resend().then(() => {
      // Runs after success alone, so a failed resend leaves the typed digits in place.
      setCode('');
      setIsSent(true);
    }, noop);

  return (
    <QelView className="gap-xs px-xl pb-default">
      <QelView className="flex-row items-center justify-between gap-default">
        <QelText size="sm">Verification code</QelText>
        <TextInput
          aria-label={`Verification code for ${email}`}
          placeholder="Enter"
          value={code}
          editable={!isVerifying}
          keyboardType="number-pad"
          textContentType="oneTimeCode"
          autoComplete="one-time-code"
          returnKeyType="done"
          onChangeText={(text) => setCode(text.replace(/\D/g, '').slice(0, CODE_LENGTH))}
          onSubmitEditing={submit}
          className="min-h-11 w-30 text-right tabular-nums"
        />
      </QelView>
      <QelButton
        variant="primary"
        size="md"
        isLoading={isVerifying}
        disabled={!isComplete || isVerifying}
        onPress={submit}
      >
        Save
      </QelButton>
      <QelButton
        size="md"
        isLoading={isSending}
        disabled={isSending || isSent}
        icon={isSent && <QelCheckCircleIcon />}
        onPress={() => void sendAgain()}
      >
        {isSent ? 'Sent' : 'Resend verification email'}
      </QelButton>
    </QelView>
  );
}

/**
 * The callbacks are optional because a household member's row passes none of them. The code form
 * needs both onVerify and onResend, and is left out if either is missing.
 */
type Props = Partial<Omit<VerificationProps, 'email'>> & {
  email: string;
  isVerified: boolean;
  /** For a member of the household, who is always trusted. */
  readOnly?: boolean;
  /**
   * Called on press without asking; the question whether to remove is up to the parent.
   */
  onDelete?: () => void;
};

/** One address from which forwarded receipts are taken, or will be once it is proved. */
export function TrustedReceiptSenderListItem({
  email,
  isVerified,
  readOnly = false,
  onDelete,
  onVerify,
  onResend,
}: Props) {
  // There are three cases: a member gets the account note, an unproved sender the pending note,
  // and a proved sender false, which leaves out the second line.
  const note = readOnly ? 'Your Quorvan account' : !isVerified && 'Pending - Check your email to verify';
  return (
    <QelView className="border-b border-divider-primary">
      <QelView className="min-h-14 flex-row items-center gap-sm px-xl py-sm">
        <QelView
          className={cn(
            'size-5 items-center justify-center rounded-full',
            isVerified ? 'bg-background-success' : 'border border-dashed border-border-primary',
          )}
        >
          {isVerified && <Icon name="check" size={12} color="content.success" />}
        </QelView>
        <QelView className="flex-1">
          <QelText numberOfLines={1}>{email}</QelText>
          {!!note && (
            <QelText size="sm" color="secondary">
              {note}
            </QelText>
          )}
        </QelView>
        {!readOnly && (
          <QelPressable useMinimumArea aria-label={`Remove ${email}`} onPress={onDelete} className="rounded-xs">
            <Icon name="trash-2" size={20} color="content.secondary" />
          </QelPressable>
        )}
      </QelView>
      {!readOnly && !isVerified && onVerify && onResend && (
        <Verification email={email} onVerify={onVerify} onResend={onResend} />
      )}
    </QelView>
  );
}
