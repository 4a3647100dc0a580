import { captureMessage, errorReports } from '@/lib/errors/errorService';
import { setPrivacyMode } from '@/state/persistentUi/slice';
import { getStore } from '@/state/storeRef';
import { createTestStore } from '@test/createTestStore';

import { analytics, track } from './analytics';
import { analyticsMessages } from './pipeline';

const USER = { external_id: 'u1', email: 'alex@example.com', name: 'Alex', token: 'secret' };

function reportSomething() {
  captureMessage('Something');
  return errorReports.getRecent().at(-1);
}

beforeEach(async () => {
  createTestStore();
  await analytics.initialize();
  analytics.forgetUser();
  analyticsMessages.clear();
});

test('events carry the platform and the privacy mark, and their breadcrumbs no address', () => {
  getStore().dispatch(setPrivacyMode(true));
  track('Signed Up', { demoMode: false, email: USER.email });

  expect(analyticsMessages.getRecent()).toMatchObject([
    {
      name: 'Signed Up',
      properties: { demoMode: true, client_platform: 'ios' },
      traits: { anonymousId: expect.any(String) },
    },
  ]);
  expect(reportSomething()?.breadcrumbs.at(-1)?.data).toEqual({ demoMode: true, client_platform: 'ios' });
});

test('a demo user is identified to nobody', () => {
  analytics.identifyUser({ ...USER, is_demo: true });

  expect(analyticsMessages.getRecent()).toEqual([]);
  expect(reportSomething()?.user).toBeUndefined();
});

test('events and reports name the user from sign-in to log-out, and never the token', () => {
  const currentIds = () => {
    analytics.screen('Dashboard');
    return [analyticsMessages.getRecent().at(-1)?.traits.userId, reportSomething()?.user?.id];
  };

  analytics.identifyUser(USER);
  expect(currentIds()).toEqual(['u1', 'u1']);
  analytics.forgetUser();
  expect(currentIds()).toEqual([undefined, undefined]);
  expect(JSON.stringify(analyticsMessages.getRecent())).not.toContain('secret');
});
