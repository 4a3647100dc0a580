/*
 * Checks what analytics sends out, by reading the pipeline's message log, the breadcrumbs and user
 * of error reports, and the calls to the survey service. Tests start from a new store, no user and
 * an empty log. The last one follows sessions through app-state changes on a fake clock.
 */
import { captureMessage, errorReports } from '@/lib/errors/errorService';
import { settings } from '@/lib/settings';
import { onAppStateChange } from '@/platform/appState';
import { storage } from '@/platform/storage';
import { setPrivacyMode } from '@/state/persistentUi/slice';
import { getStore } from '@/state/storeRef';
import { createTestStore } from '@test/createTestStore';

import { analytics, track } from './analytics';
import { followLifecycle } from './lifecycle';
import { analyticsMessages } from './pipeline';
import { surveyService } from './surveyService';

jest.mock('@/platform/appState');

const USER = { external_id: 'u1', email: 'alex@example.com', name: 'Alex', token: 'secret' };

/**
 * Makes a new report and returns it, so a test sees the breadcrumbs and user in force at that
 * moment.
 */
function reportSomething() {
  captureMessage('Something');
  return errorReports.getRecent().at(-1);
}

/**
 * A zero-delay timer fires after the promise callbacks already queued, which lets the mocked
 * survey answer take effect. It needs real timers.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

// The store comes first because `initialize` dispatches into it, and the log is cleared last so
// that nothing recorded during the set-up reaches a test.
beforeEach(async () => {
  createTestStore();
  await analytics.initialize();
  analytics.forgetUser();
  analyticsMessages.clear();
});

test('events carry the platform and the privacy mark, and their breadcrumbs no address', () => {
  getStore().dispatch(setPrivacyMode(true));
  // The caller's `demoMode: false` is meant to lose against the privacy mode set above.
  track('Signed Up', { demoMode: false, email: USER.email });

  expect(analyticsMessages.getRecent()).toMatchObject([
    {
      name: 'Signed Up',
      properties: { demoMode: true, client_platform: 'ios' },
      traits: { anonymousId: expect.any(String) },
    },
  ]);
  // `toEqual` also fails on an additional key, so an `email` left in the breadcrumb would show
  // here.
  expect(reportSomething()?.breadcrumbs.at(-1)?.data).toEqual({ demoMode: true, client_platform: 'ios' });
});

test('a demo user is identified to nobody', () => {
  // The user has an id and an address, so only `is_demo` can account for the empty log.
  analytics.identifyUser({ ...USER, is_demo: true });

  expect(analyticsMessages.getRecent()).toEqual([]);
  expect(reportSomething()?.user).toBeUndefined();
});

test('events and reports name the user from sign-in to log-out, and never the token', () => {
  // Sends a new event and a new report on each call, since earlier ones keep the ids they were
  // made with.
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

test('a survey shows as soon as the service has one for an event, and without its setting hears nothing', async () => {
  createTestStore({ user: { external_id: 'u1' } });
  const hear = jest
    .spyOn(surveyService, 'track')
    .mockImplementation(({ name }) => Promise.resolve(name === 'Goal Reached'));
  const present = jest.spyOn(surveyService, 'present');
  // Tracked before the setting is in place. The mock would answer true for this name, so a call
  // that got through would show up in the list below.
  track('Goal Reached');

  const setting = jest.replaceProperty(settings, 'surveyEnvironmentId', 'abcde12345');
  track('Goal Opened');
  await settle();
  expect(present).not.toHaveBeenCalled();
  // The same name now reaches the service, which answers true, and the survey is presented once.
  track('Goal Reached', { size: 1 });
  await settle();
  setting.restore();
  expect(present).toHaveBeenCalledTimes(1);
  expect(hear.mock.calls).toMatchObject([
    [{ name: 'Goal Opened' }],
    [{ name: 'Goal Reached', userId: 'u1', properties: { size: 1 } }],
  ]);
});

test('visits are recorded, and a short break does not end a session', async () => {
  // Session ids are start times, so with the clock at 1,000,000 the first session has exactly that
  // id.
  jest.useFakeTimers({ now: 1_000_000 });
  await storage.removeItem('quorvanLastVisit');
  const takeEvents = () => {
    const events = analyticsMessages.getRecent().map(({ name, sessionId }) => [name, sessionId]);
    analyticsMessages.clear();
    return events;
  };
  const comeBackAfter = (minutes: number) => {
    // Takes the listener registered last, the one from the latest `followLifecycle`.
    const moveAppTo = jest.mocked(onAppStateChange).mock.lastCall![0];
    moveAppTo('background');
    jest.advanceTimersByTime(minutes * 60_000);
    moveAppTo('active');
  };

  // This view is sent before `followLifecycle` has entered a session, yet is expected to carry the
  // same id.
  analytics.screen('Dashboard');
  await followLifecycle();
  expect(takeEvents()).toEqual(
    ['Dashboard', 'Application Installed', 'Session Started', 'Application Opened'].map((name) => [name, 1_000_000]),
  );

  // Four minutes are under the five-minute limit, so the session goes on and the clock stands at
  // 1,240,000.
  comeBackAfter(4);
  expect(takeEvents()).toEqual([['Application Opened', 1_000_000]]);
  // Six more minutes exceed the limit and bring the clock to 1,600,000, the new session's id.
  // `Session Ended` carries it too, because the id is switched before that event is recorded.
  comeBackAfter(6);
  expect(takeEvents()).toEqual(
    ['Session Ended', 'Session Started', 'Application Opened'].map((name) => [name, 1_600_000]),
  );

  // A visit seen just now by another version: the update is recorded, but the session continues.
  const lastVisit = { version: '0.9.0', sessionId: 1_600_000, seenAt: Date.now() };
  await storage.setItem('quorvanLastVisit', JSON.stringify(lastVisit));
  await followLifecycle();
  expect(takeEvents()).toEqual(['Application Updated', 'Application Opened'].map((name) => [name, 1_600_000]));
  jest.useRealTimers();
});
