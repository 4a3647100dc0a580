import type { MutationCreatePlaidLinkTokenArgs } from '../generated/resolvers.ts';
import type { Client } from './client.ts';

interface Message {
  provider: string;
  type: string;
  metadata?: { metadataJson?: string };
  url?: string;
}

export interface PlaidAnswer {
  publicToken: string;
  plaidInstitutionId: string;
  plaidInstitutionName: string;
  linkSessionId: string;
}

const EXCHANGE = `mutation (
  $publicToken: String!, $plaidInstitutionId: String!, $plaidInstitutionName: String!, $linkSessionId: String!
) {
  result: createAccountsFromPlaidToken(
    publicToken: $publicToken, plaidInstitutionId: $plaidInstitutionId
    plaidInstitutionName: $plaidInstitutionName, linkSessionId: $linkSessionId
  ) { accounts { id name credential { id } } errors { message } }
}`;

export interface Exchanged {
  accounts: { id: string; name: string; credential: { id: string } }[] | null;
  errors: { message: string } | null;
}

/** Goes through a provider's page as a person does, and gives what it tells the app. */
export async function visitPage(client: Client, url: string, accounts: string[], institutionId = 'tidewell') {
  const { pathname, searchParams } = new URL(url, 'http://localhost');
  const { status, body } = await client.rest<{ messages?: Message[]; detail?: string }>('POST', pathname, {
    token: searchParams.get('token'),
    institutionId,
    accounts,
  });
  return { status, ...body };
}

/** Opens Plaid's stand-in for an institution, or for a connection to repair. */
export async function openPlaid(
  client: Pick<Client, 'graphql'>,
  wanted: Partial<MutationCreatePlaidLinkTokenArgs> = {},
) {
  const { result } = await client.graphql<{ result: { linkToken: string | null; error: string | null } }>(
    `mutation (
      $plaidInstitutionId: String, $credentialId: UUID, $linkCustomizationName: String, $redirectUri: String
    ) {
      result: createPlaidLinkToken(
        plaidInstitutionId: $plaidInstitutionId, credentialId: $credentialId
        linkCustomizationName: $linkCustomizationName, redirectUri: $redirectUri
      ) { linkToken error }
    }`,
    wanted,
  );
  return { ...result, url: `/stand-in-bank/plaid?token=${result.linkToken}` };
}

/** Connects accounts through Plaid's stand-in, up to what the app has to exchange. */
export async function connectAtPlaid(client: Client, accounts: string[], institutionId = 'tidewell') {
  const { institution } = await client.graphql<{ institution: { plaidInstitutionId: string } }>(
    'query ($id: String) { institution(id: $id) { plaidInstitutionId } }',
    { id: institutionId },
  );
  const { url } = await openPlaid(client, institution);
  const { messages = [] } = await visitPage(client, url, accounts, institutionId);
  const answer = JSON.parse(messages.at(-1)?.metadata?.metadataJson ?? '{}') as {
    public_token: string;
    link_session_id: string;
    institution: { institution_id: string; name: string };
  };
  return {
    publicToken: answer.public_token,
    plaidInstitutionId: answer.institution.institution_id,
    plaidInstitutionName: answer.institution.name,
    linkSessionId: answer.link_session_id,
  } satisfies PlaidAnswer;
}

export const exchange = async (client: Client, answer: PlaidAnswer) =>
  (await client.graphql<{ result: Exchanged }>(EXCHANGE, { ...answer })).result;

/** Links accounts of an institution from the first tap to the last. */
export const linkBank = async (client: Client, accounts: string[], institutionId?: string) =>
  exchange(client, await connectAtPlaid(client, accounts, institutionId));
