/*
 * Checks when `useWhatsNewPost` gives out its post: by end date, by joining date, by sign-in and
 * by dismissal.
 */
import { act, renderHook } from '@testing-library/react-native';

import { createTestApp, type AppOptions } from '@test/renderWithApp';

import type { WhatsNewPost } from './post';
import { useWhatsNewPost } from './useWhatsNewPost';

const POST: WhatsNewPost = { title: 'News', cta: 'Look' };

/**
 * The dates are laid over a plain post, and `state` replaces parts of the app's starting state.
 */
async function show(dates: Partial<WhatsNewPost> = {}, state?: AppOptions['state']) {
  const { wrapper } = await createTestApp({ state });
  return renderHook(() => useWhatsNewPost({ flag: 'news', post: { ...POST, ...dates } }), { wrapper });
}

// Without a zone this is 9:00 local time. A post ending on 2026-03-10 ended at that day's
// midnight, nine hours earlier, while one ending on 2026-03-11 still has fifteen hours.
beforeEach(() => jest.useFakeTimers({ now: new Date('2026-03-10T09:00:00') }));

// Joining exactly at `maxJoinDate` already counts as late, one second before doesn't, and an
// unknown joining date never hides the post.
test.each<[string, Partial<WhatsNewPost>, AppOptions['state'], boolean]>([
  ['a post without dates', {}, undefined, true],
  ['the day before it ends', { endDate: '2026-03-11' }, undefined, true],
  ['the day on which it ends', { endDate: '2026-03-10' }, undefined, false],
  ['a member of whom nothing is known', { maxJoinDate: '2026-01-01T00:00:00Z' }, undefined, true],
  [
    'one who joined before',
    { maxJoinDate: '2026-01-01T00:00:00Z' },
    { user: { created_at: '2025-12-31T23:59:59Z' } },
    true,
  ],
  [
    'one who joined at that moment',
    { maxJoinDate: '2026-01-01T00:00:00Z' },
    { user: { created_at: '2026-01-01T00:00:00Z' } },
    false,
  ],
  ['nobody signed in', {}, { user: { id: undefined } }, false],
])('%s', async (_, dates, state, isShown) => {
  const { result } = await show(dates, state);
  expect(Boolean(result.current.post)).toBe(isShown);
});

test('a dismissal is kept under the name of the flag, until it is taken back', async () => {
  const { result } = await show();
  await act(() => result.current.dismiss());
  expect(result.current.post).toBeUndefined();
  // Taking it back stores false under the same name, so the post shows again without a remount.
  await act(() => result.current.reset());
  expect(result.current.post).toMatchObject(POST);
});
