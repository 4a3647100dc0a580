/*
 * Generates the code, then starts Expo's web server with the flag that makes index.ts load the
 * catalogue instead of the app.
 */
import { generate } from './generate.ts';
import { main, runAttached } from './lib/run.ts';

await main(async () => {
  await generate();
  await runAttached(['expo', 'start', '--web', '--localhost', ...process.argv.slice(2)], {
    EXPO_PUBLIC_STORYBOOK: '1',
    EXPO_PUBLIC_STORYBOOK_PORT: process.env.EXPO_PUBLIC_STORYBOOK_PORT ?? '7007',
  });
});
