/*
 * Checks which kind `findOtherKind` gives for a file's first bytes, and that a table which only
 * mentions "PDF" in a cell gets undefined.
 */
import { findOtherKind } from './otherFiles.ts';

test.each([
  ['PK\x03\x04\x14\x00[Content_Types].xml', 'an Excel file'],
  [`PK\x03\x04${'\x00'.repeat(26)}My Budget - Register.csv`, 'a ZIP archive'],
  ['\xD0\xCF\x11\xE0\xA1\xB1', 'an Excel file'],
  ['%PDF-1.7', 'a PDF'],
  ['OFXHEADER:100\nDATA:OFXSGML', 'a file for Quicken or QuickBooks'],
  ['<?xml version="1.0"?>\n<?OFX OFXHEADER="200"?><OFX>', 'a file for Quicken or QuickBooks'],
  ['!Type:Bank\nD9/13/2026\nT-4.50\nPCafe\n^', 'a Quicken file'],
  ['\xEF\xBB\xBF<html><table><tr><td>Date</td>', 'a web page'],
  ['Date,Payee,Amount\n2026-09-13,PDF shop,-4.50', undefined],
])('says of %j that it is %s', (text, name) => {
  // As latin1, each of these characters becomes one byte, so a beginning such as \xD0\xCF arrives
  // unchanged.
  expect(findOtherKind(Buffer.from(text, 'latin1'))?.name).toBe(name);
});
