/*
 * Runs message texts through the whole path from splitting to parsed data, and compares the blocks
 * that come out. The cases cover fences, messages that are one block as a whole, cut-off answers,
 * and what members write.
 */
import { getBlocksFromMessageContent } from './messageBlocks';

/**
 * Reduces each block to a short tuple; "incomplete" is added only when set, so finished blocks
 * need no third item.
 */
const parse = (content: string) =>
  getBlocksFromMessageContent({ content, messageType: 'AssistantMessage', messageId: '1' }).map(
    ({ type, data, incomplete }) => [type, data, ...(incomplete ? ['incomplete'] : [])],
  );

const text = (content: string) => ['text', { content }];
/**
 * Without ids this is the empty shape, which a cut-off block gives because its JSON doesn't parse
 * yet.
 */
const accounts = (...ids: string[]) => ['data:accounts', { ids }];
const ACCOUNTS = '```data:accounts\n{"ids":["a"]}\n```';

// Blocks that fail to parse or have an unknown tag vanish, while the prose around them stays. A
// tag alone has an empty body and is dropped until more arrives. In the whole-message case the
// backticks within the JSON survive, because that form is tried before the text is split at
// fences.
test.each([
  ['nothing', ' \n ', []],
  ['prose', '  Hello **you** ', [text('Hello **you**')]],
  ['prose around a block', `One\n\n${ACCOUNTS}\nTwo`, [text('One'), accounts('a'), text('Two')]],
  ['two blocks with a blank between', `${ACCOUNTS}\n\n${ACCOUNTS}`, [accounts('a'), accounts('a')]],
  ['a word behind the closing marker', `${ACCOUNTS}js`, [accounts('a'), text('js')]],
  ['a cut-off block', 'One ```data:accounts {"ids":["a', [text('One'), [...accounts(), 'incomplete']]],
  ['a block of which only the tag has come', 'One ```data:accounts', [text('One')]],
  ['backticks before a line break', 'a\n```\nb\n```', [text('a\n```\nb\n```')]],
  ['an unknown tag', 'One ```js alert(1)``` two', [text('One'), text('two')]],
  ["a tag that names an object's property", 'One ```constructor {}``` two', [text('One'), text('two')]],
  ['a block without JSON', `One \`\`\`chart:pie no\`\`\` ${ACCOUNTS}`, [text('One'), accounts('a')]],
  ['a whole message', 'data:accounts {"ids":["```"]}', [accounts('```')]],
  ['a whole message that fails', 'data:accounts none', []],
  ['a key alone', 'data:accounts', [text('data:accounts')]],
  ['a word with a colon that is no key', 'note:this is prose', [text('note:this is prose')]],
])('a message of %s', (_, content, blocks) => {
  expect(parse(content)).toEqual(blocks);
});

// The type of the message decides before any fence or key is looked at, so the text comes back
// unchanged.
test.each([ACCOUNTS, 'data:accounts {"ids":["a"]}', 'Why does ```js alert(1)``` fail?'])(
  'a member who writes %j opens no block',
  (content) => {
    const blocks = getBlocksFromMessageContent({ content, messageType: 'UserMessage', messageId: '1' });
    expect(blocks).toMatchObject([{ type: 'text', data: { content } }]);
  },
);

// The null becomes 0, the 7 is no record and is left out, and the absent columns become an empty
// list.
test('data keeps its full shape, whatever is missing or of another kind', () => {
  expect(parse('```chart:pie {"chartData":[{"label":"Food","values":[1,null]},7]}```')).toEqual([
    ['chart:pie', { chartData: [{ label: 'Food', values: [1, 0] }], columns: [] }],
  ]);
  // Nothing is rescued from half a JSON text: "Name" has arrived in full, yet the headers stay
  // empty.
  expect(parse('```data:table {"headers":["Name"')).toEqual([['data:table', { headers: [], rows: [] }, 'incomplete']]);
});
