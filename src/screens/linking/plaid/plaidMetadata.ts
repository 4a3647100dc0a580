import { mapKeys, snakeCase } from 'es-toolkit';
import type { PlaidLinkHandlers } from '@/platform/plaidLink';

/** What Plaid tells of a successful session, under the names of its own API. */
export interface PlaidMetadata {
  public_token?: string;
  link_session_id?: string;
  institution?: { institution_id?: string; name?: string } | null;
}

type Success = Parameters<PlaidLinkHandlers['onSuccess']>[0];

export const toPlaidMetadata = ({ publicToken, metadata }: Success): PlaidMetadata => ({
  public_token: publicToken,
  link_session_id: metadata.linkSessionId,
  institution: metadata.institution && {
    institution_id: metadata.institution.id,
    name: metadata.institution.name,
  },
});

/** A record of Plaid's library as it goes to analytics. */
export const mapPlaidMetadata = (metadata: Record<string, unknown> = {}) =>
  mapKeys(metadata, (_value, key) => snakeCase(key));
