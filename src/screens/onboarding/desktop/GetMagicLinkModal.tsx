/*
 * Offers to mail the member a one-time link for going on at a computer. A single button sends and
 * resends; the first success swaps the title, picture and button text from the offer to the
 * confirmation. The sending itself, with its error handling, is left to `useMagicLink`.
 */
import { useState } from 'react';
import { StepPage } from '@/components/pages/StepPage';
import { QelMailIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { useLoading } from '@/lib/hooks/useLoading';
import { SignupButton } from '@/screens/auth/components/SignupButton';
import { useSelector } from '@/state/hooks';
import { getUserEmail } from '@/state/user/selectors';
import { DesktopPicture, EnvelopePicture } from '../pictures';
import { useMagicLink } from './useMagicLink';

const OFFER = {
  title: 'Experience Quorvan on desktop',
  subtitle: 'Complete your account in a larger view. Connect accounts, organize categories, and unlock advanced tools.',
};
const SENT = {
  title: 'One-time link sent to your inbox',
  subtitle: 'Open it on your computer to finish setup. If you have not received it, try resending the link again.',
};

/** `source` is read by the analytics of screen views. */
export function GetMagicLinkModal(_props: { source?: string }) {
  const email = useSelector(getUserEmail);
  const generateAndSendMagicLink = useMagicLink();
  const toast = useToast(QelToast, { timeout: 1500 });
  const [isSent, setIsSent] = useState(false);

  const [isSending, send] = useLoading(async () => {
    // No link means a failure that the hook has already reported, so the page stays as it was and
    // the button can be pressed again. The link itself isn't used here, since the server mails it.
    if (!(await generateAndSendMagicLink({ sendEmail: true, openPageOnWeb: false }))) return;
    // Tested before it is set: on the first send the changed page is the confirmation, while a
    // resend leaves the page the same and needs the toast.
    if (isSent) toast.open({ title: SENT.title, variant: 'success' });
    setIsSent(true);
  });

  return (
    <StepPage {...(isSent ? SENT : OFFER)}>
      {isSent ? <EnvelopePicture /> : <DesktopPicture />}
      {!isSent && (
        <QelText size="xs" color="secondary" className="text-center">
          {`You'll receive a one-time link at ${email} to continue on desktop seamlessly.`}
        </QelText>
      )}
      <SignupButton
        icon={isSent ? undefined : <QelMailIcon size="md" />}
        isLoading={isSending}
        disabled={isSending}
        onPress={() => void send()}
      >
        {isSent ? 'Resend link' : 'Email me a link to desktop'}
      </SignupButton>
    </StepPage>
  );
}
