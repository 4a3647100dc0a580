/*
 * Runs the trial story of the built catalogue in a real browser to check focus, history, scrolling
 * and roles. A fixture shared by a worker's tests yields the catalogue's address, and the hook
 * before the tests opens the story and waits for its home screen. The tests then mix real keys,
 * clicks and history moves with calls on the `trial` global, made inside the page through
 * `page.evaluate`. The number in a button's name counts its presses, which tells a screen that was
 * kept from one that was made anew.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { test as base, expect, type Page } from '@playwright/test';
import sirv from 'sirv';
import { ROOT } from '../../scripts/lib/run.ts';
import { isOnBuild } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

// What only a browser shows of the navigation layer, on the trial screens of its story. The rest is in layer.test.tsx.

/** The story leaves this on the page. */
declare const trial: {
  layer: Record<'push' | 'showModal' | 'mergeOptions', (...args: unknown[]) => void>;
  screen(name: string, rest?: object): object;
  stack(name: string, id?: string, passProps?: object, options?: object): object;
  takeEvents(): string[];
};

const { QUORVAN_CATALOGUE_URL } = process.env;

const test = base.extend<object, { catalogueUrl: string }>({
  catalogueUrl: [
    async ({}, use) => {
      // With an address given no server is started, so there is nothing to close afterwards.
      if (QUORVAN_CATALOGUE_URL) return use(QUORVAN_CATALOGUE_URL);
      // Port 0 lets the system pick a free port, so workers side by side don't collide. The number
      // is known only once the server listens, hence the wait before `address()`.
      const server = createServer(sirv(join(ROOT, 'dist', 'catalogue'))).listen(0, '127.0.0.1');
      await once(server, 'listening');
      await use(`http://127.0.0.1:${(server.address() as AddressInfo).port}`);
      server.close();
    },
    { scope: 'worker' },
  ],
});

test.skip(!isOnBuild && !QUORVAN_CATALOGUE_URL, 'only `npm run flows` builds the catalogue');

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * Goes from the focused element up to its button and prefers the label to the text. The result is
 * undefined when the focus is on no button.
 */
const focusedName = (page: Page) =>
  page.evaluate(
    () => document.activeElement?.closest('button')?.ariaLabel ?? document.activeElement?.closest('button')?.innerText,
  );

test.beforeEach(async ({ page, catalogueUrl }) => {
  // The handler connects to no server, so sockets open as mocks that stay silent. Routing covers
  // only sockets made later, so it must come before `goto`.
  await page.routeWebSocket(/./, () => {});
  await page.addInitScript('globalThis.STORYBOOK_CAPTURE_MODE = true');
  await page.goto(`${catalogueUrl}/?STORYBOOK_STORY_ID=components-navigation-layer--trial`);
  await button(page, 'Try tabs and drawer').click();
  await expect(button(page, 'Home count 0')).toBeVisible();
});

test('the drawer opens each time, takes the focus, and closes by a press beside it, Escape or Back', async ({
  page,
}) => {
  const item = button(page, 'Open above Home');
  // The ways are functions so that each runs in its own pass. Every pass starts from a closed
  // drawer, which also proves that the previous way left it able to open again.
  for (const close of [() => page.mouse.click(380, 400), () => page.keyboard.press('Escape'), () => page.goBack()]) {
    await expect(item).toHaveCount(0);
    await button(page, 'Open menu').click();
    await expect(item).toBeInViewport({ ratio: 1 });
    await page.keyboard.press('Tab');
    expect(await focusedName(page)).toBe('Menu count 0');
    await close();
    await expect(button(page, 'Open menu')).toBeFocused();
  }

  await tab(page, 'Plan').click();
  await button(page, 'Open menu').click();
  await item.click();
  await expect(page.getByRole('heading', { name: 'Other title' })).toBeVisible();
  await button(page, 'Back').click();
  await expect(button(page, 'Home count 0')).toBeVisible();
  expect(await page.evaluate(() => trial.takeEvents().join())).not.toContain('Menu');
});

test('Escape, Back and a press beside it close a modal, unless it forbids that', async ({ page }) => {
  const dialog = page.getByRole('dialog');
  const ways = [() => page.keyboard.press('Escape'), () => page.goBack(), () => page.mouse.click(200, 4)];
  // The second round shows that leaving in one way doesn't spoil the history or focus for the next
  // modal.
  for (const leave of [...ways, ...ways]) {
    await page.evaluate(() => trial.layer.showModal(trial.stack('Form')));
    await page.getByLabel('Field').click();
    await leave();
    await expect(dialog).toHaveCount(0);
  }

  const held = { hardwareBack: { dismissModalOnPress: false }, modal: { swipeToDismiss: false } };
  await page.evaluate((options) => trial.layer.showModal(trial.stack('Other', 'M', {}, options)), held);
  // `count` is also the number of presses so far: pass 0 presses "Other count 0", pass 1 "Other
  // count 1", and after six passes the name ends in 6. A modal that had closed or been remade
  // would not show the expected number.
  for (const [count, leave] of [...ways, ...ways].entries()) {
    await button(page, `Other count ${count}`).click();
    await leave();
  }
  await expect(button(page, 'Other count 6')).toBeVisible();
});

test('only the screen in front is reachable by role and by keyboard, and the focus returns', async ({ page }) => {
  await tab(page, 'Wallet').click();
  await page.evaluate(() => trial.layer.push('Wallet stack', trial.screen('Second')));
  await button(page, 'Second count 0').click();
  await expect(page.getByRole('button')).toHaveCount(2);

  await page.evaluate(() => trial.layer.showModal(trial.stack('Other')));
  await expect(page.getByRole('dialog', { name: 'Other title' })).toBeFocused();
  await expect(page.getByRole('button')).toHaveCount(2);
  // Eight steps over two buttons go round more than once, so a focus that escapes to a covered
  // screen is caught. The set keeps the order of first meeting, so Close must come first. Steps
  // that land on no button give undefined and are filtered out.
  const met = new Set();
  for (let step = 0; step < 8; step++) {
    await page.keyboard.press('Tab');
    met.add(await focusedName(page));
  }
  expect([...met].filter(Boolean)).toEqual(['Close', 'Other count 0']);

  await button(page, 'Close').click();
  await expect(button(page, 'Second count 1')).toBeFocused();
});

test('a modal whose buttons were replaced still has a way out', async ({ page }) => {
  await page.evaluate(() => {
    trial.layer.showModal(trial.stack('Other', 'M'));
    trial.layer.mergeOptions('M', { topBar: { rightButtons: [{ id: 'save', text: 'Save' }] } });
  });
  await expect(button(page, 'Save')).toBeVisible();
  await button(page, 'Close').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a covered list keeps its place, Forward passes over what has closed, and no props reach the history', async ({
  page,
}) => {
  const list = page.getByTestId('long-list');
  await page.evaluate(() => trial.layer.push('Home stack', trial.screen('Long', { passProps: { label: 'secret' } })));
  await list.evaluate((element) => (element.scrollTop = 600));
  expect(await page.evaluate(() => JSON.stringify([location.href, history.state]))).not.toContain('secret');

  // The history is now Home, Long, Detail, Wallet, then Home's tab with Detail in front. Four
  // steps back pass Wallet, Detail, Long and Home, which closes Detail and Long. Forward must then
  // skip those two and land on Wallet.
  await page.evaluate(() => trial.layer.push('Home stack', trial.screen('Detail')));
  await tab(page, 'Wallet').click();
  await tab(page, 'Home').click();
  await page.goBack();
  await expect(button(page, 'Wallet count 0')).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Detail count 0')).toBeVisible();
  await page.goBack();
  await expect(list).toBeVisible();
  expect(await list.evaluate((element) => element.scrollTop)).toBe(600);

  await page.goBack();
  await expect(button(page, 'Home count 0')).toBeVisible();
  await page.goForward();
  await expect(button(page, 'Wallet count 0')).toBeVisible();
  await expect(list).toHaveCount(0);
});
