import { fork, type ChildProcess } from 'node:child_process';
import { fileURLToPath } from 'node:url';

const MAX_RUN_MS = 30_000;
const MAX_IDLE_MS = 20_000;

export type Answer<Result> = { result: Result } | { error: string };

/**
 * Runs a module of this folder in a process of its own, so that a picture can neither take the server's memory nor end
 * it. The process starts with the first piece of work, does one at a time, and ends when it has none or the server ends.
 */
export function createHelperProcess<Result>(module: string) {
  let child: ChildProcess | undefined;
  let idle: NodeJS.Timeout | undefined;
  let last: Promise<unknown> = Promise.resolve();

  function start() {
    const started = fork(fileURLToPath(new URL(module, import.meta.url)), {
      // What decodes strangers' pictures needs none of the server's secrets.
      env: {},
      execArgv: ['--disable-warning=ExperimentalWarning'],
      serialization: 'advanced',
      stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    });
    started.once('exit', () => {
      if (child === started) child = undefined;
    });
    return started;
  }

  function stop(stopped = child) {
    if (child === stopped) child = undefined;
    stopped?.kill('SIGKILL');
  }

  function runNow(work: unknown, signal?: AbortSignal) {
    clearTimeout(idle);
    const worker = (child ??= start());
    const { promise, resolve, reject } = Promise.withResolvers<Result>();
    const abort = () => reject(signal?.reason as Error);
    const onExit = () => reject(new Error('The reading process has ended.'));
    const timer = setTimeout(() => reject(new Error('The reading took too long.')), MAX_RUN_MS);
    worker.once('exit', onExit).once('error', reject);
    worker.once('message', (answer: Answer<Result>) => {
      if ('result' in answer) resolve(answer.result);
      else reject(new UnreadablePicture(answer.error));
    });
    signal?.addEventListener('abort', abort, { once: true });
    worker.ref();
    worker.send(work as object);

    return promise
      .catch((error: unknown) => {
        if (!(error instanceof UnreadablePicture)) stop(worker);
        throw error;
      })
      .finally(() => {
        clearTimeout(timer);
        signal?.removeEventListener('abort', abort);
        worker.removeAllListeners('message').removeAllListeners('error').off('exit', onExit);
        // An idle process must not keep the server from ending.
        worker.unref();
        worker.channel?.unref();
        idle = setTimeout(() => stop(worker), MAX_IDLE_MS).unref();
      });
  }

  return (work: unknown, signal?: AbortSignal): Promise<Result> => {
    const run = last.then(() => {
      signal?.throwIfAborted();
      return runNow(work, signal);
    });
    last = run.catch(() => undefined);
    return run;
  };
}

/** The work itself has failed, and would again. */
export class UnreadablePicture extends Error {}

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
