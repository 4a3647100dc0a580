import { client } from '@/lib/graphQl/client';
import { getActAsUserId } from '@/state/appSettings/selectors';
import {
  changeBackendEndpoint,
  setActAsUserExternalId,
  setActAsUserId,
  type Environment,
} from '@/state/appSettings/slice';
import type { AppThunk } from '@/state/types';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { logoutAction } from '@/state/user/thunks';
import { Common_GetActAsUserExternalIdDocument } from '@common/generated/graphql';

/** Signs out first, so that no token reaches the new address. */
export const changeEnvironment =
  (environment: Environment, customBackendEndpoint?: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (getUserIsLoggedIn(getState())) await dispatch(logoutAction());
    dispatch(changeBackendEndpoint({ environment, customBackendEndpoint }));
  };

/** Gives the id by which the flag service knows a user, and rejects unless they let the caller act as them. */
async function tryActingAs(id: string) {
  const { data } = await client.query({
    query: Common_GetActAsUserExternalIdDocument,
    // The cache is about whomever the screens show.
    fetchPolicy: 'no-cache',
    context: { isAlone: true, triedActAsUserId: id },
  });
  if (data?.me.id !== id) throw new Error('The server answered for another user');
  return data.me.externalId;
}

let lastChange: object | undefined;

/** An empty id ends it. Gives what was done, or nothing when the id is set already or a later change came in between. */
export const changeActAsUser =
  (text: string): AppThunk<Promise<'set' | 'cleared' | undefined>> =>
  async (dispatch, getState) => {
    const id = text.trim();
    const change = {};
    lastChange = change;
    if (id === (getActAsUserId(getState()) ?? '')) return undefined;
    const externalId = id ? await tryActingAs(id) : undefined;
    if (lastChange !== change) return undefined;
    dispatch(setActAsUserId(id || undefined));
    dispatch(setActAsUserExternalId(externalId ?? undefined));
    return id ? 'set' : 'cleared';
  };
