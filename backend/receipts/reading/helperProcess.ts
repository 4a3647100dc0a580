import { fork, type ChildProcess } from 'node:child_process';
import { fileURLToPath } from 'node:url';
import { createPool } from '../../frame/pool.ts';

const MAX_RUN_MS = 30_000;
const MAX_IDLE_MS = 20_000;
/** Of which one household has one at most, so that nobody waits for another's large pictures. */
const MAX_PROCESSES = 2;

type Answer<Result> = { result: Result } | { error: string };

/** The work itself has failed, and would again. */
export class FailedWork extends Error {}

/** A process that starts with its first piece of work, does one at a time, and ends when it has none or the server ends. */
function createHelper<Work extends object, Result>(module: string) {
  let child: ChildProcess | undefined;
  let idle: NodeJS.Timeout | undefined;

  const start = () =>
    fork(fileURLToPath(new URL(module, import.meta.url)), {
      // What decodes strangers' pictures needs none of the server's secrets. On Linux, each thread would keep memory.
      env: { MALLOC_ARENA_MAX: '1' },
      execArgv: ['--disable-warning=ExperimentalWarning'],
      serialization: 'advanced',
      stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    }).once('exit', stop);

  function stop() {
    child?.off('exit', stop).kill('SIGKILL');
    child = undefined;
  }

  return async function run(work: Work, signal?: AbortSignal) {
    clearTimeout(idle);
    const worker = (child ??= start());
    const { promise, resolve, reject } = Promise.withResolvers<Result>();
    const onExit = () => reject(new Error('The process has ended.'));
    const onAbort = () => reject(signal?.reason as Error);
    const onAnswer = (answer: Answer<Result>) =>
      'result' in answer ? resolve(answer.result) : reject(new FailedWork(answer.error));
    const timer = setTimeout(() => reject(new Error('The work took too long.')), MAX_RUN_MS);
    signal?.addEventListener('abort', onAbort);
    worker.once('exit', onExit).once('message', onAnswer).ref();
    worker.send(work, (error) => error && reject(error));
    try {
      return await promise;
    } catch (error) {
      // It may still be at work.
      if (!(error instanceof FailedWork)) stop();
      throw error;
    } finally {
      clearTimeout(timer);
      signal?.removeEventListener('abort', onAbort);
      // An idle process must not keep the server from ending.
      worker.off('exit', onExit).unref();
      worker.channel?.unref();
      idle = setTimeout(stop, MAX_IDLE_MS).unref();
    }
  };
}

interface Order {
  householdId: string;
  signal?: AbortSignal;
}

/**
 * Has a module of this folder work in processes of its own, so that a picture can neither fill the server's memory nor end
 * it.
 */
export function createHelpers<Work extends object, Result>(module: string) {
  const helpers = createPool(() => createHelper<Work, Result>(module), MAX_PROCESSES);

  return (work: Work, { householdId, signal }: Order) =>
    helpers.use(householdId, async (run) => {
      signal?.throwIfAborted();
      return run(work, signal);
    });
}

/** The other end: answers what the server sends, and ends with it. */
export function answerServer<Work, Result>(work: (input: Work) => Promise<Result>) {
  process.on('message', (input: Work) => {
    void work(input)
      .then(
        (result): Answer<Result> => ({ result }),
        (error: unknown): Answer<Result> => ({ error: String(error) }),
      )
      .then((answer) => process.send?.(answer));
  });
  process.on('disconnect', () => process.exit());
}
