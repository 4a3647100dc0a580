import { setPriority } from 'node:os';
import { buildWeb, buildWebIfStale, hasWeb, isWebStale, prepareWeb } from './lib/build.ts';
import { main, runAttached, SERVER, ToolError } from './lib/run.ts';

/** How much the build leaves to the server beside it, on the scale of `nice`. */
const BUILD_PRIORITY = 10;

/** Builds the web app while the server runs, which takes in the new one by itself. */
async function buildBeside() {
  console.log('The web app is being built anew, which takes a few minutes. Until then, people use the last one.');
  setPriority(BUILD_PRIORITY);
  try {
    await buildWeb();
    console.log('The new web app is ready: whoever has it open gets it by reloading.');
  } catch (error) {
    const reason = error instanceof ToolError ? error.message : error;
    console.error(
      "The new web app couldn't be built, so people go on with the last one. The next start tries again.",
      reason,
    );
  }
}

await main(async () => {
  if (!hasWeb()) await buildWebIfStale();
  const isStale = isWebStale();
  if (isStale) await prepareWeb();
  const serving = runAttached(SERVER);
  if (isStale) void buildBeside();
  await serving;
  // A build that is still under way ends with the server.
  process.exit();
});
