import { delay } from 'es-toolkit';
import { generate } from '../generate.ts';
import { findBrowser } from './browser.ts';
import { buildWebIfStale } from './build.ts';
import { findMetro, serveBundle } from './metro.ts';
import { runAttached } from './run.ts';
import { tellStep } from './tellStep.ts';

type Env = Record<string, string | undefined>;

const run = async (project: string, options: string[], env: Env) =>
  runAttached(['playwright', 'test', `--project=${project}`, ...options], {
    QUORVAN_BROWSER: await findBrowser(),
    ...env,
  });

/** Runs one project of playwright.config.ts against the production build. */
export async function runOnBuild(project: string, options: string[], env: Env = {}) {
  await buildWebIfStale();
  await run(project, options, { QUORVAN_APP_PROXY: undefined, ...env });
}

/** Runs one project against the code as it is now, which is ready within seconds of an edit. */
export async function runOnCode(project: string, options: string[], env: Env = {}) {
  let app: string | undefined;
  await tellStep('Bundling the app', async () => {
    await generate();
    // Metro hears of a saved file a moment later.
    await delay(500);
    app = await serveBundle(await findMetro());
  });
  await run(project, options, { QUORVAN_APP_PROXY: app, ...env });
}
