/*
 * Fills the common invitation banner with the copy for shared views, and leaves it to the caller
 * what a press or a dismissal does.
 */
import { InvitationBanner } from '@/components/kit/feedback/InvitationBanner';
import { SHARED_VIEWS } from '@common/copy/sharedViews';

const { TITLE, SUBTITLE, GET_STARTED_BUTTON } = SHARED_VIEWS.BANNER;

type Props = { onGetStarted: () => void; onDismiss: () => void };

/** Invites a member to say whose account is whose. */
export function SharedViewsBanner({ onGetStarted, onDismiss }: Props) {
  return (
    <InvitationBanner
      icon="shared"
      title={TITLE}
      subtitle={SUBTITLE}
      buttonTitle={GET_STARTED_BUTTON}
      onPress={onGetStarted}
      onDismiss={onDismiss}
    />
  );
}
