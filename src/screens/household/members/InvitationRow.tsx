/*
 * Shows an open invitation as a PersonRow with a button for sending the mail again. The button's
 * state goes from idle to sending, then to sent if onResend resolves to true, or back to idle if
 * it resolves to false.
 */
import { useState } from 'react';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelText } from '@/components/qel/QelText';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import type { MemberSettings } from '../shared/memberSettings';
import { PersonRow } from './PersonRow';

type Props = {
  invitation: MemberSettings['householdInvites'][number];
  /** Tells whether a new mail went out. */
  onResend: () => Promise<boolean>;
  onRemove: () => void;
};

export function InvitationRow({ invitation: { invitedEmail, createdAt }, onResend, onRemove }: Props) {
  const [state, setState] = useState<'idle' | 'sending' | 'sent'>('idle');
  // Setting 'sending' before the await disables the button, so a second tap can't send another
  // mail meanwhile. 'sent' has no way back: the button stays disabled until the row is mounted
  // anew.
  async function resend() {
    setState('sending');
    setState((await onResend()) ? 'sent' : 'idle');
  }

  return (
    <PersonRow
      email={invitedEmail}
      caption={`Invited ${isoDateToMonthDayAndYear(createdAt)}`}
      removeLabel={`Remove the invitation to ${invitedEmail}`}
      onRemove={onRemove}
    >
      <Touchable useMinimumArea disabled={state !== 'idle'} onPress={() => void resend()}>
        <QelText size="sm" weight="medium" color={state === 'sent' ? 'success' : 'link'}>
          {state === 'sent' ? 'Sent' : 'Resend'}
        </QelText>
      </Touchable>
    </PersonRow>
  );
}
