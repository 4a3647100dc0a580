import { join } from 'node:path';
import { defineConfig } from '@playwright/test';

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
    launchOptions: { executablePath: process.env.QUORVAN_BROWSER },
  },
  projects: [
    { name: 'flows', testDir: 'e2e', testMatch: '*.spec.ts' },
    { name: 'pictures', testDir: 'e2e', testMatch: '*.pictures.ts' },
    { name: 'bench', testDir: 'e2e', testMatch: '*.bench.ts' },
  ],
});
