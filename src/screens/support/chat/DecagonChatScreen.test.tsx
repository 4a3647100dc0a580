import { act, screen, waitFor } from '@testing-library/react-native';
import type { ConfinedPageProps } from '@/platform/ConfinedPage';
import {
  Common_GetDecagonInstitutionsStatusDocument,
  Common_GetDecagonLinkedCredentialsDocument,
  Common_GetDecagonTokenDocument,
} from '@common/generated/graphql';
import { answer, renderWithApp } from '@test/renderWithApp';
import { DecagonChatScreen } from './DecagonChatScreen';

const mockPost = jest.fn();
const mockPage = jest.fn<null, [ConfinedPageProps]>(() => null);
// Jest lifts this call above the imports, so the factory may only use outer names that begin with
// "mock" and has to require React for itself.
jest.mock('@/platform/ConfinedPage', () => {
  const { useImperativeHandle } = jest.requireActual<typeof import('react')>('react');
  return {
    ConfinedPage({ ref, ...props }: ConfinedPageProps) {
      // Gives the screen the same handle it would use on the real page, with post leading to the
      // recorder.
      useImperativeHandle(ref, () => ({ post: mockPost }));
      return mockPage(props);
    },
  };
});

const INSTITUTION = { id: '3', name: 'Tidewell' };
const PRESET = { name: 'Tidewell', institutionId: '3', credentialId: '7' };
const answers = [
  answer(Common_GetDecagonTokenDocument, { decagonToken: { userId: '1', signature: 'signed', epoch: 5 } }),
  answer(Common_GetDecagonLinkedCredentialsDocument, { credentials: [{ id: '7', institution: INSTITUTION }] }),
  answer(Common_GetDecagonInstitutionsStatusDocument, { institutionsStatus: [PRESET] }),
];
/**
 * Uses the handler from the latest render, since an earlier one could hold outdated data.
 */
const say = (text: string) => act(() => mockPage.mock.lastCall?.[0].onMessage(text));

beforeEach(() => mockPost.mockClear());

test('the page is told who the member is, once it says that it has loaded', async () => {
  const { requestsOf } = await renderWithApp(<DecagonChatScreen prefilledInstitutionData={PRESET} />, {
    answers,
    flags: { 'feat-support-decagon_iss_integration-web_mobile': 'off' },
  });
  // The token request must have gone out first, so that the silence checked next is not merely
  // that of a screen which has yet to start.
  await waitFor(() => expect(requestsOf(Common_GetDecagonTokenDocument)).toHaveLength(1));
  // Text that is not JSON, JSON without an object, and an object of another type: none may throw
  // or count as the page having loaded.
  for (const text of ['hello', 'null', '{"type":"OTHER"}']) await say(text);
  expect(mockPost).not.toHaveBeenCalled();

  await say('{"type":"DECAGON_LOADED"}');
  await waitFor(() => expect(mockPost).toHaveBeenCalled());
  const member = { email: 'ada@example.com', name: 'Ada Marsh', userId: '1' };
  // Comparing the whole list fixes both the number and the order of the messages: the id, then its
  // signature, then the details with the institutions.
  expect(mockPost.mock.calls).toEqual([
    [{ userId: '1' }],
    [{ userIdAuth: { signature: 'signed', epoch: 5 } }],
    [{ metadata: { ...member, institutions: [PRESET], prefilledInstitutionData: PRESET } }],
  ]);
});

test('a page that never loads ends in words', async () => {
  jest.useFakeTimers();
  await renderWithApp(<DecagonChatScreen />, { answers });
  await act(() => jest.advanceTimersByTime(20_000));
  expect(screen.getByRole('button', { name: 'Try again' })).toBeOnTheScreen();
  jest.useRealTimers();
});
