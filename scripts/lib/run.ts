import type { ChildProcess, SpawnOptions } from 'node:child_process';
import { randomInt } from 'node:crypto';
import { once } from 'node:events';
import { existsSync } from 'node:fs';
import { createServer } from 'node:net';
import { delimiter, join } from 'node:path';
import spawn from 'cross-spawn';

export const ROOT = join(import.meta.dirname, '..', '..');

const ENV_FILE = join(ROOT, '.env');
if (existsSync(ENV_FILE)) process.loadEnvFile(ENV_FILE);

export const SERVER = [
  process.execPath,
  '--disable-warning=ExperimentalWarning',
  // Left to itself, V8 lets the room for new objects grow by over 50 MB, which buys this server no speed.
  '--max-semi-space-size=4',
  'backend/main.ts',
];

type Env = Record<string, string | undefined>;

/** Our tools never call home, and they find each other without `npx`. */
const toolEnv: Env = {
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  EXPO_NO_TYPESCRIPT_SETUP: '1',
  STORYBOOK_DISABLE_TELEMETRY: '1',
  PATH: [join(ROOT, 'node_modules', '.bin'), process.env.PATH].join(delimiter),
};

/** Starts a tool in the project's folder; it ends when this process does. */
export function launch([command = '', ...args]: string[], env: Env = {}, options: SpawnOptions = {}): ChildProcess {
  const child = spawn(command, args, {
    cwd: ROOT,
    stdio: 'inherit',
    env: { ...process.env, ...toolEnv, ...env },
    ...options,
  });
  const end = () => child.kill();
  process.once('exit', end);
  child.once('exit', () => process.off('exit', end));
  return child;
}

export class ToolError extends Error {
  /** What whoever mends it does next. */
  nextSteps: string[] = [];
}

/** Runs a tool to its end and gives what it printed. When it fails, that is the error's message. */
export async function run(command: string[], env?: Env): Promise<string> {
  const child = launch(command, env, { stdio: ['ignore', 'pipe', 'pipe'] });
  let output = '';
  for (const stream of [child.stdout, child.stderr]) stream?.on('data', (chunk) => (output += String(chunk)));
  const [code, signal] = (await once(child, 'close')) as [number | null, string | null];
  // What the system ends when no memory is left says nothing itself.
  const reason = signal === 'SIGKILL' ? ' The system ended it, as it does when no memory is left.' : '';
  if (code !== 0) throw new ToolError(`${output.trim()}\n"${command.join(' ')}" failed.${reason}`);
  return output;
}

/** Runs a tool in this terminal and hands on its exit code. */
export async function runAttached(command: string[], env?: Env): Promise<void> {
  const [code] = (await once(launch(command, env), 'close')) as [number | null];
  process.exitCode = code ?? 1;
}

/** A script's body: a failed tool ends it with the tool's words, and a signal ends all that it started. */
export async function main(body: () => Promise<void>): Promise<void> {
  process.setMaxListeners(0);
  process.once('SIGINT', () => process.exit(130)).once('SIGTERM', () => process.exit(143));
  try {
    await body();
  } catch (error) {
    console.error(error instanceof ToolError ? error.message : error);
    process.exit(1);
  }
}

/** Systems give higher ones to connections, and one of those could take the port before a server has it, or has it again. */
const SERVER_PORTS = [20_000, 32_000] as const;

export async function findFreePort(): Promise<number> {
  const port = randomInt(...SERVER_PORTS);
  const server = createServer().listen(port, '127.0.0.1');
  try {
    await once(server, 'listening');
  } catch {
    return findFreePort();
  }
  await once(server.close(), 'close');
  return port;
}
