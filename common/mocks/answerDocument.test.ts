import { InMemoryCache } from '@apollo/client';
import { getOperationAST, OperationTypeNode, parse, type DocumentNode } from 'graphql';

import * as generated from '../generated/graphql';
import introspection from '../generated/possibleTypes';
import { answerDocument } from './answerDocument';
import { mockCategory, mockCategoryGroup } from './factories';

const CATEGORIES = parse(`
  query { categories { id title: name group { id } ...Grouped } }
  fragment Grouped on Category { group { name } }
`);

test('completes what is given, at any depth, and answers only what is asked', () => {
  const answer = answerDocument(CATEGORIES, { categories: [{ title: 'Rent', group: { name: 'Home' } }] });
  expect(answer).toEqual({
    categories: [
      {
        __typename: 'Category',
        id: expect.any(String),
        title: 'Rent',
        group: { __typename: 'CategoryGroup', id: expect.any(String), name: 'Home' },
      },
    ],
  });
});

test('takes samples and values by type; what is given in place wins', () => {
  const answer = answerDocument(
    CATEGORIES,
    { categories: [mockCategory({ name: 'Rent', group: mockCategoryGroup({ name: 'Home' }) }), {}] },
    { types: { Category: { name: 'Any' } } },
  );
  expect(answer).toMatchObject({ categories: [{ title: 'Rent', group: { name: 'Home' } }, { title: 'Any' }] });
});

test('the elements of a list stay apart in the cache', () => {
  const cache = new InMemoryCache();
  const data = answerDocument(CATEGORIES, { categories: [{ title: 'Rent' }, { title: 'Food' }] });
  cache.writeQuery({ query: CATEGORIES, data });
  expect(cache.readQuery({ query: CATEGORIES })).toEqual(data);
});

test('a mutation succeeds unless it is given errors', () => {
  const mutation = parse('mutation { deleteTransaction { errors { message } } }');
  const errors = { message: 'No' };
  expect(answerDocument(mutation)).toMatchObject({ deleteTransaction: { errors: null } });
  expect(answerDocument(mutation, { deleteTransaction: { errors } })).toMatchObject({ deleteTransaction: { errors } });
});

test('a union is answered as the member that `__typename` names', () => {
  const answer = answerDocument(generated.Common_MessageListGroupFieldsFragmentDoc, { __typename: 'UserMessage' });
  expect(answer).toEqual(expect.objectContaining({ __typename: 'UserMessage', id: expect.any(String) }));
});

test('the answer to every query of the app is complete', () => {
  const isQuery = (value: object): value is DocumentNode =>
    'definitions' in value && getOperationAST(value as DocumentNode)?.operation === OperationTypeNode.QUERY;
  // The widget's query asks for one portfolio under two aliases, which overwrite each other in any cache.
  const queries = Object.values<object>(generated)
    .filter(isQuery)
    .filter((query) => query !== generated.Mobile_GetInvestmentsWidgetDataDocument);

  const incomplete = queries.filter((query) => {
    const conditions = getOperationAST(query)?.variableDefinitions ?? [];
    const variables = Object.fromEntries(conditions.map(({ variable }) => [variable.name.value, true]));
    const cache = new InMemoryCache({ possibleTypes: introspection.possibleTypes });
    cache.writeQuery({ query, variables, data: answerDocument(query) });
    return cache.readQuery({ query, variables }) === null;
  });

  expect(queries.length).toBeGreaterThan(100);
  expect(incomplete.map((query) => getOperationAST(query)?.name?.value)).toEqual([]);
});
