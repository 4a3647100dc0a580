/*
 * Runs the server as a separate process and judges it by its output, exit codes and answers.
 * `start` launches it and waits until it is ready or has ended; the hooks stop what is left and
 * remove the data. The tests share one data folder, which lets a second process find what the
 * first one wrote, and so only one server may run on it at a time.
 */
import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { UserRecord } from './auth/userRecord.ts';
import { createClient } from './testing/client.ts';

const dataDir = mkdtempSync(join(tmpdir(), 'quorvan-main-'));
const children: ChildProcess[] = [];

// `splice(0)` empties the list while handing over its children, so each is dealt with once. Those
// that have ended are left out, since their `exit` event won't come again and the wait would never
// finish.
afterEach(async () => {
  const running = children.splice(0).filter(({ exitCode, signalCode }) => exitCode === null && !signalCode);
  await Promise.all(running.map((child) => (child.kill('SIGKILL'), once(child, 'exit'))));
});

afterAll(() => rmSync(dataDir, { recursive: true }));

/** Starts the server as a process, and gives what it printed until it was ready or gave up. */
async function start(port = '0', settings: Record<string, string> = {}) {
  // This is the whole environment of the child: nothing is inherited from the test run.
  // `NODE_OPTIONS` loads a small module that throws on SIGUSR2, which gives the tests an uncaught
  // error on demand. `settings` comes last, so it can override the defaults.
  const env = {
    NODE_NO_WARNINGS: '1',
    NODE_OPTIONS: `--import=data:text/javascript,process.on('SIGUSR2',()=>{throw'stray'})`,
    QUORVAN_PORT: port,
    QUORVAN_DATA_DIR: dataDir,
    QUORVAN_SAMPLE_PASSWORD: 'ours-4-now',
    ...settings,
  };
  // The path is relative, so the tests must run from the folder that contains `backend`.
  const child = spawn(process.execPath, ['backend/main.ts'], { env });
  children.push(child);
  let output = '';
  // The server prints its mailbox address last, so `/mailbox` means that it is ready. The text is
  // collected first, because a chunk may end in the middle of a word. A server that gives up never
  // prints it, and `close` ends the wait instead.
  await new Promise((resolve) => {
    const listen = (chunk: Buffer) => (output += String(chunk)).includes('/mailbox') && resolve(undefined);
    child.stdout.on('data', listen);
    child.stderr.on('data', listen);
    child.on('close', resolve);
  });
  // The address is empty if the server didn't start.
  return { child, output, url: /running at (\S+)/.exec(output)?.[1] ?? '' };
}

test('the printed sign-ins work, and a write answered just before SIGKILL is there after the restart', async () => {
  const first = await start();
  const signIns = [...first.output.matchAll(/Sign in as (\S+) with (\S+)/g)];
  const device = createClient(first.url, { deviceId: 'new' });
  const [alex, sam] = await Promise.all(
    signIns.map(([, username, password]) => device.rest<UserRecord>('POST', '/auth/login/', { username, password })),
  );
  expect([alex?.status, sam?.status]).toEqual([200, 200]);
  const token = alex?.body.token;

  await device.as({ token }).graphql('Common_UpdateMyHousehold', { input: { name: 'Kept' } });
  // SIGKILL can't be caught, so the server gets no chance to save anything on its way out. The new
  // name must have been stored before the answer went out.
  first.child.kill('SIGKILL');
  await once(first.child, 'exit');

  const second = await start();
  const again = createClient(second.url, { deviceId: 'new', token });
  expect(await again.graphql('{ myHousehold { name users { displayName } } }')).toEqual({
    myHousehold: { name: 'Kept', users: [{ displayName: 'Alex' }, { displayName: 'Sam' }] },
  });
});

test('an error that nothing catches leaves the server running', async () => {
  const { child, url } = await start();
  // Listens before the signal is sent, so that the message can't be missed.
  const told = once(child.stderr, 'data');
  child.kill('SIGUSR2');
  expect(String(await told)).toContain('stray');
  // A 401 is enough here: the process still answers, and merely asks for a sign-in.
  expect((await fetch(`${url}/users/me/`)).status).toBe(401);
});

test('where others can reach the server, the printed address opens the mailbox', async () => {
  const { output } = await start('0', { QUORVAN_PUBLIC_URL: 'https://money.example.com' });
  const [, mailbox = ''] = /Mails arrive at (\S+)/.exec(output) ?? [];
  // The printed address carries the key. Cut off at the `?`, the same address gives 404.
  expect([(await fetch(mailbox)).status, (await fetch(mailbox.split('?')[0] ?? '')).status]).toEqual([200, 404]);
});

test('a folder or a port in use gives one sentence, and Ctrl-C a clean end', async () => {
  const running = await start();
  const { port } = new URL(running.url);
  // Uses the same folder as the running server, but any free port, so only the folder can be the
  // reason to stop.
  const second = await start();
  expect(second.output).toBe(
    `Quorvan is already running on the data in ${dataDir}: stop it first, or set QUORVAN_DATA_DIR and QUORVAN_PORT for a second copy.\n`,
  );
  // Now the folder is a new one and the port is taken. It lies inside `dataDir`, so the clean-up
  // removes it too.
  const late = await start(port, { QUORVAN_DATA_DIR: join(dataDir, 'second') });
  expect(late.output).toBe(`Port ${port} is in use: stop what runs there, or choose another with QUORVAN_PORT.\n`);
  expect([second.child.exitCode, late.child.exitCode]).toEqual([1, 1]);

  running.child.kill('SIGINT');
  // Code 0 and no signal show that the process ended by itself after SIGINT and wasn't cut off by
  // it.
  expect(await once(running.child, 'exit')).toEqual([0, null]);
});
