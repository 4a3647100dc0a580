import { createOutbox } from '@/lib/outbox';

import { collector, describeApp } from './errorService';

/** A development build sends every trace, and a release build one in ten thousand. */
const SAMPLE_RATE = __DEV__ ? 1 : 0.0001;
const BATCH_DELAY_MS = 10_000;

type Trace = ReturnType<typeof describeApp> & {
  type: 'trace';
  /** What was waited for, such as "launch". */
  operation: string;
  name: string;
  time: string;
  durationMs: number;
};

const traces = createOutbox<Trace>({ ...collector, delayMs: BATCH_DELAY_MS });

/** Tells the error-reporting service how long a wait took that ends now. */
export function endTrace(operation: string, name: string, startedAt: number) {
  if (Math.random() >= SAMPLE_RATE) return;
  const durationMs = Date.now() - startedAt;
  traces.add({
    type: 'trace',
    operation,
    name,
    time: new Date(startedAt).toISOString(),
    durationMs,
    ...describeApp(),
  });
}
