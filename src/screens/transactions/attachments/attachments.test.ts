/*
 * Checks that sizes are rounded before their unit is chosen, so that 999,999 bytes read 1 MB.
 */
import { formatFileSize } from './attachments';

test.each([
  [999, '999 B'],
  [1234, '1.23 kB'],
  [999_999, '1 MB'],
  [4_000_000, '4 MB'],
])('%d bytes read %s', (bytes, text) => {
  expect(formatFileSize(bytes)).toBe(text);
});
