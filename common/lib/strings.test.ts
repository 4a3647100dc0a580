/*
 * Checks the text helpers and the splitting of file names, mostly at their edge cases.
 */
import { getFileBaseName, getFileExtension } from './files';
import * as strings from './strings';

// "A" is too short to count as the first word, so "Cat" is lowered. A single word has nothing to
// bind to and comes back with its trailing space.
test.each([
  ['lowerFirstWordOnly', 'A Cat Sat', 'A cat Sat'],
  ['preventOrphans', 'Your new code ', 'Your new\u00A0code'],
  ['preventOrphans', 'Code ', 'Code '],
  ['formatFirstName', 'Ada de Vries', 'Ada'],
  ['isEmoji', 'a 🛒', true],
  ['isEmoji', 'plain!', false],
] as const)('%s(%j) is %j', (name, text, result) => {
  expect(strings[name](text)).toBe(result);
});

test.each([
  [[], ''],
  [['Rent'], 'Rent'],
  [['Rent', 'Food'], 'Rent and Food'],
  [['Rent', 'Food', 'Gas'], 'Rent, Food and Gas'],
])('%j reads %j', (items, sentence) => {
  expect(strings.pluralizeArray(items)).toBe(sentence);
});

test('a text is cut only when it is too long', () => {
  // The limit excludes the full stops, so a cut text can be longer than the original.
  expect([strings.truncate('Rent', 4), strings.truncate('Rent', 3)]).toEqual(['Rent', 'Ren...']);
});

test('an absent text equals only an absent one', () => {
  expect([strings.equalsIgnoreCase(null, undefined), strings.equalsIgnoreCase(null, '')]).toEqual([true, false]);
});

// The last dot starts the extension, unless it is the name's first character.
test.each([
  ['scan.2024.pdf', 'scan.2024', 'pdf'],
  ['scan', 'scan', ''],
  ['.profile', '.profile', ''],
])('the file %j is %j with %j', (name, base, extension) => {
  expect([getFileBaseName(name), getFileExtension(name)]).toEqual([base, extension]);
});
