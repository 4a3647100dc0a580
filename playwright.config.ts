import { join } from 'node:path';
import { defineConfig } from '@playwright/test';

/** Chrome or Chromium, unless its path says otherwise. */
const BROWSER = process.env.QUORVAN_BROWSER ?? '';
const isFirefox = /firefox/i.test(BROWSER);

export default defineConfig({
  outputDir: join(process.env.QUORVAN_RESULTS_DIR ?? 'test-results', 'latest'),
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // A flow that passes only at the second try is reported as flaky, and doesn't stop a landing.
  retries: process.env.CI ? 1 : 0,
  // It ends what hangs. A long flow takes minutes where the machine is busy, so its steps are what has a limit.
  timeout: 600_000,
  expect: { timeout: 30_000 },
  reporter: 'dot',
  use: {
    viewport: { width: 390, height: 844 },
    locale: 'en-US',
    actionTimeout: 30_000,
    screenshot: 'only-on-failure',
    browserName: isFirefox ? 'firefox' : /webkit/i.test(BROWSER) ? 'webkit' : 'chromium',
    // Playwright has a Firefox of its own, and speaks otherwise with an ordinary one.
    channel: isFirefox ? 'moz-firefox' : undefined,
    launchOptions: { executablePath: BROWSER || undefined },
  },
  projects: [
    { name: 'flows', testDir: 'e2e', testMatch: '*.spec.ts' },
    { name: 'pictures', testDir: 'e2e', testMatch: '*.pictures.ts' },
    { name: 'bench', testDir: 'e2e', testMatch: '*.bench.ts' },
  ],
});
