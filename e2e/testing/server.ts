import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findFreePort, launch, ROOT, SERVER } from '../../scripts/lib/run.ts';

export type Server = Awaited<ReturnType<typeof startServer>>;

async function launchServer(port: number, dataDir: string, env: Record<string, string>, root: string) {
  const child = launch(
    SERVER,
    {
      QUORVAN_PORT: String(port),
      QUORVAN_DATA_DIR: dataDir,
      QUORVAN_TEST_CONTROLS: '1',
      QUORVAN_STAND_INS: '1',
      QUORVAN_SAMPLE: '0',
      QUORVAN_SUPPORT_STAFF: 'support@example.com',
      ...env,
    },
    { cwd: root, stdio: ['ignore', 'pipe', 'inherit'] },
  );
  await new Promise<void>((resolve, reject) => {
    child.stdout?.on('data', (chunk) => String(chunk).includes('is running at') && resolve());
    child.once('exit', () => reject(new Error('The server ended before it was ready.')));
  });
  return child;
}

/** The real server as a process of its own, on a free port and a temporary database. `root` is another clone's folder. */
export async function startServer(env: Record<string, string> = {}, root = ROOT) {
  const port = await findFreePort();
  const dataDir = mkdtempSync(join(tmpdir(), 'quorvan-flows-'));
  let child = await launchServer(port, dataDir, env, root);

  async function kill() {
    if (child.kill('SIGKILL')) await once(child, 'exit');
  }

  return {
    url: `http://127.0.0.1:${port}`,
    get pid() {
      return child.pid;
    },
    /** Kills it without warning and starts it again on the same data. */
    async restart() {
      await kill();
      child = await launchServer(port, dataDir, env, root);
    },
    async stop() {
      await kill();
      rmSync(dataDir, { recursive: true, force: true });
    },
  };
}
