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

/** Finds the id by which the flag service knows the user to act as. A failure leaves it unknown. */
const fetchActAsUserExternalIdAction =
  (actAsUserId: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const answer = await client
      .query({
        query: Common_GetActAsUserExternalIdDocument,
        fetchPolicy: 'network-only',
        context: { queryDeduplication: false },
      })
      .catch(() => undefined);
    const externalId = answer?.data?.me.externalId;
    // A later change may have overtaken this one.
    if (externalId && getActAsUserId(getState()) === actAsUserId) dispatch(setActAsUserExternalId(externalId));
  };

/** An empty id ends it. Gives what was done, or nothing when the id is the one that is set. */
export const changeActAsUser =
  (text: string): AppThunk<Promise<'set' | 'cleared' | undefined>> =>
  async (dispatch, getState) => {
    const id = text.trim();
    if (id === (getActAsUserId(getState()) ?? '')) return undefined;
    dispatch(setActAsUserId(id || undefined));
    if (!id) return 'cleared';
    await dispatch(fetchActAsUserExternalIdAction(id));
    return 'set';
  };
