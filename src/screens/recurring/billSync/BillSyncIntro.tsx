/*
 * Draws the state before bill sync is connected, from a status, a busy flag and a handler, and
 * keeps no state of its own. A reason found in the status replaces the introductory text. While
 * work is under way, a spinner takes the button's place, so it can't be pressed a second time.
 */
import { RECURRING } from '@common/copy/recurring';
import { Banner } from '@/components/kit/feedback/Banner';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { EducationPicture } from '../education/EducationPicture';
import type { ConnectionStatus } from './connectionStatus';

type Props = { status: ConnectionStatus; isBusy: boolean; onConnect: () => void };

/**
 * The entries used here are objects with a TITLE and a SUBTITLE, which the banner shows.
 */
const { SPINWHEEL_ERRORS } = RECURRING;

/** The most particular reason first. */
function getSyncError(status: ConnectionStatus) {
  // Several flags can be set at once: a link with INACTIVE_ERROR and a fraud message has
  // `hasGenericError` too. Checked in another order, the generic text would hide the real cause.
  if (status.hasFraudError) return SPINWHEEL_ERRORS.FRAUD;
  if (status.hasManualReviewError) return SPINWHEEL_ERRORS.MANUAL_REVIEW;
  return status.hasGenericError ? SPINWHEEL_ERRORS.GENERIC : undefined;
}

/** What bill sync does, or why it doesn't, over the button that connects it. */
export function BillSyncIntro({ status, isBusy, onConnect }: Props) {
  // A new attempt drops the old reason, so the introduction returns beside the spinner. The same
  // value picks the button's label, which is also "Try again" for a link that is still waiting.
  const error = isBusy ? undefined : getSyncError(status);

  return (
    <QelView className="gap-xl">
      <EducationPicture name="billSync" />
      {error ? (
        <Banner type="error" icon="alert-circle">
          <QelView role="alert" className="-mt-0.5 flex-1 gap-2xs">
            <QelText size="sm" weight="medium" color="danger">
              {error.TITLE}
            </QelText>
            <QelText size="sm" color="danger">
              {error.SUBTITLE}
            </QelText>
          </QelView>
        </Banner>
      ) : (
        <QelView className="gap-xs px-xs">
          <QelText role="heading" size="lg" weight="medium" className="text-center">
            Know what your cards will ask for
          </QelText>
          <QelText color="secondary" className="text-center">
            Statement amounts and due dates of your credit cards join your other bills on the recurring calendar.
          </QelText>
        </QelView>
      )}
      {isBusy ? (
        <QelView role="status" className="min-h-12 flex-row items-center justify-center gap-sm">
          <QelSpinner size="sm" />
          <QelText color="secondary">Reading your credit report…</QelText>
        </QelView>
      ) : (
        <QelButton variant="primary" size="lg" onPress={onConnect}>
          {error || status.stillWaitingSpinwheel ? 'Try again' : 'Connect bill sync'}
        </QelButton>
      )}
    </QelView>
  );
}
