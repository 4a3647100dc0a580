import type { Context, Transact } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { Refusal } from '../frame/refusal.ts';
import { readForm, slowMemberRoute, type RestRequest } from '../frame/rest.ts';
import { importStatement, listTold } from './statements.ts';
import { migrations } from './tables.ts';

const MAX_FILE_BYTES = 1024 * 1024;
const FORM_OVERHEAD_BYTES = 10_000;

/** Takes a form with a `file` and, unless it is to become a new account, the `account_id`. */
async function upload(transact: Transact<Context>, request: RestRequest) {
  const form = readForm(request);
  const [file] = form.files('file');
  if (!file) throw new Refusal('An upload is a form with a file.');
  if (file.content.length > MAX_FILE_BYTES) throw new Refusal('This file is too large.');
  const statement = await transact((context) => importStatement(context, form.text('account_id'), file.content));
  return {
    id: statement.id,
    account_id: statement.accountId,
    start_date: statement.startDate,
    end_date: statement.endDate,
    transaction_count: statement.transactionCount,
  };
}

/** Statements of an Apple Card, which no provider can reach: the household exports them from the Wallet app. */
export const appleCard: Feature = {
  name: 'appleCard',
  migrations,
  listOwnTransactions: listTold,
  routes: [
    slowMemberRoute('POST', '/statements/apple-card/', upload, { maxBodyBytes: MAX_FILE_BYTES + FORM_OVERHEAD_BYTES }),
  ],
};
