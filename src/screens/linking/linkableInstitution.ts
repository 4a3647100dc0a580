import type { Institution } from '@common/generated/graphql';
import type { InstitutionProviders } from '@/screens/institutions/dataProviders';

/** What a connection to an institution is opened with. */
export type LinkableInstitution = Pick<Institution, 'id' | 'name'> & InstitutionProviders;
