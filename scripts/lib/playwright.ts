import { findBrowser } from './browser.ts';
import { buildWebIfStale } from './build.ts';
import { runAttached } from './run.ts';

/** Runs one project of playwright.config.ts against the web build, or against `QUORVAN_APP_PROXY` when that is set. */
export async function runInBrowser(project: string, options: string[], env: Record<string, string> = {}) {
  if (!process.env.QUORVAN_APP_PROXY) await buildWebIfStale();
  await runAttached(['playwright', 'test', `--project=${project}`, ...options], {
    QUORVAN_BROWSER: await findBrowser(),
    ...env,
  });
}
