import type { ConfinedPageHandle } from '@/platform/ConfinedPage';
import type { useDecagon } from './useDecagon';

export type PrefilledInstitutionData = { name: string; institutionId: string; credentialId: string };

type Member = Pick<ReturnType<typeof useDecagon>, 'userEmail' | 'userFullName' | 'institutions'> & {
  decagonToken: { userId: string; signature: string; epoch: number };
  prefilledInstitutionData?: PrefilledInstitutionData;
};

/** Introduces the member to the chat's page: who it is, the proof, and what there is to know. */
export function initializeWidget(
  { post }: ConfinedPageHandle,
  { decagonToken, userEmail, userFullName, institutions, prefilledInstitutionData }: Member,
) {
  const { userId, signature, epoch } = decagonToken;
  post({ userId });
  post({ userIdAuth: { signature, epoch } });
  post({ metadata: { email: userEmail, name: userFullName, institutions, userId, prefilledInstitutionData } });
}

/** Whether the page says that it has loaded. Any other message means nothing to the app. */
export function isLoadedMessage(text: string) {
  try {
    return (JSON.parse(text) as { type?: unknown } | null)?.type === 'DECAGON_LOADED';
  } catch {
    return false;
  }
}
