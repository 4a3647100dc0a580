/** Says in the terminal what is being done, and counts the seconds there until it is. */
export async function tellStep(name: string, work: () => unknown): Promise<void> {
  const start = Date.now();
  const write = (mark: string) => {
    const line = `  ${mark} ${name} (${Math.round((Date.now() - start) / 1000)} s)`;
    if (process.stdout.isTTY) process.stdout.write(`\r${line}`);
    else console.log(line);
  };
  write('…');
  // A log that is no terminal would fill with seconds.
  const timer = setInterval(() => write('…'), process.stdout.isTTY ? 1000 : 30_000);
  try {
    await work();
    write('✓');
  } finally {
    clearInterval(timer);
    if (process.stdout.isTTY) process.stdout.write('\n');
  }
}
