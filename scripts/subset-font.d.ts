/**
 * Types `subset-font` by hand as one asynchronous function, from Buffer to Buffer.
 */
declare module 'subset-font' {
  export default function subsetFont(font: Buffer, characters: string, options: object): Promise<Buffer>;
}
