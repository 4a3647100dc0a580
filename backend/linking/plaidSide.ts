import type { Services } from '../frame/context.ts';
import type { Finish, Outset } from '../frame/slowFields.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationCreateAccountsFromPlaidTokenArgs,
  MutationCreatePlaidLinkTokenArgs,
} from '../generated/resolvers.ts';
import { isAtPlaid, loadCredential, type Institution } from '../institutions/institutions.ts';
import { standInPlaid } from './standInPlaid.ts';

/** Plaid as linking needs it: the household's own account there, or the pages that stand in for it. */
export interface PlaidSide {
  search: (outset: Outset, name: string) => Promise<Finish<Institution[]>>;
  /** Gets to know an institution that a person has chosen on Plaid's page. */
  meet: (outset: Outset, plaidInstitutionId: string) => Promise<void>;
  /** For a new connection, or to repair one. */
  createLinkToken: (outset: Outset, args: MutationCreatePlaidLinkTokenArgs) => Promise<Finish<string>>;
  /** Adds what a person has just connected, and gives the connection's id. */
  exchange: (outset: Outset, args: MutationCreateAccountsFromPlaidTokenArgs) => Promise<Finish<string>>;
  /** Takes up a connection again whose member has signed in anew. Without that, it stays as it is. */
  resume: (outset: Outset, credentialId: string) => Promise<Finish<Row<'credential'> | null>>;
}

declare module '../frame/feature.ts' {
  interface Feature {
    /** Reaches Plaid itself, where the server has keys for it. */
    realPlaid?: PlaidSide;
  }
}

const findReal = ({ features }: Services) => features.find(({ realPlaid }) => realPlaid)?.realPlaid;

/** The side on which new connections are made. */
export const sideForNew = ({ services }: Outset) => (services.settings.plaid && findReal(services)) || standInPlaid;

/** The side on which a connection was made, which may have been before there were any keys. */
export async function sideOf({ services, transact }: Outset, credentialId: string) {
  const credential = await transact((context) => loadCredential(context, credentialId));
  return (credential && isAtPlaid(credential.institutionId) && findReal(services)) || standInPlaid;
}
