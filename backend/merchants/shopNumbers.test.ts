import { withoutShopNumber } from './shopNumbers.ts';

test.each([
  ['golden bun #4411', ['golden bun']],
  ['golden bun # 12', ['golden bun']],
  ['golden bun no. 12', ['golden bun']],
  ['golden bun store 123', ['golden bun store', 'golden bun']],
  ['golden bun store #123', ['golden bun store', 'golden bun']],
  ['golden bun 004411', ['golden bun']],
  ['route 66', []],
  ['7-eleven', []],
  ['studio 54', []],
  ['3m', []],
  ['cinema 2000', []],
  ['no. 12', []],
  ['#4411', []],
  ['123456', []],
  ['check #1023', []],
  ['online transfer 123456', []],
])('%j is a shop of %j', (nameKey, chains) => {
  expect(withoutShopNumber(nameKey)).toEqual(chains);
});
