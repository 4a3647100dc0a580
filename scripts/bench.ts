/*
 * Runs the benchmarks with a single worker; the first argument is read as the number of
 * transactions, so options for Playwright must follow it.
 */
import { runOnBuild } from './lib/playwright.ts';
import { main } from './lib/run.ts';

await main(async () => {
  const [transactions = '100000', ...options] = process.argv.slice(2);
  await runOnBuild('bench', ['--workers=1', '--reporter=./e2e/testing/benchReporter.ts', ...options], {
    QUORVAN_BENCH_TRANSACTIONS: transactions,
  });
});
