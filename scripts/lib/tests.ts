import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import { basename, dirname, join, relative } from 'node:path';
import type { JSONReport, JSONReportSpec, JSONReportSuite } from '@playwright/test/reporter';
import { ROOT, run, ToolError } from './run.ts';

/** Beside the folder of `npm run flow`, which empties it at each start. */
const RESULTS_DIR = join(process.env.QUORVAN_RESULTS_DIR ?? 'test-results', 'checks');

interface JestReport {
  testResults: { name: string; status: string; assertionResults: { fullName: string; status: string }[] }[];
}

/** Runs tests. If some fail, the error says how to run each of them alone, as the report tells it. */
async function runTests<Report>(
  command: string[],
  report: string,
  listFailures: (report: Report) => string[][],
  env?: Record<string, string>,
): Promise<string> {
  rmSync(report, { force: true });
  // Jest doesn't make it.
  mkdirSync(dirname(report), { recursive: true });
  try {
    return await run(command, env);
  } catch (error) {
    if (error instanceof ToolError && existsSync(report)) {
      const failures = listFailures(JSON.parse(readFileSync(report, 'utf8')) as Report);
      error.nextSteps = failures.map((lines) => lines.join('\n  '));
    }
    throw error;
  }
}

export function runJest(): Promise<string> {
  const report = join(RESULTS_DIR, 'jest.json');
  return runTests<JestReport>(
    ['jest', '--ci', '--reporters=summary', '--json', `--outputFile=${report}`],
    report,
    ({ testResults }) =>
      testResults
        .filter(({ status }) => status === 'failed')
        .map(({ name, assertionResults }) => [
          ...assertionResults.filter(({ status }) => status === 'failed').map(({ fullName }) => fullName),
          `npm run jest -- ${relative(ROOT, name)}`,
        ]),
  );
}

const listSpecs = ({ specs, suites = [] }: JSONReportSuite): JSONReportSpec[] => [
  ...specs,
  ...suites.flatMap(listSpecs),
];

/** Runs all flows, or those of some files in a browser that isn't the usual one. */
export function runFlows(browser: string, files?: string[]): Promise<string> {
  const results = join(RESULTS_DIR, files ? basename(browser) : 'flows');
  const again = files ? `QUORVAN_BROWSER=${browser} npm run flows` : 'npm run flows';
  const report = `${results}.json`;
  return runTests<JSONReport>(
    ['playwright', 'test', '--project=flows', '--reporter=dot,json', `--output=${results}`, ...(files ?? [])],
    report,
    ({ suites }) =>
      suites
        .flatMap(listSpecs)
        .filter(({ ok }) => !ok)
        .map(({ title, file, line, tests }) => {
          const attachments = tests.flatMap((test) => test.results.at(-1)?.attachments ?? []);
          const pictures = attachments.filter(({ name }) => name === 'screenshot').map(({ path = '' }) => path);
          // The flow's first page comes last.
          return [title, `${again} -- ${file}:${line}`, ...pictures.reverse().map((path) => relative(ROOT, path))];
        }),
    { QUORVAN_BROWSER: browser, PLAYWRIGHT_JSON_OUTPUT_FILE: report },
  );
}
