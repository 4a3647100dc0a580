import { found, Refusal } from '../frame/refusal.ts';
import { tellOfConnection } from '../institutions/connectionEvents.ts';
import { loadCredential, readInstitution } from '../institutions/institutions.ts';
import type { PlaidSide } from '../linking/plaidSide.ts';
import { requireRepairable } from '../linking/sessions.ts';
import { orRefuse } from './client.ts';
import { connect, openAccess } from './connecting.ts';
import { findByName, meetInstitution } from './institutions.ts';
import { createLink, orEnd, requirePlaid } from './links.ts';
import { wantNews } from './sync.ts';

/** Plaid itself. Whatever it has to say is known before the request's transaction begins. */
export const realPlaid: PlaidSide = {
  async search({ services, transact }, name) {
    const ids = name.trim() ? await orRefuse(findByName(requirePlaid(services), transact, name.trim())) : [];
    return async (context) => {
      const institutions = await Promise.all(ids.map((id) => readInstitution(context, id)));
      return institutions.filter((institution) => institution !== null);
    };
  },

  meet: ({ services, transact }, id) => meetInstitution(requirePlaid(services), transact, id),

  createLinkToken: createLink,

  async exchange({ services, transact }, { publicToken, plaidInstitutionId, plaidInstitutionName }) {
    const connected = {
      publicToken,
      institutionId: plaidInstitutionId,
      institutionName: plaidInstitutionName || 'Your institution',
    };
    return orRefuse(connect(services, requirePlaid(services), transact, connected));
  },

  async resume(outset, credentialId) {
    const { services, transact } = outset;
    const item = await transact(async (context) => {
      await requireRepairable(context, credentialId);
      return context.db.selectFrom('plaidItem').selectAll().where('credentialId', '=', credentialId).executeTakeFirst();
    });
    const access_token = openAccess(services, found(item, 'connection'));
    const asked = requirePlaid(services)((api, options) => api.itemGet({ access_token }, options));
    const answer = await orRefuse(orEnd(outset, credentialId, asked));
    if (answer.item.error) throw new Refusal('Please sign in at the institution first.');
    return async (context) => {
      await context.db
        .updateTable('credential')
        .set({ updateRequired: false })
        .where('id', '=', credentialId)
        .execute();
      await tellOfConnection(context, credentialId, 'repaired');
      await wantNews(context, credentialId);
      return loadCredential(context, credentialId);
    };
  },
};
