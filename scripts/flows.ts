import { runInBrowser } from './lib/playwright.ts';
import { main } from './lib/run.ts';

await main(() => runInBrowser('flows', process.argv.slice(2)));
