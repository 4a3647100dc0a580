import type { Scope } from '../frame/context.ts';
import { withChanges } from '../frame/input.ts';
import type { Stream } from './streams.ts';

/** A time in which a stream was canceled or dismissed, from its last payment on. */
export interface Pause {
  /** Both days are outside of it. */
  from: string;
  /** Null while it lasts. */
  until: string | null;
  beganOn: string;
}

type State = Pick<Stream, 'isActive' | 'reviewStatus'>;

const isPaused = ({ isActive, reviewStatus }: State) => !isActive || reviewStatus === 'dismissed';

/** The pauses of a stream that is changed. One that ends on the day on which it began was a mistake. */
export async function followPauses({ db, today }: Scope, stream: Stream, changes: Partial<State>) {
  const { id, pauses } = stream;
  const willBePaused = isPaused(withChanges<State>(stream, changes));
  if (isPaused(stream) === willBePaused) return pauses;
  if (!willBePaused) {
    return pauses.flatMap((pause) => {
      if (pause.until) return pause;
      return pause.beganOn === today() ? [] : { ...pause, until: today() };
    });
  }
  const { lastPaid } = await db
    .selectFrom('recurringMatch')
    .select(({ fn }) => fn.max<string | null>('date').as('lastPaid'))
    .where('streamId', '=', id)
    .executeTakeFirstOrThrow();
  return [...pauses, { from: lastPaid ?? today(), until: null, beganOn: today() }];
}
