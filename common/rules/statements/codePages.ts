const SAMPLE_BYTES = 100_000;

/** Signs that no text in the Western code page has within a word, but Polish and Czech ones in theirs. */
const CENTRAL_EUROPEAN = /\p{L}[¹³¿]|[¯¹³¿]\p{L}|[šž][^]*[èìøù]|[èìøù][^]*[šž]/u;
/** Letters that aren't Latin ones. Where those are the exception, hardly any four with accents follow each other. */
const FOREIGN_WORDS = /[^ -~\s]{4,}/g;

/** The code page of a text that isn't Unicode, by which of its bytes follow each other. */
export function guessCodePage(bytes: Uint8Array) {
  const sample = bytes.subarray(0, SAMPLE_BYTES);
  const text = new TextDecoder('windows-1252').decode(sample);
  const high = sample.filter((byte) => byte >= 0x80);
  const share = (fits: (byte: number) => boolean) => high.filter(fits).length / high.length;
  // Only Japanese has many letters where others have hardly any sign. Their other halves may look like Latin ones.
  if (share((byte) => byte > 0x80 && byte < 0x91) > 0.2) return 'shift_jis';
  const foreignLength = (text.match(FOREIGN_WORDS) ?? []).join('').length;
  if (foreignLength < high.length / 2) return CENTRAL_EUROPEAN.test(text) ? 'windows-1250' : 'windows-1252';
  return share((byte) => byte >= 0xc0) > 0.9 ? 'windows-1251' : 'gb18030';
}
