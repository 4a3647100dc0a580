import { generate } from './generate.ts';
import { findFreePort, launch, main, runAttached, SERVER } from './lib/run.ts';

// The server hands the app's addresses on to Metro, so the page and the API share one origin, as they do in a build.
await main(async () => {
  await generate();
  const port = await findFreePort();
  launch(['graphql-codegen', '--watch', '--errors-only']);
  launch(['expo', 'start', '--localhost', '--port', String(port)], { NODE_OPTIONS: '--dns-result-order=ipv4first' });
  await runAttached(SERVER.toSpliced(1, 0, '--watch'), { QUORVAN_APP_PROXY: `http://127.0.0.1:${port}` });
  process.exit();
});
