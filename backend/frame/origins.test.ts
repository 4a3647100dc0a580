import type { IncomingHttpHeaders, IncomingMessage } from 'node:http';
import { readSettings } from '../settings.ts';
import type { Services } from './context.ts';
import { baseUrlOf, isFromThisMachine, refuseForeign } from './origins.ts';

const PUBLIC = 'https://money.example.com';

const requestWith = (headers: IncomingHttpHeaders) =>
  ({ headers, url: '/', socket: { localPort: 8000 } }) as IncomingMessage;

const settingsWith = (publicUrl?: string) =>
  readSettings({ QUORVAN_PUBLIC_URL: publicUrl, QUORVAN_SAMPLE_PASSWORD: 'ours-4-now' }, '/');

test.each<[string, string | undefined, IncomingHttpHeaders, string]>([
  ['its own machine', undefined, { host: '127.0.0.1:8000' }, 'http://127.0.0.1:8000'],
  ['its network', undefined, { host: '192.168.1.20:8000' }, 'http://192.168.1.20:8000'],
  ['a proxy', PUBLIC, { host: 'money.example.com', origin: PUBLIC }, PUBLIC],
  ['a proxy that changes the host', PUBLIC, { host: '127.0.0.1:8000', origin: PUBLIC }, PUBLIC],
  ['a page behind it that reads', PUBLIC, { host: '127.0.0.1:8000', referer: `${PUBLIC}/` }, PUBLIC],
  ['a phone behind it', PUBLIC, { host: '127.0.0.1:8000' }, PUBLIC],
  [
    'a page past the proxy',
    PUBLIC,
    { host: '192.168.1.20:8000', origin: 'http://192.168.1.20:8000' },
    'http://192.168.1.20:8000',
  ],
  [
    'a page of the dev server',
    PUBLIC,
    { host: '127.0.0.1:8000', origin: 'http://localhost:8081' },
    'http://127.0.0.1:8000',
  ],
])('who comes by %s gets addresses that they can open', (_, publicUrl, headers, expected) => {
  expect(baseUrlOf(requestWith(headers), settingsWith(publicUrl))).toBe(expected);
});

test.each<[IncomingHttpHeaders, string | undefined]>([
  [{ host: 'money.example.com', origin: PUBLIC }, undefined],
  [{ host: 'quorvan.local:8000' }, '"quorvan.local"'],
  [{ host: '127.0.0.1:8000', origin: 'https://other.example.com' }, 'https://other.example.com'],
])('a refusal of %j says what to set', (headers, expected) => {
  const refusal = refuseForeign(requestWith(headers), settingsWith(PUBLIC));
  if (!expected) return expect(refusal).toBeUndefined();
  expect(refusal).toContain(expected);
  expect(refusal).toContain('QUORVAN_PUBLIC_URL');
});

test.each([
  // where it listens, the address that was opened
  ['0.0.0.0', '127.0.0.1:8000', true],
  ['0.0.0.0', '192.168.1.20:8000', false],
  ['fd00::5', '[fd00::5]:8000', true],
  ['Laptop.local', 'laptop.local:8000', true],
])('on %s, %s is the address of its own machine: %s', (host, opened, expected) => {
  const settings = readSettings({ QUORVAN_HOST: host }, '/');
  const request = requestWith({ host: opened });
  expect(isFromThisMachine(request, { settings } as Services)).toBe(expected);
  expect(refuseForeign(request, settings)).toBeUndefined();
});
