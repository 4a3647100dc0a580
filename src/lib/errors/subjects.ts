const subjects = new WeakMap<object, string>();

/** Notes what a failed write was about, such as "Groceries, May 2026", for whoever reads of it on another screen. */
export function noteSubject(failure: unknown, subject: string | undefined) {
  if (subject && failure instanceof Error) subjects.set(failure, subject);
}

/** What stands below a title: the message, with what the failure was about unless either says so itself. */
export function nameSubject(failure: unknown, title: string, message?: string) {
  const subject = failure instanceof Error ? subjects.get(failure) : undefined;
  if (subject && [title, message].some((words) => words?.includes(subject))) return message;
  return subject && message ? `${subject}: ${message}` : (subject ?? message);
}
