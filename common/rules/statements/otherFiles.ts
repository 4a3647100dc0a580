const FIRST_BYTES = 2000;

/** Kinds of files that banks and apps offer beside CSV, by how they begin, with how to get one. */
const KINDS = [
  {
    begins: /^PK\x03\x04[^]{26}[^\0]*?\.(csv|tsv|txt)/i,
    name: 'a ZIP archive',
    help: 'Open it, and choose the file that is in it.',
  },
  {
    begins: /^\uFEFF?(PK\x03\x04|\xD0\xCF\x11\xE0)/,
    name: 'an Excel file',
    help: 'Open it in a spreadsheet app, and save it as CSV there.',
  },
  {
    begins: /^%PDF/,
    name: 'a PDF',
    help: 'Only people can read its tables. Look for “CSV” or “spreadsheet” where your bank offers downloads.',
  },
  {
    begins: /^\s*(OFXHEADER|<\?(xml|OFX)[^]*<OFX|<OFX)/i,
    name: 'a file for Quicken or QuickBooks',
    help: 'Choose CSV where your bank asks for the format.',
  },
  {
    begins: /^\s*!(Type|Account|Option):/i,
    name: 'a Quicken file',
    help: 'Choose CSV where your bank or app asks for the format.',
  },
  {
    begins: /^\s*<(!doctype|html|table|\?xml)/i,
    name: 'a web page',
    help: 'Open it in a spreadsheet app, and save it as CSV there.',
  },
];

/** What a file is that no table can be read from, if it is none; undefined for a text that may be one. */
export function findOtherKind(bytes: Uint8Array) {
  // Each byte is one letter, whatever stands in it.
  const start = String.fromCharCode(...bytes.subarray(0, FIRST_BYTES));
  return KINDS.find(({ begins }) => begins.test(start.replace(/^\xEF\xBB\xBF/, '')));
}
