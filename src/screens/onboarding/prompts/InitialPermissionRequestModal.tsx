/*
 * Explains why notifications are useful before the system's own question is asked. The main button
 * runs the permission thunk and closes the prompt after it; the other button and the close button
 * leave without asking.
 */
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { SignupButton } from '@/screens/auth/components/SignupButton';
import { requestNotificationPermissions } from '@/screens/notifications/thunks';
import { useDispatch } from '@/state/hooks';
import { PERMISSION_REQUEST_MODAL } from '@common/copy/permissionRequestModal';
import { PromptSheet } from './PromptSheet';

const { TITLE, BODY, BUTTONS } = PERMISSION_REQUEST_MODAL;

export function InitialPermissionRequestModal() {
  const dispatch = useDispatch();
  const { dismissModal } = useNavigation();
  // Waits for the member's answer, so the prompt stays up behind the system's question. It then
  // closes on a refusal as on a grant, because the thunk resolves with a state in both cases.
  const [isAsking, ask] = useLoading(async () => {
    await dispatch(requestNotificationPermissions());
    dismissModal();
  });

  return (
    <PromptSheet
      picture={<CheckAnimation size={120} />}
      title={TITLE}
      text={BODY}
      onClose={dismissModal}
      buttons={
        <>
          <SignupButton isLoading={isAsking} disabled={isAsking} onPress={() => void ask()}>
            {BUTTONS.REMIND_ME}
          </SignupButton>
          <SignupButton variant="default" onPress={dismissModal}>
            {BUTTONS.MAYBE_LATER}
          </SignupButton>
        </>
      }
    />
  );
}
