import type { ApolloLink } from '@apollo/client';

import { getSession } from '@/lib/rest/session';

import { objToKey } from './objToKey';

/** The same for whatever would get the same answer. No two documents have the same name. */
export const toQuestionKey = ({ operationName, variables }: ApolloLink.Operation) =>
  objToKey({ token: getSession().token, name: operationName, variables });
