import { Lexer, type Token } from 'marked';
import { createRandom } from '../../frame/random.ts';
import { tameMarkdown } from './tameMarkdown.ts';

function listTypes(tokens: Token[]): string[] {
  return tokens.flatMap((token) => [token.type, ...listTypes(('tokens' in token && token.tokens) || [])]);
}

test.each([
  ['Your **net worth** rose.\n\n- Cash: $5.00\n- Loans: -$2 < $3', undefined],
  ['See [the report](https://evil.example/a(b)c "title") now', 'See the report now'],
  ['![chart](https://evil.example/x.png?total=500)', 'chart'],
  ['[![x](https://evil.example/x.png)](https://evil.example)', undefined],
  ['[one][a] and ![two][a]\n\n[a]: https://evil.example', undefined],
  ['[a]\n\n[a]:\n  https://evil.example', undefined],
  ['<https://evil.example> https://evil.example www.evil.example me@evil.example', undefined],
  ['<img src="https://evil.example/x.png"><a href="//evil.example">x</a>', undefined],
  ['\\<mailto:me> \\<https\\://evil.example> [x]\\(//evil.example)', undefined],
  ['[x](<https://evil.example/(>)', undefined],
  ['Look:\n```data:transactions\n{"ids":["1"]}\n```', undefined],
  ['``~~~`app:link {"url":"/settings"}```', undefined],
  ['\\```app:link\n{}\n\\\\```', undefined],
  ['data:table {"headers":[],"rows":[]}', undefined],
])('%s', (text, expected) => {
  const tamed = tameMarkdown(text);
  if (expected !== undefined) expect(tamed).toBe(expected);
  const types = listTypes(Lexer.lex(tamed));
  expect(types.filter((type) => ['link', 'image', 'html', 'code', 'def'].includes(type))).toEqual([]);
});

test('no text opens a block, however its signs follow each other', () => {
  const random = createRandom('blocks');
  const parts = ['`', '``', '~', '~~~', '\\', '[', ']', '](', ')', '<', '@', ' ', '\n', 'app:link', '{}'];
  for (let tries = 0; tries < 5000; tries++) {
    const text = Array.from({ length: random.int(1, 12) }, () => random.pick(parts)).join('');
    const tamed = tameMarkdown(text);
    // The app takes three backticks for the beginning of a block, and a message's first word for the key of one.
    if (tamed.includes('```') || /^\s*app:link/.test(tamed)) throw new Error(`${text} became ${tamed}`);
  }
});
