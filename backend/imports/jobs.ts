import { DEFAULT_ERROR_MESSAGE } from '../../common/rules/texts.ts';
import { stampAfter } from '../frame/dates.ts';
import { defineJob } from '../frame/jobs.ts';
import { Refusal } from '../frame/refusal.ts';
import { importBalances } from './balances.ts';
import { bring, prepare } from './bringing.ts';
import { check } from './checking.ts';
import { changeImport, isOtherUnderWay, requireImport } from './imports.ts';
import { undo } from './undoing.ts';

const LOOK_AGAIN_MS = 1000;

/** Checks which rows of a file are new and, once that is approved, brings them in. */
export const importFile = defineJob<{ id: string; isApproved: boolean }>({
  name: 'imports.import',
  isWaitedFor: true,
  async run({ data: { id, isApproved }, transact }): Promise<void> {
    const { status, hasBalances } = await transact((scope) => requireImport(scope, id));
    // The server may have ended after the last step, before the job was known to be done.
    if (status !== 'checking' && status !== 'importing') return;
    // After a restart, what has come in already would be taken for what the account had.
    if (status === 'checking') {
      // Of what another file is just bringing, a part would be taken for new.
      if (!isApproved && (await transact((scope) => isOtherUnderWay(scope, id)))) {
        return transact((scope) =>
          scope.schedule(importFile, { id, isApproved }, { dueAt: stampAfter(scope.now(), LOOK_AGAIN_MS) }),
        );
      }
      await check(transact, id);
      if (!isApproved) return void (await transact((scope) => changeImport(scope, id, { status: 'checked' })));
      if (hasBalances) return void (await transact((scope) => importBalances(scope, id)));
      await transact((scope) => prepare(scope, id));
    }
    await bring(transact, id);
  },
  async giveUp(scope, { id }, error) {
    const errorMessage = error instanceof Refusal ? error.message : DEFAULT_ERROR_MESSAGE;
    const { status } = await requireImport(scope, id);
    if (status === 'importing') {
      await changeImport(scope, id, { errorMessage, status: 'undoing' });
      await scope.schedule(undoImport, { id });
    } else {
      await changeImport(scope, id, { errorMessage, status: 'ready' });
    }
  },
});

export const undoImport = defineJob<{ id: string }>({
  name: 'imports.undo',
  isWaitedFor: true,
  run: ({ data: { id }, transact }) => undo(transact, id),
  // It can be asked for again, and then goes on where it was.
  async giveUp(scope, { id }) {
    await changeImport(scope, id, { errorMessage: DEFAULT_ERROR_MESSAGE, status: 'failed' });
  },
});
