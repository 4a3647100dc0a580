/*
 * Lays out the project's checks as stages, each made of groups of named checks, and hands them to
 * `runChecks`. The builds stand a stage ahead of Jest, the phone screens and the browser flows, as
 * some of these are started with `--built`.
 */
import { findBrowser, OTHER_BROWSERS } from './lib/browser.ts';
import { buildCatalogue, buildPhones, buildWeb } from './lib/build.ts';
import { FORMAT, GENERATION, IMPORT_RULES, LINT, runChecks, TYPES, type Check } from './lib/checks.ts';
import { main, run } from './lib/run.ts';
import { runFlows, runJest } from './lib/tests.ts';

/** What people do most, and what depends most on the browser. */
const COMMON_FLOWS = ['e2e/app/commonTasks.spec.ts', 'e2e/linking/plaid.spec.ts'];

const IN_OTHER_BROWSERS = OTHER_BROWSERS.map(([name, find]): Check => {
  // The browser is looked for only when the check runs, not as this module loads. If there is
  // none, the check yields a sentence in place of a test run.
  const runThere = async () => {
    const browser = await find();
    return browser ? runFlows(browser, COMMON_FLOWS) : "Left out, since it isn't installed.";
  };
  return [`common flows in ${name}`, runThere];
});

/** In stages, so that no browser has to share the machine with a bundler. */
const STAGES: Check[][][] = [
  [[GENERATION]],
  [
    [
      ['web build', buildWeb],
      ['catalogue build', buildCatalogue],
    ],
    [['Android and iOS bundles', buildPhones]],
    [TYPES, LINT, IMPORT_RULES, FORMAT],
  ],
  [
    [['Jest', runJest]],
    [['screens on phones', () => run([process.execPath, '--no-warnings', 'scripts/phone.ts', '--built', '--light'])]],
  ],
  [
    [
      ['browser flows', async () => runFlows(await findBrowser())],
      ...IN_OTHER_BROWSERS,
      ['stories', () => run([process.execPath, '--no-warnings', 'scripts/cataloguePictures.ts', '--built', '--light'])],
    ],
  ],
];

await main(() => runChecks(STAGES));
