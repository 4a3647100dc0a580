import { generate } from '../generate.ts';
import { run, ToolError } from './run.ts';

export type Check = [name: string, check: () => Promise<string | void>];

// Only TypeScript 7 checks the types; version 6 is installed too, because other tools need its programming interface.
const TSC = [process.execPath, 'node_modules/typescript-native/bin/tsc'];
const PROJECTS = ['.', 'src', 'backend', 'e2e', 'scripts'];

async function checkTypes() {
  for (const project of PROJECTS) await run([...TSC, '--project', project]);
}

export const GENERATION: Check = ['generation', () => generate()];
export const TYPES: Check = ['types', checkTypes];
export const LINT: Check = ['lint', async () => void (await run(['oxlint']))];
export const IMPORT_RULES: Check = [
  'import rules',
  () => run(['depcruise', '--output-type', 'err-long', 'src', 'common', 'backend']),
];
/** To read all files takes the processor a minute, so it remembers those that were in order. */
const FORMAT_CACHE = ['--cache', '--cache-location=.cache/prettier', '--cache-strategy=content'];
export const FORMAT: Check = ['format', () => run(['prettier', '--check', '--log-level=warn', ...FORMAT_CACHE, '.'])];

/** Runs stages one after the other, and a stage's lanes side by side. A failed check doesn't stop the others. */
export async function runChecks(stages: Check[][][]) {
  const failed: string[] = [];
  const nextSteps: string[] = [];
  let passedCount = 0;

  async function runLane(checks: Check[]) {
    for (const [name, check] of checks) {
      const startedAt = performance.now();
      const report = (mark: string, output: string | void) => {
        console.log(`${mark} ${name} (${Math.round((performance.now() - startedAt) / 1000)} s)`);
        if (output?.trim()) console.log(output.trimEnd());
      };
      try {
        report('✓', await check());
        passedCount += 1;
      } catch (error) {
        report('✗', error instanceof Error ? error.message : String(error));
        failed.push(name);
        if (error instanceof ToolError) nextSteps.push(...error.nextSteps);
      }
    }
  }

  for (const lanes of stages) await Promise.all(lanes.map(runLane));
  if (failed.length > 0) console.log(`\nFailed: ${failed.join(', ')}`);
  if (nextSteps.length > 0) console.log(`\nEach alone:\n\n${nextSteps.join('\n\n')}`);
  console.log(`\nchecks: ${passedCount} passed, ${failed.length} failed`);
  process.exitCode = failed.length > 0 ? 1 : 0;
}
