/*
 * Checks that `gql` finds the compiled document by a query's text, even when its indentation and
 * outer line breaks differ.
 */
import { getOperationAST, print } from 'graphql';

import { GET_HAS_ACCOUNTS } from '@/lib/hooks/useHasAccounts';

import { gql } from './gql';

test('a text that the app writes gives its compiled document, the same one every time', () => {
  const text = `\n${print(GET_HAS_ACCOUNTS).replace(/^/gm, '  ')}\n`;
  expect(getOperationAST(GET_HAS_ACCOUNTS)?.name?.value).toBe('Mobile_GetHasAccounts');
  expect(gql(text)).toBe(GET_HAS_ACCOUNTS);
});
