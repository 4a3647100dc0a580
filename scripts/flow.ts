/*
 * Hands the `flows` project and the command line's arguments to `runOnCode`, where
 * scripts/flows.ts uses `runOnBuild`.
 */
import { runOnCode } from './lib/playwright.ts';
import { main } from './lib/run.ts';

await main(() => runOnCode('flows', process.argv.slice(2)));
