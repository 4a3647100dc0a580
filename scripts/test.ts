import { findBrowser } from './lib/browser.ts';
import { buildCatalogue, buildPhones, buildWeb } from './lib/build.ts';
import { FORMAT, GENERATION, IMPORT_RULES, LINT, runChecks, TYPES, type Check } from './lib/checks.ts';
import { main, run } from './lib/run.ts';

async function runFlows() {
  return run(['playwright', 'test', '--project=flows'], { QUORVAN_BROWSER: await findBrowser() });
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
    [['Jest', () => run(['jest', '--ci', '--reporters=summary'])]],
    [['screens on phones', () => run([process.execPath, '--no-warnings', 'scripts/phone.ts', '--built', '--light'])]],
  ],
  [
    [
      ['browser flows', runFlows],
      ['stories', () => run([process.execPath, '--no-warnings', 'scripts/cataloguePictures.ts', '--built', '--light'])],
    ],
  ],
];

await main(() => runChecks(STAGES));
