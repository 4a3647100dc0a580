import { createHash } from 'node:crypto';
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { Refusal } from '../frame/refusal.ts';
import { memberRoute, readForm, type RestRequest } from '../frame/rest.ts';
import { readStatement } from './readStatement.ts';
import { importStatement } from './statements.ts';
import { migrations } from './tables.ts';

const MAX_FILE_BYTES = 1024 * 1024;
const FORM_OVERHEAD_BYTES = 10_000;

/** Takes a form with a `file` and, unless it is to become a new account, the `account_id`. */
async function upload(context: Context, request: RestRequest) {
  const form = await readForm(request);
  const [file, accountId] = [form.get('file'), form.get('account_id')];
  if (!file || typeof file === 'string') throw new Refusal('An upload is a form with a file.');
  if (file.size > MAX_FILE_BYTES) throw new Refusal('This file is too large.');
  const text = await file.text();
  const content = { rows: readStatement(text), hash: createHash('sha256').update(text).digest('hex') };
  const statement = await importStatement(context, typeof accountId === 'string' ? accountId : undefined, content);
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
  routes: [
    memberRoute('POST', '/statements/apple-card/', upload, { maxBodyBytes: MAX_FILE_BYTES + FORM_OVERHEAD_BYTES }),
  ],
};
