import { useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { Mobile_ToggleSupportAccountAccessDocument, type UserFieldsFragment } from '@common/generated/graphql';

/** The member's grant for support staff as a switch, which moves at once. `reload` reads the grant in force again. */
export function useSupportAccess(grant: UserFieldsFragment['activeSupportAccountAccessGrant'], reload: () => unknown) {
  const toggle = useWrite(Mobile_ToggleSupportAccountAccessDocument);
  const [wanted, setWanted] = useState<boolean>();

  async function change(isEnabled: boolean) {
    setWanted(isEnabled);
    await toggle({ isEnabled }).then(reload).catch(alertFailedWrite);
    setWanted(undefined);
  }

  return { isOn: wanted ?? Boolean(grant), isSaving: wanted !== undefined, change };
}
