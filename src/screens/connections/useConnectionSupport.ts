/*
 * Gives a component a handler that opens one of two support modals for a connection. Nothing opens
 * until the handler is called.
 */
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useNavigation } from '@/navigation/useNavigation';
import { ContactSupportTopic } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

interface Connection {
  id: string;
  institution?: Maybe<{ id: string; name: string }>;
}

/** Opens support, with the connection filled in: the chat, or the form where the chat is off. */
export function useConnectionSupport({ id: credentialId, institution }: Connection) {
  const { showModalByName } = useNavigation();
  const hasChat = useIsFeatureFlagOn('feat-decagon-chat-in-institutions-support-web-mobile', 'on');
  return () => {
    // The chat is given the institution's name and id, so a connection without an institution goes
    // to the form even with the flag on. The form needs just the credential id.
    if (hasChat && institution) {
      showModalByName('DecagonChatScreen', {
        prefilledInstitutionData: { name: institution.name, institutionId: institution.id, credentialId },
      });
    } else {
      showModalByName('ContactSupportScreen', {
        initialValues: { credentialId, topic: ContactSupportTopic.CONNECTION_ISSUE },
      });
    }
  };
}
