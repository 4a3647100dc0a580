/** Processor time of this thread, which other work on the machine doesn't lengthen. */
export function readMs() {
  const { user, system } = process.threadCpuUsage();
  return (user + system) / 1000;
}

/** How long some work takes the processor. */
export function measureMs(work: () => unknown) {
  const start = readMs();
  work();
  return readMs() - start;
}
