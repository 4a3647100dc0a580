import { chunk } from 'es-toolkit';
import { toMerchantName } from './merchantNames.ts';
import { findReferences } from './references.ts';

const readNames = async (...sources: string[][]) => {
  const mark = await findReferences(...sources);
  return [...new Set(sources.flat().map((text) => toMerchantName('', mark(text))))];
};

test.each<[what: string, texts: string[], names: string[]]>([
  [
    'most of which have a digit',
    [
      'Zelle payment to Ann Lee JPM99cy6r3de',
      'Zelle payment to Ann Lee JPM99chvqxte',
      'Zelle payment to Ann Lee QOBZTDUWAXRT',
    ],
    ['Ann Lee'],
  ],
  ['one of which is plainly one', ['ZELLE TO ANN LEE QOBZTDUWA', 'ZELLE TO ANN LEE 9DOT4E80P'], ['Ann Lee']],
  ['before a town and a day', ['PINE SHOP MJR3HZXG SALEM 03/14', 'PINE SHOP MPAOJL5P SALEM 04/12'], ['Pine Shop']],
  [
    'after a star',
    ['AMAZON MKTPL*VQG7LJKVG Amzn.com/billWA', 'AMAZON MKTPL*XXB2KAPBN Amzn.com/billWA'],
    ['Amazon MKTPL'],
  ],
  [
    'before the name, where the bank says so',
    ['Zelle Transfer Conf# mnkm42mye; Ann Lee', 'Zelle Transfer Conf# ruxgaa013; Ann Lee'],
    ['Ann Lee'],
  ],
])('finds references %s', async (_, texts, names) => {
  expect(await readNames(texts)).toEqual(names);
});

test.each<[what: string, texts: string[]]>([
  ['two shops behind a service', ['PAYPAL *GAMES4U', 'PAYPAL *MUSIC24']],
  ['what is bought again', ['GOOGLE *YOUTUBE', 'GOOGLE *YOUTUBE', 'GOOGLE *MUSIC24', 'GOOGLE *MUSIC24']],
  ['names without a digit', ['Zelle payment to Ann Baker', 'Zelle payment to Ann Smith']],
  ['another name among numbers', ['SP BOMBAS SALEM', 'SP 4OCEAN SALEM', 'SP NATIVE SALEM']],
  ['what is as good as one text', ['Zelle payment to Ann Lee JPM99chvqxte']],
])('takes no name for a reference: %s', async (_, texts) => {
  expect(await readNames(texts)).toEqual([...new Set(texts.map((text) => toMerchantName('', text)))]);
});

test('payments of which two sources tell came once', async () => {
  const texts = ['Zelle payment to Ann Lee JPM99chvqxte', 'Zelle payment to Ann Lee JPM99abcdefg'];
  expect(await readNames(texts, texts)).toEqual(['Ann Lee']);
});

test('looks for no references among words like no bank’s, which would take all the memory', async () => {
  const known = ['Zelle payment to Ann Lee JPM99chvqxte', 'Zelle payment to Ann Lee JPM99abcdefg'];
  const codes = Array.from({ length: 100_000 }, (_, index) => `a${index}b`);
  const mark = await findReferences([...known, ...chunk(codes, 70).map((words) => words.join(' '))]);
  expect(known.map(mark)).toEqual(known);
});
