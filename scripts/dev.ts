import { generate } from './generate.ts';
import { launchMetro, METRO_ADDRESS } from './lib/metro.ts';
import { launch, main, runAttached, SERVER } from './lib/run.ts';
import { writeGenerated } from './lib/writeGenerated.ts';

// The server hands the app's addresses on to Metro, so the page and the API share one origin, as they do in a build.
await main(async () => {
  await generate();
  launch(['graphql-codegen', '--watch', '--errors-only']);
  const { url } = await launchMetro();
  writeGenerated(METRO_ADDRESS, url);
  await runAttached(SERVER.toSpliced(1, 0, '--watch'), { QUORVAN_APP_PROXY: url });
  process.exit();
});
