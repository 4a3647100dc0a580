import type { CountryCode, Institution } from 'plaid';
import type { JobScope } from '../frame/jobs.ts';
import type { Transact } from '../frame/context.ts';
import type { Db } from '../frame/tables.ts';
import { PlaidFailure, type Ask } from './client.ts';

/** The countries whose institutions can be linked, since the household counts in dollars. */
export const COUNTRIES = ['US' as CountryCode];

const isColor = (text: string) => /^#[\da-f]{6}$/i.test(text);

async function remember(db: Db, institutions: Institution[]) {
  for (const { institution_id: id, name, url, primary_color, logo, products, routing_numbers } of institutions) {
    const told = {
      name,
      url: url ?? null,
      color: primary_color && isColor(primary_color) ? primary_color : null,
      logo: logo ?? null,
      products: JSON.stringify(products),
      routingNumber: routing_numbers[0] ?? null,
    };
    await db
      .insertInto('plaidInstitution')
      .values({ id, ...told })
      .onConflict((conflict) => conflict.column('id').doUpdateSet(told))
      .execute();
  }
}

/** Gives the ids of the institutions that Plaid finds by a name, the best first. */
export async function findByName(ask: Ask, transact: Transact<JobScope>, query: string) {
  const wanted = { query, country_codes: COUNTRIES, options: { include_optional_metadata: true } };
  const { institutions } = await ask((api, options) => api.institutionsSearch(wanted, options));
  await transact(({ unscopedDb }) => remember(unscopedDb, institutions));
  return institutions.map(({ institution_id }) => institution_id);
}

/** Saves an institution that a person has found at Plaid. If Plaid doesn't describe it, its name will do. */
export async function meetInstitution(ask: Ask, transact: Transact<JobScope>, id: string, name?: string) {
  const isKnown = await transact(({ unscopedDb: db }) =>
    db.selectFrom('plaidInstitution').select('id').where('id', '=', id).executeTakeFirst(),
  );
  if (isKnown) return;
  const wanted = { institution_id: id, country_codes: COUNTRIES, options: { include_optional_metadata: true } };
  const told = await ask((api, options) => api.institutionsGetById(wanted, options)).catch((error: unknown) => {
    if (!(error instanceof PlaidFailure)) throw error;
    return undefined;
  });
  const plain = { institution_id: id, products: [], country_codes: COUNTRIES, routing_numbers: [], oauth: false };
  const known = told?.institution ?? (name && { ...plain, name });
  if (known) await transact(({ unscopedDb }) => remember(unscopedDb, [known]));
}
