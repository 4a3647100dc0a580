import { parseForm } from './form.ts';

const part = (head: string, content: string) => `--x\r\nContent-Disposition: form-data; ${head}\r\n\r\n${content}\r\n`;
const parse = (text: string, type = 'multipart/form-data; boundary=x') => parseForm(Buffer.from(text), type);

test.each([
  ['a browser', 'my "new" cat.png', 'name="file"; filename="my %22new%22 cat.png"\r\nContent-Type: image/PNG'],
  ['a phone', 'my café.png', 'name="file"; filename="my%20caf%C3%A9.png"\r\ncontent-type: image/png'],
  [
    'a browser, with a sign that looks encoded',
    '100%.png',
    'name="file"; filename="100%.png"\r\ncontent-type: image/png',
  ],
])('a form of %s is read as it was meant', (_, name, head) => {
  const form = parse(
    `${part(head, '\r\n--\r\n\0')}${part('name="text"', 'é\r\n')}${part('name="empty"', '')}--x--\r\n`,
  );
  expect(form.files('file')).toMatchObject([{ name, contentType: 'image/png', content: Buffer.from('\r\n--\r\n\0') }]);
  expect(['text', 'empty', 'missing'].map(form.text)).toEqual(['é\r\n', '', undefined]);
});

test.each([
  ['without an end', part('name="a"', 'b'), undefined],
  ['without a boundary', part('name="a"', 'b'), 'multipart/form-data'],
  ['of another kind', 'a=b', 'application/x-www-form-urlencoded'],
  ['of nothing but parts', `${part('name="a"', '').repeat(150_000)}--x--`, undefined],
  ['with a head that never ends', `--x\r\n${'a:b\r\n'.repeat(150_000)}\r\n--x--`, undefined],
])('a form %s is refused', (_, text, type) => {
  expect(() => parse(text, type)).toThrow('The request could not be read.');
});
