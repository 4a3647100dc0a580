import { generate } from './generate.ts';
import { findBrowser } from './lib/browser.ts';
import { buildCatalogue, buildPhones, buildWeb } from './lib/build.ts';
import { main, run } from './lib/run.ts';

type Check = [name: string, check: () => Promise<string | void>];

// Only TypeScript 7 checks the types; version 6 is installed too, because the linter needs its programming interface.
const TSC = [process.execPath, 'node_modules/typescript-native/bin/tsc'];
const PROJECTS = ['.', 'backend', 'e2e', 'scripts'];

async function checkTypes() {
  for (const project of PROJECTS) await run([...TSC, '--project', project]);
}

async function runFlows() {
  return run(['playwright', 'test', '--project=flows'], { QUORVAN_BROWSER: await findBrowser() });
}

/** Stages run one after the other, so that no browser has to share the machine with a bundler; a stage's lanes run side by side. */
const STAGES: Check[][][] = [
  [[['generation', () => generate()]]],
  [
    [
      ['web build', buildWeb],
      ['catalogue build', async () => void (await buildCatalogue())],
    ],
    [['Android and iOS bundles', async () => void (await buildPhones())]],
    [
      ['types', checkTypes],
      ['lint', () => run(['eslint', '--max-warnings=0'], { NODE_OPTIONS: '--max-old-space-size=6144' })],
      ['import rules', () => run(['depcruise', 'src', 'common', 'backend'])],
      ['format', () => run(['prettier', '--check', '--log-level=warn', '.'])],
    ],
  ],
  [[['Jest', () => run(['jest', '--ci', '--reporters=summary'])]]],
  [
    [
      ['browser flows', runFlows],
      ['stories', () => run([process.execPath, '--no-warnings', 'scripts/cataloguePictures.ts', '--built', '--light'])],
    ],
  ],
];

const passed: string[] = [];
const failed: string[] = [];

async function runLane(checks: Check[]) {
  for (const [name, check] of checks) {
    const startedAt = performance.now();
    const report = (mark: string, output: string | void) => {
      console.log(`${mark} ${name} (${Math.round((performance.now() - startedAt) / 1000)} s)`);
      if (output?.trim()) console.log(output.trimEnd());
    };
    try {
      report('✓', await check());
      passed.push(name);
    } catch (error) {
      report('✗', error instanceof Error ? error.message : String(error));
      failed.push(name);
    }
  }
}

await main(async () => {
  for (const lanes of STAGES) await Promise.all(lanes.map(runLane));
  if (failed.length > 0) console.log(`\nFailed: ${failed.join(', ')}`);
  console.log(`\nchecks: ${passed.length} passed, ${failed.length} failed`);
  process.exitCode = failed.length > 0 ? 1 : 0;
});
