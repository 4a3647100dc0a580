import type { Context, Visit } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { json, publicRoute, type RestRequest } from '../frame/rest.ts';
import type { Row } from '../frame/tables.ts';
import { loadUser } from '../household/members.ts';
import { drawMark } from '../images/marks.ts';
import { findInstitution, type Institution } from './institutions.ts';
import { migrations } from './tables.ts';

function sendLogo(_: Visit, { params }: RestRequest) {
  const institution = findInstitution(params.id);
  if (!institution) return json({ detail: 'This file could not be found.' }, 404);
  return new Response(drawMark(institution), {
    headers: { 'content-type': 'image/png', 'cache-control': 'public, max-age=86400' },
  });
}

/** Made-up institutions. A household can't link one yet; the sample household comes with its connections. */
export const institutions: Feature = {
  name: 'institutions',
  migrations,
  routes: [publicRoute('GET', '/institution-logos/:id', sendLogo)],
  resolvers: {
    Credential: {
      institution: ({ institutionId }: Row<'credential'>) => findInstitution(institutionId),
      user: ({ userId }: Row<'credential'>, _: unknown, context: Context) => loadUser(context, userId),
      disconnectedFromDataProviderAt: () => null,
      syncDisabledAt: () => null,
      syncDisabledReason: () => null,
    },
    Institution: {
      logo: (institution: Institution) => drawMark(institution).toString('base64'),
      primaryColor: ({ color }: Institution) => color,
      // A link to a made-up institution would lead nowhere.
      url: () => null,
      status: () => 'HEALTHY',
      newConnectionsDisabled: () => false,
    },
  },
};
