import type { Scope, Visit } from '../frame/context.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import type { Mark } from '../images/marks.ts';

export interface Institution extends Mark {
  id: string;
  name: string;
  dataProvider: 'PLAID' | 'MX' | 'FINICITY';
  /** The stand-in provider loses the connection at the first refresh here, and gets it back at the next. */
  dropsConnection?: boolean;
}

const INSTITUTIONS: Institution[] = [
  { id: 'tidewell', name: 'Tidewell Bank', dataProvider: 'PLAID', shape: 'waves', color: '#1f6fb2' },
  { id: 'fernhollow', name: 'Fernhollow Credit Union', dataProvider: 'MX', shape: 'leaf', color: '#2f8a5b' },
  { id: 'lumora', name: 'Lumora Card', dataProvider: 'PLAID', shape: 'diamond', color: '#6247aa' },
  { id: 'cairnpeak', name: 'Cairnpeak Investments', dataProvider: 'FINICITY', shape: 'peak', color: '#17565c' },
  { id: 'evenfall', name: 'Evenfall Retirement', dataProvider: 'FINICITY', shape: 'moon', color: '#b3475f' },
  { id: 'hearthmere', name: 'Hearthmere Home Loans', dataProvider: 'MX', shape: 'clover', color: '#c2622d' },
  {
    id: 'axlewood',
    name: 'Axlewood Auto Finance',
    dataProvider: 'MX',
    shape: 'ring',
    color: '#46556b',
    dropsConnection: true,
  },
];

export const findInstitution = (id: string | undefined) => INSTITUTIONS.find((known) => known.id === id) ?? null;

export const loadCredential = defineRowLoader(({ db }, ids) =>
  db.selectFrom('credential').selectAll().where('id', 'in', ids).execute(),
);

/** The institution that a credential signs in to; null without one. */
export const loadInstitution = async (scope: Scope, credentialId: string | null) =>
  findInstitution((await loadCredential(scope, credentialId))?.institutionId);

export const institutionLogoUrl = ({ baseUrl }: Pick<Visit, 'baseUrl'>, { id }: Institution) =>
  `${baseUrl}/institution-logos/${id}`;
