import { isEqual, mapValues } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { onOutageEnd } from '@/lib/rest/outage';
import { client } from './client';
import { runSubmission, withdraw, type SentWrite } from './submissions';

interface Attempt<Values> {
  opened: Values;
  values: Values;
  sent: readonly SentWrite[];
  /** What follows is no repeat or correction of it. */
  isOver?: boolean;
}

const isLost = ({ outcome }: SentWrite) => outcome === 'lost';
const isNotDone = ({ outcome }: SentWrite) => outcome === 'not done';

/**
 * What is stored by now, to compare `values` with. Where an attempt was done in part, nobody knows which of its fields were,
 * so each that it had changed is shown with a value that makes it count as changed again.
 */
function findStored<Values extends object>(values: Values, opened: Values, attempts: readonly Attempt<Values>[]) {
  let possible = [opened];
  for (const attempt of attempts) {
    const { sent } = attempt;
    if (!sent.every(isNotDone)) possible = [...(sent.some(isNotDone) ? possible : []), attempt.values];
  }
  if (possible.length === 1) return possible[0]!;
  const isOther = (key: keyof Values) => (each: Values) => !isEqual(each[key], values[key]);
  return mapValues(opened, (value, key) => (possible.findLast(isOther(key)) ?? { [key]: value })[key]) as Values;
}

/** What nobody is left to repeat is withdrawn, so that it stays as the screens show it by then. */
function giveUp(lost: readonly SentWrite[]) {
  if (lost.length === 0) return;
  withdraw(client, lost).catch(() => {
    const stop = onOutageEnd(() => {
      stop();
      giveUp(lost.filter(isLost));
    });
  });
}

const NOTHING = {};

/**
 * For what a person submits, and may change after an answer was lost. Then the server is asked what became of that, and
 * `submit` gets what is really stored by now, where a form would else compare with the values that it `opened` with.
 *
 * While the same values stand there, they are in doubt: they may have been saved, so no check may keep them from being sent
 * again as they were. The server does no write twice.
 */
export function useSubmission<Values extends object>(opened = NOTHING as Values) {
  /** In order. One that is under way counts as done, which it mostly will be. */
  const all = useRef<readonly Attempt<Values>[]>([]);
  const [ended, setEnded] = useState<readonly Attempt<Values>[]>([]);
  const ofForm = (some: readonly Attempt<Values>[]) => some.filter((each) => each.opened === opened);
  const attempts = ofForm(ended);

  const isClosed = useRef(false);
  // Each attempt has settled those before it.
  const leave = useStableCallback(() => giveUp(all.current.at(-1)?.sent.filter(isLost) ?? []));
  useEffect(() => {
    isClosed.current = false;
    return () => {
      isClosed.current = true;
      leave();
    };
  }, [leave]);

  async function run<Result>(values: Values, submit: (stored: Values) => Result): Promise<Awaited<Result>> {
    const earlier = ofForm(all.current);
    const last = earlier.at(-1)?.isOver ? undefined : earlier.at(-1);
    const isRepeat = last && isEqual(last.values, values);
    const before = isRepeat ? earlier.slice(0, -1) : earlier;
    const lost = before.flatMap(({ sent }) => sent.filter((write) => isLost(write) && !write.isAddition));
    if (lost.length > 0) await withdraw(client, lost);

    const attempt: Attempt<Values> & { sent: SentWrite[] } = { opened, values, sent: [] };
    all.current = [...before, attempt];
    try {
      const repeatable = last?.sent.filter((write) => !isNotDone(write)) ?? [];
      const result = await runSubmission(() => submit(findStored(values, opened, before)), repeatable, attempt.sent);
      attempt.isOver = attempt.sent.every(({ outcome }) => outcome === 'done');
      return result;
    } finally {
      // One that sent nothing, as after a "No" to its question, settles nothing.
      if (attempt.sent.length === 0) all.current = earlier;
      setEnded(all.current);
      if (isClosed.current) leave();
    }
  }

  return {
    /** Whether these very values may be stored by now, or an entry whose place they would take. */
    isInDoubt: (values: Values) =>
      attempts.some(({ sent, values: sentValues }) =>
        sent.some((write) => isLost(write) && (write.isAddition || isEqual(sentValues, values))),
      ),
    /** Whether the last answer has come, if anything was sent. */
    isSettled: !attempts.at(-1)?.sent.some(isLost),
    run,
  };
}
