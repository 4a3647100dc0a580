import type { NetworkInterfaceInfo } from 'node:os';
import { localUrl, networkUrl } from './ownAddress.ts';

const adapter = (address: string, { family = 'IPv4', internal = false } = {}) => [
  { address, family, internal } as NetworkInterfaceInfo,
];

const loopback = adapter('127.0.0.1', { internal: true });
const wifi = [...adapter('fe80::1', { family: 'IPv6' }), ...adapter('192.168.1.20')];

test.each([
  ['0.0.0.0', { lo: loopback, docker0: adapter('172.17.0.1'), wlan0: wifi }, 'http://192.168.1.20:8000'],
  ['::', { lo: loopback, eth0: adapter('169.254.7.7'), wlan0: wifi }, 'http://192.168.1.20:8000'],
  ['0.0.0.0', { lo: loopback, tailscale0: adapter('100.64.0.9') }, 'http://100.64.0.9:8000'],
  ['0.0.0.0', { lo: loopback }, 'http://127.0.0.1:8000'],
  ['192.168.1.30', { lo: loopback, wlan0: wifi }, 'http://192.168.1.30:8000'],
  ['::1', { lo: loopback, wlan0: wifi }, 'http://[::1]:8000'],
])('a server that listens on %s with %j is found at %s', (host, interfaces, expected) => {
  expect(networkUrl(host, 8000, interfaces)).toBe(expected);
});

test('this machine reaches a server that listens everywhere on loopback', () => {
  expect(localUrl('0.0.0.0', 8000)).toBe('http://127.0.0.1:8000');
});
