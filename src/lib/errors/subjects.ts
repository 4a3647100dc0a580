const subjects = new WeakMap<object, string>();

/** Notes what a failed write was about, such as "Groceries, May 2026", for whoever reads of it on another screen. */
export function noteSubject(failure: unknown, subject: string | undefined) {
  if (subject && failure instanceof Error) subjects.set(failure, subject);
}

/** A message with what the failure was about. */
export function nameSubject(failure: unknown, message?: string) {
  const subject = failure instanceof Error ? subjects.get(failure) : undefined;
  return subject && message ? `${subject}: ${message}` : (subject ?? message);
}
