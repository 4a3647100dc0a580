import { isEqual, mapValues } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { onOutageEnd } from '@/lib/rest/outage';
import { waitInFront } from '@/platform/appState';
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
/** While it is sent again, its first answer is still missing. */
const isUnanswered = ({ outcome }: SentWrite) => !outcome || outcome === 'lost';
const isDone = ({ outcome }: SentWrite) => outcome === 'done';
const isNotDone = ({ outcome }: SentWrite) => outcome === 'not done';

/**
 * What is stored by now, to compare `values` with. Where an attempt was done in part, or may be done yet, nobody knows which
 * of its fields are, so each that it had changed is shown with a value that makes it count as changed again.
 */
function findStored<Values extends object>(
  values: Values,
  opened: Values,
  attempts: readonly Attempt<Values>[],
  loaded?: Values,
) {
  const alwaysPossible = loaded ? [loaded] : [];
  let possible = [loaded ?? opened];
  for (const { sent, values: sentValues } of attempts) {
    if (!sent.every(isNotDone)) possible = [...(sent.every(isDone) ? alwaysPossible : possible), sentValues];
  }
  if (possible.length === 1) return possible[0]!;
  const isOther = (key: keyof Values) => (each: Values) => key in each && !isEqual(each[key], values[key]);
  return mapValues({ ...opened, ...values }, (_, key) => (possible.findLast(isOther(key)) ?? values)[key]) as Values;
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

type Submit<Values, Result> = (stored: Values) => Result;

const NOTHING = {};

/**
 * For what a person submits, and may change after an answer was lost. Then the server is asked what became of that, and
 * `submit` gets what is really stored by now, where a form would else compare with the values that it `opened` with. A screen
 * whose values are loaded anew while it is open gives `run` the latest: what differs from them counts as changed, too.
 *
 * While the same values stand there, they are in doubt: they may have been saved, so no check may keep them from being sent
 * again as they were. The server does no write twice.
 */
export function useSubmission<Values extends object>(opened = NOTHING as Values) {
  /** In order. */
  const all = useRef<readonly Attempt<Values>[]>([]);
  const [ended, setEnded] = useState<readonly Attempt<Values>[]>([]);
  const ofForm = (some: readonly Attempt<Values>[]) => some.filter((each) => each.opened === opened);
  const attempts = ofForm(ended);

  const isClosed = useRef(false);
  const runCount = useRef(0);
  // Each attempt has settled those before it.
  const leave = useStableCallback(() => {
    if (isClosed.current && runCount.current === 0) giveUp(all.current.at(-1)?.sent.filter(isLost) ?? []);
  });
  useEffect(() => {
    isClosed.current = false;
    return () => {
      isClosed.current = true;
      // A form that saves as it closes has begun to by then.
      queueMicrotask(leave);
    };
  }, [leave]);

  async function attempt<Result>(values: Values, submit: Submit<Values, Result>, loaded?: Values) {
    const earlier = ofForm(all.current);
    const last = earlier.at(-1)?.isOver ? undefined : earlier.at(-1);
    const isRepeat = last && isEqual(last.values, values);
    const before = isRepeat ? earlier.slice(0, -1) : earlier;
    const lost = before.flatMap(({ sent }) => sent.filter((write) => isLost(write) && !write.isAddition));
    if (lost.length > 0) await waitInFront(withdraw(client, lost));

    const current: Attempt<Values> & { sent: SentWrite[] } = { opened, values, sent: [] };
    all.current = [...before, current];
    try {
      const send = () => submit(findStored(values, opened, before, loaded));
      const result = await runSubmission(send, last?.sent ?? [], current.sent, () => isClosed.current);
      current.isOver = current.sent.every(isDone);
      return result;
    } finally {
      // One that sent nothing, as after a "No" to its question, settles nothing.
      if (current.sent.length === 0) all.current = earlier;
      setEnded(all.current);
    }
  }

  async function run<Result>(
    values: Values,
    submit: Submit<Values, Result>,
    loaded?: Values,
  ): Promise<Awaited<Result>> {
    runCount.current++;
    try {
      return await attempt(values, submit, loaded);
    } finally {
      runCount.current--;
      leave();
    }
  }

  return {
    /** Whether these very values may be stored by now, or an entry whose place they would take. */
    isInDoubt: (values: Values) =>
      attempts.some(({ sent, values: sentValues }) =>
        sent.some((write) => isUnanswered(write) && (write.isAddition || isEqual(sentValues, values))),
      ),
    /** Whether the last answer has come, if anything was sent. */
    isSettled: !attempts.at(-1)?.sent.some(isUnanswered),
    /** What the form began with, or has saved since. */
    saved: attempts.findLast(({ sent }) => !sent.every(isNotDone))?.values ?? opened,
    run,
  };
}
