/** Browsers keep `crypto.randomUUID` from pages that came by plain http from another machine. */
export function randomUUID(): string {
  const bytes = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0'));
  // "4" and "a" mark an id as random.
  return bytes.join('').replace(/^(.{8})(.{4}).(.{3}).(.{3})/, '$1-$2-4$3-a$4-');
}
