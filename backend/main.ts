/*
 * Starts the server and prints what its owner needs to know: the addresses, who can sign up, the
 * sample sign-ins and where mails wait. Settings are read first, then the server starts, then the
 * sample households open, and nothing is printed before all three succeed. A failure on the way
 * becomes one message and exit code 1. After that, errors that nothing catches are logged and the
 * process goes on until a signal stops it.
 */
import { join } from 'node:path';
import { openSampleHouseholds } from './auth/sampleSignIns.ts';
import { startServer } from './server.ts';
import { readSettings, StartError, type Settings } from './settings.ts';

const SQLITE_FULL = 13;

/**
 * A `StartError` is meant for the owner, so its message stands alone. A full disk is recognised by
 * the system's code or by SQLite's. Anything else is returned whole, so that the console shows its
 * stack.
 */
function explain(error: unknown) {
  if (error instanceof StartError) return error.message;
  const { code, errcode } = error as { code?: string; errcode?: number };
  const isDiskFull = code === 'ENOSPC' || errcode === SQLITE_FULL;
  return isDiskFull ? "The disk with Quorvan's data is full. Please make some room there, and start again." : error;
}

function describeSignUps({ signUps, mail, providers }: Settings) {
  const isMailboxNeeded = !mail && !providers.apple && !providers.google;
  const anybody = isMailboxNeeded ? 'Anybody with a code from the mailbox' : 'Anybody';
  if (!signUps) return anybody;
  return signUps.length > 0 ? `Only ${signUps.join(' and ')}` : 'Nobody';
}

try {
  const settings = readSettings(process.env, join(import.meta.dirname, '..'));
  const server = await startServer(settings);
  const { signIns, isClosed } = await openSampleHouseholds(server.services);

  // What nothing has caught concerns one request, socket or job. The others go on.
  process.on('uncaughtException', (error) => console.error('An error was left uncaught:', error));
  // `once` removes the handler after the first signal, so a second one of the same kind ends the
  // process at once if stopping hangs. `finally` exits even when `stop` fails.
  for (const signal of ['SIGINT', 'SIGTERM']) {
    process.once(signal, () => void server.stop().finally(() => process.exit()));
  }

  console.log(`Quorvan is running at ${server.url}`);
  const { machineKey, publicUrl } = server.services;
  // Left out when the public address is the one already printed.
  if (machineKey && publicUrl() !== server.url) console.log(`Other devices open ${publicUrl()}`);
  if (machineKey) {
    console.log(`${describeSignUps(settings)} can sign up: to change that, list who may in QUORVAN_SIGN_UPS`);
  }
  for (const entry of settings.invalidSignUps) {
    console.log(
      `Nobody can sign up as "${entry}": in QUORVAN_SIGN_UPS, write whole addresses, such as you@example.com`,
    );
  }
  // An entry without a password gets the words "its own password" in its place.
  for (const { email, password = 'its own password' } of signIns) {
    console.log(`Sign in as ${email} with ${password}`);
  }
  if (isClosed) {
    console.log(
      'The sample household is closed, since others can reach this server and its password is published: to open it, set ' +
        'QUORVAN_SAMPLE_PASSWORD to one of your own',
    );
  }
  const waiting = settings.mail ? 'Undelivered mails wait' : 'Mails arrive';
  // Keep this line last: the tests take `/mailbox` in the output as the sign that the start is
  // complete.
  console.log(`${waiting} at ${server.url}/mailbox${machineKey ? `?key=${machineKey}` : ''}`);
} catch (error) {
  console.error(explain(error));
  // Exits explicitly, since whatever had already started could keep the process alive.
  process.exit(1);
}
