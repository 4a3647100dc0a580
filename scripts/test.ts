import { findBrowser, findOtherBrowser } from './lib/browser.ts';
import { buildCatalogue, buildPhones, buildWeb } from './lib/build.ts';
import { FORMAT, GENERATION, IMPORT_RULES, LINT, runChecks, TYPES, type Check } from './lib/checks.ts';
import { main, run } from './lib/run.ts';
import { runFlows, runJest } from './lib/tests.ts';

/** What people do most, and what depends most on the browser. */
const COMMON_FLOWS = ['e2e/app/commonTasks.spec.ts', 'e2e/linking/plaid.spec.ts'];

async function runCommonFlows() {
  const browser = await findOtherBrowser();
  return browser ? runFlows(browser, COMMON_FLOWS) : 'Left out, since there is no other browser.';
}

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
      ['common flows in another browser', runCommonFlows],
      ['stories', () => run([process.execPath, '--no-warnings', 'scripts/cataloguePictures.ts', '--built', '--light'])],
    ],
  ],
];

await main(() => runChecks(STAGES));
