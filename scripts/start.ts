import { buildWebIfStale } from './lib/build.ts';
import { main, runAttached, SERVER } from './lib/run.ts';

await main(async () => {
  await buildWebIfStale();
  await runAttached(SERVER);
});
