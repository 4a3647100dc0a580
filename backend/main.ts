import { join } from 'node:path';
import { ensureSampleHousehold } from './household/sampleHousehold.ts';
import { startServer } from './server.ts';
import { readSettings, StartError } from './settings.ts';

try {
  const settings = readSettings(process.env, join(import.meta.dirname, '..'));
  const server = await startServer(settings);
  const sample = settings.sample ? await ensureSampleHousehold(server.services) : undefined;

  for (const signal of ['SIGINT', 'SIGTERM']) {
    process.once(signal, () => void server.stop().finally(() => process.exit()));
  }

  console.log(`Quorvan is running at ${server.url}`);
  if (sample) console.log(`Sample household: ${sample.email} / ${sample.password ?? '(its password was changed)'}`);
  console.log(`Mails arrive at ${server.url}/mailbox`);
} catch (error) {
  console.error(error instanceof StartError ? error.message : error);
  process.exit(1);
}
