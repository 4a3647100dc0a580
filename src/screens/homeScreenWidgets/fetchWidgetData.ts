import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { client } from '@/lib/graphQl/client';
import { getStore } from '@/state/storeRef';
import { getUser, getUserToken } from '@/state/user/selectors';
import { waitForStoreRehydration } from './waitForStoreRehydration';
import { captureWidgetApiError } from './widgetErrors';

type Query<Data, Variables extends OperationVariables> = {
  query: TypedDocumentNode<Data, Variables>;
  variables: Variables;
};

type WidgetDataRequest<Data, Variables extends OperationVariables, WidgetData> = Query<Data, Variables> & {
  /** For when nobody is signed in, or there is no answer. */
  errorData: WidgetData;
  /** For when nothing is known yet. */
  defaultData: WidgetData;
  processData: (data: Data) => WidgetData;
};

async function runQuery<Data, Variables extends OperationVariables>(
  { query, variables }: Query<Data, Variables>,
  fetchPolicy: 'network-only' | 'cache-only',
  context: string,
): Promise<Data | null> {
  try {
    // An alert about too many requests would come out of nowhere.
    const options = { query, variables, fetchPolicy, context: { skipGlobalRateLimitHandler: true } };
    const { data } = await client.query<Data>(options);
    return data ?? null;
  } catch (cause) {
    captureWidgetApiError({ widgetId: '', widgetName: '', context, options: { cause } });
    return null;
  }
}

const getCachedData = <Data, Variables extends OperationVariables>(request: Query<Data, Variables>) =>
  runQuery(request, 'cache-only', 'getCachedData');

const getNetworkData = async <Data, Variables extends OperationVariables>(request: Query<Data, Variables>) =>
  (await runQuery(request, 'network-only', 'getNetworkData')) ?? getCachedData(request);

const getUserId = () => getUser(getStore().getState())?.id;

/** What a widget shows of the signed-in user's data, also when no screen has been open. Never throws. */
export async function fetchWidgetData<Data, Variables extends OperationVariables, WidgetData>({
  query,
  variables,
  errorData,
  defaultData,
  processData,
}: WidgetDataRequest<Data, Variables, WidgetData>): Promise<WidgetData> {
  await waitForStoreRehydration();
  const userId = getUserId();
  if (!userId) return errorData;

  const hasToken = Boolean(getUserToken(getStore().getState()));
  const data = await (hasToken ? getNetworkData : getCachedData)({ query, variables });
  // The answer belongs to whoever asked, and they may have signed out since.
  if (getUserId() !== userId) return errorData;
  if (!data) return hasToken ? errorData : defaultData;
  try {
    return processData(data);
  } catch (cause) {
    captureWidgetApiError({ widgetId: '', widgetName: '', context: 'processData', options: { cause } });
    return errorData;
  }
}
